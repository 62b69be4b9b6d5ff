#include "engine/play/played_game.h"

#include <fmt/core.h>
#include <mutex>

#include "engine/log.h"
#include "engine/net/http_client.h"
#include "engine/picture/device.h"
#include "engine/play/channel.h"
#include "engine/play/pace.h"
#include "engine/play/play_hand.h"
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
            std::fputs(fmt::format("{}: {}\n", kind, line).c_str(), stderr);  // never throws, even on a full disk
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
}  // namespace

void FollowPlay(int channelFile, PlayHand::Opener open, PlayHand::Entrance entrance, PlayHand::Services services,
                CuriousPlayer::Life life) {
    Channel channel(channelFile);
    ErrorNotes notes;
    Pace pace;
    const auto frame = [&] {
        if (!Device::IsVisible()) return World::Frame(Pace::FrameSeconds);
        pace.Wait();
        pace.Show(Pace::FrameSeconds);
    };
    PlayHand hand(frame, std::move(open), std::move(entrance), std::move(services), std::move(life));
    // The server reads the driver's clock: it must be right when a request arrives in the middle of a line.
    double told = Time::Running();
    const auto timeSinceTold = [&] { return Time::Running() - std::exchange(told, Time::Running()); };
    HttpClient::SetBeforeSending([&] {
        if (channel.Send(Channel::PackTime(timeSinceTold()))) channel.Receive();
    });
    bool hasBegun = false;
    auto message = channel.Receive();
    for (; message && !message->empty(); message = channel.Receive()) {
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
