/*
 * Passes each change to all followers, in the order in which they joined.
 */
#include "core/changes.h"

#include <vector>

namespace {
std::vector<std::function<void(Change)>>& Followers() {
    // Made on first use, since followers may join while other files' globals are still being
    // initialized.
    static std::vector<std::function<void(Change)>> followers;
    return followers;
}
}  // namespace

void Changes::Note(Change what) {
    for (const auto& follower : Followers()) follower(what);
}

bool Changes::Follow(std::function<void(Change what)> follower) {
    Followers().push_back(std::move(follower));
    return true;
}
