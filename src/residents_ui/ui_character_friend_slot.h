#pragma once

#include "ui/ui_component.h"

class CharacterData;
class NpcData;

// Somebody in a list of those who could make a pair. One who is part of it already can't be chosen again.
class UICharacterFriendSlot : public UIComponent {
public:
    using OnUid = std::function<void(const std::string& uid)>;

    void Set(const CharacterData& data, bool selected, OnUid callback);
    void Set(const NpcData& data, bool selected, OnUid callback);

private:
    void Set(std::string name, bool selected, OnUid callback);

    OnUid m_callback;  // kept for a list that asks for it; the cell itself doesn't
};
