#include "player/missed_changes.h"

#include <algorithm>

#include "common/tables/item_rows.h"
#include "common/wire/web_response.h"
#include "data/user_prefs.h"
#include "net/web_request_manager.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
constexpr std::string_view Section = "MissedChanges";
constexpr int32_t Version = 1;
}  // namespace

struct MissedChanges::Undone {
    int32_t m_facilitiesID = 0, m_population = 0;  // one of these two, or none
    std::vector<ServerParameter::Item> m_items;
    FIELDS(m_facilitiesID, m_population, m_items)

    bool HasComeTrue(const WebResponse::UserAccount& account) const {
        if (m_population > 0) return std::ssize(account.userCharacter) + std::ssize(account.userChildren) >= m_population;
        return std::ranges::count(account.userFacilities, m_facilitiesID,
                                  &ServerParameter::Facilities::facilitiesID) > 0;
    }
};
struct MissedChanges::Saved {
    RequestMark m_mark;  // of the request that would have been the next
    std::vector<Undone> m_undone;
    FIELDS(m_mark, m_undone)
};

BigInt MissedChanges::Of(int32_t itemID) const {
    const auto found = m_counts.find(itemID);
    return found == m_counts.end() ? BigInt() : found->second;
}

std::optional<MissedChanges> MissedChanges::Find(const WebResponse::UserAccount& account) {
    const SignInInfo& signIn = WebRequestManager::Instance().SignIn();
    const auto saved = UserPrefs::LoadPref<Saved>(Section, Version);
    const int64_t next = saved.m_mark.number;
    if (next == 0 || signIn.secret == s_signIn) return std::nullopt;  // nothing was saved, or told since

    MissedChanges missed;
    if (signIn.lastSnapshot >= next) missed.m_base = Counted::ByServer;
    if (signIn.lastSnapshot > next) return missed;  // which says nothing of what was saved
    if (signIn.firstMark < next) missed.m_base = Counted::ByEither;
    if (missed.m_base == Counted::BySaveFile)
        for (const CountChange& change : signIn.changes)
            if (!saved.m_mark.HasSeen(change.mark)) missed.m_counts[change.itemID] += BigInt::FromText(change.count);
    for (const Undone& undone : saved.m_undone)
        if (!undone.HasComeTrue(account))
            for (const ServerParameter::Item& item : undone.m_items)
                missed.m_counts[item.itemID] += BigInt::FromText(item.count);
    return missed;
}

void MissedChanges::Begin() {
    Clear();
    s_signIn = WebRequestManager::Instance().SignIn().secret;
    s_mark = WebRequestManager::Instance().NextMark();
    WebRequestManager::Escort = &MissedChanges::Apply;
}

void MissedChanges::Clear() {
    WebRequestManager::Escort = {};
    s_signIn.clear();
    s_mark = {};
    s_undone.clear();
    s_unborn.clear();
    s_beforeReply.reset();
}

void MissedChanges::Apply(const std::function<void()>& apply) {
    s_beforeReply = CountsNow();
    try {
        apply();
    } catch (...) {  // the next sign-in brings the whole of it
        if (s_beforeReply) TakeBack(0, *s_beforeReply);
        s_beforeReply.reset();
        throw;
    }
    s_beforeReply.reset();
}

void MissedChanges::Save() {
    WebRequestManager& server = WebRequestManager::Instance();
    // After a new sign-in, marks say nothing of this state any more. The last one still holds.
    if (server.SignIn().secret == s_signIn) {
        // Something asks the server anew while a reply is being applied, which comes after what that brings.
        if (s_beforeReply && *s_beforeReply != CountsNow()) {
            server.HaveApplied();
            s_beforeReply.reset();
        }
        s_mark = server.NextMark();
    }
    Saved saved{s_mark, {}};
    const auto keep = [&saved](Undone undone, const Counts& counts) {
        for (const auto& [id, count] : counts) undone.m_items.push_back({id, count.ToString()});
        saved.m_undone.push_back(std::move(undone));
    };
    for (const auto& [facilitiesID, counts] : s_undone) keep({.m_facilitiesID = facilitiesID}, counts);
    for (const auto& [population, counts] : s_unborn) keep({.m_population = population}, counts);
    UserPrefs::SavePref(Section, saved, Version);
}

MissedChanges::Counts MissedChanges::CountsNow() {
    Counts counts;
    if (UserData::UserInventory)
        for (const ItemData& item : UserData::UserInventory->GetAll())
            if (item.Data->Origin == 0) counts[item.Key] = item.Count;
    return counts;
}

void MissedChanges::TakeBack(int32_t facilitiesID, const Counts& before) { Note(s_undone[facilitiesID], before); }

void MissedChanges::TakeBackUnlessBorn(int32_t population, const Counts& before) { Note(s_unborn[population], before); }

void MissedChanges::Note(Counts& undone, const Counts& before) {
    for (const auto& [id, count] : CountsNow()) {
        const auto known = before.find(id);
        undone[id] += (known == before.end() ? BigInt() : known->second) - count;
    }
    std::erase_if(undone, [](const auto& item) { return item.second == 0; });
}

void MissedChanges::PaidFor(int32_t facilitiesID, int32_t itemID, const BigInt& cost) {
    if (const auto undone = s_undone.find(facilitiesID); undone != s_undone.end()) undone->second[itemID] += cost;
}
