#pragma once

#include "engine/ref.h"

class CharacterModel;
class OpacityGroup;
class SpeechBubbleUI;
class UIComponent;

// Who has called for the player wishes for something to wear, and says so on the screen about them. The button that
// leads there glows.
class DressingWish {
public:
    void Begin(UIComponent& screen);  // once
    void Show(CharacterModel& resident);
    void Hide();
    // In each frame: the words make way for a move, since whoever jumps would hide behind them.
    void MakeWay(bool isMoving);

private:
    Ref<UIComponent> m_screen;
    Ref<SpeechBubbleUI> m_speech;
    Ref<OpacityGroup> m_words;  // what it says
};
