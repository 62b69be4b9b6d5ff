#pragma once

#include "events/attendance_argument.h"

class CountdownTimer;
struct DSAttendance_Setting;

// A day of the welcome: its present, and below it the second one, behind glass until all of these are bought.
class UIAttendanceExtraDaySlot : public UIComponent {
public:
    void Set(const DSAttendance_Setting& day);

    void OnCreate() override;
    FIELDS_AFTER(UIComponent, m_free, m_extra)

private:
    void ShowExtra(const DSAttendance_Setting& day);
    void OnDayPass();

    Ref<UIComponent> m_free;
    std::vector<Ref<UIComponent>> m_extra;
    int32_t m_attendanceID = 0;
};

// The calendar that welcomes a new player. Whoever can't wait pays for tomorrow's present.
class UIAttendanceFirstUser : public UIBase {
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
    void OnUnlock();

    std::vector<Ref<UIAttendanceExtraDaySlot>> m_slots;
    Ref<CountdownTimer> m_timer;
};
