#include "engine/net/http_client.h"

#include <curl/curl.h>
#include <memory>

#include "engine/net/network.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
std::function<void()> s_beforeSending;

char LowerCase(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; }

constexpr long MaxHostConnections = 4;
constexpr long ConnectSeconds = 10;
constexpr int WaitMilliseconds = 250;

struct Transfer {
    HttpRequest request;
    HttpClient::Done done;
    HttpReply reply;
    CURL* easy = curl_easy_init();
    curl_slist* headers = nullptr;
    bool isSent = false;  // or about to be: it may have arrived, whatever becomes of the connection
    bool isOver = false;
    std::chrono::steady_clock::time_point lastByte = std::chrono::steady_clock::now();
    double due = Time::Running() + Network::Delay();  // no answer is handed out before

    Transfer(const HttpRequest& request, HttpClient::Done done) : request(request), done(std::move(done)) {}
    Transfer(const Transfer&) = delete;
    ~Transfer() {
        curl_easy_cleanup(easy);
        curl_slist_free_all(headers);
    }
};

size_t TakeBody(const char* data, size_t size, size_t count, void* its) {
    auto& transfer = *static_cast<Transfer*>(its);
    transfer.reply.body.append(data, size * count);
    transfer.lastByte = std::chrono::steady_clock::now();
    if (transfer.request.received) *transfer.request.received = transfer.reply.body.size();
    return size * count;
}

size_t TakeHeader(const char* data, size_t size, size_t count, void* transfer) {
    std::string_view line(data, size * count);
    while (!line.empty() && (line.back() == '\r' || line.back() == '\n')) line.remove_suffix(1);
    if (const size_t colon = line.find(':'); colon != std::string_view::npos) {
        std::string_view value = line.substr(colon + 1);
        while (value.starts_with(' ')) value.remove_prefix(1);
        static_cast<Transfer*>(transfer)->reply.headers.emplace_back(line.substr(0, colon), value);
    }
    return size * count;
}

// Comes again and again, and answers whether to give up. Curl's own limits of speed are too coarse for this.
int EndLarge(void* its, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    const auto& transfer = *static_cast<const Transfer*>(its);
    const auto silence = std::chrono::steady_clock::now() - transfer.lastByte;
    return transfer.request.received.use_count() == 1 || silence > std::chrono::seconds(transfer.request.patience);
}

// Curl would quietly send a request again when a connection that was used before breaks under it. Whether to repeat is
// for the caller to say, who is told that no answer came.
int AllowOnce(void* transfer, char*, char*, int, int) {
    return std::exchange(static_cast<Transfer*>(transfer)->isSent, true) ? CURL_PREREQFUNC_ABORT : CURL_PREREQFUNC_OK;
}

class CurlClient : public HttpClient {
public:
    CurlClient() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        m_multi = curl_multi_init();
        curl_multi_setopt(m_multi, CURLMOPT_MAX_HOST_CONNECTIONS, MaxHostConnections);
        World::AddStep(World::Phase::Network, [this] { Poll(); });
        World::AddReset([this] { GiveUp(); });
    }

    void Send(const HttpRequest& request, Done done) override {
        if (s_beforeSending) s_beforeSending();
        auto transfer = std::make_unique<Transfer>(request, std::move(done));
        if (Network::IsOff()) {
            transfer->isOver = true;
            transfer->reply.error = "the device has no connection";
        } else {
            Prepare(*transfer);
            curl_multi_add_handle(m_multi, transfer->easy);
        }
        m_transfers.push_back(std::move(transfer));
    }

private:
    static void Prepare(Transfer& transfer) {
        const HttpRequest& request = transfer.request;
        const auto set = [&](CURLoption option, auto value) { curl_easy_setopt(transfer.easy, option, value); };
        // Curl would add an Expect header to long bodies and wait for an answer to it.
        transfer.headers = curl_slist_append(nullptr, "Expect:");
        for (const auto& [name, value] : request.headers) {
            // A header without a value ends in a semicolon here, or curl leaves it out.
            const std::string line = value.empty() ? name + ";" : name + ": " + value;
            transfer.headers = curl_slist_append(transfer.headers, line.c_str());
        }
        std::string url = request.url;
        if (const std::string socket(Network::SocketOf(url)); !socket.empty()) {
            url = "http://localhost" + url.substr(url.find(socket) + socket.size() + 1);
            set(CURLOPT_UNIX_SOCKET_PATH, socket.c_str());
            set(CURLOPT_NOPROXY, "*");
            // A server hangs up after a while, perhaps just now, and the request would be lost. Here a new line costs
            // nothing.
            set(CURLOPT_FORBID_REUSE, 1L);
        }
        set(CURLOPT_URL, url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_HTTPHEADER, transfer.headers);
        if (request.verb != "GET") {
            set(CURLOPT_POSTFIELDS, request.body.data());
            set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
            set(CURLOPT_CUSTOMREQUEST, request.verb.c_str());
        }
        set(CURLOPT_PREREQFUNCTION, &AllowOnce);
        set(CURLOPT_PREREQDATA, &transfer);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_CONNECTTIMEOUT, ConnectSeconds);
        if (request.isLarge) {
            set(CURLOPT_NOPROGRESS, 0L);
            set(CURLOPT_XFERINFOFUNCTION, &EndLarge);
            set(CURLOPT_XFERINFODATA, &transfer);
        } else {
            set(CURLOPT_TIMEOUT, long{request.patience});
        }
        set(CURLOPT_WRITEFUNCTION, &TakeBody);
        set(CURLOPT_WRITEDATA, &transfer);
        set(CURLOPT_HEADERFUNCTION, &TakeHeader);
        set(CURLOPT_HEADERDATA, &transfer);
        set(CURLOPT_PRIVATE, &transfer);
    }

    void Poll() {
        if (m_transfers.empty()) return;
        int running = 0;
        curl_multi_perform(m_multi, &running);
        while (Time::IsVirtual() && running > 0) {
            curl_multi_poll(m_multi, nullptr, 0, WaitMilliseconds, nullptr);
            curl_multi_perform(m_multi, &running);
        }
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(m_multi, &left))
            if (message->msg == CURLMSG_DONE) Finish(message->easy_handle, message->data.result);
        HandOut();
    }

    void Finish(CURL* easy, CURLcode result) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(easy, CURLINFO_PRIVATE, &transfer);
        transfer->isOver = true;
        if (result == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
            transfer->reply.status = static_cast<int32_t>(status);
        } else {
            const bool isLost = result == CURLE_ABORTED_BY_CALLBACK;
            transfer->reply = {.error = isLost ? "the connection broke" : curl_easy_strerror(result)};
        }
        curl_multi_remove_handle(m_multi, easy);
    }

    // In the order in which they were sent, so that a play repeats exactly.
    void HandOut() {
        std::vector<std::unique_ptr<Transfer>> over;
        std::erase_if(m_transfers, [&](std::unique_ptr<Transfer>& transfer) {
            if (!transfer->isOver || transfer->due > Time::Running() + Time::Tolerance) return false;
            over.push_back(std::move(transfer));
            return true;
        });
        for (const auto& transfer : over)
            World::Try(nullptr, "a reply of the network", [&] { transfer->done(transfer->reply); });
    }

    void GiveUp() {
        for (const auto& transfer : m_transfers)
            if (!transfer->isOver) curl_multi_remove_handle(m_multi, transfer->easy);
        m_transfers.clear();
    }

    CURLM* m_multi = nullptr;
    std::vector<std::unique_ptr<Transfer>> m_transfers;
};

}  // namespace

std::string HttpReply::Header(std::string_view name) const {
    for (const auto& [each, value] : headers)
        if (std::ranges::equal(each, name, {}, &LowerCase, &LowerCase)) return value;
    return {};
}

HttpClient& HttpClient::Instance() {
    if (s_replacement) return *s_replacement;
    // Lives as long as the process: frames poll it to the end.
    static auto* client = new CurlClient;
    return *client;
}

void HttpClient::SetBeforeSending(std::function<void()> call) { s_beforeSending = std::move(call); }
