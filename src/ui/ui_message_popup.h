#pragma once

#include "ui/message_dialog.h"

// The game's common dialog: a question or a message, with one button or two.
//
//     auto question = std::make_shared<UIMessagePopup::UIArgument>();
//     question->type = UIMessagePopup::PopupType::YesOrNo;
//     question->m_titleText = Localization::GetText<DSStringtable>(85, "Text_");
//     question->m_positive = [] { SceneController::QuitApplication(); };
//     UIManager::Instance().ShowUI("UIMessagePopup", question);
class UIMessagePopup : public MessageDialog<UIBase> {
public:
    using PopupType = MessageContent::PopupType;
    struct UIArgument : Argument, MessageContent {};
};

// The same above everything else: leaving the game, and the loss of the connection.
class UISystemMessagePopup : public UIMessagePopup {};
