#pragma once

#include <optional>
#include <string>

#include "common/date_time.h"
#include "engine/shared_clock.h"

// The time that every game goes by: the real one, or a play's, which begins on a fixed morning.
class ServerClock {
public:
    ServerClock() = default;
    explicit ServerClock(const std::string& sharedFile) : m_shared(sharedFile) {}

    DateTime Now() const;

private:
    std::optional<SharedClock> m_shared;
};
