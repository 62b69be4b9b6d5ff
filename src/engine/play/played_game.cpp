#include "engine/play/played_game.h"

#include <mutex>

#include "engine/log.h"
#include "engine/net/http_client.h"
#include "engine/picture/device.h"
#include "engine/play/channel.h"
#include "engine/play/pace.h"
#include "engine/play/play_hand.h"
#include "engine/random.h"
#include "engine/sound/sound.h"
#include "engine/terminal.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
// Shows warnings and errors as they come, and keeps the errors for the driver.
class ErrorNotes {
public:
    ErrorNotes() {
        Log::SetSink([this](Log::Level level, std::string_view line) {
            if (level == Log::Level::Info) return;
            const std::lock_guard lock(m_mutex);
            const char* const kind = level == Log::Level::Error ? "error" : "warning";
            Terminal::Print(stderr, "{}: {}\n", kind, line);
            if (level == Log::Level::Error) m_errors.emplace_back(line);
        });
    }
    ~ErrorNotes() { Log::SetSink({}); }

    std::vector<std::string> Take() {
        const std::lock_guard lock(m_mutex);
        return std::exchange(m_errors, {});
    }

private:
    std::mutex m_mutex;
    std::vector<std::string> m_errors;
};

// How long the frames of a play are: all the same, or as a window has them, where each is up to a frame late and the
// next one keeps the beat.
class FrameLengths {
public:
    double Next() {
        const double late = m_isUneven ? Random::Unit() * Pace::FrameSeconds : 0;
        return Pace::FrameSeconds + late - std::exchange(m_late, late);
    }
    // The line "frames".
    PlayResult Set(std::span<const std::string> words) {
        const std::string state = words.size() == 1 ? words[0] : "";
        if (state != "uneven" && state != "even")
            return PlayResult::Failure("frames uneven, or frames even", "a line that I don't understand");
        m_isUneven = state == "uneven";
        return {.isLasting = true};
    }

private:
    bool m_isUneven = false;
    double m_late = 0;  // by how much the last one was
};
}  // namespace

void FollowPlay(int channelFile, PlayHand::Opener open, PlayHand::Entrance entrance, PlayHand::Services services,
                CuriousPlayer::Life life) {
    Channel channel(channelFile);
    ErrorNotes notes;
    FrameLengths lengths;
    const auto frame = [&] { Pace::PassFrame(lengths.Next()); };
    services["frames"] = [&lengths](std::span<const std::string> words) { return lengths.Set(words); };
    if (Device::IsVisible()) Sound::Open();
    PlayHand hand(frame, std::move(open), std::move(entrance), std::move(services), std::move(life));
    // The server reads the driver's clock: it must be right when a request arrives in the middle of a line.
    double told = Time::Running();
    const auto timeSinceTold = [&] { return Time::Running() - std::exchange(told, Time::Running()); };
    HttpClient::SetBeforeSending([&] {
        if (channel.Send(Channel::PackTime(timeSinceTold()))) channel.Receive();
    });
    // A play stands still between two lines, however long somebody types.
    const auto awaitLine = [&] {
        const double asked = Time::Running();
        auto line = channel.Receive();
        Time::Forget(Time::Running() - asked);
        return line;
    };
    bool hasBegun = false;
    auto message = awaitLine();
    for (; message && !message->empty(); message = awaitLine()) {
        // The first line finds the first scene.
        if (!std::exchange(hasBegun, true)) hand.Begin();
        PlayResult result = World::IsQuitting() ? PlayResult::Failure("a running game", "the player has left it")
                                                : hand.Do(message->front());
        result.errors = notes.Take();
        result.seconds = timeSinceTold();
        if (!channel.Send(Channel::Pack(result))) break;
    }
    HttpClient::SetBeforeSending({});
    if (!message) return;
    World::Quit();
    World::Frame(Pace::FrameSeconds);
    channel.Send({});
}
