#pragma once

#include <atomic>
#include <filesystem>

// A clock that several processes read and only a play moves on: it lies in a file that all of them see at once. So a
// game and its server agree on the time to the frame, whichever of them is ended and started again.
class SharedClock {
public:
    // Opens the clock in that file, or makes one that begins at 0. Throws std::system_error.
    explicit SharedClock(const std::filesystem::path& file);
    ~SharedClock();
    SharedClock(const SharedClock&) = delete;
    SharedClock& operator=(const SharedClock&) = delete;

    double Seconds() const;
    void Advance(double seconds);

private:
    std::atomic<int64_t>* m_microseconds;
};
