/*
 * Shows one letter with its text, its first item and its expiry, and sends the request for what is
 * in it. Set binds the letter and a way of taking it to each of three buttons, and a tap goes
 * through OnGet. From there a film is watched first if that way was chosen, and Ask then picks the
 * request by whether the letter is a client or a server mail.
 */
#include "events/ui_mail_slot.h"

#include "common/game_day.h"
#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "data/localization.h"
#include "events/mail_requests.h"
#include "player/item_container.h"
#include "shop/advertisement_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIMailSlot);

namespace {
void Ask(const UIMailSlot::Mail& mail, MailGetRewardType type) {
    if (mail->m_type == MailBox::MailData::Type::Client)
        WebRequestAPI::GetRewardedMail(mail->GetMail<MailBox::ClientMail>().m_id, type);
    else
        WebRequestAPI::GetAttachedItems(mail->GetMail<MailBox::ServerMail>().m_id, type);
}

void ShowFilm(const UIMailSlot::Mail& mail) {
    // The request goes out from the film's callback, which holds the letter by shared pointer and
    // needs neither the row nor the screen.
    AdvertisementManager::Instance().Watch(AdvertisementManager::AdvertisementType::Mail2x,
                                           [mail] { Ask(mail, MailGetRewardType::Advertisement); });
}
}  // namespace

void UIMailSlot::Set(const Mail& mail) {
    SetText("MailText", mail->GetText(Localization::LanguageType()));
    const bool isEmpty = mail->m_items.empty();
    // Just the first item has room in the row, and a letter without items must not be indexed at
    // all.
    SetItemIcon("Thumbnail", isEmpty ? 0 : mail->m_items[0].itemID);
    SetText("CountText", isEmpty ? "" : GameUtil::BigInteger::GetUnit(BigInt::FromText(mail->m_items[0].count)));
    Owner()->Need("ExpireTime").SetActive(!mail->WaitsForGood());
    SetText("ExpireTimeText", LastDayText(mail->m_expire));

    const bool hasPass = UserData::UserInventory->HasPass();
    // At most one of these two buttons shows: the film without the pass, the other with it.
    GetButton("Btn_Advertisement")->Owner()->SetActive(mail->m_advertisement && !hasPass);
    GetButton("Btn_AdvertisementPass")->Owner()->SetActive(mail->m_advertisement && hasPass);
    const std::string times = "x" + std::to_string(GameSetting::Int("AdvertisementMailRewardRatio"));
    for (const char* text : {"AdvertisementTimes", "AdvertisementPassTimes"}) SetText(text, times);

    for (const auto& [button, type] : {std::pair("Btn_Get", MailGetRewardType::None),
                                       {"Btn_Advertisement", MailGetRewardType::Advertisement},
                                       {"Btn_AdvertisementPass", MailGetRewardType::AdvertisementPass}})
        SetClickListener(button, [mail, type] { OnGet(mail, type); });
}

void UIMailSlot::OnGet(const Mail& mail, MailGetRewardType type) {
    // The letter may have ended since the row was drawn. Then nothing is requested and the mail
    // box is refreshed instead.
    if (!mail->CanBeTaken()) return UIManager::Instance().Refresh<class UIMailBox>();
    type == MailGetRewardType::Advertisement ? ShowFilm(mail) : Ask(mail, type);
}
