#include "data/signed_in.h"

#include <utility>
#include <vector>

std::string SignedIn::UserID = OfPlayer(UserID);
bool SignedIn::PlayingGuide = OfPlayer(PlayingGuide);
bool SignedIn::s_isInit = OfPlayer(s_isInit);

namespace {
// Values of other files may register before anything here is begun.
auto& Values() {
    static std::vector<std::pair<void*, void (*)(void*)>> values;
    return values;
}
}  // namespace

void ForgetLater(void* value, void (*forget)(void*)) { Values().emplace_back(value, forget); }

void ForgetPlayer() {
    for (const auto& [value, forget] : Values()) forget(value);
}
