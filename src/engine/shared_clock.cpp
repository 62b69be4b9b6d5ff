/*
 * Maps one atomic count of microseconds from a file into memory; Seconds reads it and Advance adds
 * to it.
 */
#include "engine/shared_clock.h"

#include <cmath>
#include <system_error>

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

static_assert(std::atomic<int64_t>::is_always_lock_free, "processes can't share a lock");

SharedClock::SharedClock(const std::filesystem::path& file) {
    const int opened = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    void* memory = MAP_FAILED;
    // A new file is filled with zeros, while one of this size keeps its time.
    if (opened >= 0 && ftruncate(opened, sizeof *m_microseconds) == 0)
        memory = mmap(nullptr, sizeof *m_microseconds, PROT_READ | PROT_WRITE, MAP_SHARED, opened, 0);
    // Saved before close, which may overwrite errno. The mapping outlives the descriptor.
    const int error = errno;
    if (opened >= 0) close(opened);
    if (memory == MAP_FAILED) throw std::system_error(error, std::generic_category(), file.string());
    m_microseconds = static_cast<std::atomic<int64_t>*>(memory);
}

SharedClock::~SharedClock() { munmap(m_microseconds, sizeof *m_microseconds); }

double SharedClock::Seconds() const { return static_cast<double>(m_microseconds->load()) / 1e6; }
// One atomic addition, so simultaneous advances all count.
void SharedClock::Advance(double seconds) { *m_microseconds += std::llround(seconds * 1e6); }
