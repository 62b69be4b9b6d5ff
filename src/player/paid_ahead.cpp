/*
 * Keeps a ledger of payments whose purpose the server may not have fulfilled yet. The For...
 * methods file the differences under a facility, a population or nothing, Records turns them into
 * what the save file holds, and HasComeTrue later tells from the account whether a payment stands.
 */
#include "player/paid_ahead.h"

#include <algorithm>

#include "common/tables/item_rows.h"
#include "common/wire/user_account.h"
#include "player/item_container.h"

namespace {
using Counts = PaidAhead::Counts;

std::map<int32_t, Counts> s_facilities;  // by their ids; 0 is none
std::map<int32_t, Counts> s_children;    // by how many would live on the island

// Adds what is missing since before: 500 then and 420 now gives 80 to pay back. A gain comes out
// negative and is taken away again. Calls for the same key add up.
void Note(Counts& paid, const Counts& before) {
    for (const auto& [id, count] : PaidAhead::CountsNow()) {
        const auto known = before.find(id);
        paid[id] += (known == before.end() ? BigInt() : known->second) - count;
    }
    std::erase_if(paid, [](const auto& item) { return item.second == 0; });
}
}  // namespace

Counts PaidAhead::CountsNow() {
    Counts counts;
    if (UserData::UserInventory)
        for (const ItemData& item : UserData::UserInventory->GetAll())
            if (item.Data->Origin == 0) counts[item.Key] = item.Count;
    return counts;
}

void PaidAhead::ForFacility(int32_t facilitiesID, const Counts& before) { Note(s_facilities[facilitiesID], before); }
void PaidAhead::ForChild(int32_t population, const Counts& before) { Note(s_children[population], before); }
// Key 0 becomes a record with neither facility nor population, which no real facility fulfils.
void PaidAhead::ForNothing(const Counts& before) { Note(s_facilities[0], before); }

void PaidAhead::ForLevel(int32_t facilitiesID, int32_t itemID, const BigInt& cost) {
    // Needs an entry from ForFacility. A facility without one isn't waiting, so its level isn't
    // noted.
    if (const auto paid = s_facilities.find(facilitiesID); paid != s_facilities.end()) paid->second[itemID] += cost;
}

void PaidAhead::Clear() {
    s_facilities.clear();
    s_children.clear();
}

bool PaidAhead::Record::HasComeTrue(const WebResponse::UserAccount& account) const {
    // Characters and children count together: a population of 6 is reached by 4 and 2.
    if (m_population > 0) return std::ssize(account.userCharacter) + std::ssize(account.userChildren) >= m_population;
    return std::ranges::count(account.userFacilities, m_facilitiesID, &ServerParameter::Facilities::facilitiesID) > 0;
}

std::vector<PaidAhead::Record> PaidAhead::Records() {
    std::vector<Record> records;
    const auto add = [&records](Record record, const Counts& counts) {
        for (const auto& [id, count] : counts) record.m_items.push_back({id, count.ToString()});
        records.push_back(std::move(record));
    };
    for (const auto& [facilitiesID, counts] : s_facilities) add({.m_facilitiesID = facilitiesID}, counts);
    for (const auto& [population, counts] : s_children) add({.m_population = population}, counts);
    return records;
}
