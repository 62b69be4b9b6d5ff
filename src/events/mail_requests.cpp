/*
 * Claims what is attached to a mail, in two variants that differ in the kind of their ID. Each
 * copies the contents when the request is made, and on the reply grants them, loads the new box
 * and hides the progress display.
 */
#include "events/mail_requests.h"

#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/mail_operations.h"
#include "core/changes.h"
#include "economy/server_steps.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/given_items.h"
#include "net/server_sync_time.h"
#include "net/web_request_manager.h"
#include "player/mail_box.h"
#include "player/new_request.h"
#include "ui/ui_manager.h"

// The box may be filled anew before the reply comes, so what was in a letter is remembered with the request.

namespace {
using Items = WebRequestAPI::Items;

// A mail that isn't in the box gives an empty list.
template<class Mail> Items ContentsOf(const std::shared_ptr<const Mail>& mail) {
    return mail ? mail->m_items : Items{};
}

// AdvertisementPass passes both tests, so it spends a pass and is credited as an advertisement
// too; None does neither. What is granted depends on how, while the flying icons show the plain
// contents.
void TakeContents(const Items& contents, MailGetRewardType how) {
    if (how == MailGetRewardType::AdvertisementPass) SpendPass();
    if (how != MailGetRewardType::None) CreditAdvertisement();
    GrantItems(RewardOf(contents, how), true);
    MassiveCollectingItemUI::FlyItems(contents, {0, 0, 0});
}

void ShowBox(const WebResponse::MailBox& reply) {
    MailBox::Load(reply.userMailBox);
    Changes::Note(Change::Mail);
    UIManager::Instance().HideProgress();
}
}  // namespace

WebTask WebRequestAPI::GetRewardedMail(int32_t mailID, MailGetRewardType type) {
    return WebRequestManager::Instance().Request(
        NewRequest<WebRequest::GetRewardedMail>(mailID, static_cast<int32_t>(type)),
        [mailID, type, contents = ContentsOf(MailBox::GetMail(mailID))](const WebResponse::MailBox& reply) {
            TakeContents(contents, type);
            // Set ahead of ShowBox, so the new opening time is in place when the change is noted.
            if (const auto* mail = TableDataManager::GetData<DSMail>(mailID))
                MailBox::RewardedMails.Set(mailID, OpeningOfTaken(*mail, Now()));
            ShowBox(reply);
        });
}

WebTask WebRequestAPI::GetAttachedItems(const std::string& mailID, MailGetRewardType type) {
    return WebRequestManager::Instance().Request(
        NewRequest<WebRequest::MailBox>(mailID, static_cast<int32_t>(type)),
        [type, contents = ContentsOf(MailBox::GetMail(mailID))](const WebResponse::MailBox& reply) {
            TakeContents(contents, type);
            ShowBox(reply);
        });
}
