#pragma once

#include "actors/character_base_model.h"

class CharacterUI;
class ChildData;

// A child, which crawls about until it has grown up. Dummies are the same to look at, but nobody's record.
class ChildModel : public CharacterBaseModel {
public:
    void Set(ChildData* data);
    void SetNickName(std::string name);
    void SetUnseen(bool unseen);  // whom the player has yet to see isn't there

    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;  // takes the camera there

    void OnCreate() override;
    void OnDestroy(Farewell farewell) override;

    ChildData* m_data = nullptr;
    Ref<SceneObject> m_pivot;     // what the camera looks at
    Ref<SceneObject> m_uiTarget;  // where hearts and bubbles touch it
    Ref<CharacterUI> m_ui;        // null for dummies, and where nothing can float
    Ref<SceneObject> m_fx_tears;  // while it cries
};
