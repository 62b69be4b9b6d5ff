#include "residents_ui/renaming.h"

#include "common/tables/game_setting.h"
#include "core/game_notification_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "hud/ui_not_enough_item_popup.h"
#include "net/web_request_api.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "ui/ui_manager.h"
#include "ui/ui_text_editor_popup.h"

namespace {
constexpr int32_t SameNameText = 20014;

int32_t PriceItem() { return GameSetting::Int("ModifyCharacterNameRequiredItemID"); }
int32_t Price() { return GameSetting::Int("ModifyCharacterNameRequiredValue"); }
}  // namespace

void Renaming::Ask(const std::string& uid, const std::string& present, UIBase& screen,
                   std::function<void(const std::string& name)> renamed) {
    screen.SetSeen(false);
    const auto question = std::make_shared<UITextEditorPopup::UIArgument>();
    question->m_type = UITextEditorPopup::PopupType::OK;
    question->m_title = Text(Words::NewName);
    question->m_desc = Text(Words::WhatShallItBeCalled);
    question->m_negativeBtnText = Text(Words::Cancel);
    question->m_positiveBtnText = Text(Words::Done);
    question->m_defaultText = present;
    question->m_modifyRequiredItemID = PriceItem();
    question->m_modifyRequiredValue = Price();
    question->m_check = [present](const std::string& name) {
        if (name != present) return true;
        GameNotificationManager::Toast(Text(SameNameText));
        return false;
    };
    const auto comeBack = [screen = Ref(&screen)] {
        if (screen) screen->SetSeen(true);
    };
    question->m_cancel = comeBack;
    question->m_modify = [uid, comeBack, renamed = std::move(renamed)](const std::string& name) {
        if (!UserData::UserInventory->Have(PriceItem(), Price())) return UINotEnoughItemPopup::Open(PriceItem());
        UIManager::Instance().SetScreenLock();
        WebRequestAPI::UpdateCharacterNickName(uid, name, [name, comeBack, renamed] {
            UIManager& screens = UIManager::Instance();
            screens.Hide<UITextEditorPopup>();
            comeBack();
            screens.SetScreenUnlock();
            renamed(name);
            GameNotificationManager::Toast(Text(Words::NiceName));
        });
    };
    UIManager::Instance().ShowUI<UITextEditorPopup>(question);
}
