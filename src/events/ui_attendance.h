#pragma once

#include "events/attendance_argument.h"

class CountdownTimer;
struct DSAttendance_Setting;

// A day of a calendar: its present is still wrapped, or open, or taken.
class UIAttendanceDaySlot : public UIComponent {
public:
    void Set(const DSAttendance_Setting& day);
};

// The calendar that begins anew after its last day. What is due has to be taken before one goes on.
class UIAttendance : public UIBase {
public:
    using UIArgument = AttendanceArgument;
    static UIArgument Sample();

    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    bool GivesWay() override;  // today's present can wait
    void OnShow() override;
    FIELDS_AFTER(UIBase, m_slots)

private:
    void Claim();

    std::vector<Ref<UIAttendanceDaySlot>> m_slots;
    Ref<CountdownTimer> m_timer;
};
