#pragma once

#include <functional>
#include <string_view>

#include "actors/character_animation_state.h"
#include "actors/character_prop_slot.h"
#include "core/i_update.h"
#include "core/making_way.h"
#include "core/touchable_object.h"

class CharacterAnim;
class CharacterBody;
class HeadLookController;
struct DSCharacter_Color;

// A puppet: somebody with the body of a resident who does nothing but what a screen or a scene tells them. Nobody
// registers them, and no record belongs to them.
//
//     DummyModel* guide = CharacterManager::Instance().GetTempCharacter(*row);
//     guide->SetParts(*hat);
//     guide->PlayAnimation(CharacterAnimationState::WigWag, true);
class DummyModel : public TouchableObject {
public:
    void PlayAnimation(CharacterAnimationState state, bool fade);
    // Turns the head there within a second; with null, back to rest.
    void SetLookAt(SceneObject* target);

    void SetParts(const DSCharacter_Prop& prop);
    void ResetParts();  // takes everything off
    void SetColor(const DSCharacter_Color& color);
    void ResetColor();
    // Null where the body has no such place.
    CharacterPropSlot* GetParts(CharacterPropSlot::Type type) const { return CharacterPropSlot::At(m_parts, type); }
    CharacterPropSlot* GetParts(std::string_view name) const { return GetParts(CharacterPropSlot::PlaceOf(name)); }

    void SetTouchCallBack(std::function<void()> callback) { m_callback = std::move(callback); }
    void OnTouchEvent(const glm::vec3& screenPoint) override;

    void OnCreate() override;
    void OnLateFrame() override;

    Ref<SceneObject> m_pivot;     // what the camera looks at
    Ref<SceneObject> m_uiTarget;  // where bubbles touch them
    Ref<CharacterAnim> m_animation;

    FIELDS(m_pivot, m_uiTarget, m_animation)

private:
    Ref<HeadLookController> m_headController;
    Ref<SceneObject> m_lookAt;
    Ref<SceneObject> m_propFX;  // of what was put on last
    Ref<CharacterBody> m_skin;
    std::function<void()> m_callback;
    CharacterPropSlot::Places m_parts;
    MakingWay m_makingWay;
};

// The child among the puppets: it only looks about.
class DummyChildModel : public Component, public IUpdate {
public:
    void PlayAnimation(CharacterAnimationState state, bool fade);
    void OnCreate() override;
    void OnUpdate(float dt) override;

private:
    Ref<CharacterAnim> m_animation;
};
