#pragma once

#include <string>

// Begins a static value that belongs to whoever is signed in, so that ForgetPlayer can begin it anew:
//     std::string UserData::NickName = OfPlayer(NickName);
void ForgetLater(void* value, void (*forget)(void* value));
template<class T> T OfPlayer(T& value) {
    ForgetLater(&value, [](void* held) { *static_cast<T*>(held) = T(); });
    return T();
}
void ForgetPlayer();

// Who plays: as much as requests, screens and the clock need to know of the player. UserData has these, too, and all
// the rest.
class SignedIn {
public:
    static bool IsInit() { return s_isInit; }

    static std::string UserID;  // goes with every request
    static bool PlayingGuide;

protected:
    static bool s_isInit;
};
