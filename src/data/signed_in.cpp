/*
 * Keeps a list of the player's values, each with the function that resets it, and ForgetPlayer
 * walks that list.
 */
#include "data/signed_in.h"

#include <utility>
#include <vector>

std::string UserData::UserID = OfPlayer(UserID);
bool UserData::PlayingGuide = OfPlayer(PlayingGuide);

namespace {
// Values of other files may register before anything here is begun.
auto& Values() {
    static std::vector<std::pair<void*, void (*)(void*)>> values;
    return values;
}
bool s_isInit = OfPlayer(s_isInit);
}  // namespace

// The address is kept as it is, so the value must live as long as the list does.
void ForgetLater(void* value, void (*forget)(void*)) { Values().emplace_back(value, forget); }

void ForgetPlayer() {
    for (const auto& [value, forget] : Values()) forget(value);
}

bool UserData::IsInit() { return s_isInit; }
void UserData::SetInit(bool isInit) { s_isInit = isInit; }
