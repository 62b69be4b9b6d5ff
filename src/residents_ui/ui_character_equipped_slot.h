#pragma once

#include "ui/ui_component.h"

class CharacterData;
struct DSItem;

// A place of the menu: what a resident wears there, or the sign of the place.
class UICharacterEquippedSlot : public UIComponent {
public:
    enum class EquippedType : uint8_t { Animation, Color, Head, Back, Foot, Friends, Face };

    void Set(const CharacterData& data);
    // The first thing of that kind that they wear, and of that place. Null for none.
    static const DSItem* GetEquippedItem(const CharacterData& data, std::string_view itemType,
                                         std::string_view subType);

    FIELDS_AFTER(UIComponent, m_equippedType, m_default, m_equipped)

private:
    void ShowWorn(const DSItem* item);

    EquippedType m_equippedType = EquippedType::Animation;
    Ref<SceneObject> m_default;   // shown while nothing is worn
    Ref<SceneObject> m_equipped;  // shown while something is
};
