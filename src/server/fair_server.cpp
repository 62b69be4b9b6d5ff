#include "server/fair_server.h"

#include <algorithm>
#include <array>

#include <poll.h>

namespace {
using Clock = std::chrono::steady_clock;

constexpr size_t Places = 64;
constexpr int LongestQueue = 512;  // of those who knock at the same moment
constexpr size_t LongestHead = 32 << 10;
constexpr auto RequestPatience = std::chrono::seconds(10);  // until all of it is there, and until its reply is taken
constexpr auto IdlePatience = std::chrono::seconds(5);      // until the next one begins
}  // namespace

// What the library reads from and writes to.
class FairServer::Connection : public httplib::Stream {
public:
    Connection(FairServer& server, socket_t socket) : m_server(server), m_socket(socket) {
        s_current = this;
        m_server.Begin(*this);
    }
    ~Connection() override {
        m_server.End(*this);
        s_current = nullptr;
        ::shutdown(m_socket, SHUT_RDWR);
        ::close(m_socket);
    }
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    static Connection& Current() { return *s_current; }

    // False when none comes, or when somebody else needs the place more.
    bool AwaitRequest() {
        m_waitsSince = Clock::now();
        m_deadline = Clock::now() + (m_server.IsCrowded() ? Clock::duration() : IdlePatience);
        if (m_isLast || !is_readable()) return false;
        m_deadline = Clock::now() + RequestPatience;
        m_isAnswering = false;
        m_allowed = LongestHead;
        return true;
    }
    void AllowBody(size_t size) { m_allowed = size; }
    void EndAfterReply() { m_isLast = true; }

    void Cut() {
        m_isCut = true;
        ::shutdown(m_socket, SHUT_RDWR);
    }
    void TakeNoMore() { ::shutdown(m_socket, SHUT_RD); }
    bool IsCut() const { return m_isCut; }
    bool CanBeCut() const { return m_isWaiting && !m_isCut; }
    Clock::time_point WaitsSince() const { return m_waitsSince; }

    bool is_readable() const override { return m_taken < m_held || Await(POLLIN); }
    bool is_writable() const override { return Await(POLLOUT); }

    ssize_t read(char* data, size_t size) override {
        if (m_allowed == 0 || !is_readable()) return -1;
        if (m_taken == m_held) {
            const ssize_t received = recv(m_socket, m_buffer.data(), m_buffer.size(), 0);
            if (received <= 0) return received;
            m_taken = 0;
            m_held = static_cast<size_t>(received);
        }
        size = std::min({size, m_held - m_taken, m_allowed});
        std::copy_n(m_buffer.data() + m_taken, size, data);
        m_taken += size;
        m_allowed -= size;
        return static_cast<ssize_t>(size);
    }

    ssize_t write(const char* data, size_t size) override {
        if (!std::exchange(m_isAnswering, true)) m_deadline = Clock::now() + RequestPatience;
        for (size_t done = 0; done < size;) {
            if (!is_writable()) return -1;
            const ssize_t sent = send(m_socket, data + done, size - done, MSG_NOSIGNAL | MSG_DONTWAIT);
            if (sent < 0 && errno != EAGAIN && errno != EINTR) return -1;
            done += static_cast<size_t>(std::max<ssize_t>(sent, 0));
        }
        return static_cast<ssize_t>(size);
    }

    void get_remote_ip_and_port(std::string&, int&) const override {}
    void get_local_ip_and_port(std::string&, int&) const override {}
    socket_t socket() const override { return m_socket; }

private:
    bool Await(short event) const {
        pollfd socket{.fd = m_socket, .events = event, .revents = 0};
        m_isWaiting = true;
        if (m_server.m_owed > 0) m_server.MakeRoom();
        int ready = 0;
        do {
            const auto left = std::chrono::ceil<std::chrono::milliseconds>(m_deadline - Clock::now()).count();
            ready = poll(&socket, 1, static_cast<int>(std::max<int64_t>(left, 0)));
        } while (ready < 0 && errno == EINTR);
        m_isWaiting = false;
        return ready > 0;
    }

    static thread_local inline Connection* s_current = nullptr;

    FairServer& m_server;
    const socket_t m_socket;
    std::array<char, 4096> m_buffer;
    size_t m_taken = 0, m_held = 0;  // of the buffer
    size_t m_allowed = 0;            // how much of the request may still come
    Clock::time_point m_deadline;
    bool m_isAnswering = false, m_isLast = false;
    // For other threads, too.
    std::atomic<Clock::time_point> m_waitsSince = Clock::now();  // for a whole request
    mutable std::atomic<bool> m_isWaiting = false;
    std::atomic<bool> m_isCut = false;
};

class FairServer::Threads : public httplib::TaskQueue {
public:
    explicit Threads(FairServer& server) : m_server(server) {}

    // Newer versions of the library want to hear whether there was room.
    auto enqueue(std::function<void()> serve) -> decltype(TaskQueue::enqueue(serve)) override {
        m_server.Expect();
        return m_threads.enqueue(std::move(serve));
    }
    void shutdown() override {
        m_server.TakeNoMore();
        m_threads.shutdown();
    }

private:
    FairServer& m_server;
    httplib::ThreadPool m_threads{Places};
};

FairServer::FairServer(size_t longestBody) : m_longestBody(longestBody) {
    new_task_queue = [this] { return new Threads(*this); };
    set_tcp_nodelay(true);
    // Otherwise another server could listen at the same port, and get some of the requests.
    set_socket_options([](socket_t socket) {
        const int comesBack = 1;  // at once, though connections from before haven't run out
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &comesBack, sizeof comesBack);
    });
    set_payload_max_length(longestBody);
    // Otherwise the library reads and unzips bodies before it finds that nobody wants them.
    set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        if (request.method == "GET" || request.method == "POST" || request.method == "PUT")
            return HandlerResponse::Unhandled;
        response.status = 405;
        Connection::Current().EndAfterReply();
        return HandlerResponse::Handled;
    });
}

void FairServer::Serve(const std::string& pattern, const Handler& handler) {
    Get(pattern,
        [handler](const httplib::Request& request, httplib::Response& response) { handler(request, {}, response); });
    const HandlerWithContentReader readFirst = [this, handler](const httplib::Request& request,
                                                               httplib::Response& response,
                                                               const httplib::ContentReader& read) {
        std::string body;
        const auto take = [&](const char* data, size_t size) {
            if (body.size() + size > m_longestBody) return false;
            body.append(data, size);
            return true;
        };
        if (!request.is_multipart_form_data() && read(take)) return handler(request, body, response);
        response.status = 413;
        Connection::Current().EndAfterReply();  // the rest of the body is no request
    };
    Post(pattern, readFirst);
    Put(pattern, readFirst);
}

void FairServer::ListenToMany() { ::listen(svr_sock_, LongestQueue); }
void FairServer::HangUp() { Connection::Current().Cut(); }

bool FairServer::process_and_close_socket(socket_t socket) {
    Connection connection(*this, socket);
    bool isOver = false;
    while (!isOver && connection.AwaitRequest()) {
        isOver = IsCrowded();
        const auto begin = [&](httplib::Request& request) {
            request.ranges.clear();                             // a reply could be asked for a thousand times over
            connection.AllowBody(m_longestBody + LongestHead);  // pieces have heads of their own
        };
        // Newer versions of the library take the addresses of both ends as well, which nobody here asks for.
        const auto process = [&](auto& server) {
            if constexpr (requires { server.process_request(connection, "", 0, "", 0, isOver, isOver, begin); })
                return server.process_request(connection, "", 0, "", 0, isOver, isOver, begin);
            else
                return server.process_request(connection, isOver, isOver, begin);
        };
        if (!process(*this)) break;
    }
    return true;
}

void FairServer::Expect() {
    const std::lock_guard lock(m_mutex);
    ++m_expected;
    if (m_open.size() + m_expected <= Places) return;
    ++m_owed;
    CutTheSlowest();
}

void FairServer::MakeRoom() {
    const std::lock_guard lock(m_mutex);
    CutTheSlowest();
}

// Where nobody waits at this moment, the next one who does makes it up.
void FairServer::CutTheSlowest() {
    for (; m_owed > 0; --m_owed) {
        Connection* slowest = nullptr;
        for (Connection* each : m_open)
            if (each->CanBeCut() && (!slowest || each->WaitsSince() < slowest->WaitsSince())) slowest = each;
        if (!slowest) return;
        slowest->Cut();
    }
}

void FairServer::Begin(Connection& connection) {
    const std::lock_guard lock(m_mutex);
    --m_expected;
    m_open.push_back(&connection);
    if (m_isOver) connection.TakeNoMore();
}

void FairServer::End(Connection& connection) {
    const std::lock_guard lock(m_mutex);
    m_open.remove(&connection);
    if (m_owed > 0 && !connection.IsCut()) --m_owed;
}

bool FairServer::IsCrowded() {
    const std::lock_guard lock(m_mutex);
    return m_expected > 0 && m_open.size() + m_expected > Places;
}

void FairServer::TakeNoMore() {
    const std::lock_guard lock(m_mutex);
    m_isOver = true;
    for (Connection* each : m_open) each->TakeNoMore();
}
