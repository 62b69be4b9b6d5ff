#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <type_traits>

// Work that takes longer than a frame, such as writing large files.
namespace Background {
void Start(std::function<void()> work, std::function<void()> done);  // what Run is made of

// Does it on a thread of its own, and hands what it answers to `done` in a frame after that: nothing if it has thrown,
// which is logged. Where time is virtual, the next frame waits. When the game ends, the work is still finished, but
// nobody is called.
template<class Work, class Done> void Run(Work work, Done done) {
    const auto result = std::make_shared<std::optional<std::invoke_result_t<Work&>>>();
    Start([result, work = std::move(work)]() mutable { result->emplace(work()); },
          [result, done = std::move(done)] { done(std::move(*result)); });
}
}  // namespace Background
