/*
 * Shows a yes-or-no question or a plain message, on the common or on the system's layer. The Ask
 * and Tell methods all go through Open, which sets the type, fills in missing button texts,
 * releases the lock's switch and shows the popup with its content. Whether a common one is raised
 * over a lock is decided anew at each opening, since the same popup may be used again.
 */
#include "ui/ui_message_popup.h"

#include "data/localization.h"
#include "data/words.h"
#include "engine/interface/canvas.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIMessagePopup);
REGISTER_SCREEN(UISystemMessagePopup);

namespace {
// Over the lock that somebody still holds, where the system's messages always are.
void Raise(SceneObject& message, bool isHeld) {
    constexpr int OverLock = 504;
    // A canvas of its own marks a message as raised: it is added once, and taken off when the next
    // opening finds no lock.
    auto* raised = message.Get<Canvas>();
    if (isHeld && !raised) message.Add<Canvas>()->SetOrder(OverLock);
    if (!isHeld && raised) message.Remove(raised);
}

template<class Popup> void Open(MessageContent::PopupType type, MessageContent&& content) {
    const auto orText = [](std::string& text, int32_t id) {
        if (text.empty()) text = Text(id);
    };
    content.type = type;
    orText(content.m_positiveBtnText, type == MessageContent::PopupType::OK ? Words::Ok : Words::Yes);
    orText(content.m_negativeBtnText, Words::No);
    UIManager& screens = UIManager::Instance();
    screens.SetScreenUnlock();  // a locked screen would swallow the answer
    const UIBase* message = screens.ShowUI<Popup>({{}, std::move(content)});
    // SetScreenUnlock clears only the switch, so the screen still counts as locked here while
    // m_lockHolders is above 0.
    if (message && std::same_as<Popup, UIMessagePopup>) Raise(*message->Owner(), screens.IsScreenLock());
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
    Owner()->SetSiblingIndex(-1);
}
