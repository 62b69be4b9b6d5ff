/*
 * Runs the game as a child process and talks to it over a pair of connected sockets. Do sends a
 * line and waits for its result, answering reports of passed time in between. Once the process has
 * been waited for, m_process is -1 and later calls leave it alone.
 */
#include "engine/play/game_process.h"

#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <sys/socket.h>
#include <sys/wait.h>
#include <system_error>
#include <unistd.h>

#include "engine/child_process.h"

GameProcess::GameProcess(std::vector<std::string> arguments, TimePassed timePassed)
    : m_timePassed(std::move(timePassed)) {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0)
        throw std::system_error(errno, std::generic_category(), "no channel to the game");
    m_channel = std::make_unique<Channel>(ends[0]);

    arguments.insert(arguments.begin(), program_invocation_name);
    arguments.insert(arguments.end(), {"--channel", std::to_string(ends[1])});
    m_process = StartChildProcess("/proc/self/exe", std::move(arguments), {{ends[1], ends[1]}});
    // The child has its own copy. With ours still open, Receive wouldn't notice that the game has
    // died.
    close(ends[1]);
    if (m_process < 0) throw std::system_error(errno, std::generic_category(), "no process for the game");
}

GameProcess::~GameProcess() {
    if (m_process < 0) return;
    kill(m_process, SIGKILL);
    WaitForEnd();
}

std::string GameProcess::WaitForEnd() {
    int status = 0;
    waitpid(m_process, &status, 0);
    m_process = -1;
    if (WIFSIGNALED(status)) return "the game crashed: " + std::string(strsignal(WTERMSIG(status)));
    return "the game ended with status " + std::to_string(WEXITSTATUS(status));
}

PlayResult GameProcess::Do(const std::string& line) {
    if (m_process < 0) return PlayResult::Failure("a running game", "it has ended");
    m_channel->Send({line});
    while (const auto answer = m_channel->Receive()) {
        const auto passed = Channel::UnpackTime(*answer);
        if (!passed) return Channel::Unpack(*answer);
        m_timePassed(*passed);
        // Goes out only after the callback, so the clocks have already moved when the game reads
        // it.
        m_channel->Send({});
    }
    return PlayResult::Failure("a running game", WaitForEnd());
}

void GameProcess::Kill() const {
    if (m_process > 0) kill(m_process, SIGKILL);
}

void GameProcess::Quit() {
    if (m_process < 0) return;
    // Between lines, an empty message asks the game to quit.
    m_channel->Send({});
    m_channel->Receive();
    WaitForEnd();
}
