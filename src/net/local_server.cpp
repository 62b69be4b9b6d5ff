/*
 * Runs the game server as a child process and keeps one address for it through all its starts.
 * Start makes a socket, puts the way to it under the number of m_way, and hands the listening end
 * to the child; a socket pair carries orders and answers. Kill ends the process but leaves its
 * exit status, which the next Start or the destructor collects.
 */
#include "net/local_server.h"

#include <csignal>
#include <cstdlib>

#include <fcntl.h>
#include <fmt/core.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/child_process.h"
#include "engine/log.h"

namespace {
constexpr const char* Program = "brinefold-server";  // beside the game

// Of this player alone, and gone in a moment. The path of a socket has to be short, and the disk may be full.
std::string MakeFolder() {
    const char* const own = std::getenv("XDG_RUNTIME_DIR");
    for (std::string folder : {own ? own : "/tmp", "/tmp", "/dev/shm"}) {
        folder += "/brinefold-XXXXXX";
        // At most 89 letters and the 7 of /socket make 96, which fits the 108 of sun_path on
        // Linux.
        if (folder.size() < 90 && mkdtemp(folder.data())) return folder;
    }
    return {};
}
}  // namespace

// The root folder only reserves a descriptor: its number goes into the address, and OpenSocket
// later puts the socket behind the same number. m_way has to be declared before m_address, which
// is made from it.
LocalServer::LocalServer(Options options)
    : m_options(std::move(options)), m_way(open("/", O_PATH | O_CLOEXEC)),
      m_address(fmt::format("http://unix:/proc/{}/fd/{}:", getpid(), m_way)) {
    Start();
}

LocalServer::~LocalServer() {
    Kill();
    if (m_process > 0) waitpid(m_process, nullptr, 0);
    close(m_way);
}

bool LocalServer::Start() {
    if (m_process > 0 && waitpid(m_process, nullptr, WNOHANG) == 0) return false;
    m_process = 0;
    m_line.reset();
    const int socket = OpenSocket();
    if (socket < 0) {
        Log::Warning("There is no place for the game server's socket");
        return false;
    }
    Launch(socket);
    close(socket);  // whoever knocks waits for the server alone, and hears at once when it has ended
    // A seed of 100 gives 101 at the first start and 102 at the second. Order waits for the
    // answer, so Start does too.
    if (m_options.hasOrders) Order(fmt::format("seed {}", m_options.seed + ++m_starts));
    return m_process > 0;
}

int LocalServer::OpenSocket() const {
    const std::string folder = MakeFolder(), file = folder + "/socket";
    if (folder.empty()) return -1;
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    file.copy(address.sun_path, sizeof address.sun_path - 1);
    const int listener = socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    bind(listener, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    // Opened while the file still has a name; the descriptor leads to the socket even after
    // unlink. If socket or bind failed, there is no file, and way is -1.
    const int way = open(file.c_str(), O_PATH | O_CLOEXEC);
    unlink(file.c_str());
    rmdir(folder.c_str());
    const bool isOpen = way >= 0 && dup3(way, m_way, O_CLOEXEC) >= 0 && listen(listener, SOMAXCONN) == 0;
    close(way);
    if (isOpen) return listener;
    close(listener);
    return -1;
}

std::vector<std::string> LocalServer::Arguments(int socket) const {
    std::vector<std::string> arguments{Program,     "--home", m_options.home, "--socket", std::to_string(socket),
                                       "--address", m_address};
    if (!m_options.clock.empty()) arguments.insert(arguments.end(), {"--clock", m_options.clock});
    if (m_options.hasOrders) arguments.emplace_back("--controls");
    if (m_options.skipsTutorial) arguments.emplace_back("--finished-tutorial");
    return arguments;
}

void LocalServer::Launch(int socket) {
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / Program;
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return;
    m_process = StartChildProcess(program, Arguments(socket),
                                  {{ends[1], STDIN_FILENO}, {ends[1], STDOUT_FILENO}, {socket, socket}});
    // If this end stayed open here, ReadLine would wait forever instead of meeting the end of the
    // stream when the server dies.
    close(ends[1]);
    m_line.reset(fdopen(ends[0], "r"));
}

void LocalServer::Kill() const {
    const int process = m_process;
    if (process <= 0) return;
    kill(process, SIGKILL);
    siginfo_t end;
    // WNOWAIT keeps the number of the ended process taken, so a second Kill can't hit some other
    // process.
    waitid(P_PID, static_cast<id_t>(process), &end, WEXITED | WNOWAIT);  // Start asks for it again
}

std::string LocalServer::ReadLine() {
    std::string line;
    for (int letter = 0; (letter = std::fgetc(m_line.get())) != EOF && letter != '\n';)
        line += static_cast<char>(letter);
    return line;
}

std::string LocalServer::Order(const std::string& line) {
    if (!m_line) return "a running server";
    const std::string order = line + "\n";
    send(fileno(m_line.get()), order.data(), order.size(), MSG_NOSIGNAL);
    const std::string answer = ReadLine();
    if (answer.empty()) return "a running server";
    // Drops the first word: "expected a number" leaves "a number". Without a space, npos + 1 wraps
    // to 0 and the whole answer remains.
    return answer == "ok" ? "" : answer.substr(answer.find(' ') + 1);
}
