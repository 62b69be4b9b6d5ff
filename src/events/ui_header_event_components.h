#pragma once

#include "ui/ui_component.h"

class CountdownTimer;
struct DSAttendance;

// The header's buttons of calendars and live events. Each decides whether it shows when it is switched on; refreshing
// the header switches those that show off and on.

// Leads to a calendar, and says when something waits there and how long the calendar stays.
class UIHeaderAttendanceComponent : public UIComponent {
public:
    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_attendanceID, m_timer)

private:
    void Hide() { Owner()->SetActive(false); }
    void ShowGlow();
    SceneObject* Glow() const;
    void OnOpen();

    int32_t m_attendanceID = 0;
    Ref<CountdownTimer> m_timer;
};

class UIHeaderGameEventComponent : public UIComponent {};
