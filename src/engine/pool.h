#pragma once

#include <cstddef>

// Memory for what comes and goes by thousands and is gone through every frame: objects, components, coroutines. Things
// of one size lie side by side. For the thread of the engine only.
namespace Pool {
void* Take(size_t size);
void Return(void* memory, size_t size);
}  // namespace Pool
