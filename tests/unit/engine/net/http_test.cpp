/*
 * Runs HttpClient against small servers on real sockets, each with a thread of its own, and checks
 * which links Links lets through. OneShotServer plays prepared answers, whole or in slow pieces,
 * and WearyServer breaks a kept connection at the second request. Most tests go through Exchange,
 * which sends a request, plays a frame and returns the reply. Status 0 stands for a request that
 * got no complete answer.
 */
#include "engine/net/http_client.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <sys/un.h>
#include <thread>
#include <unistd.h>

#include "../world_test.h"
#include "engine/files.h"
#include "engine/links.h"

namespace {
// Answers one connection after the other with what a test has prepared, and keeps what it was sent.
class OneShotServer {
public:
    // With a pause before every twenty letters.
    explicit OneShotServer(std::vector<std::string> answers, std::chrono::milliseconds pause = {})
        : m_socket(socket(AF_INET, SOCK_STREAM, 0)), m_pause(pause) {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        // The address names no port, so the system picks a free one, and getsockname reads back
        // which. Tests running side by side thus never fight over a port.
        bind(m_socket, reinterpret_cast<sockaddr*>(&address), size);
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        // Must come before the thread and before anyone gets the URL: from here on the system
        // queues callers, even if the thread has not reached accept yet.
        listen(m_socket, 4);
        m_port = ntohs(address.sin_port);
        m_thread = std::thread([this, answers = std::move(answers)] {
            for (const std::string& answer : answers) Answer(answer);
        });
    }
    ~OneShotServer() {
        Finish();
        close(m_socket);
    }

    std::string Url(const std::string& path) const { return "http://127.0.0.1:" + std::to_string(m_port) + path; }
    // Waits until every prepared answer has had its connection, so prepare no more of them than
    // requests will come. The thread writes the requests without a lock, so they may be read only
    // after this join. Calling it again, as the destructor does, just returns them.
    const std::vector<std::string>& Finish() {
        if (m_thread.joinable()) m_thread.join();
        return m_requests;
    }

private:
    void Answer(const std::string& answer) {
        const int connection = accept(m_socket, nullptr, nullptr);
        char bytes[4096];
        // Keeps what a single read brings, which is enough for the short requests here. A failed
        // read gives -1 and is kept as an empty request.
        const ssize_t count = read(connection, bytes, sizeof bytes);
        m_requests.emplace_back(bytes, static_cast<size_t>(std::max<ssize_t>(count, 0)));
        // An empty answer skips the loop, so the caller's line is closed without a word: that is
        // how a lost reply is played.
        for (size_t done = 0; done < answer.size();) {
            std::this_thread::sleep_for(m_pause);
            const size_t piece = m_pause.count() ? std::min<size_t>(20, answer.size() - done) : answer.size();
            // Only peeks, without waiting. 0 means that the client has hung up, while -1 just
            // means that it has nothing more to say. Leaving here spares the test the remaining
            // pauses.
            if (recv(connection, bytes, 1, MSG_PEEK | MSG_DONTWAIT) == 0) break;  // nobody is there any more
            // Without MSG_NOSIGNAL, writing to a line that the client has closed would raise
            // SIGPIPE and end the whole test program.
            send(connection, answer.data() + done, piece, MSG_NOSIGNAL);
            done += piece;
        }
        close(connection);
    }

    int m_socket;
    std::chrono::milliseconds m_pause;
    int m_port = 0;
    std::vector<std::string> m_requests;
    std::thread m_thread;
};

// Holds the line after an answer, and hangs up just when the next request comes.
class WearyServer {
public:
    // At a socket of this device, or at a port, as others are.
    explicit WearyServer(bool isOwn) : m_socket(socket(isOwn ? AF_UNIX : AF_INET, SOCK_STREAM, 0)) {
        if (isOwn) {
            std::filesystem::create_directories(Files::Home());
            sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
            // Copies at most one letter less than the array holds; the array starts as zeros, so
            // the path always ends with one.
            m_path.copy(address.sun_path, sizeof address.sun_path - 1);
            bind(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof address);
        }
        listen(m_socket, 4);  // which finds a port by itself
        sockaddr_in address{};
        socklen_t size = sizeof address;
        getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size);
        url = isOwn ? "http://unix:" + m_path + ":/" : fmt::format("http://127.0.0.1:{}/", ntohs(address.sin_port));
        m_thread = std::thread([this] { Serve(); });
    }
    ~WearyServer() {
        // Wakes the thread out of its endless poll: accept then fails, and Serve ends. Closing the
        // socket comes last, when the thread no longer uses it.
        shutdown(m_socket, SHUT_RDWR);
        m_thread.join();
        close(m_socket);
    }

    std::string url;
    std::atomic<int> requests = 0;

private:
    void Serve() {
        constexpr std::string_view Answer = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
        // The first entry is the listening socket. Those behind it are callers who have had their
        // answer and whose line is held open.
        std::vector<pollfd> lines{{m_socket, POLLIN, 0}};
        while (poll(lines.data(), lines.size(), -1) > 0) {
            // Anything that happens on a held line ends it without an answer. A second request is
            // counted first, while a plain hang-up reads as 0 bytes and is not.
            for (pollfd& line : std::span(lines).subspan(1))
                if (line.revents) {
                    requests += IsAsked(line.fd);
                    // poll passes over entries with a negative number, so the slot can stay in the
                    // list and nothing is erased during the loop.
                    close(std::exchange(line.fd, -1));
                }
            if (!lines[0].revents) continue;
            const int caller = accept(m_socket, nullptr, nullptr);
            if (caller < 0) break;
            requests += IsAsked(caller);
            send(caller, Answer.data(), Answer.size(), MSG_NOSIGNAL);
            lines.push_back({caller, POLLIN, 0});
        }
        for (const pollfd& line : std::span(lines).subspan(1)) close(line.fd);
    }

    static bool IsAsked(int line) {
        char request[4096];
        return read(line, request, sizeof request) > 0;
    }

    const std::string m_path = Files::Home() / "socket";
    const int m_socket;
    std::thread m_thread;
};

class HttpTest : public WorldTest {
protected:
    // Virtual time: the next frame has the reply.
    static HttpReply Exchange(const HttpRequest& request) {
        HttpReply answer;
        // The callback writes to a local variable, so the reply has to come before this function
        // returns. Frames() sees to that, and the check before it makes sure that Send did not
        // call back by itself.
        HttpClient::Instance().Send(request, [&](const HttpReply& reply) { answer = reply; });
        EXPECT_EQ(answer.status, 0) << "no reply comes inside Send";
        Frames();
        return answer;
    }
};

TEST_F(HttpTest, ARequestArrivesAsItWasMadeAndItsReplyInTheNextFrame) {
    OneShotServer server({"HTTP/1.1 201 Made\r\nSECRETINFO: a key\r\nContent-Length: 5\r\n\r\nhello"});
    const HttpReply reply = Exchange(
        {.verb = "PUT", .url = server.Url("/bed/7"), .body = "{\"a\":1}", .headers = {{"Token", ""}, {"Kind", "x"}}});
    EXPECT_EQ(reply.status, 201);
    EXPECT_EQ(reply.body, "hello");
    // The server wrote the name in capitals: names of headers are found whatever their case.
    EXPECT_EQ(reply.Header("secretInfo"), "a key");
    EXPECT_EQ(reply.Header("other"), "");

    const std::string request = server.Finish().at(0);
    EXPECT_TRUE(request.starts_with("PUT /bed/7 HTTP/1.1\r\n")) << request;
    EXPECT_TRUE(request.ends_with("\r\n\r\n{\"a\":1}")) << request;
    // A header with an empty value is still sent, with nothing after the colon.
    EXPECT_THAT(request, testing::HasSubstr("\r\nToken:\r\n"));
    EXPECT_THAT(request, testing::HasSubstr("\r\nKind: x\r\n"));
}

TEST_F(HttpTest, ALostReplyIsNoStatus) {
    OneShotServer server({""});
    const HttpReply reply = Exchange({.verb = "GET", .url = server.Url("/")});
    EXPECT_EQ(reply.status, 0);
    EXPECT_FALSE(reply.error.empty());
    EXPECT_FALSE(reply.IsSuccess());
}

// Where that may have happened, the caller decides whether to ask again. On this device it can't.
TEST_F(HttpTest, ARequestOnALineThatBreaksIsSentOnce) {
    WearyServer own(true), other(false);
    // At the port, the second request goes out on the line kept from the first and is cut off, so
    // it gives 0, and the third opens a new line. At the device's own socket all three succeed, so
    // each must have come on a fresh line.
    for (const int32_t status : {200, 0, 200}) {
        EXPECT_EQ(Exchange({.verb = "GET", .url = own.url}).status, 200);
        EXPECT_EQ(Exchange({.verb = "GET", .url = other.url}).status, status);
    }
    // Three requests each: a silent second attempt after the break would make it four.
    EXPECT_EQ(own.requests, 3);
    EXPECT_EQ(other.requests, 3);
}

// A second of patience for one that takes two, and for one that says nothing at all.
TEST_F(HttpTest, ALargeReplyMayTakeItsTimeWhileSomethingComes) {
    using std::chrono::milliseconds;
    // 40 letters of header and 300 of body make 17 pieces of twenty, so with pauses of 100
    // milliseconds the answer takes 1.7 seconds, longer than the patience of 1.
    const std::string answer = "HTTP/1.1 200 OK\r\nContent-Length: 300\r\n\r\n" + std::string(300, 'a');
    const auto received = std::make_shared<size_t>(0);
    const auto ask = [&](const OneShotServer& server, bool isLarge) {
        return Exchange(
            {.verb = "GET", .url = server.Url("/"), .patience = 1, .isLarge = isLarge, .received = received});
    };
    // For a large reply, patience is measured by silence, which here lasts a tenth of a second at
    // a time. The same answer fails when it is not large, as patience then covers the whole
    // exchange. With 2.5 seconds before the first piece, being large does not help either.
    EXPECT_EQ(ask(OneShotServer({answer}, milliseconds(100)), true).body.size(), 300u);
    // Counts the body alone, without the 40 letters of the header.
    EXPECT_EQ(*received, 300u);
    EXPECT_EQ(ask(OneShotServer({answer}, milliseconds(100)), false).status, 0);
    EXPECT_EQ(ask(OneShotServer({answer}, milliseconds(2500)), true).status, 0);

    OneShotServer server({answer}, milliseconds(100));
    auto followed = std::make_shared<size_t>();
    HttpRequest request{.verb = "GET", .url = server.Url("/"), .isLarge = true, .received = followed};
    // Starts at a value that no reply here has, so the 0 below proves that the callback was
    // called.
    int32_t status = -1;
    HttpClient::Instance().Send(request, [&](const HttpReply& its) { status = its.status; });
    // Gives up the share held by the request, so that followed is the last one in the test.
    // Dropping that after half a second, with the answer still on its way, ends the transfer.
    request.received = nullptr;
    const std::jthread forgets([&] {
        std::this_thread::sleep_for(milliseconds(500));
        followed = nullptr;
    });
    Frames();
    EXPECT_EQ(status, 0) << "nobody follows it any more";
}

TEST_F(HttpTest, ANewWorldHearsNothingOfWhatTheLastOneAsked) {
    OneShotServer server({"HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"});
    bool isAnswered = false;
    HttpClient::Instance().Send({.verb = "GET", .url = server.Url("/")}, [&](const HttpReply&) { isAnswered = true; });
    // The callback of the first request must be dropped here: the exchange after it plays a frame,
    // in which a reply still waiting would set isAnswered.
    World::Reset();
    EXPECT_EQ(Exchange({.verb = "GET", .url = server.Url("/")}).status, 200);
    EXPECT_FALSE(isAnswered);
}

TEST_F(HttpTest, OnlyPagesStoresAndLettersLeaveTheGame) {
    for (const char* link : {"https://brinefold.example/news", "market://details?id=brinefold",
                             "mailto:help@brinefold.example?subject=Hi"})
        EXPECT_TRUE(Links::IsSafe(link)) << link;
    // Besides other schemes and texts with none, a blank or a line break is refused even behind
    // https.
    for (const char* link : {"", "http://brinefold.example", "file:///etc/passwd", "javascript:alert(1)", "-v",
                             "https://a b", "https://a\n"})
        EXPECT_FALSE(Links::IsSafe(link)) << link;
}

TEST_F(HttpTest, APlaceholderLeadsNowhere) {
    for (const char* link :
         {"", "https://brinefold.example/terms", "https://brinefold.example", "help@brinefold.example"})
        EXPECT_FALSE(Links::LeadsSomewhere(link)) << link;
    // Only the host decides: an ending of .example, reserved for samples, counts there but not in
    // a path.
    for (const char* link : {"https://whales.org/a.example", "help@whales.org"})
        EXPECT_TRUE(Links::LeadsSomewhere(link)) << link;
}
}  // namespace
