#pragma once

#include <string>

// Begins a value that belongs to whoever is signed in, so that ForgetPlayer can begin it anew:
//     std::string UserData::NickName = OfPlayer(NickName);
void ForgetLater(void* value, void (*forget)(void* value));
template<class T> T OfPlayer(T& value) {
    ForgetLater(&value, [](void* held) { *static_cast<T*>(held) = T(); });
    return T();
}
void ForgetPlayer();

// The state of the player who is signed in. Screens, actors and rules read and change it here; the server has the last
// word at the next sign-in. Every part of it is declared beside its class or its rule, so that nobody reads all of it
// for one; these are what requests, screens and the clock need.
namespace UserData {
extern std::string UserID;  // goes with every request
extern bool PlayingGuide;

// Whether all of the player is there: half a player is neither saved nor sent.
bool IsInit();
void SetInit(bool isInit);
}  // namespace UserData
