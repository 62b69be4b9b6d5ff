#pragma once

#include "engine/routine.h"
#include "ui/ui_base.h"

// What the screens of calendars are opened with, whatever their kind.
struct AttendanceArgument : UIBase::Argument {
    int32_t m_attendanceID = 0;
};

struct DSAttendance;

// The screen of a calendar, by its kind.
std::string_view ScreenOf(const DSAttendance& calendar);
void OpenCalendar(const DSAttendance& calendar);
// The same for whoever taps on it. The prices of the store come first; without a store opens what is free or paid.
void VisitCalendar(const DSAttendance& calendar);
// What is due when the player arrives: one screen after another.
Routine OpenDueCalendars();
