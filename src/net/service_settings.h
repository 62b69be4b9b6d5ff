#pragma once

#include <functional>
#include <string>

// What differs between a game in the stores and one at home. The values here play against the server of this machine.
struct ServiceSettings {
    static inline std::string ContentAddress = "http://127.0.0.1:8080";  // where the service configuration lies
    // Ends a server that the game has brought itself, and that no longer answers: the next request starts another.
    static inline std::function<void()> EndServer = [] {};
    static inline std::string Version = "1.0.1";  // of this build; the service configuration knows it by its last part
    static inline std::string KitAppID = "com.Korvessa.brinefold.android.google.global.normal";
    static inline std::string KitCertificationKey = "local";
    static inline std::string FilmNetworkKey = "0b7e41f9a";  // of the account with the network of rewarded films
};
