#include "ui/ui_message_popup.h"

#include "data/localization.h"
#include "data/words.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIMessagePopup);
REGISTER_SCREEN(UISystemMessagePopup);

namespace {
template<class Popup> void Open(MessageContent::PopupType type, MessageContent&& content) {
    const auto orText = [](std::string& text, int32_t id) {
        if (text.empty()) text = Text(id);
    };
    content.type = type;
    orText(content.m_positiveBtnText, type == MessageContent::PopupType::OK ? Words::Ok : Words::Yes);
    orText(content.m_negativeBtnText, Words::No);
    UIManager::Instance().SetScreenUnlock();  // a locked screen would swallow the answer
    UIManager::Instance().ShowUI<Popup>({{}, std::move(content)});
}
}  // namespace

void UIMessagePopup::Ask(MessageContent question) { Open<UIMessagePopup>(PopupType::YesOrNo, std::move(question)); }
void UIMessagePopup::Tell(MessageContent message) { Open<UIMessagePopup>(PopupType::OK, std::move(message)); }
void UISystemMessagePopup::Ask(MessageContent question) {
    Open<UISystemMessagePopup>(PopupType::YesOrNo, std::move(question));
}
void UISystemMessagePopup::Tell(MessageContent message) {
    Open<UISystemMessagePopup>(PopupType::OK, std::move(message));
}
bool UISystemMessagePopup::IsTelling() {
    const UIBase* popup = UIManager::Instance().GetUI<UISystemMessagePopup>();
    return popup && popup->IsShow() && popup->GetArgument<UIArgument>()->type == PopupType::OK;
}

// A guide that goes on meanwhile opens its next words below it.
void UISystemMessagePopup::OnLateFrame() {
    UIMessagePopup::OnLateFrame();
    if (Owner()->Parent()->Children().back() != Owner()) Owner()->SetSiblingIndex(-1);
}
