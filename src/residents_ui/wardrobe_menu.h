#pragma once

class CharacterData;
class UIComponent;

// The menu of UICharacterFocusing: a place for each kind of thing that a resident can wear or learn. The tabs of its
// lists tell the same.
namespace WardrobeMenu {
void MarkNew(UIComponent& screen);
// Which places are open, what is worn there, and how much there is for them.
void Show(UIComponent& screen, const CharacterData& resident);
}  // namespace WardrobeMenu
