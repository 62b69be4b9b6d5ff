/*
 * Works out at sign-in what the item counts lack, and keeps the save that this rests on. Find and
 * FindUnheard compare the saved request mark with what the server reports. Begin then ties the
 * state to the sign-in, after which Find answers none for it, so Find has to come first. From
 * there on Apply wraps the applying of replies, and Save writes the mark, the PaidAhead records
 * and the unheard requests together.
 */
#include "player/missed_changes.h"

#include "common/wire/user_account.h"
#include "data/user_prefs.h"
#include "net/web_request_manager.h"

namespace {
constexpr std::string_view Section = "MissedChanges";
constexpr int32_t Version = 1;
}  // namespace

struct MissedChanges::Saved {
    RequestMark m_mark;  // of the request that would have been the next
    std::vector<PaidAhead::Record> m_undone;
    std::vector<int64_t> m_unheard;
    FIELDS(m_mark, m_undone, m_unheard)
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
    // With a saved next of 8, a lastSnapshot of 7 leaves the save file as the base, while 8 or 9
    // makes it the server. At 8 the undone payments below are still added, at 9 nothing is.
    if (signIn.lastSnapshot >= next) missed.m_base = Counted::ByServer;
    if (signIn.lastSnapshot > next) return missed;  // which says nothing of what was saved
    // This comes second and overrides ByServer as well: a firstMark of 5 with a next of 8 gives
    // ByEither.
    if (signIn.firstMark < next) missed.m_base = Counted::ByEither;
    if (missed.m_base == Counted::BySaveFile)
        for (const CountChange& change : signIn.changes)
            if (!saved.m_mark.HasSeen(change.mark)) missed.m_counts[change.itemID] += BigInt::FromText(change.count);
    for (const PaidAhead::Record& undone : saved.m_undone)
        if (!undone.HasComeTrue(account))
            for (const ServerParameter::Item& item : undone.m_items)
                missed.m_counts[item.itemID] += BigInt::FromText(item.count);
    return missed;
}

std::vector<int64_t> MissedChanges::FindUnheard() {
    const SignInInfo& signIn = WebRequestManager::Instance().SignIn();
    const auto saved = UserPrefs::LoadPref<Saved>(Section, Version);
    // Without a saved mark, or with a later snapshot, HasSeen proves nothing, and just the saved
    // list decides.
    const bool isNewest = saved.m_mark.number != 0 && signIn.lastSnapshot <= saved.m_mark.number;
    std::vector<int64_t> unheard;
    std::ranges::copy_if(signIn.pledged, std::back_inserter(unheard), [&](int64_t mark) {
        return std::ranges::find(saved.m_unheard, mark) != saved.m_unheard.end() ||
               (isNewest && !saved.m_mark.HasSeen(mark));
    });
    return unheard;
}

void MissedChanges::Begin() {
    // Clear empties s_unheard, so it has to run before FindUnheard fills it.
    Clear();
    s_unheard = FindUnheard();
    s_signIn = WebRequestManager::Instance().SignIn().secret;
    s_mark = WebRequestManager::Instance().NextMark();
    WebRequestManager::Escort = &MissedChanges::Apply;
}

void MissedChanges::Clear() {
    WebRequestManager::Escort = {};
    s_signIn.clear();
    s_mark = {};
    s_unheard.clear();
    PaidAhead::Clear();
    s_beforeReply.reset();
}

void MissedChanges::Apply(const std::function<void()>& apply) {
    s_beforeReply = PaidAhead::CountsNow();
    try {
        apply();
    } catch (...) {  // the next sign-in brings the whole of it
        // What the reply changed before it failed is noted as the difference to s_beforeReply, to
        // be taken back at the next sign-in.
        if (s_beforeReply) PaidAhead::ForNothing(*s_beforeReply);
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
        if (s_beforeReply && *s_beforeReply != PaidAhead::CountsNow()) {
            server.HaveApplied();
            // If the same reply fails later on, Apply finds nothing here and takes nothing back,
            // since this save holds it as applied.
            s_beforeReply.reset();
        }
        s_mark = server.NextMark();
    }
    UserPrefs::SavePref(Section, Saved{s_mark, PaidAhead::Records(), s_unheard}, Version);
}
