#pragma once

#include <functional>

// Work that takes longer than a frame, such as writing large files.
namespace Background {
// Does it on a thread of its own, and calls `done` in a frame after that. Where time is virtual, the next frame waits.
// When the game ends, the work is still finished, but nobody is called.
void Run(std::function<void()> work, std::function<void()> done);
}  // namespace Background
