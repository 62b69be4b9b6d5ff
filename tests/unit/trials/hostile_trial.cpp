// The server among those who mean it harm, and an honest player who has to get through.
#include "../server/server_test.h"
#include "../trial.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <fstream>
#include <functional>
#include <thread>

#include "../prices.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/facility_operations.h"
#include "common/wire/health_operations.h"
#include "engine/encoding.h"
#include "engine/log.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
using testing::HasSubstr;

constexpr int32_t Gold = 2, Stone = 3;

// Speaks to the server without manners.
class Visitor {
public:
    explicit Visitor(const std::string& address) : m_socket(ConnectTo(address)) {
        timeval patience{.tv_sec = 5, .tv_usec = 0};
        for (const int direction : {SO_SNDTIMEO, SO_RCVTIMEO})
            setsockopt(m_socket, SOL_SOCKET, direction, &patience, sizeof patience);
    }
    Visitor(Visitor&& other) noexcept : m_socket(std::exchange(other.m_socket, -1)) {}
    ~Visitor() {
        if (m_socket >= 0) close(m_socket);
    }
    bool Say(std::string_view text) const {
        return send(m_socket, text.data(), text.size(), MSG_NOSIGNAL) == std::ssize(text);
    }
    // Waits until there is an answer, or the connection ends.
    void Hear() const {
        char answer = 0;
        recv(m_socket, &answer, 1, 0);
    }

private:
    int m_socket;
};

class HostileTrial : public testing::Test {
protected:
    // The most memory that the server has ever had, in MB.
    static int64_t Memory() {
        std::ifstream children("/proc/self/task/" + std::to_string(getpid()) + "/children");
        std::string child;
        children >> child;
        std::ifstream status("/proc/" + child + "/status");
        for (std::string line; std::getline(status, line);)
            if (line.starts_with("VmHWM:")) return std::stoll(line.substr(6)) / 1024;
        return 0;
    }
    // How long somebody who has just come waits for an answer.
    double SecondsOfAnHonestPlayer() const {
        const auto begin = std::chrono::steady_clock::now();
        TestGame game(home.server.Address(), 1000);
        // Who is cut off comes back, as the game does.
        for (int tries = 0; tries < 5 && game.status == 0; ++tries) EXPECT_EQ(game.SignIn().errorMessage, "");
        EXPECT_EQ(game.status, 200);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
    }

    TestServer home;
};
}  // namespace

// An account that was told of enormous numbers can be played: by what the server keeps, and by what the game takes over
// from an older server.
TRIAL(HostileTrial, NoNumberLocksAnAccount) {
    TestGame game(home.server.Address());
    game.SignIn();
    const auto any = [&] { return luck.OneIn(3) ? std::numeric_limits<int32_t>::max() : luck.Between(-5, 1 << 30); };
    const std::string endless = std::to_string(luck.Between(1, 9)) + std::string(luck.Between(3000, 500'000), '7');
    auto sync = game.Make<WebRequest::SyncUserData>();
    const WebResponse::UserAccount before = game.Account();
    sync.items = {{Gold, endless}};
    for (const ServerParameter::Facilities& facility : before.userFacilities)
        sync.facilities.push_back({facility.facilitiesID, any(), any(), any()});
    for (const ServerParameter::Quest& quest : before.userQuest) sync.quest.push_back({quest.questID, any(), true});
    EXPECT_EQ(game.Send(sync).errorMessage, "");
    WebResponse::UserAccount account = game.Account();
    EXPECT_LT(CountOf(account, Gold).size(), 3000);
    ASSERT_TRUE(TableDataManager::Instance().Load());
    for (const ServerParameter::Facilities& facility : account.userFacilities) {
        const auto& kind = *TableDataManager::GetData<DSFacilities>(facility.facilitiesID);
        EXPECT_LE(facility.facilitiesLevel, 10'000);
        EXPECT_LE(facility.facilitiesGrade, RowsOf<DSFacilities_Setting>(kind.Type).back().Grade);
        EXPECT_LE(facility.workerLevel, 10);
    }
    for (const ServerParameter::Quest& quest : account.userQuest) EXPECT_GE(quest.count, 0);

    const Log::Capture quiet;
    account.userInventory = sync.items;
    account.userFacilities = sync.facilities;
    account.userQuest = sync.quest;
    UserData::Init(account);
    EXPECT_GT(UserData::UserInventory->GetCount(Gold), 0);
    EXPECT_LE(UserData::UserFacilities->Get(2)->Level, 10'000);
    UserData::Save();
    Trials::Count("enormous accounts");
}

// Two requests of the same contents are two; one that comes again is one.
TRIAL(HostileTrial, CountsRequestsByTheirMarks) {
    TestGame game(home.server.Address());
    game.SignIn();
    const int64_t stones = std::stoll(CountOf(game.Account(), Stone));
    auto buy = game.Make<WebRequest::SalepriceItemBuy>();
    buy.itemID = 3221001;
    const int bought = luck.Between(2, 5);
    for (int i = 0; i < bought; ++i) {
        game.key.clear();  // as beside another request
        const TestGame::Letter letter = game.Write(buy);
        for (int tries = luck.Between(1, 3); tries > 0; --tries)
            EXPECT_EQ(game.Post<WebResponse::Response>(letter).errorMessage, "");
    }
    const WebResponse::UserAccount after = game.Account();
    EXPECT_EQ(CountOf(after, 3221001), std::to_string(bought));
    EXPECT_EQ(CountOf(after, Stone), std::to_string(stones - PriceOf(3221001) * bought));
    Trials::Count("purchases alike", bought);
}

// Whoever sends an overheard request once more hears what was said the first time, and can do nothing with it: neither
// as it is, nor with parts that are missing, of their own, or from another request.
TRIAL(HostileTrial, AnOverheardRequestLeadsNowhere) {
    TestGame game(home.server.Address());
    game.SignIn();
    auto buy = game.Make<WebRequest::SalepriceItemBuy>();
    buy.itemID = 3221001;
    const TestGame::Letter letter = game.Write(buy);
    game.Post<WebResponse::Response>(letter);
    const std::string firstKey = game.key;
    TestGame::Letter other;
    for (int i = luck.Between(1, 4); i > 0; --i)
        game.Post<WebResponse::Response>(other = game.Write(game.Make<WebRequest::SyncUserData>()));

    TestGame thief(home.server.Address());
    const auto repeat = [&](const std::function<void(TestGame::Letter&)>& change) {
        TestGame::Letter copy = letter;
        change(copy);
        thief.key.clear();
        return thief.Post<WebResponse::Response>(copy).errorMessage;
    };
    EXPECT_EQ(repeat([](TestGame::Letter&) {}), "");
    EXPECT_EQ(thief.key, firstKey);
    EXPECT_EQ(repeat([](TestGame::Letter& copy) { copy.headers.erase(Signing::SecretHeader); }), "");
    EXPECT_EQ(thief.key, firstKey);
    const std::function<void(TestGame::Letter&)> changes[] = {
        [](TestGame::Letter& copy) { copy.headers.erase(Signing::ProofHeader); },
        [](TestGame::Letter& copy) { copy.headers.erase(Signing::MarkHeader); },
        [](TestGame::Letter& copy) { copy.body.replace(copy.body.find("3221001"), 7, "3221002"); },
        [&](TestGame::Letter& copy) {
            TestGame::Replace(copy, Signing::MarkHeader, WriteJson(RequestMark{game.mark.number + 1, {}}));
        },
        [&](TestGame::Letter& copy) {
            for (const char* header : {Signing::MarkHeader, Signing::ProofHeader})
                TestGame::Replace(copy, header, other.headers.find(header)->second);
        },
        [&](TestGame::Letter& copy) { TestGame("", 0, "").Prove(copy); },
    };
    for (const auto& change : changes) {
        EXPECT_NE(repeat([&](TestGame::Letter& copy) {
                      if (luck.OneIn(2)) copy.headers.erase(Signing::SecretHeader);
                      change(copy);
                  }),
                  "");
        EXPECT_EQ(thief.key, "");
    }
    const WebResponse::UserAccount after = game.Account();
    EXPECT_EQ(CountOf(after, 3221001), "1");
    EXPECT_EQ(CountOf(after, 3221002), "0");
    Trials::Count("overheard requests");
}

TRIAL(HostileTrial, StaysSmallWhateverIsUnzipped) {
    const int64_t before = Memory();
    ASSERT_GT(before, 0);
    static const std::string zipped = Encoding::Zip(std::string(200 << 20, ' '));
    const std::string paths[] = {"/api/v1/AuthenticationKit", "/api/v1/SyncData", "/", "/elsewhere"};
    const std::string verbs[] = {"POST", "PUT", "PATCH", "DELETE"};
    for (int i = 0; i < 4; ++i) {
        const std::string head =
            luck.OneOf(verbs) + " " + luck.OneOf(paths) + " HTTP/1.1\r\nContent-Encoding: gzip\r\n";
        const Visitor visitor(home.server.Address());
        if (luck.OneIn(2))
            visitor.Say(head + "Content-Length: " + std::to_string(zipped.size()) + "\r\n\r\n" + zipped);
        else
            visitor.Say(head + "Transfer-Encoding: chunked\r\n\r\n" + fmt::format("{:x}", zipped.size()) + "\r\n" +
                        zipped + "\r\n0\r\n\r\n");
        visitor.Hear();
        SecondsOfAnHonestPlayer();
        Trials::Count("bodies that unzip without end");
    }
    EXPECT_LT(Memory() - before, 100);
}

// Connections that say nothing, or a letter at a time, or have no end, and some that never rest.
TRIAL(HostileTrial, NobodyKeepsTheOthersOut) {
    std::vector<Visitor> visitors;
    for (int i = luck.Between(100, 200); i > 0; --i) {
        const Visitor& visitor = visitors.emplace_back(home.server.Address());
        if (luck.OneIn(3)) visitor.Say("POST /api/v1/SyncData HTTP/1.1\r\nContent-Length: 1000\r\n\r\n{");
        if (luck.OneIn(3)) visitor.Say("GET /api/v1/");
    }
    std::atomic<bool> isOver = false;
    std::vector<std::thread> busy;
    for (int i = 0; i < 20; ++i)
        busy.emplace_back([&, i] {
            TestGame game(home.server.Address(), 2000 + i);
            while (!isOver) game.Send(game.Make<WebRequest::HealthCheck>());
        });
    busy.emplace_back([&] {
        while (!isOver) {
            for (const Visitor& visitor : visitors) visitor.Say("x");
            std::this_thread::sleep_for(std::chrono::milliseconds(20));
        }
    });
    for (int i = 0; i < 3; ++i) EXPECT_LT(SecondsOfAnHonestPlayer(), 3);
    isOver = true;
    for (std::thread& each : busy) each.join();
    Trials::Count("slow or busy connections", static_cast<int>(visitors.size() + busy.size()));
}
