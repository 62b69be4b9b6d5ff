/*
 * Lets the player rename somebody for a price. Ask hides the calling screen and opens the text
 * editor with three callbacks: one that checks the name, one that sends it to the server and one
 * that brings the screen back. After a successful change the popup closes, the screen returns and
 * the caller hears the new name, in this order.
 */
#include "residents_ui/renaming.h"

#include "actors/character_requests.h"
#include "common/tables/game_setting.h"
#include "data/localization.h"
#include "data/words.h"
#include "player/item_container.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/game_notification_manager.h"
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
    // Given to the editor as its check: the unchanged name is turned down with a toast, before
    // anything is paid or sent.
    const auto isNew = [present](const std::string& name) {
        if (name != present) return true;
        GameNotificationManager::Toast(Text(SameNameText));
        return false;
    };
    // The lambda holds a plain reference, and the screen may be gone when the player cancels or
    // the server answers, hence WhileThere.
    const auto comeBack = WhileThere(&screen, [&screen] { screen.SetSeen(true); });
    const auto rename = [uid, comeBack, renamed = std::move(renamed)](const std::string& name) {
        // Stock and price are read again on confirming, since both may have changed while the
        // player was typing.
        if (!UserData::UserInventory->Have(PriceItem(), Price())) return UINotEnoughItemPopup::Open(PriceItem());
        WebRequestAPI::UpdateCharacterNickName(uid, name, [name, comeBack, renamed] {
            UIManager::Instance().Hide<UITextEditorPopup>();
            comeBack();
            // Unlike comeBack, this has no guard of its own, so the caller must pass something
            // that can outlive its screen.
            renamed(name);
            GameNotificationManager::Toast(Text(Words::NiceName));
        });
    };
    UIManager::Instance().ShowUI<UITextEditorPopup>({
        .m_type = UITextEditorPopup::PopupType::OK,
        .m_title = Text(Words::NewName),
        .m_desc = Text(Words::WhatShallItBeCalled),
        .m_defaultText = present,
        .m_modifyRequiredItemID = PriceItem(),
        .m_modifyRequiredValue = Price(),
        .m_modify = rename,
        .m_cancel = comeBack,
        .m_check = isNew,
        .m_positiveBtnText = Text(Words::Done),
        .m_negativeBtnText = Text(Words::Cancel),
    });
}
