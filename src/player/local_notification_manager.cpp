/*
 * Keeps a list of planned reminders by id and hands them to the device while the player is away.
 * Losing the focus fills the list from the player's present state, if they want reminders, and
 * passes on those whose moment is still ahead; gaining it takes them back from the device. Times
 * are kept as the moment of adding plus seconds, and become a delay from now only when they are
 * handed over.
 */
#include "player/local_notification_manager.h"

#include "common/account/guide_field.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/application_mode.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "engine/time.h"
#include "net/server_sync_time.h"
#include "net/user_authorization.h"
#include "player/daily_reset.h"
#include "player/mail_box.h"
#include "player/offline_manager.h"
#include "player/quest_container.h"
#include "player/user_guides.h"

namespace {
constexpr int32_t DelaySeconds = 120;
constexpr int32_t MailDays = 5;
}  // namespace

Reminders::Reminder NotificationData::GetLocalNotification() const {
    // Reminders are due by the running clock and not by a date, hence the sum; a delay of 1500
    // becomes 1.5 seconds from now.
    const double due = Time::Running() + static_cast<double>(delay) / 1000;
    return {.id = id,
            .sender = ApplicationMode::ProductName,
            .title = title,
            .text = text,
            .icon = "Sprites/AppIcon",
            .due = due,
            .lasts = lasts};
}

void LocalNotificationManager::AddLocalNotification(int32_t id, std::string title, std::string content, int32_t second,
                                                    double lasts) {
    // Tested before DelaySeconds is added: what was due 10 seconds ago is dropped, although it
    // would still fire in 110.
    if (second <= 0) return;
    notificationDatas.Set(id, {id, std::move(title), std::move(content), second + DelaySeconds, Now(), lasts});
}

void LocalNotificationManager::SetLocalNotification(const NotificationData& data) {
    Reminders::Plan(data.GetLocalNotification());
}

void LocalNotificationManager::SetLocalNotifications() const {
    for (const auto& [id, each] : notificationDatas) {
        // Counted anew from addTime: 600 seconds ahead become a fireTime of 720, and a minute
        // later 660000 milliseconds are left.
        const auto delay = static_cast<int64_t>(each.Due().SecondsSince(Now()) * 1000);
        if (delay > 0) SetLocalNotification({id, each.title, each.content, delay, each.lasts});
    }
}

void LocalNotificationManager::CancelScheduleNotification(int32_t id) {
    notificationDatas.Remove(id);
    Reminders::Cancel(id);
}

void LocalNotificationManager::CancelAllScheduleNotifications() {
    Reminders::CancelAll();
    // Gathered first, so that the map isn't changed while it is walked.
    std::vector<int32_t> past;
    for (const auto& [id, each] : notificationDatas)
        if (each.Due() < Now()) past.push_back(id);
    for (const int32_t id : past) notificationDatas.Remove(id);
}

void LocalNotificationManager::OnFocus(bool gained) {
    // Comes first in both directions, so that a new plan doesn't meet the reminders of the last
    // one.
    CancelAllScheduleNotifications();
    if (gained || !UserData::IsInit() || !UserAuthorization::WantsPush()) return;
    AddAll();
    SetLocalNotifications();
}

void LocalNotificationManager::OnQuit() {
    CancelAllScheduleNotifications();
    // Hands over what is already in the list; AddAll isn't run here.
    if (UserAuthorization::WantsPush()) SetLocalNotifications();
}

void LocalNotificationManager::AddAll() {
    constexpr int32_t BusyText = 30001, NewDayText = 30003, WishesText = 30004;
    const char* const game = ApplicationMode::ProductName;
    const int32_t untilReset = UserData::DailyContentsResetTotalSeconds();
    AddLocalNotification(MaxOfflineRewards, game, Text(BusyText),
                         OfflineManager::Instance().OfflineRewardsTimeRemaining());
    AddLocalNotification(ResetAttendance, game, Text(NewDayText), untilReset);
    if (UserData::HasCompletedGuide(GuideField::Feeding))
        AddLocalNotification(MaxFoodQuests, game, Text(WishesText),
                             UserData::UserQuest->FullStackFoodQuestTimeRemaining());
    AddMails();
}

// For each present of the day the next five days, just after it has come.
void LocalNotificationManager::AddMails() {
    for (const DSMail& mail : TableDataManager::TableOf<DSMail>()) {
        const auto* words = TableDataManager::GetData<DSMail_Notification>(mail.Key());
        if (!words) continue;
        const int32_t second = MailBox::SecondsUntil(mail);
        // Each present has a hundred ids: key 3 on day 2 is 400001 + 300 + 2 = 400303, so MailDays
        // must not go above 100.
        for (int32_t day = 0; day < MailDays; ++day)
            AddLocalNotification(Mail + mail.Key() * 100 + day, Localization::GetText(words->Title_),
                                 Localization::GetText(words->Desc_), second + day * DateTime::SecondsPerDay + 2,
                                 mail.ValidHour * 3600.0);
    }
}
