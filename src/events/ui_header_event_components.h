#pragma once

#include "ui/ui_component.h"

class CountdownTimer;
struct DSAttendance;

// The header's buttons of calendars and live events. Each decides whether it shows when it is switched on, and again
// whenever the header is refreshed, which may switch it on (LookAgain).

// Leads to a calendar, and says when something waits there and how long the calendar stays.
class UIHeaderAttendanceComponent : public UIComponent {
public:
    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_attendanceID, m_timer)

private:
    void Redraw();
    void Hide() { Owner()->SetActive(false); }
    std::string GlowName() const { return Owner()->Name() + "-Relay"; }
    void OnOpen();

    int32_t m_attendanceID = 0;
    Ref<CountdownTimer> m_timer;
};

// Leads to a live event, as long as it runs and the player has what unlocks it. A badge says that there is something to
// do.
class UIHeaderGameEventComponent : public UIComponent {
public:
    void OnCreate() override;
    void OnEnable() override;
    FIELDS_AFTER(UIComponent, m_eventID, m_unlockFacilitiesID, m_timer)

private:
    void Hide() { Owner()->SetActive(false); }
    bool UnlockCheck();
    std::string GlowName() const;
    void OnPlayEvent();

    int32_t m_eventID = 0;
    int32_t m_unlockFacilitiesID = 0;  // 0: none; that of a known kind of event goes by its kind
    Ref<CountdownTimer> m_timer;
};
