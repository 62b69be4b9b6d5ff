#pragma once

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdint>
#include <mutex>
#include <optional>
#include <string>

union SDL_Event;

// The player's present output, which asks Sound::TheMixer() for what is heard, and makes way for another one when it
// has gone. Whoever talks to a sound server that hangs waits for half a minute, or for ever: so only a thread of its
// own does that, and nobody waits for this one. It may outlast main, so a loudspeaker is never destroyed.
class Loudspeaker {
public:
    // Looks for an output, and plays through it. Once Failure() tells that there is none, somebody has to ask again.
    void Open();
    // What is heard still fades, unless the sound server hangs.
    void Close();

    // Whether it asks for samples: not before it has found an output, and not while the sound server hangs.
    bool IsHeard() const;
    int Beginnings() const { return m_beginnings; }  // how often it has begun to ask
    // Why it has found no output.
    std::optional<std::string> Failure() const;

private:
    void Run();
    uint32_t OpenDevice();
    void CloseDevice(uint32_t device);
    static void Fill(void* self, uint8_t* buffer, int size);
    static int Watch(void* self, SDL_Event* event);

    using Clock = std::chrono::steady_clock;
    std::atomic<Clock::time_point> m_lastAsked{};
    std::atomic<int> m_beginnings = 0;

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    bool m_hasThread = false;
    bool m_isWanted = false;
    bool m_isBusy = false;  // the thread looks for an output, or has one
    std::optional<std::string> m_failure;
    bool m_hasChanged = false;  // another one has come, or this one has gone
};
