#include "engine/programs.h"

#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

bool Programs::Start(std::vector<std::string> words) {
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process = 0;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) return false;
    std::thread([process] { waitpid(process, nullptr, 0); }).detach();
    return true;
}
