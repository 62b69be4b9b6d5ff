/*
 * Follows what the server holds of the items whose Origin is 0, in a list of snapshots with the
 * newest last. Begin starts the list at sign-in, Tell adds a snapshot for the next request, and
 * Follow wraps the applying of a reply, so that what the inventory gains or loses meanwhile goes
 * into the snapshots that the reply belongs to. Save writes the list. At a later sign-in At picks
 * the snapshot by the account's date, and Missed turns it into a correction of the game's own
 * count.
 */
#include "player/server_counts.h"

#include <algorithm>

#include "common/tables/item_rows.h"
#include "data/user_prefs.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
constexpr std::string_view Section = "ServerCounts";
constexpr int32_t Version = 1;
constexpr size_t Enough = 4;  // an older snapshot isn't overtaken by more than that

std::vector<ServerParameter::Item> ToList(const std::map<int32_t, BigInt>& counts) {
    std::vector<ServerParameter::Item> list;
    for (const auto& [id, count] : counts) list.push_back({id, count.ToString()});
    return list;
}
std::map<int32_t, BigInt> FromList(const std::vector<ServerParameter::Item>& list) {
    std::map<int32_t, BigInt> counts;
    for (const ServerParameter::Item& item : list) counts[item.itemID] = BigInt::FromText(item.count);
    return counts;
}
}  // namespace

struct ServerCounts::Saved {
    DateTime m_date;
    bool m_isAnswered = false;
    std::vector<ServerParameter::Item> m_counts, m_ahead;
    FIELDS(m_date, m_isAnswered, m_counts, m_ahead)
};
struct ServerCounts::SavedAll {
    std::vector<Saved> m_known;
    FIELDS(m_known)
};

// An item that a snapshot lacks counts as 0. With 100 in the snapshot, 130 on the server and 20
// ahead, the game is to add 30 + 20 = 50. If the server has only 90, an answered snapshot gives 0
// + 20, an unanswered one -10 + 20.
BigInt ServerCounts::Missed(int32_t itemID, const BigInt& serverCount) const {
    const auto in = [itemID](const Counts& counts) {
        const auto found = counts.find(itemID);
        return found == counts.end() ? BigInt() : found->second;
    };
    BigInt missed = serverCount - in(m_counts);
    // By itself the server takes nothing: the game has earned something of its own while it applied the reply.
    if (m_isAnswered && missed < 0) missed = 0;
    return missed + in(m_ahead);
}

std::optional<ServerCounts> ServerCounts::At(DateTime lastSyncDate) {
    const auto known = UserPrefs::LoadPref<SavedAll>(Section, Version).m_known;
    const auto found = std::ranges::find(known, lastSyncDate, &Saved::m_date);
    // Two snapshots of the same date can't be told apart, so neither is used.
    if (found == known.end() || std::ranges::count(known, lastSyncDate, &Saved::m_date) > 1) return std::nullopt;
    // The m_ahead of the found snapshot is left out, as its request did arrive. Only that of
    // later, unanswered ones is summed up, to be given back.
    ServerCounts counts;
    counts.m_isAnswered = found->m_isAnswered;
    counts.m_counts = FromList(found->m_counts);
    // The requests after it never got there.
    for (auto lost = found + 1; lost != known.end(); ++lost)
        if (!lost->m_isAnswered)
            for (const auto& [id, count] : FromList(lost->m_ahead)) counts.m_ahead[id] += count;
    return counts;
}

// Drops all earlier snapshots. The new one counts as left and answered, since no request of its
// own is to come. Items without a row are kept.
void ServerCounts::Begin(DateTime lastSyncDate, const std::vector<ServerParameter::Item>& items) {
    auto counts = std::make_shared<ServerCounts>();
    counts->m_date = lastSyncDate;
    counts->m_hasLeft = counts->m_isAnswered = true;
    counts->m_counts = FromList(items);
    std::erase_if(counts->m_counts, [](const auto& item) {
        const auto* data = TableDataManager::TableOf<DSItem>().Find(item.first);
        return data && data->Origin != 0;
    });
    s_known = {std::move(counts)};
}

void ServerCounts::Tell(const std::vector<ServerParameter::Item>& items) {
    auto counts = std::make_shared<ServerCounts>();
    counts->m_date = WebRequestManager::Instance().KeyDate();
    counts->m_isSigned = !WebRequestManager::Instance().SecretKey.empty();
    counts->m_counts = FromList(items);
    // Within an Ahead, m_ahead is the count before the rule less the count told now: 100 before
    // and 80 now give 20 paid, 0 before and 5 now give -5.
    if (s_beforeAhead) {
        counts->m_facilitiesID = s_facilitiesID;
        counts->m_ahead = *s_beforeAhead;
        for (const auto& [id, count] : counts->m_counts) counts->m_ahead[id] -= count;
        std::erase_if(counts->m_ahead, [](const auto& item) { return item.second == 0; });
    }
    // While the server is silent, it may still have the last one that it answered.
    const auto isAnswered = [](const auto& each) { return each->m_isAnswered; };
    // The oldest goes only if a later one is answered, so the last answered snapshot stays. If
    // just the first of four is answered, none is dropped and the list grows to five.
    while (s_known.size() >= Enough && std::any_of(s_known.begin() + 1, s_known.end(), isAnswered))
        s_known.erase(s_known.begin());
    s_known.push_back(std::move(counts));
}

WebRequestManager::Escort ServerCounts::Follow() {
    if (s_known.empty()) return {};
    ServerCounts& newest = *s_known.back();
    // Only the first request after Tell carries the snapshot. A later one without a new Tell still
    // lets it grow, but its reply doesn't mark it as answered.
    const bool isItsOwn = !std::exchange(newest.m_hasLeft, true);
    // The weak pointer lets a reply come in after Clear: nothing is found to grow then, and
    // nothing is marked.
    return [to = std::weak_ptr(s_known.back()), isItsOwn](const std::function<void()>& apply) {
        // The counts have to be taken before apply changes them, as NoteReply measures from here.
        s_reply = Reply{GrowingWith(to.lock()), CountsNow()};
        // Being a destructor, this also runs when apply throws; the snapshot then stays
        // unanswered.
        struct End {
            ~End() {
                NoteReply();
                s_reply.reset();
            }
        } const end;
        apply();
        if (const auto counts = to.lock(); counts && isItsOwn) counts->m_isAnswered = true;
    };
}

// The server adds what it gives to the snapshot that it had then, and to those without a key that it gets before the
// game can have the reply.
std::vector<std::weak_ptr<ServerCounts>> ServerCounts::GrowingWith(const std::shared_ptr<ServerCounts>& told) {
    std::vector<std::weak_ptr<ServerCounts>> growing;
    // Starts at the snapshot that the request told and skips later ones that were taken with a
    // key. For told, keyless, signed it gives the first two.
    for (auto each = std::ranges::find(s_known, told); each != s_known.end(); ++each)
        if (*each == told || !(*each)->m_isSigned) growing.emplace_back(*each);
    return growing;
}

// The game does with a reply what the server did. A save in the middle of it counts what is done by then.
void ServerCounts::NoteReply() {
    // Adds what has changed since the last look and then moves that look forward, so nothing
    // counts twice. From 100, a Save at 130 adds 30, and the end of the reply at 150 adds the
    // other 20. A snapshot never falls below 0.
    Counts now = CountsNow();
    for (const auto& to : s_reply->to)
        if (const auto told = to.lock())  // there was no sign-in
            for (const auto& [id, count] : now) {
                BigInt& there = told->m_counts[id];
                there = std::max(there + count - s_reply->before[id], BigInt());
            }
    s_reply->before = std::move(now);
}

void ServerCounts::Save() {
    if (s_reply) NoteReply();
    SavedAll all;
    for (const auto& counts : s_known)
        all.m_known.push_back(
            {counts->m_date, counts->m_isAnswered, ToList(counts->m_counts), ToList(counts->m_ahead)});
    UserPrefs::SavePref(Section, all, Version);
}

void ServerCounts::Clear() {
    s_known.clear();
    s_reply.reset();
    s_beforeAhead.reset();
}

// The cost is added to what a lost request would give back, so it concerns only snapshots of this
// facility that have no answer yet.
void ServerCounts::PaidFor(int32_t facilitiesID, int32_t itemID, const BigInt& cost) {
    for (const auto& counts : s_known)
        if (counts->m_facilitiesID == facilitiesID && !counts->m_isAnswered) counts->m_ahead[itemID] += cost;
}

// Picks by Origin as Begin does, so that both speak of the same items. Without an inventory there
// are no counts.
ServerCounts::Counts ServerCounts::CountsNow() {
    Counts counts;
    if (UserData::UserInventory)
        for (const ItemData& item : UserData::UserInventory->GetAll())
            if (item.Data->Origin == 0) counts[item.Key] = item.Count;
    return counts;
}

// Has to live until Tell has run, which reads these counts. They are static, so there can be only
// one at a time: a nested one would replace them and clear them at its end.
ServerCounts::Ahead::Ahead(int32_t facilitiesID) {
    s_beforeAhead = CountsNow();
    s_facilitiesID = facilitiesID;
}
ServerCounts::Ahead::~Ahead() { s_beforeAhead.reset(); }
