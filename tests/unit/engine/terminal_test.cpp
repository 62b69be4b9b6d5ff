/*
 * Checks that logging to a standard error output that can't take it neither throws nor ends the
 * process.
 */
#include "engine/terminal.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/log.h"

namespace {
// The standard error output leads there meanwhile.
void ComplainTo(int file) {
    // Keeps the real output, so that it can be put back.
    const int before = dup(STDERR_FILENO);
    dup2(file, STDERR_FILENO);
    Log::Error("no room for the whale");
    dup2(before, STDERR_FILENO);
    close(before);
}

TEST(Terminal, WhatCannotBeSaidEndsNothing) {
    Terminal::OutliveReaders();
    // Writing to this device fails as if the disk were full.
    const int fullDisk = open("/dev/full", O_WRONLY | O_CLOEXEC);
    EXPECT_NO_THROW(ComplainTo(fullDisk));
    close(fullDisk);

    int ends[2];
    ASSERT_EQ(pipe2(ends, O_CLOEXEC), 0);
    ComplainTo(ends[1]);
    char said[100];
    EXPECT_EQ(std::string(said, static_cast<size_t>(read(ends[0], said, sizeof said))),
              "error: no room for the whale\n")
        << "it goes on where somebody listens again";
    close(ends[0]);
    // Writing here raises SIGPIPE, deadly by default.
    EXPECT_NO_THROW(ComplainTo(ends[1])) << "nobody reads on";
    close(ends[1]);
}
}  // namespace
