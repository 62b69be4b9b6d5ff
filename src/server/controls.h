#pragma once

#include <functional>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "common/wire/service_maintenance_config.h"
#include "engine/full_disk.h"

// What a test does to the server. Each line on the standard input is one order, answered with "ok" or with what was
// expected instead:
//     drop                   does the next request, but its reply gets lost
//     status 500             refuses the next request with an HTTP status
//     result 7 [MESSAGE]     refuses the next request with a result
//     maintenance on|off     closes the service for those who start the game
//     version LATEST [OLDEST]   patches: the latest one, and the oldest that may still play
//     account open|blocked|deleted   how players find their account at the next start
//     tutorial on|off        whether players who come for the first time begin with the tutorial
//     once                   from the first of these on, each request that is done is tried once more, and what that
//                            changes is forgotten (second_claim.h). Says which rewards could have been had twice
//     disk full|free         whether files can grow
//     zone MINUTES           where players sign in next, clocks are so far ahead of UTC, or behind with a "-"
//     seed NUMBER            starts every random source from there
//     notice TEXT            tells it to everybody who plays, see notices.h
// The orders of account_orders.h say what a player has from the next sign-in on.
class Controls {
public:
    std::string Do(const std::string& line);
    // Has everybody who plays told something. Throws when that can't be done.
    std::function<void(const std::string& text)> PublishNotice;

    // What shall happen to one request.
    struct Fate {
        bool isLost = false;
        int status = 0;
        int result = 0;
        std::string message;
        std::optional<uint64_t> seed;  // for chance from now on
    };
    Fate TakeNext();

    // What the player who signs in now shall have, in the words of the orders.
    std::vector<std::vector<std::string>> TakeAccountOrders();

    std::optional<int32_t> Zone() const;
    bool IsBlocked() const { return IsAccount("blocked"); }
    bool WantsTutorial() const;
    bool ClaimsTwice() const;
    void NoteGain(std::string gain);  // of a second claim; mostly there is none
    bool IsDeleted() const { return IsAccount("deleted"); }
    // Writes down what the next start of a game shall meet.
    void Fill(ServiceMaintenanceConfig& config) const;

private:
    using Words = std::span<const std::string>;
    struct Order;
    static std::span<const Order> Orders();

    // The orders, each with the words behind its name. They answer what was expected instead.
    std::string LoseReply(Words words);
    std::string RefuseWithStatus(Words words);
    std::string RefuseWithResult(Words words);
    std::string Maintain(Words words);
    std::string SetVersions(Words words);
    std::string SetAccount(Words words);
    std::string TurnTutorial(Words words);
    std::string ClaimOnce(Words words);
    std::string FillDisk(Words words);
    std::string Travel(Words words);
    std::string Seed(Words words);

    std::string Follow(Words line);
    std::string Publish(Words line) const;
    bool IsAccount(std::string_view state) const;

    mutable std::mutex m_mutex;
    Fate m_next;
    std::vector<std::vector<std::string>> m_accountOrders;
    std::string m_account = "open";
    bool m_isClosed = false;
    bool m_claimsTwice = false;
    std::string m_hadTwice;
    std::optional<FullDisk> m_fullDisk;
    std::optional<int32_t> m_zone;
    bool m_wantsTutorial = false;
    std::string m_latest = "0", m_oldest = "0";
};
