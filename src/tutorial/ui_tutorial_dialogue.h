#pragma once

#include "ui/ui_base.h"

// What a guide tells the player.
class UITutorialDialogue : public UIBase {
public:
    enum class DialogueType { Whale, Toast_Top, Toast_Bottom };
    struct UIArgument : Argument {
        bool m_lock = true;  // nothing else is touched until the player has read it
        DialogueType m_type = DialogueType::Whale;
        std::string m_text;
    };
};
