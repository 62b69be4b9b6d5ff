/*
 * Shows a repeating attendance calendar, one slot per day, and lets the player claim the present
 * that is due. The screen knows only the id from its argument and looks the record up on each
 * refresh. The slots do the same through the key of their day, so both always draw from the same
 * record.
 */
#include "events/ui_attendance.h"

#include <algorithm>

#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "events/claiming.h"
#include "hud/next_day.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "ui/screen_samples.h"

REGISTER_COMPONENT(UIAttendanceDaySlot);
REGISTER_SCREEN(UIAttendance);

// The record's m_day is the next day to be taken. With m_day at 4, days 1 to 3 are completed, day
// 4 is open if it is due and wrapped if not, and day 5 is wrapped. Without a record every day
// stays wrapped.
void UIAttendanceDaySlot::Set(const DSAttendance_Setting& day) {
    SetText("Day", std::to_string(day.Day));
    if (const auto* package = TableDataManager::GetData<DSPackage>(day.PackageID)) {
        SetIcon("RewardItemIcon", package->Icon);
        SetText("RewardItemText", Localization::GetText(package->Title_));
    }
    const AttendanceData* calendar = UserData::UserAttendance->Get(day.Key());
    const bool isTaken = calendar && day.Day < calendar->m_day;
    const bool isNow = calendar && day.Day == calendar->m_day && calendar->IsDue();
    SetActive("Now", isNow);
    SetActive("Completed", isTaken);
    SetActive("Wrapped", !isNow && !isTaken);
}

UIAttendance::UIArgument UIAttendance::Sample() {
    const DateTime yesterday = Now().AddDays(-1);
    UserData::UserAttendance->Add(AttendanceData::Create(1, 4, 1, yesterday));
    return {.m_attendanceID = 1};
}

void UIAttendance::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAttendance::Hide>("Btn_Ok");
    AddClickListener<&UIAttendance::Claim>("Btn_Attendance");
    m_timer = Owner()->GetOrAdd<CountdownTimer>();
}

void UIAttendance::OnShow() {
    UIBase::OnShow();
    OnRefresh();
}

void UIAttendance::OnRefresh() {
    UIBase::OnRefresh();
    const auto argument = GetArgument<UIArgument>();
    const AttendanceData* calendar = argument ? UserData::UserAttendance->Get(argument->m_attendanceID) : nullptr;
    if (!calendar) return;
    SetText("TitleText", Localization::GetText(calendar->Data->Title_));
    // Bounded by both lists, so neither a short calendar nor a screen with few slots is read past
    // its end.
    for (size_t i = 0; i < std::min(m_slots.size(), calendar->m_settings.size()); ++i)
        m_slots[i]->Set(calendar->m_settings[i]);
    // Exactly one of the two buttons is visible: while a present is due, the way on is to claim
    // it.
    GetButton("Btn_Ok")->Owner()->SetActive(!calendar->IsDue());
    GetButton("Btn_Attendance")->Owner()->SetActive(calendar->IsDue());
    CountToNextDay(*m_timer, *this, {});
}

void UIAttendance::Claim() {
    if (const auto argument = GetArgument<UIArgument>()) ClaimDay(*this, argument->m_attendanceID);
}

bool UIAttendance::GivesWay() {
    Hide();
    return true;
}
