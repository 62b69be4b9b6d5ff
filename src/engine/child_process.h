#pragma once

#include <string>
#include <vector>

#include <sys/types.h>

// A file that a child process takes over, under the same number or another one.
struct HandedFile {
    int file;
    int as;
};

// Starts another part of the game, which never outlives this one. The first argument is its name. -1 when there is no
// room for it.
pid_t StartChildProcess(const std::string& program, std::vector<std::string> arguments, std::vector<HandedFile> files);
