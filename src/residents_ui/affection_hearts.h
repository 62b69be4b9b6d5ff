#pragma once

class CharacterData;
class UIComponent;

// The images AffectionLevel-1 to -5 of a widget: the hearts of all levels reached are full, and the next one as far as
// they have come.
void ShowAffectionHearts(UIComponent& widget, const CharacterData& resident);
