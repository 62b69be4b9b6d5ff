#include "engine/child_process.h"

#include <csignal>
#include <fcntl.h>
#include <sys/prctl.h>
#include <unistd.h>

pid_t StartChildProcess(const std::string& program, std::vector<std::string> arguments, std::vector<HandedFile> files) {
    std::vector<char*> words;
    for (std::string& argument : arguments) words.push_back(argument.data());
    words.push_back(nullptr);

    const pid_t parent = getpid();
    // To copy the map of a large memory takes longer than all the rest. So the child lives in this one until it is the
    // other program, and changes nothing in it.
    const pid_t child = vfork();
    if (child != 0) return child;
    for (const auto& [file, as] : files)
        if (file == as)
            fcntl(file, F_SETFD, 0);
        else
            dup2(file, as);
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (getppid() == parent) execv(program.c_str(), words.data());
    _exit(127);
}
