#pragma once

#include "ui/ui_base.h"

class Rect;

// Dims everything but one thing, which a frame follows and a hand points at: a control, or something in the world.
class UIHighlight : public UIBase {
public:
    enum class ScreenMode { World, UI };
    struct UIArgument : Argument {
        ScreenMode m_mode = ScreenMode::UI;
        Ref<SceneObject> m_target;
        glm::vec2 m_size{0};
        float m_duration = 0;  // 0: until somebody hides it
        bool m_useTouchHandle = true;
        bool m_useTargetRectSize = false;  // as large as the control, whatever m_size says
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    bool AndroidFunc_GoBack() override;
    void OnFrame() override;
    // The target may be touched from here on.
    void ScreenUnlock();

private:
    void Place(const UIArgument& argument);
    void TakeTargetRect();
    void PutFrame();
    void TurnHand();  // to the side of the frame where there is room for it
    void LockFor(float duration);

    ScreenMode m_mode = ScreenMode::UI;
    Ref<Rect> m_focus;
    Ref<SceneObject> m_target;
    glm::vec2 m_size{0};
    glm::vec3 m_offset{0};  // from the target's pivot to its middle
    Ref<SceneObject> m_touchHandle;
};
