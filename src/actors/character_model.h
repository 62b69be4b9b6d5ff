#pragma once

#include <string>

#include "actors/character_base_model.h"

class CharacterData;
class FloatingUI;

// A resident.
class CharacterModel : public CharacterBaseModel {
public:
    void Set(CharacterData* data) { m_data = data; }
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void OnCreate() override;

    bool PauseAnimation = false;  // shows nothing new
    CharacterData* m_data = nullptr;
    std::string m_friendKey;       // under which the helper is known that belongs to them; empty for none
    Ref<SceneObject> m_pivot;      // what the camera looks at
    Ref<SceneObject> m_uiTarget;   // where bubbles touch them
    Ref<FloatingUI> m_floatingUI;  // the bubble that the world has hung over them

private:
    void TossTreat() const;

    Ref<SceneObject> m_fxWalk;
};
