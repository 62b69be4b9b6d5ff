#pragma once

#include <cstdint>

struct ApplicationMode {
    static constexpr const char* ProductName = "Brinefold";

    // Which kind of server the game plays on. It says so on the options screen.
    enum class Service : uint8_t { Development, CBT, Production };
    static inline Service ServiceMode = Service::Development;
};
