/*
 * Adds a play's seconds to its fixed beginning, or asks the device.
 */
#include "server/server_clock.h"

DateTime ServerClock::Now() const {
    return m_shared ? DateTime::PlayBegins().AddSeconds(m_shared->Seconds()) : DateTime::DeviceNow();
}
