// A whole game without its screens earns, spends and asks the server, until it is killed at any moment, alone or with
// the server. Whoever comes back finds all but the last seconds of it, and nothing twice.
#include "../engine/world_test.h"
#include "../server/server_test.h"
#include "../trial.h"

#include <csignal>

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "common/wire/account_operations.h"
#include "data/user_prefs.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "economy/quest_requests.h"
#include "engine/log.h"
#include "net/user_authorization.h"
#include "net/web_request_manager.h"
#include "player/account_requests.h"
#include "player/facilities_container.h"
#include "player/item_container.h"
#include "player/quest_container.h"
#include "player/user_data.h"

namespace {
constexpr int32_t Gold = 2, Stone = 3, FishingHole = 2, Hatchery = 3;
constexpr int32_t FirstGoods = 3221001, Goods = 12;  // for stones
constexpr double MostSecondsLost = 5.2;              // the time between two saves, and a few frames

// What the game writes down about itself where its death can't reach it.
struct Logbook {
    struct Entry {
        double time = 0;
        int64_t earned = 0;
    };
    Entry entries[20'000];
    int count = 0;
    int64_t levelCosts[1000] = {};
    int64_t hatcheryCost = 0;
    // Of the player who has just come back: what was earned, as it follows from what is there.
    int64_t found = 0, foundStones = 0;
    std::atomic<bool> isBack = false, mayGoOn = false;
    std::atomic<bool> needsServer = false;  // it waits until somebody has seen to it
    char fault[400] = {};
    char story[16'000] = {};  // the last things that happened

    void Tell(const std::string& what) {
        std::string all = story + std::to_string(Time::Running()).substr(0, 6) + " " + what + "; ";
        if (all.size() >= sizeof story) all.erase(0, all.size() - sizeof story + 1);
        std::memcpy(story, all.c_str(), all.size() + 1);
    }

    void Note(int64_t earned) {
        if (count < int(std::size(entries))) entries[count] = {Time::Running(), earned};
        ++count;
    }
    // Whether it was so much within the last seconds.
    bool WasLately(int64_t earned) const {
        const double end = entries[count - 1].time;
        for (int i = count - 1; i >= 0; --i) {
            if (entries[i].earned == earned) return true;
            if (entries[i].time < end - MostSecondsLost) return false;
        }
        return false;
    }
};

// The game of one process.
class Life {
public:
    Life(Logbook& logbook, Luck& luck, TestServer& home) : m_logbook(logbook), m_luck(luck), m_home(home) {
        HttpClient::SetBeforeSending([this] {
            m_home.clock.Advance(Time::Running() - std::exchange(m_told, Time::Running()));
            m_logbook.needsServer = true;
            while (m_logbook.needsServer) usleep(20);
        });
    }

    [[noreturn]] void Live() {
        SignIn();
        m_logbook.found = m_earned = Earned();
        m_logbook.foundStones = Stones();
        m_logbook.Tell("\nback with " + Books());
        m_logbook.isBack = true;
        while (!m_logbook.mayGoOn) usleep(50);
        while (true) {
            Act();
            World::Frame(m_luck.OneIn(20) ? 0.1 : 1 / 30.0);
            for (std::optional<WebTask>* task : {&m_request, &m_sync}) {
                if (!*task || !(*task)->IsOver()) continue;
                const bool isRefused = (*task)->IsFaulted();
                m_logbook.Tell((isRefused ? "refused, " : "done, ") + Books());
                task->reset();
                if (isRefused) ComeBackByTheTitle();
            }
        }
    }

private:
    static WebRequestManager& Server() { return WebRequestManager::Instance(); }

    void SignIn() {
        Server().AbandonRequests();
        Server().ServerDNS = m_home.server.Address();
        UserAuthorization& guest = UserAuthorization::Instance();
        for (bool isIn = false; !isIn;) {
            guest.Init();
            bool isKnown = false;
            WebRequestAPI::AuthenticationKit("app", "key", guest.UserPlayerToken, guest.KitDID, guest.KitPlayerID,
                                             [&](bool) { isKnown = true; });
            World::Frame(1 / 30.0);
            if (!isKnown) continue;  // the power is off
            WebRequest::GetUserAccount request;
            WebRequest::Address(request, UserData::UserID);
            Server().Request(request, [&](const WebResponse::GetUserAccount& reply) {
                UserData::Init(reply.user);
                isIn = true;
            });
            World::Frame(1 / 30.0);
        }
        m_request.reset();
        m_sync.reset();
    }

    void ComeBackByTheTitle() {
        m_logbook.Tell("to the title, " + Books());
        UserPrefs::Save();
        SignIn();
        if (const int64_t found = Earned(); found != m_earned)
            std::snprintf(m_logbook.fault, sizeof m_logbook.fault,
                          "%ld were earned before a way by the title, %ld after it", m_earned, found);
    }

    void Act() {
        ItemContainer& items = *UserData::UserInventory;
        FacilitiesData& hole = *UserData::UserFacilities->Get(FishingHole);
        const int64_t cost = ToInt(hole.GetNextRequiredValue());
        uint64_t act = m_luck.Below(60);
        if (act >= 1 && act <= 3 && m_request) act = 60;  // the screen is locked meanwhile
        switch (act) {
        case 0:
            m_logbook.Tell("sync, " + Books());
            if (m_sync) break;
            m_sync = WebRequestAPI::SyncUserData([] {});
            break;
        case 1: {
            const auto quests = UserData::UserQuest->GetAll();
            const auto open = std::ranges::find(quests, false, &QuestData::m_completed);
            if (open == quests.end()) break;
            m_logbook.Tell("quest, " + Books());
            (*open).Count = (*open).Data->Value;
            m_request = WebRequestAPI::CompleteQuest((*open).Key, [] {}, {});
            break;
        }
        case 2:
            if (!items.Have(Stone, 10)) break;
            m_logbook.Tell("buy, " + Books());
            m_request = WebRequestAPI::SalepriceItemBuy(FirstGoods + int32_t(m_luck.Below(Goods)));
            break;
        case 3:
            if (UserData::UserFacilities->Has(Hatchery) || hole.Level < 5 || !items.Have(Gold, 1000)) break;
            m_logbook.Tell("hatchery, " + Books());
            m_logbook.hatcheryCost = 300;  // with the gift for opening it
            m_request = WebRequestAPI::CreateFacilities(Hatchery);
            break;
        case 4:
        case 5:
        case 6:
            if (hole.Level >= 100) break;
            m_logbook.levelCosts[hole.Level] = cost;
            m_logbook.Tell("raise for " + std::to_string(cost) + ", " + Books());
            FacilitiesLogic::OnUpgradeFacilities(FishingHole);
            break;
        default:
            const int64_t earned = 1 + int64_t(m_luck.Below(uint64_t(cost / 5 + 100)));
            m_logbook.Note(m_earned += earned);
            items.Increase(Gold, earned, false);
        }
    }

    std::string Books() const {
        return std::to_string(Earned()) + " earned, gold " + UserData::UserInventory->Gold().ToString() + ", level " +
               std::to_string(UserData::UserFacilities->Get(FishingHole)->Level) + ", rewards " +
               std::to_string(Rewards(Gold)) + (UserData::UserFacilities->Has(Hatchery) ? ", hatchery" : "");
    }
    // All that the player owns and has spent, less what the server has given.
    int64_t Earned() const {
        int64_t earned = ToInt(UserData::UserInventory->Gold()) - Rewards(Gold);
        for (int level = 1; level < UserData::UserFacilities->Get(FishingHole)->Level; ++level)
            earned += m_logbook.levelCosts[level];
        return earned + (UserData::UserFacilities->Has(Hatchery) ? m_logbook.hatcheryCost : 0);
    }
    static int64_t Stones() {
        int64_t stones = ToInt(UserData::UserInventory->Stone()) - Rewards(Stone);
        for (int32_t goods = FirstGoods; goods < FirstGoods + Goods; ++goods)
            stones += ToInt(UserData::UserInventory->GetCount(goods)) *
                      std::stoll(TableDataManager::GetData<DSItem_Saleprice>(goods)->SalePriceValue);
        return stones;
    }
    static int64_t Rewards(int32_t itemID) {
        int64_t sum = 0;
        for (const QuestData& quest : UserData::UserQuest->GetAll())
            if (quest.m_completed && quest.Data->RewardItemID == itemID) sum += quest.Data->RewardItemCount;
        return sum;
    }
    static int64_t ToInt(const BigInt& number) { return std::stoll(number.ToString()); }

    Logbook& m_logbook;
    Luck& m_luck;
    TestServer& m_home;
    std::optional<WebTask> m_request, m_sync;  // without an answer yet
    int64_t m_earned = 0;
    double m_told = 0;
};

class LifeTrial : public WorldTest {
protected:
    LifeTrial() : logbook(*new(Share()) Logbook) {}
    ~LifeTrial() override { munmap(&logbook, sizeof logbook); }
    void SetUp() override {
        WorldTest::SetUp();
        TableDataManager::Instance().Load();
    }

    // Until it has signed in.
    pid_t Begin(Luck& luck) {
        logbook.isBack = logbook.mayGoOn = logbook.needsServer = false;
        const pid_t game = fork();
        if (game == 0) {
            const Log::Capture quiet;
            try {
                Life(logbook, luck, home).Live();
            } catch (const std::exception& error) {
                std::snprintf(logbook.fault, sizeof logbook.fault, "%s", error.what());
            }
            _exit(1);
        }
        return game;
    }
    void WaitForSignIn() {
        for (int i = 0; i < 300'000 && !logbook.isBack && !logbook.fault[0]; ++i) Pass(100);
    }
    // Lets the game live. It brings its server back whenever it needs it, unless there is no power.
    void Pass(uint64_t microseconds, bool hasPower = true) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::microseconds(microseconds);
        do {
            if (hasPower && logbook.needsServer) home.server.Start();
            logbook.needsServer = false;
            usleep(20);
        } while (std::chrono::steady_clock::now() < end);
    }

    TestServer home;
    Logbook& logbook;

private:
    static void* Share() {
        return mmap(nullptr, sizeof(Logbook), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    }
};
}  // namespace

TRIAL(LifeTrial, LosesNothingAndGetsNothingTwice) {
    std::optional<int64_t> stones;
    for (int life = 0; life < 8; ++life) {
        Luck chance(luck.Below(1'000'000'000));
        const pid_t game = Begin(chance);
        if (luck.OneIn(4)) {  // it dies before it is there
            Pass(luck.Below(10'000));
        } else {
            WaitForSignIn();
            if (logbook.isBack) {
                if (logbook.count > 0)
                    EXPECT_TRUE(logbook.WasLately(logbook.found))
                        << "life " << life << ": " << logbook.found << " of "
                        << logbook.entries[logbook.count - 1].earned << " are left\n" << logbook.story;
                if (stones) EXPECT_EQ(logbook.foundStones, *stones) << "life " << life;
                stones = logbook.foundStones;
                logbook.count = 0;
                logbook.Note(logbook.found);
            }
            logbook.mayGoOn = true;
            Pass(luck.Below(60'000));
        }
        const uint64_t end = luck.Below(4);
        if (end < 2) home.server.Kill();
        if (end == 0) {  // the game goes on, perhaps without it for a while
            if (luck.OneIn(2)) Pass(luck.Below(20'000), false);
            Pass(luck.Below(40'000));
        }
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);
        Trials::Count("kills of the game");
        if (end < 2) Trials::Count("power cuts of the server");
        ASSERT_STREQ(logbook.fault, "") << "life " << life;
    }
}
