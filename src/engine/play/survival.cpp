/*
 * Plays one long session on a device and lets chance strike it. Live goes round in a loop: it
 * finds the way in, plans a mishap for a coming request, plays a "live" line, lets another mishap
 * happen between lives and returns. The planned one strikes from OnRequest, which has its effect
 * while Play is still waiting for that line, so both work on m_next, m_isLiving and m_lived.
 * Befall writes each mishap into m_story before it happens.
 */
#include "engine/play/survival.h"

#include <algorithm>
#include <fmt/core.h>
#include <iterator>
#include <utility>

#include "engine/play/play_server.h"
#include "engine/random.h"

struct Survival::Mishap {
    const char* name;
    void (*happen)(Survival& life);
};

const Survival::Mishap Survival::GameDies{"The game dies before a request", [](Survival& life) { life.KillGame(); }};
const Survival::Mishap Survival::ServerDies{"The server dies", [](Survival& life) { life.Order({"crash"}); }};

// While the game waits to send a request.
const Survival::Mishap Survival::AtRequest[]{
    GameDies,
    ServerDies,
    {"A reply gets lost", [](Survival& life) { life.Order({"drop"}); }},
    {"A reply gets lost, and the next request as well",
     [](Survival& life) {
         // The lost reply happens now, and the game dies at the very next request, since 0
         // requests are let pass before it.
         life.Order({"drop"});
         life.Plan(GameDies, 0);
     }},
    {"A request is refused", [](Survival& life) { life.Order({"status", "500"}); }},
    {"A reply gets lost, and the server dies",
     [](Survival& life) {
         life.Order({"drop"});
         life.Plan(ServerDies, 0);
     }},
};

const Survival::Mishap Survival::Between[]{
    {"The game dies", [](Survival& life) { life.Play("kill"); }},
    {"The player restarts the game", [](Survival& life) { life.Play("restart"); }},
    {"The player is away for minutes",
     [](Survival& life) { life.Play(fmt::format("pause {}", Random::Between(1, 600))); }},
    {"The player is away for hours",
     [](Survival& life) { life.Play(fmt::format("pause {}", Random::Between(3600, 50'000))); }},
    {"The connection fails for a while",
     [](Survival& life) {
         life.Play("network off");
         life.Play(fmt::format("live {}", Random::Between(1, 20)));
     }},
    {"The connection is slow for a while",
     [](Survival& life) {
         life.Play("network slow 2");
         life.Play(fmt::format("live {}", Random::Between(1, 20)));
     }},
    {"The disk is full for a while",
     [](Survival& life) {
         // Both sides run out of space: this line fills the device's disk, the order below the
         // server's. Return frees both.
         life.Play("disk full");
         life.Order({"disk", "full"});
         life.Play(fmt::format("live {}", Random::Between(1, 60)));
     }},
    {"The game dies, and one of its files is damaged", [](Survival& life) { life.Play("damage"); }},
    {"The clock is set on", [](Survival& life) { life.Play(fmt::format("clock {}", Random::Between(60, 400'000))); }},
    {"The clock is set back",
     [](Survival& life) { life.Play(fmt::format("clock -{}", Random::Between(60, 400'000))); }},
};

// Time and story aren't reset here, so a second call goes on from where the first one ended.
PlayResult Survival::Live(double seconds) {
    constexpr int LeastSeconds = 10, MostSeconds = 90, MostRequests = 8;
    const auto anyOf = [](const auto& mishaps) -> const Mishap& {
        return mishaps[Random::Between(0, static_cast<int>(std::size(mishaps)))];
    };
    PlayResult result = Return();
    for (bool wasIdle = false; result.held && m_lived < seconds;) {
        // From 0 to 7 requests pass first, as the end is left out.
        Plan(anyOf(AtRequest), Random::Between(0, MostRequests));
        const PlayResult life = Play(fmt::format("live {}", Random::Between(LeastSeconds, MostSeconds)));
        // A plan whose request never came is dropped, or it would strike during the mishap below
        // or on the way back in.
        m_next = nullptr;
        // KillGame has only cut the line short, so the "kill" line follows here. Such a life isn't
        // judged, and wasIdle stays as it was.
        if (std::exchange(m_isGameDead, false)) {
            Play("kill");
        } else {
            // After a message they may stand before the title, where nothing invites to a tap.
            if (!life.held && wasIdle) {
                result = life;
                break;
            }
            // One life that didn't hold is forgiven, a second one ends the session, even if a
            // killed life came between them.
            wasIdle = !life.held;
            Befall(anyOf(Between));
        }
        result = Return();
    }
    result.says = m_story;
    return result;
}

bool Survival::MayBeLogged(std::string_view error) {
    constexpr std::string_view Parts[] = {"can't be written", "The save file was damaged"};
    return std::ranges::any_of(Parts, [&](std::string_view part) { return error.find(part) != error.npos; });
}

// With m_requestsBefore at 2, two requests pass and the third is struck.
void Survival::OnRequest(double secondsPassed) {
    if (m_isLiving) m_lived += secondsPassed;
    if (!m_next || m_requestsBefore-- > 0) return;
    // m_next is emptied before the mishap happens, because the mishap may plan the next one, which
    // would otherwise be lost.
    Befall(*std::exchange(m_next, nullptr));
}

PlayResult Survival::Play(const std::string& line) {
    // Set before the line is played, since requests arrive during it. Pauses and other lines don't
    // count as lived.
    m_isLiving = line.starts_with("live");
    PlayResult result = m_device.play(line);
    if (std::exchange(m_isLiving, false)) m_lived += result.seconds;
    return result;
}

PlayResult Survival::Return() {
    Order({"disk", "free"});
    Play("disk free");
    Play("network on");
    return Play("enter");
}

void Survival::Order(std::vector<std::string> words) { m_device.server.Do(words); }

void Survival::Befall(const Mishap& mishap) {
    m_story += fmt::format("{:6.1f} s  {}\n", m_lived, mishap.name);
    mishap.happen(*this);
}

// Holds one plan at a time, and only its address: the mishap must outlive it, as the static ones
// do.
void Survival::Plan(const Mishap& mishap, int requestsBefore) {
    m_next = &mishap;
    m_requestsBefore = requestsBefore;
}

void Survival::KillGame() {
    m_isGameDead = true;
    m_device.killGame();
}
