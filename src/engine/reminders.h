#pragma once

#include <limits>
#include <string>
#include <vector>

// What the desktop shows in the game's name while the player is elsewhere. The game has to run for that, be it behind
// other windows or minimised.
namespace Reminders {
inline constexpr double ForGood = std::numeric_limits<double>::infinity();

struct Reminder {
    int id = 0;
    std::string sender;  // who it comes from, as the desktop names them
    std::string title, text;
    std::string icon;        // a picture below assets/: "Sprites/AppIcon"
    double due = 0;          // Time::Running()
    double lasts = ForGood;  // seconds for which it is true
};

void Plan(Reminder reminder);
const std::vector<Reminder>& Planned();
void Cancel(int id);
void CancelAll();

// Shows those that have fallen due, unless they are over: the machine may have slept for days. The window does it in
// each frame, and now and then while it sleeps.
void ShowDue();
}  // namespace Reminders
