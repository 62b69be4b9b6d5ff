#pragma once

#include <cstdint>

// Which kind of server the game plays on. It says so on the options screen.
struct ApplicationMode {
    enum class Service : uint8_t { Development, CBT, Production };
    static inline Service ServiceMode = Service::Development;
};
