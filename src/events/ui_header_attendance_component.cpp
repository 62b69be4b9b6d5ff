/*
 * Decides whether a calendar's button stays in the header, and adds the time left, a glow and a
 * news mark. Redraw runs when the component is enabled and again when its countdown ends; it can
 * hide the button but doesn't switch it on. A click ends the glow of a relay calendar and opens
 * the calendar.
 */
#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "events/attendance_argument.h"
#include "events/ui_header_event_components.h"
#include "hud/header_glow.h"
#include "hud/next_day.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "player/user_data.h"
#include "ui/news_mark.h"

REGISTER_COMPONENT(UIHeaderAttendanceComponent);

namespace {
constexpr float GlowSeconds = 60;

bool IsRelay(const DSAttendance& calendar) { return GameUtil::IsSameWord(calendar.Type, "relay"); }
}  // namespace

void UIHeaderAttendanceComponent::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIHeaderAttendanceComponent::OnOpen>("Btn_Attendance");
    if (!m_timer) m_timer = GetInChildren<CountdownTimer>(true);
}

void UIHeaderAttendanceComponent::OnEnable() {
    UIComponent::OnEnable();
    Redraw();
}

void UIHeaderAttendanceComponent::Redraw() {
    const auto* calendar = RowOf<DSAttendance>(m_attendanceID);
    if (!calendar || !UserData::IsInit()) return Hide();
    if (IsRelay(*calendar)) {
        // Comes before the glow, so a button that is about to be hidden doesn't start one.
        if (UserData::Level < GameSetting::Int("RelayAttendanceUnlockWhaleLevel")) return Hide();
        GlowOnce(*GetButton("Btn_Attendance")->Owner(), GlowName(), GlowSeconds);
    }
    const AttendanceData* record = UserData::UserAttendance->Get(m_attendanceID);
    const auto expiry = AttendanceContainer::ExpiryOf(*calendar);
    const bool isOver = AttendanceContainer::IsOver(*calendar, Now());
    // A calendar that is over stays while its record still owes something extra, then without the
    // time badge.
    if (isOver && !(record && record->OwesExtra())) return Hide();
    SetActive("Timebg", expiry && !isOver);
    if (expiry && !isOver) CountDaysLeft(*m_timer, *this, *expiry, [this] { Redraw(); });
    // A bottle that nobody has opened yet only invites. Each day brings another present.
    const bool waits = record && record->WasClaimed() && record->IsDue();
    // The day itself is the mark's number: day 3 passes 3 and day 4 passes 4, so the two differ. 0
    // says that nothing waits.
    NewsMark::Show(*this, "Attendance_Noti", waits ? record->m_day : 0);
}

void UIHeaderAttendanceComponent::OnOpen() {
    const auto* calendar = RowOf<DSAttendance>(m_attendanceID);
    if (!calendar) return;
    if (IsRelay(*calendar)) StopGlow(*GetButton("Btn_Attendance")->Owner(), GlowName());
    VisitCalendar(*calendar);
}
