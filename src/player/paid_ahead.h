#pragma once

#include <map>
#include <vector>

#include "common/big_int.h"
#include "common/wire/server_parameter.h"

namespace WebResponse {
struct UserAccount;
}

// What the game has paid before it asked the server for a facility or a child. If the request never gets there, the
// next sign-in pays it back (MissedChanges).
//
//     const auto before = PaidAhead::CountsNow();
//     … // pays
//     PaidAhead::ForFacility(id, before);
class PaidAhead {
public:
    using Counts = std::map<int32_t, BigInt>;
    static Counts CountsNow();  // of the items that the game counts itself

    // All that has changed since the counts were these is undone, unless the player has the facility by then;
    static void ForFacility(int32_t facilitiesID, const Counts& before);
    // unless so many live on the island by then;
    static void ForChild(int32_t population, const Counts& before);
    // in any case.
    static void ForNothing(const Counts& before);
    // A level of a facility, which is undone as well if that never gets there.
    static void ForLevel(int32_t facilitiesID, int32_t itemID, const BigInt& cost);

    static void Clear();

    // As the save file remembers it.
    struct Record {
        int32_t m_facilitiesID = 0, m_population = 0;  // one of these two, or none
        std::vector<ServerParameter::Item> m_items;
        FIELDS(m_facilitiesID, m_population, m_items)

        bool HasComeTrue(const WebResponse::UserAccount& account) const;
    };
    static std::vector<Record> Records();
};
