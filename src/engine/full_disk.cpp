/*
 * Lowers the soft limit on file size while the object lives; the hard limit stays, which allows
 * restoring it.
 */
#include "engine/full_disk.h"

#include <csignal>

FullDisk::FullDisk(uintmax_t largestFile) {
    std::signal(SIGXFSZ, SIG_IGN);  // writing just fails
    getrlimit(RLIMIT_FSIZE, &m_before);
    const rlimit full{largestFile, m_before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
}

FullDisk::~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_before); }
