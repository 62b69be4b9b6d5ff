#pragma once

#include "core/i_update.h"
#include "sea/away_controller.h"

class EmotionUI;
class LandscapeWhaleModel;
class WhaleSkin;

// The head of the scene at sea, where the player visits the whole whale, names it and feeds it.
class LandscapeController : public AwayController {
public:
    static constexpr float UpdateStep = 1 / 60.0f;

    // None outside that scene.
    static LandscapeController* Instance();

    // Has the next tick look anew for the scene's IUpdate objects.
    void Refresh() { m_updates.Refresh(); }
    // The whale eats, and is glad of it.
    Routine OnFeeding();
    // A sheet lies over that share of the picture: the whale rises until its face is right above it. 0: it is gone.
    void RaiseWhale(float sheet);

    Ref<SceneObject> m_cameraResetPoint;  // where the camera begins
    Ref<SceneObject> m_landscapePivot;    // what it turns around
    Ref<SceneObject> m_emotionTarget;     // beside the cheek that one sees: what the bubble follows
    Ref<EmotionUI> m_emotionUI;
    Ref<LandscapeWhaleModel> m_whaleModel;
    Ref<WhaleSkin> m_skin;

    FIELDS_AFTER(AppController, m_cameraResetPoint, m_landscapePivot, m_whaleRoot, m_emotionTarget, m_emotionTargetLeft,
                 m_emotionTargetRight)

protected:
    void InitScheduler() override;
    void OnSchedulerFinished() override;

private:
    void CreateWhale();
    Routine OnVisualChange();
    void OnSetNickNmamePopup();
    void AskWhetherToCallIt(const std::string& nickName);
    void StartNickNameGuide(const std::string& nickName);
    void ShowFirstPresent();
    void OnLandScapeStart(bool showTouchIndicator);
    Routine OnUpdate();
    void Tick(float step);
    void PlaceBubble();

    Updates m_updates;
    glm::vec3 m_originPivot{0};  // and the camera's shift, when no sheet lies there
    float m_originShift = 0;
    Ref<SceneObject> m_whaleRoot;
    Ref<SceneObject> m_emotionTargetLeft, m_emotionTargetRight;  // where that stands
};
