#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/signed_in.h"
#include "events/attendance_argument.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "player/offline_manager.h"
#include "player/purchase_record.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

std::string_view ScreenOf(const DSAttendance& calendar) {
    static constexpr std::pair<std::string_view, std::string_view> Screens[] = {
        {"repeat", "UIAttendance"}, {"firstuser", "UIAttendanceFirstUser"}, {"relay", "UIAttendanceRelay"}};
    for (const auto& [type, screen] : Screens)
        if (GameUtil::IsSameWord(calendar.Type, type)) return screen;
    return {};
}

void OpenCalendar(const DSAttendance& calendar) {
    const std::string_view screen = ScreenOf(calendar);
    if (!screen.empty()) UIManager::Instance().ShowUI(screen, AttendanceArgument{.m_attendanceID = calendar.Key()});
}

void VisitCalendar(const DSAttendance& calendar) {
    UIManager& screens = UIManager::Instance();
    const bool isForSale = calendar.UnlockProductID != 0 && !PurchaseRecord::Has(calendar.UnlockProductID);
    const auto open = [&calendar] { OpenCalendar(calendar); };
    screens.StartRoutine(isForSale ? screens.InitIAP(open) : screens.GetPrices(open));
}

namespace {
bool IsOver(const DSAttendance& calendar) {
    const AttendanceData* record = UserData::UserAttendance->Get(calendar.Key());
    const auto end = AttendanceContainer::ExpiryOf(calendar);
    return PurchaseRecord::Has(calendar.UnlockProductID) || (end && *end < Now() && !(record && record->OwesExtra()));
}

bool IsFree() {
    return !GameNotificationManager::Instance().IsShow() &&
           !UIManager::Instance().IsShowUI<class UIShopPurchaseCompletePopup>();
}
}  // namespace

// A bottle has to be opened on the beach. Second presents alone don't open a calendar whose days are over: its button
// in the header still leads there. The facilities begin after this, and nobody pays for reading: that time is credited
// as time away, whatever of it already was. The clock doesn't ring for seconds alone.
Routine OpenDueCalendars() {
    if (!UserData::IsInit()) co_return;
    constexpr double Minute = 60;
    OfflineManager& idle = OfflineManager::Instance();
    const int32_t credited = idle.AccumulatedTime;
    const DateTime begin = Now();
    for (const DSAttendance& calendar : TableDataManager::TableOf<DSAttendance>()) {
        const std::string_view screen = ScreenOf(calendar);
        if (screen.empty() || IsOver(calendar)) continue;
        co_await Until(&IsFree);
        AttendanceContainer& records = *UserData::UserAttendance;
        if (!records.Has(calendar.Key())) records.Add(AttendanceData::Create(calendar.Key()));
        const AttendanceData& record = *records[calendar.Key()];
        if (GameUtil::IsSameWord(calendar.Type, "relay") || record.IsBeyondEnd() || !record.IsDue()) continue;
        OpenCalendar(calendar);
        co_await Until([screen] { return !UIManager::Instance().IsShowUI(screen); });
        // Messages wait until the player has arrived; what a calendar has brought doesn't.
        while (const auto present = GameNotificationManager::Instance().Find(NotificationType::Item)) {
            UIManager::Instance().ShowUI("UIRewardItemPopup", present);
            co_await Until([] { return !UIManager::Instance().IsShowUI("UIRewardItemPopup"); });
        }
    }
    double missed = std::max(Now().SecondsSince(begin), 0.0);
    if (credited == 0) missed = std::round(missed / Minute) * Minute;
    idle.AccumulatedTime = std::min(credited + static_cast<int32_t>(missed), idle.OfflineAllowableTime());
}
