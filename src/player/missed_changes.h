#pragma once

#include <functional>
#include <optional>
#include <string>

#include "common/wire/request_mark.h"
#include "player/paid_ahead.h"

// What has happened to the items that the game counts itself without the save file knowing: the server's gifts, when
// the game ended before it had saved them, and what was PaidAhead in vain. At the next sign-in it is added to what was
// saved.
//
// The save file remembers whose replies its counts hold, and the server tells what its last requests have changed.
class MissedChanges {
public:
    BigInt Of(int32_t itemID) const;
    // Whose counts it is added to. The server's are newer when the disk has refused the last saves, or another device
    // has told its own. When the server has lost some of its memory, each may know of more: the higher ones hold.
    enum class Counted : uint8_t { BySaveFile, ByServer, ByEither };
    Counted Base() const { return m_base; }

    // For an account that was just fetched; none where it can't be told.
    static std::optional<MissedChanges> Find(const WebResponse::UserAccount& account);
    // Requests of earlier sign-ins that were paid for what only the game can give, and whose replies it has never
    // applied. Services returns the price.
    static const std::vector<int64_t>& Unheard() { return s_unheard; }
    // From now on the player's counts hold everything.
    static void Begin();
    static void Save();
    static void Clear();

private:
    struct Saved;

    static std::vector<int64_t> FindUnheard();
    static void Apply(const std::function<void()>& apply);

    PaidAhead::Counts m_counts;
    Counted m_base = Counted::BySaveFile;

    static inline std::string s_signIn;  // the secret of the one that the player's state comes from
    static inline RequestMark s_mark;    // of the next request, when the state was saved last
    static inline std::vector<int64_t> s_unheard;
    static inline std::optional<PaidAhead::Counts> s_beforeReply;  // that is being applied, and has changed nothing yet
};
