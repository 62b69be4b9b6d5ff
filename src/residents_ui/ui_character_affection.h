#pragma once

#include "ui/ui_base.h"

class CharacterModel;
class SpeechBubbleUI;

// How fond a resident is of the player, who hears it from them: what their hearts are good for, and the next one.
class UICharacterAffection : public UIBase {
public:
    struct UIArgument : Argument {
        CharacterModel* m_model = nullptr;
        std::function<void()> m_callback;  // when it has gone
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void OnHide() override;
    FIELDS_AFTER(UIBase, m_now, m_next)

private:
    void ShowHelp(bool shown);

    Ref<SceneObject> m_now;   // the hearts of the present level …
    Ref<SceneObject> m_next;  // … and of the next
    Ref<CharacterModel> m_model;
    std::function<void()> m_callback;
    Ref<SpeechBubbleUI> m_speechBubbleUI;
};
