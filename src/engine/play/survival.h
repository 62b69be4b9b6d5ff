#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/play/play_result.h"

class PlayServer;

// Somebody who lives in the game (the line "live") while it is killed, replies get lost, the server dies and the
// connection fails, at moments that chance chooses. Each time they find their way back in.
class Survival {
public:
    struct Device {
        std::function<PlayResult(const std::string& line)> play;
        std::function<void()> killGame;  // even in the middle of a line
        PlayServer& server;
    };
    explicit Survival(Device device) : m_device(std::move(device)) {}

    // Fails when there is no way back, or nothing to do there. Says what has happened.
    PlayResult Live(double seconds);
    // Errors that the game may well log about what happens to it here.
    static bool MayBeLogged(std::string_view error);
    // So much time has passed, and the game is about to ask the server for something.
    void OnRequest(double secondsPassed);

private:
    struct Mishap;
    static const Mishap AtRequest[], Between[], GameDies, ServerDies;

    PlayResult Play(const std::string& line);
    PlayResult Return();  // into a game that has all it needs
    void Order(std::vector<std::string> words);
    void Befall(const Mishap& mishap);
    void Plan(const Mishap& mishap, int requestsBefore);
    void KillGame();

    Device m_device;
    std::string m_story;
    double m_lived = 0;  // without absences
    bool m_isLiving = false;
    const Mishap* m_next = nullptr;
    int m_requestsBefore = 0;
    bool m_isGameDead = false;
};
