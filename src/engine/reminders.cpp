/*
 * Keeps planned reminders in one list, from which ShowDue, called again and again, takes those
 * that have fallen due and passes them to notify-send where the desktop allows it.
 */
#include "engine/reminders.h"

#include <algorithm>

#include "engine/desktop.h"
#include "engine/log.h"
#include "engine/programs.h"
#include "engine/resources.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
std::vector<Reminders::Reminder> s_planned;
[[maybe_unused]] const bool s_isReset = (World::AddReset(&Reminders::CancelAll), true);

void Show(const Reminders::Reminder& reminder) {
    Log::Info("reminds: {}: {}", reminder.title, reminder.text);
    if (!Desktop::IsAllowed()) return;
    const std::string icon = (Resources::Root() / (reminder.icon + ".png")).string();
    // The "--" ends the options, so a title that starts with a dash is still taken as text.
    Programs::Start(Programs::Service::Reminders, {"notify-send", "--app-name=" + reminder.sender, "--icon=" + icon,
                                                   "--", reminder.title, reminder.text});
}
}  // namespace

void Reminders::Plan(Reminder reminder) { s_planned.push_back(std::move(reminder)); }

const std::vector<Reminders::Reminder>& Reminders::Planned() { return s_planned; }

void Reminders::Cancel(int id) {
    std::erase_if(s_planned, [id](const Reminder& each) { return each.id == id; });
}

void Reminders::CancelAll() { s_planned.clear(); }

void Reminders::ShowDue() {
    std::erase_if(s_planned, [](const Reminder& each) {
        if (each.due > Time::Running()) return false;
        // With due 100 and lasts 30 it is shown up to 130; at 131 it is dropped unseen. Show must
        // not plan or cancel, as the list is being erased from.
        if (Time::Running() <= each.due + each.lasts) Show(each);
        return true;
    });
}
