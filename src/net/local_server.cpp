#include "net/local_server.h"

#include <csignal>
#include <stdexcept>

#include <arpa/inet.h>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {
constexpr const char* Program = "brinefold-server";  // beside the game
}

LocalServer::LocalServer(Options options) : m_options(std::move(options)) {
    TakePort();
    Launch();
}

LocalServer::~LocalServer() {
    Kill();
    if (m_place >= 0) close(m_place);
}

// It never listens, so the server can listen there, and nobody is given the port meanwhile.
void LocalServer::TakePort() {
    m_place = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    const int isShared = 1;
    setsockopt(m_place, SOL_SOCKET, SO_REUSEADDR, &isShared, sizeof isShared);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    if (bind(m_place, reinterpret_cast<sockaddr*>(&address), size) == 0 &&
        getsockname(m_place, reinterpret_cast<sockaddr*>(&address), &size) == 0)
        m_port = ntohs(address.sin_port);
}

std::vector<std::string> LocalServer::Arguments() const {
    std::vector<std::string> arguments{Program, "--home", m_options.home, "--port", std::to_string(m_port)};
    if (!m_options.clock.empty()) arguments.insert(arguments.end(), {"--clock", m_options.clock});
    if (m_options.hasOrders) arguments.emplace_back("--controls");
    if (m_options.skipsTutorial) arguments.emplace_back("--finished-tutorial");
    return arguments;
}

void LocalServer::Start() {
    if (!IsRunning()) Launch();
    Await();
}

void LocalServer::Launch() {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / Program;
    // Made before the fork: the child may only do what is safe in a signal handler.
    std::vector<std::string> arguments = Arguments();
    std::vector<char*> pointers;
    for (std::string& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);

    m_isStarting = true;
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return;
    const pid_t game = getpid();
    m_process = fork();
    if (m_process == 0) {
        dup2(ends[1], STDIN_FILENO);
        dup2(ends[1], STDOUT_FILENO);
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        if (getppid() == game) execv(program.c_str(), pointers.data());
        _exit(127);
    }
    close(ends[1]);
    m_line.reset(fdopen(ends[0], "r"));
}

void LocalServer::Await() {
    if (!std::exchange(m_isStarting, false)) return;
    if (m_process > 0 && ReadLine() == std::to_string(m_port)) return;
    Kill();
    throw std::runtime_error("the game server doesn't start");
}

void LocalServer::Kill() {
    m_isStarting = false;
    if (!IsRunning()) return;
    kill(m_process, SIGKILL);
    waitpid(m_process, nullptr, 0);
    m_process = 0;
    m_line.reset();
}

std::string LocalServer::ReadLine() {
    std::string line;
    for (int letter = 0; (letter = std::fgetc(m_line.get())) != EOF && letter != '\n';)
        line += static_cast<char>(letter);
    return line;
}

std::string LocalServer::Order(const std::string& line) {
    Await();
    if (!IsRunning()) return "a running server";
    const std::string order = line + "\n";
    send(fileno(m_line.get()), order.data(), order.size(), MSG_NOSIGNAL);
    const std::string answer = ReadLine();
    if (answer.empty()) {  // it has crashed
        Kill();
        return "a running server";
    }
    return answer == "ok" ? "" : answer.substr(answer.find(' ') + 1);
}
