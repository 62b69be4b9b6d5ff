#pragma once

#include <functional>

#include "core/i_update.h"
#include "core/making_way.h"
#include "facilities/facilities_base.h"

class CharacterAnim;
class EmotionUI;
class WhalePropAgent;
struct ActiveProp;
struct DSWhale_Prop;

// The whale's blowhole, which is ticklish. Over it float the bubbles that taps still pay for, one for each charge, and
// the gauge of BlowholeUI. Its lips move by a ClipPlayer of their own, so that the whale swims on.
class Blowhole : public FacilitiesBase, public IUpdate {
public:
    void OnCreate() override;
    void Init(SceneObject* worldSpaceCanvas) override;
    void InitUI(SceneObject* worldSpaceCanvas) override;
    void Play() override;
    void Pause() override;
    void OnAction() override;  // somebody tickles it
    void OnFountain();
    void OnUpdate(float dt) override;

    // Sets another thing on the whale, where the camera looks at its skin, and keeps a record of it. False, and no
    // call, when nothing can stand there.
    bool SetProp(const DSWhale_Prop& prop, const std::function<void(const ActiveProp&)>& callback);

    Ref<WhalePropAgent> m_propAgent;  // holds what stands on the whale
    Ref<SceneObject> m_editingPivot;  // of the whale's brow; its forward axis leads to where one sees it best from
    Ref<SceneObject> m_effectTarget;  // where hearts come from
    Ref<SceneObject> m_interactionRewardPointTarget;  // where one sees what a tap has paid

    FIELDS_AFTER(FacilitiesBase, m_editingPivot)

private:
    void RestoreProps();
    void ShowCharges(int32_t count);

    Ref<SceneObject> m_blowholePoint;
    Ref<SceneObject> m_emotionTarget;  // the whale's eye
    Ref<EmotionUI> m_emotionUI;
    Ref<CharacterAnim> m_animation;
    std::vector<Ref<SceneObject>> m_particles;  // a bubble for each charge
    std::vector<MakingWay> m_makingWay;         // of each, since residents walk through them
    int32_t m_currentBlowHoleInteractionRewardCount = 0;
};
