#pragma once

#include <string>
#include <vector>

// Other programs of the device.
namespace Programs {
// Starts one, found by its name, and leaves it alone. No shell sees the words: each arrives as it is. False when there
// is no such program.
bool Start(std::vector<std::string> words);
}  // namespace Programs
