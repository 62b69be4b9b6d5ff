#pragma once

#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "common/big_int.h"
#include "common/date_time.h"
#include "common/wire/server_parameter.h"
#include "net/web_request_manager.h"

// What the server has of the items that the game counts itself, as far as the game can know: its last snapshots, each
// with what replies have brought since. At the next sign-in this tells what the player has spent, which stays spent,
// from what the server gave and the game never saw, which is added.
class ServerCounts {
public:
    // By how much the game's own count has to change, where the server now has so much. Below 0: what was sold to the
    // player in a reply that never arrived.
    BigInt Missed(int32_t itemID, const BigInt& serverCount) const;

    // What the save file knows of the snapshot that an account of this date grew from; none where it can't be told.
    static std::optional<ServerCounts> At(DateTime lastSyncDate);
    // The server has just told its counts.
    static void Begin(DateTime lastSyncDate, const std::vector<ServerParameter::Item>& items);
    // The next request tells the server these.
    static void Tell(const std::vector<ServerParameter::Item>& items);
    // Follows a request that leaves, to learn what its reply changes.
    static WebRequestManager::Escort Follow();
    static void Save();
    static void Clear();

    // Around what a rule takes and gives before the server is asked, which is undone if the request never gets there.
    class Ahead {
    public:
        explicit Ahead(int32_t facilitiesID);
        ~Ahead();
        Ahead(const Ahead&) = delete;
        Ahead& operator=(const Ahead&) = delete;
    };

    // A level of a facility, which is undone as well if that never gets there.
    static void PaidFor(int32_t facilitiesID, int32_t itemID, const BigInt& cost);

private:
    using Counts = std::map<int32_t, BigInt>;
    struct Reply {
        std::vector<std::weak_ptr<ServerCounts>> to;
        Counts before;
    };
    struct Saved;
    struct SavedAll;

    static Counts CountsNow();
    static std::vector<std::weak_ptr<ServerCounts>> GrowingWith(const std::shared_ptr<ServerCounts>& told);
    static void NoteReply();

    DateTime m_date;            // the account's, while it grows from here
    bool m_isSigned = true;     // or taken while the replies to earlier requests were under way
    bool m_hasLeft = false;     // with its request
    bool m_isAnswered = false;  // and the reply was applied
    Counts m_counts;
    Counts m_ahead;              // what was paid for its request, less what that brought
    int32_t m_facilitiesID = 0;  // that it builds

    static inline std::vector<std::shared_ptr<ServerCounts>> s_known;  // the newest last
    static inline std::optional<Reply> s_reply;                        // that is being applied
    static inline std::optional<Counts> s_beforeAhead;
    static inline int32_t s_facilitiesID = 0;
};
