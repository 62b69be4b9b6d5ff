#include "engine/play/played_game.h"

#include <fmt/core.h>
#include <mutex>

#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/play/channel.h"
#include "engine/play/pace.h"
#include "engine/play/play_hand.h"
#include "engine/world.h"

namespace {
// Shows warnings and errors as they come, and keeps the errors for the driver.
class ErrorNotes {
public:
    ErrorNotes() {
        Log::SetSink([this](Log::Level level, std::string_view line) {
            if (level == Log::Level::Info) return;
            const std::lock_guard lock(m_mutex);
            fmt::print(stderr, "{}: {}\n", level == Log::Level::Error ? "error" : "warning", line);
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

void FollowPlay(int channelFile) {
    Channel channel(channelFile);
    ErrorNotes notes;
    Pace pace;
    PlayHand hand([&] {
        if (!Device::IsVisible()) return World::Frame(Pace::FrameSeconds);
        pace.Wait();
        pace.Show(Pace::FrameSeconds);
    });
    // The first line finds the first scene.
    hand.Begin();
    while (const auto message = channel.Receive()) {
        if (message->empty()) {
            World::Quit();
            World::Frame(Pace::FrameSeconds);
            channel.Send({});
            return;
        }
        PlayResult result = hand.Do(message->front());
        result.errors = notes.Take();
        if (!channel.Send(Channel::Pack(result))) return;
    }
}
