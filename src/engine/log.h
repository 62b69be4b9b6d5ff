#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include <fmt/core.h>

// What the program tells its developers, one line each: Log::Warning("{} has no icon", name). Lines go to the standard
// error output unless somebody else listens. May be called from any thread.
namespace Log {
enum class Level : uint8_t { Info, Warning, Error };

void Write(Level level, std::string_view line);

template<class... Args> void Info(fmt::format_string<Args...> text, Args&&... args) {
    Write(Level::Info, fmt::format(text, std::forward<Args>(args)...));
}
template<class... Args> void Warning(fmt::format_string<Args...> text, Args&&... args) {
    Write(Level::Warning, fmt::format(text, std::forward<Args>(args)...));
}
template<class... Args> void Error(fmt::format_string<Args...> text, Args&&... args) {
    Write(Level::Error, fmt::format(text, std::forward<Args>(args)...));
}

// Who gets the lines from now on; an empty one means the standard error output. Answers the one before.
using Sink = std::function<void(Level level, std::string_view line)>;
Sink SetSink(Sink sink);

// Keeps what is logged while it lives, and keeps it off the screen. For tests:
//     Log::Capture log;
//     ...
//     EXPECT_THAT(log.Errors(), ElementsAre(HasSubstr("no such file")));
class Capture {
public:
    Capture();
    ~Capture();
    Capture(const Capture&) = delete;
    Capture& operator=(const Capture&) = delete;

    std::vector<std::string> Infos() const { return Of(Level::Info); }
    std::vector<std::string> Warnings() const { return Of(Level::Warning); }
    std::vector<std::string> Errors() const { return Of(Level::Error); }

private:
    std::vector<std::string> Of(Level level) const;

    struct Kept {
        std::mutex mutex;
        std::vector<std::pair<Level, std::string>> lines;
    };
    const std::shared_ptr<Kept> m_kept = std::make_shared<Kept>();  // other threads may be about to write a last line
    Sink m_before;
};
}  // namespace Log
