/*
 * Gives the server tests a real server in a folder of its own, and a small game that talks to it
 * over a Unix socket. TestServer owns folder, process and clock, and can read or spoil the stored
 * files. TestGame keeps what the replies gave it: Write spends the key on a Letter and raises the
 * mark, Post sends the Letter and takes over the next key. Letters can thus be posted in another
 * order than they were written.
 */
#pragma once

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <thread>

#include <gtest/gtest.h>
#include <httplib.h>
#include <sqlite3.h>
#include <sys/un.h>

#include "common/tables/table_data_manager.h"
#include "common/wire/account_operations.h"
#include "common/wire/request_mark.h"
#include "common/wire/signing.h"
#include "common/wire/user_account.h"
#include "common/wire/web_request.h"
#include "engine/json.h"
#include "engine/net/network.h"
#include "engine/random.h"
#include "engine/shared_clock.h"
#include "net/local_server.h"

// A real server in an empty folder.
class TestServer {
public:
    // Members are built in the order of their declaration, so m_folder must stay declared above
    // server and clock, which get paths in it. Both sides use one clock file, so a test that
    // advances the clock moves the server's time.
    explicit TestServer(bool skipsTutorial = true)
        : m_folder(MakeFolder()), server({.home = m_folder,
                                          .clock = m_folder / "clock",
                                          .hasOrders = true,
                                          .seed = Random::Secure(),
                                          .skipsTutorial = skipsTutorial}),
          clock(m_folder / "clock") {
        TableDataManager::Instance().Load();  // the same as the server's
    }
    ~TestServer() {
        // The process must be gone before its folder, or it could go on writing there.
        server.Kill();
        std::filesystem::remove_all(m_folder);
    }

    const std::filesystem::path& Folder() const { return m_folder; }

    // Its database, while the server is down.
    template<class F> void WithPlayers(const F& use) const {
        sqlite3* database = nullptr;
        if (sqlite3_open((m_folder / "players.db").c_str(), &database) == SQLITE_OK) {
            sqlite3_busy_timeout(database, 5000);  // a server that runs may be writing
            use(database);
        }
        sqlite3_close(database);
    }
    std::string ReadPlayers(const char* sql) const {  // also while it runs
        std::string answer;
        WithPlayers([&](sqlite3* database) {
            sqlite3_stmt* statement = nullptr;
            sqlite3_prepare_v2(database, sql, -1, &statement, nullptr);
            // The answer is the first column of the first row, or empty without a row. A mistake
            // in the SQL leaves no statement, so the step returns neither ROW nor DONE, and this
            // throws. The text is copied before finalize frees it.
            const int status = sqlite3_step(statement);
            if (status == SQLITE_ROW) answer = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
            sqlite3_finalize(statement);
            if (status != SQLITE_ROW && status != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(database));
        });
        return answer;
    }
    void ChangePlayers(const char* sql) const {
        WithPlayers([&](sqlite3* database) {
            if (sqlite3_exec(database, sql, nullptr, nullptr, nullptr) != SQLITE_OK)
                throw std::runtime_error(sqlite3_errmsg(database));
        });
    }
    // Spoils the players or their second copy, while the server is down.
    void Damage(const std::string& name = "players.db") const {
        std::filesystem::remove(m_folder / (name + "-wal"));  // which would mend it
        std::ofstream(m_folder / name) << std::string(5000, '?');
    }
    // Its second copy follows a request.
    void AwaitCopy() const {
        const auto copy = m_folder / "players.copy.db";
        // 1000 waits of 10 ms: about ten seconds at most.
        for (int i = 0; i < 1000 && !std::filesystem::exists(copy); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        if (!std::filesystem::exists(copy)) throw std::runtime_error("the server makes no copy");
    }
    // Has it begin anew, and waits for its second copy of what there is now.
    void KeepCopy() {
        server.Kill();
        // The old copy has to go first, or AwaitCopy would find it and return at once.
        std::filesystem::remove(m_folder / "players.copy.db");
        server.Start();
        AwaitCopy();
    }
    // All that it keeps, while it is down.
    template<class F> void ChangeFiles(const F& change) const {
        for (const auto& entry : std::filesystem::directory_iterator(m_folder)) {
            // This takes players.db and files whose names go on from it, such as players.db-wal,
            // but not players.copy.db.
            if (!entry.path().filename().string().starts_with("players.db")) continue;
            std::stringstream bytes;
            // All bytes are read before the file is opened for writing, since that empties it.
            bytes << std::ifstream(entry.path()).rdbuf();
            std::ofstream(entry.path()) << change(bytes.str());
        }
    }

private:
    static std::filesystem::path MakeFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "brinefold-server-XXXXXX").string();
        if (!mkdtemp(name.data())) throw std::runtime_error("no folder for a test");
        return name;
    }
    const std::filesystem::path m_folder;

public:
    LocalServer server;
    SharedClock clock;
};

// A connection to the server of that address, or -1.
inline int ConnectTo(const std::string& address) {
    sockaddr_un server{.sun_family = AF_UNIX, .sun_path = {}};
    // One byte less than the room, so that the zero at the end stays; a longer path is cut.
    Network::SocketOf(address).copy(server.sun_path, sizeof server.sun_path - 1);
    const int connection = ::socket(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0);
    if (connect(connection, reinterpret_cast<const sockaddr*>(&server), sizeof server) == 0) return connection;
    close(connection);
    return -1;
}

// The library's own client knows ports only.
class LocalClient : public httplib::ClientImpl {
public:
    explicit LocalClient(std::string address) : ClientImpl("localhost"), m_address(std::move(address)) {}

private:
    bool create_and_connect_socket(Socket& socket, httplib::Error& error) override {
        // The -1 of a failed ConnectTo is also what the library takes for a closed socket.
        socket.sock = ConnectTo(m_address);
        if (!socket.is_open()) error = httplib::Error::Connection;
        return socket.is_open();
    }
    const std::string m_address;
};

// The least that a game does to talk to it.
class TestGame {
public:
    explicit TestGame(const std::string& address, int64_t playerID = 7, std::string token = "secret")
        : m_client(address), m_playerID(playerID), m_token(std::move(token)) {
        m_client.set_keep_alive(true);
    }

    WebResponse::Authentication SignIn() {
        WebRequest::AuthenticationKit request;
        WebRequest::Address(request, "");
        request.player_id = m_playerID;
        request.Authorization = m_token;
        const auto reply = Send(request);
        // Post has already taken the secret and the first mark from a header; these three come
        // from the body. If no answer came, they are overwritten from a default reply.
        userID = reply.userID;
        overlapToken = reply.overlapToken;
        key = reply.secretKey;
        return reply;
    }

    // A request as it goes over the line, so that a test can send it again or change it.
    struct Letter {
        std::string verb, path, body;
        httplib::Headers headers;
    };
    template<class T> Letter Write(const T& request) {
        const std::string verb(T::Endpoint.verb);
        Letter letter{verb, "/" + request.uri, verb == "GET" ? "" : WriteJson(request), {}};
        letter.headers.emplace(Signing::OverlapHeader, overlapToken);
        // A key serves for one letter: exchange empties it until a reply brings the next, and a
        // letter written meanwhile goes unsigned. The mark rises before Prove, which must cover
        // the new number.
        if (T::Endpoint.isSigned && !key.empty()) Sign(letter, std::exchange(key, {}));
        ++mark.number;
        Prove(letter);
        return letter;
    }
    static void Replace(Letter& letter, const char* header, const std::string& value) {
        // The headers can hold a name more than once, so the old value has to go before the new
        // one is added.
        letter.headers.erase(header);
        letter.headers.emplace(header, value);
    }
    static void Sign(Letter& letter, const std::string& key) {
        Replace(letter, Signing::SecretHeader, *Signing::Sign(key, letter.path, letter.body));
    }
    // That it is this player's own, whatever a test has changed in it.
    void Prove(Letter& letter) const {
        // The header carries the very text that the proof is made from. The proof covers verb,
        // path and body too, so a later change to one of them needs another Prove to fit.
        const std::string text = WriteJson(mark);
        Replace(letter, Signing::MarkHeader, text);
        Replace(letter, Signing::ProofHeader, Signing::Prove(secret, text, letter.verb, letter.path, letter.body));
    }

    // status 0: no answer came.
    template<class Reply> Reply Post(const Letter& letter) {
        const httplib::Result result =
            letter.verb == "GET"   ? m_client.Get(letter.path, letter.headers)
            : letter.verb == "PUT" ? m_client.Put(letter.path, letter.headers, letter.body, "application/json")
                                   : m_client.Post(letter.path, letter.headers, letter.body, "application/json");
        Reply reply;
        status = result ? result->status : 0;
        if (!result) return reply;
        if (const std::string next = result->get_header_value(Signing::SecretHeader); !next.empty()) key = next;
        // This header starts a new count of marks. Write raises the number first, so after a
        // firstMark of 100 the next letter has 101, and it awaits nothing.
        if (SignInInfo info; ReadJson(result->get_header_value(Signing::SignInHeader), info)) {
            secret = info.secret;
            mark = {info.firstMark, {}};
            dayOffset = info.dayOffset;
        }
        std::string mistake;
        // Answers with an error status are read the same way, so they too must hold JSON that
        // fits; anything else throws and ends the test.
        if (!ReadJson(result->body, reply, &mistake)) throw std::runtime_error(mistake);
        return reply;
    }
    template<class T> WebRequest::ReplyOf<T> Send(const T& request) {
        return Post<WebRequest::ReplyOf<T>>(Write(request));
    }
    template<class T> T Make() const {
        T request;
        WebRequest::Address(request, userID);
        return request;
    }
    // Each call is a request of its own, which raises the mark and can bring a new key.
    WebResponse::UserAccount Account() { return Send(Make<WebRequest::GetUserAccount>()).user; }

    std::string userID, overlapToken, key, secret;
    RequestMark mark;  // of the last request
    std::optional<int32_t> dayOffset;
    int status = 0;

private:
    LocalClient m_client;
    const int64_t m_playerID;
    const std::string m_token;
};

// How many of an item an account has.
inline std::string CountOf(const WebResponse::UserAccount& account, int32_t itemID) {
    // The count stays text, as it may exceed 64 bits; an item that isn't there gives "0".
    const auto item = std::ranges::find(account.userInventory, itemID, &ServerParameter::Item::itemID);
    return item == account.userInventory.end() ? "0" : item->count;
}

// A new player of a server.
class ServerTest : public testing::Test {
protected:
    ServerTest() { game.SignIn(); }

    TestServer home;
    // It needs the address of home, so it must stay declared after it.
    TestGame game{home.server.Address()};
};
