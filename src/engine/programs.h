#pragma once

#include <functional>
#include <string>
#include <vector>

// Other programs of the device, which do for the game what a desktop does.
namespace Programs {
enum class Service : uint8_t {
    Opener,     // opens links and files as the player likes
    Reminders,  // shows them
};

// Starts one, found by its name, and leaves it alone. No shell sees the words: each arrives as it is.
void Start(Service service, std::vector<std::string> words);
// Hears in a later frame of a service that isn't there, or has failed at once.
void SetFailureListener(std::function<void(Service service)> listener);
}  // namespace Programs
