#pragma once

#include <cstdint>

#include <sys/resource.h>

// While it lives, no file that this process writes grows beyond that size, as if the disk were full. For tests and
// plays.
class FullDisk {
public:
    explicit FullDisk(uintmax_t largestFile = 0);
    ~FullDisk();
    FullDisk(const FullDisk&) = delete;
    FullDisk& operator=(const FullDisk&) = delete;

private:
    rlimit m_before{};
};
