/*
 * Passes each line to the one sink the process shares, or to the standard error output while that
 * is empty. Capture puts its own sink in place and brings back the former one at its end, so
 * nested captures must end in reverse order.
 */
#include "engine/log.h"

#include "engine/terminal.h"

namespace {
struct State {
    std::mutex mutex;
    Log::Sink sink;
};
State& TheState() {
    static State state;
    return state;
}
}  // namespace

void Log::Write(Level level, std::string_view line) {
    State& state = TheState();
    Sink sink;
    {
        // Held only for the copy: a sink that itself logs or sets another would otherwise lock
        // this mutex twice.
        const std::lock_guard lock(state.mutex);
        sink = state.sink;
    }
    if (sink) return sink(level, line);
    constexpr const char* Prefixes[] = {"", "warning: ", "error: "};
    Terminal::Print(stderr, "{}{}\n", Prefixes[int(level)], line);
}

Log::Sink Log::SetSink(Sink sink) {
    State& state = TheState();
    const std::lock_guard lock(state.mutex);
    return std::exchange(state.sink, std::move(sink));
}

Log::Capture::Capture() {
    m_before = SetSink([kept = m_kept](Level level, std::string_view line) {
        const std::lock_guard lock(kept->mutex);
        kept->lines.emplace_back(level, line);
    });
}

Log::Capture::~Capture() { SetSink(std::move(m_before)); }

std::vector<std::string> Log::Capture::Of(Level level) const {
    const std::lock_guard lock(m_kept->mutex);
    std::vector<std::string> lines;
    for (const auto& [its, line] : m_kept->lines)
        if (its == level) lines.push_back(line);
    return lines;
}
