#pragma once

#include <string>

// Who plays: as much as requests, screens and the clock need to know of the player. UserData has these, too, and all
// the rest.
class SignedIn {
public:
    static bool IsInit() { return s_isInit; }

    static inline std::string UserID;  // goes with every request
    static inline bool PlayingGuide = false;

protected:
    static inline bool s_isInit = false;
};
