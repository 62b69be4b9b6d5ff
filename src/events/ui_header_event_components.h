#pragma once

#include "ui/ui_component.h"

// The header's buttons of calendars and live events. Each decides whether it shows when it is switched on.
class UIHeaderAttendanceComponent : public UIComponent {};
class UIHeaderGameEventComponent : public UIComponent {};
