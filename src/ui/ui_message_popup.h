#pragma once

#include "ui/message_dialog.h"

// The game's common dialog: a question with two buttons, or a message with one.
//
//     UIMessagePopup::Ask({.m_titleText = Text(SkipText), .m_messageText = Text(SureText), .m_positive = [this] {
//     Leave(); }}); UIMessagePopup::Tell({.m_titleText = Text(Words::Notice), .m_messageText =
//     Text(Words::NotEnoughYet)});
//
// The buttons say yes, no, and OK where nothing else is given. It unlocks the screen, so that it can be answered.
class UIMessagePopup : public MessageDialog<UIBase> {
public:
    using PopupType = MessageContent::PopupType;
    struct UIArgument : Argument, MessageContent {};

    static void Ask(MessageContent question);
    static void Tell(MessageContent message);
};

// The same above everything else: leaving the game, and the loss of the connection.
class UISystemMessagePopup : public UIMessagePopup {
public:
    static void Ask(MessageContent question);
    static void Tell(MessageContent message);
    static bool IsTelling();  // and not asking

    void OnLateFrame() override;
};
