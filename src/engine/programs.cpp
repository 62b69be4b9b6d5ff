/*
 * Starts programs without waiting for them and remembers each in s_started. A step of every
 * frame's Network phase collects those that have ended and tells the listener of failures. A
 * program that couldn't be started takes the same path, with process 0, so its failure also
 * arrives later and never inside Start.
 */
#include "engine/programs.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/log.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
struct Started {
    Programs::Service service;
    std::string name;
    pid_t process;  // 0: there is none
    double since;   // Time::Running()
};
std::vector<Started> s_started;
std::function<void(Programs::Service)> s_listener;

// What has run for a while has done its work, however it ends: a browser may be the opener's own process.
bool HasFailed(const Started& program, int status) {
    constexpr double Patience = 10;
    const bool isWell = WIFEXITED(status) && WEXITSTATUS(status) == 0;
    return program.process == 0 || (!isWell && Time::Running() - program.since < Patience);
}

void LookAfterThem() {
    std::vector<Programs::Service> failed;
    std::erase_if(s_started, [&](const Started& program) {
        int status = 0;
        // WNOHANG keeps the frame from waiting; 0 means still running. Any other answer takes the
        // program off the list.
        if (program.process != 0 && waitpid(program.process, &status, WNOHANG) == 0) return false;
        if (HasFailed(program, status)) {
            Log::Warning("{} {}", program.name, program.process == 0 ? "isn't there" : "has failed");
            failed.push_back(program.service);
        }
        return true;
    });
    // Only after the list is settled, since a listener may call Start, which adds to it.
    for (const Programs::Service service : failed)
        if (s_listener) s_listener(service);
}

[[maybe_unused]] const bool s_inFrame =
    (World::AddStep(World::Phase::Network, &LookAfterThem), World::AddReset([] { s_listener = {}; }), true);
}  // namespace

void Programs::Start(Service service, std::vector<std::string> words) {
    // The list must end with null, and words needs at least the program's name.
    std::vector<char*> arguments;
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t process = 0;
    if (posix_spawnp(&process, arguments[0], nullptr, nullptr, arguments.data(), environ) != 0) process = 0;
    s_started.push_back({service, words[0], process, Time::Running()});
}

void Programs::SetFailureListener(std::function<void(Service service)> listener) { s_listener = std::move(listener); }
