#pragma once

#include <map>
#include <string>
#include <vector>

#include "actors/character_anim.h"
#include "actors/character_base_model.h"
#include "actors/character_prop_slot.h"

class CharacterBody;
class CharacterData;
class CharacterPhotosynthesisUpdater;
class CharacterUI;
struct DSCharacter_Animation;
struct DSCharacter_Color;

// A resident. What they wear is in their record; SetProp and SetColor change it, and put on or take off what is worn
// already. The player's stock holds the things that nobody wears.
class CharacterModel : public CharacterBaseModel {
public:
    void Set(CharacterData* data);
    void InitProp();  // the whole look anew, as the record has it
    void SetProp(const DSCharacter_Prop& prop);
    void SetColor(const DSCharacter_Color& color);
    void SetNickName(std::string name);
    // Until the next InitProp, and unknown to the record.
    void SetTemporaryProp(const DSCharacter_Prop& prop);
    void SetTemporaryColor(const DSCharacter_Color& color);

    // Null for a place that the body lacks.
    CharacterPropSlot* GetParts(CharacterPropSlot::Type type) const { return CharacterPropSlot::At(m_parts, type); }
    CharacterPropSlot* GetParts(std::string_view name) const { return GetParts(CharacterPropSlot::PlaceOf(name)); }
    template<class T> T* GetParts(CharacterPropSlot::Type type) const { return dynamic_cast<T*>(GetParts(type)); }

    void Process(float dt) override;
    void PlayAnimation(CharacterAnimationState state, bool fade) override;
    void PlayAnimation(const DSCharacter_Animation& move);

    // Takes the camera there; who has the player's attention already shows one of their moves.
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    Routine InteractionPoint();
    Routine AffectionAnimation();  // makes a heart

    // Where the camera looks can be moved, until it is reset.
    void LocalMovePivot(const glm::vec3& localPosition, float seconds, std::function<void()> callback);
    void ResetPivot();

    void OnCreate() override;
    void OnDestroy(Farewell farewell) override;

    bool PauseAnimation = false;  // shows nothing new
    CharacterData* m_data = nullptr;
    std::string m_friendKey;      // under which the helper is known that belongs to them; empty for none
    Ref<SceneObject> m_pivot;     // what the camera looks at
    glm::vec3 PivotOrigin{0};     // its place on the body
    Ref<SceneObject> m_uiTarget;  // where bubbles touch them
    Ref<CharacterUI> m_ui;        // null where nothing can float over them
    Ref<CharacterPhotosynthesisUpdater> m_photosynthesisUpdater;
    std::vector<const DSCharacter_Animation*> m_pointAnimations;  // the moves that they show when they are tapped

private:
    Routine Show(CharacterAnim::AnimationData move);
    void TossTreat() const;
    const DSCharacter_Prop* DefaultProp(const CharacterPropSlot* slot) const;
    void SetDefaultProp(const DSCharacter_Prop& prop);
    void Wear(CharacterPropSlot& slot, const DSCharacter_Prop& prop);
    void TakeBack(int32_t propID);
    void ShowEffect(const DSCharacter_Prop& prop);
    void HideEffect(const DSCharacter_Prop* prop);
    void EndChange(CharacterPropSlot& slot);

    Ref<CharacterBody> m_skin;
    CharacterPropSlot::Places m_parts;
    std::map<int32_t, Ref<SceneObject>> m_propFX;  // of what is worn, by its id
    Ref<SceneObject> m_fxWalk;
};
