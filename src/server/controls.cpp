/*
 * Lets a test steer the server by lines of text. Do splits a line and passes it to Publish or,
 * holding the mutex, to Follow, which looks up the method for the first word. That method changes
 * fields or says what it expected; an empty answer means success and becomes "ok". Other threads
 * read the fields through methods that lock for themselves. TakeNext and TakeAccountOrders also
 * empty what they return, while the other settings stay until another order changes them.
 */
#include "server/controls.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include <fmt/format.h>

#include "engine/files.h"
#include "engine/words.h"
#include "server/account_orders.h"
#include "server/player.h"

namespace {
// On a full disk files can still be written where they have been written before.
uintmax_t LargestFile() {
    // Looks only at regular files directly in the home directory, and stays 0 when there are none.
    // FillDisk passes the result to FullDisk.
    uintmax_t most = 0;
    for (const auto& entry : std::filesystem::directory_iterator(Files::Home()))
        if (entry.is_regular_file()) most = std::max(most, entry.file_size());
    return most;
}

// Both read the first of the words, which may be missing.
std::string ReadSwitch(std::span<const std::string> words, const std::string& on, const std::string& off, bool& isOn) {
    // On a wrong or missing word `isOn` keeps its value, so a refused order changes no setting.
    if (words.empty() || (words[0] != on && words[0] != off)) return on + " or " + off;
    isOn = words[0] == on;
    return {};
}

// Both bounds are allowed. `number` is written only after all checks, so callers can pass a field
// of m_next directly without a refused order spoiling it.
bool ReadBetween(std::span<const std::string> words, int least, int most, int& number) {
    int read = 0;
    if (words.empty() || !ReadNumber(words[0], read) || read < least || read > most) return false;
    number = read;
    return true;
}
}  // namespace

struct Controls::Order {
    std::string_view name;
    std::string (Controls::*follow)(Words words);
};

// Follow searches this table before the account orders and also lists its names when a word is
// unknown. "notice" isn't in it, because Do handles that one before taking the lock. The array is
// static, so the span stays valid after the return.
std::span<const Controls::Order> Controls::Orders() {
    static constexpr Order All[]{{"drop", &Controls::LoseReply},
                                 {"status", &Controls::RefuseWithStatus},
                                 {"result", &Controls::RefuseWithResult},
                                 {"maintenance", &Controls::Maintain},
                                 {"version", &Controls::SetVersions},
                                 {"account", &Controls::SetAccount},
                                 {"tutorial", &Controls::TurnTutorial},
                                 {"once", &Controls::ClaimOnce},
                                 {"disk", &Controls::FillDisk},
                                 {"zone", &Controls::Travel},
                                 {"seed", &Controls::Seed}};
    return All;
}

Controls::Fate Controls::TakeNext() {
    const std::lock_guard lock(m_mutex);
    // Leaves a fresh Fate behind, so an order hits one request only. Orders given before that
    // request add up: "drop" and then "seed 3" both go to the same one.
    return std::exchange(m_next, {});
}

std::vector<std::vector<std::string>> Controls::TakeAccountOrders() {
    const std::lock_guard lock(m_mutex);
    return std::exchange(m_accountOrders, {});
}

bool Controls::IsAccount(std::string_view state) const {
    const std::lock_guard lock(m_mutex);
    return m_account == state;
}

std::optional<int32_t> Controls::Zone() const {
    const std::lock_guard lock(m_mutex);
    return m_zone;
}

bool Controls::WantsTutorial() const {
    const std::lock_guard lock(m_mutex);
    return m_wantsTutorial;
}

bool Controls::ClaimsTwice() const {
    const std::lock_guard lock(m_mutex);
    return m_claimsTwice;
}

void Controls::NoteGain(std::string gain) {
    const std::lock_guard lock(m_mutex);
    // Gains are gathered until the next "once" asks for them: "a" and then "b" become "a; b".
    if (!gain.empty()) m_hadTwice += (m_hadTwice.empty() ? "" : "; ") + std::move(gain);
}

void Controls::Fill(ServiceMaintenanceConfig& config) const {
    const std::lock_guard lock(m_mutex);
    // While the service is open, the end that the config came with is left alone.
    if (m_isClosed) config.MaintainInfo.end_dt = DateTime::Max();
    config.Last_App_Versions = {{ServiceMaintenanceConfig::Market, m_latest}};
    config.Valid_App_Versions = {{ServiceMaintenanceConfig::Market, m_oldest}};
}

std::string Controls::Do(const std::string& line) {
    std::vector<std::string> words;
    for (Word& word : SplitWords(line)) words.push_back(std::move(word.text));
    if (words.empty()) return "expected an order";
    if (words[0] == "notice") return Publish(words);  // without the lock: a request may be asking meanwhile
    // Held for the whole order, so no reader sees half of it. The mutex isn't recursive: Follow
    // and the methods it calls must not use those that lock, such as Zone or IsAccount.
    const std::lock_guard lock(m_mutex);
    const std::string expected = Follow(words);
    return expected.empty() ? "ok" : "expected " + expected;
}

std::string Controls::Publish(Words line) const {
    if (line.size() != 2 || line[1].empty()) return "expected notice TEXT";
    // Whatever goes wrong becomes an answer to the test. That includes a PublishNotice that was
    // never set, as calling an empty std::function throws, too.
    try {
        PublishNotice(line[1]);
        return "ok";
    } catch (const std::exception& error) {
        return std::string("expected players who can be told: ") + error.what();
    }
}

std::string Controls::Follow(Words line) {
    const auto order = std::ranges::find(Orders(), line[0], &Order::name);
    if (order != Orders().end()) return (this->*order->follow)(line.subspan(1));
    if (!IsAccountOrder(line[0]))
        return fmt::format("{}, notice or one of {}", fmt::join(Orders() | std::views::transform(&Order::name), ", "),
                           AccountOrders());
    Player nobody;  // shows now whether it can be followed
    // A trial on a player who is thrown away: mistakes are answered at once, though the order
    // takes effect only at a sign-in. Only the words are kept, as copies, because `line` points
    // into a local vector of Do.
    std::string expected = FollowAccountOrder(line, nobody, {});
    if (expected.empty()) m_accountOrders.emplace_back(line.begin(), line.end());
    return expected;
}

std::string Controls::LoseReply(Words /*words*/) {
    m_next.isLost = true;
    return {};
}

std::string Controls::RefuseWithStatus(Words words) {
    return ReadBetween(words, 400, 599, m_next.status) ? "" : "an HTTP status from 400 to 599";
}

std::string Controls::RefuseWithResult(Words words) {
    if (!ReadBetween(words, 1, std::numeric_limits<int>::max(), m_next.result)) return "a result above 0";
    // Without a second word the message is emptied, or the text of an earlier "result" order for
    // the same request would remain.
    m_next.message = words.size() > 1 ? words[1] : "";
    return {};
}

std::string Controls::Maintain(Words words) { return ReadSwitch(words, "on", "off", m_isClosed); }

std::string Controls::SetVersions(Words words) {
    double patch = 0;
    // The number is only checked here. What is kept is the text as it was typed, so nothing gets
    // rounded or reformatted.
    if (words.empty() || !ReadNumber(words[0], patch) || patch < 0) return "the number of a patch";
    m_latest = words[0];
    // With one word, the latest patch is also the oldest that may play.
    m_oldest = words.size() > 1 ? words[1] : words[0];
    return {};
}

std::string Controls::SetAccount(Words words) {
    const std::string state = words.empty() ? "" : words[0];
    // IsBlocked and IsDeleted compare with these very words, so a state must be spelled the same
    // in all places.
    if (state != "open" && state != "blocked" && state != "deleted") return "open, blocked or deleted";
    m_account = state;
    return {};
}

std::string Controls::TurnTutorial(Words words) { return ReadSwitch(words, "on", "off", m_wantsTutorial); }

std::string Controls::ClaimOnce(Words /*words*/) {
    m_claimsTwice = true;
    // The first "once" switches the second claims on and normally has nothing to report. Each
    // later one answers with what was gathered since the one before and empties it, so a gain is
    // reported once. No order switches them off again.
    return m_hadTwice.empty() ? "" : "each reward once, not twice: " + std::exchange(m_hadTwice, {});
}

std::string Controls::FillDisk(Words words) {
    bool isFull = false;
    std::string expected = ReadSwitch(words, "full", "free", isFull);
    if (!expected.empty()) return expected;
    // Ends an earlier full disk first. For "free" that is all there is to do; for "full" the files
    // are then measured anew.
    m_fullDisk.reset();
    if (isFull) m_fullDisk.emplace(LargestFile());
    return {};
}

std::string Controls::Travel(Words words) {
    // 14 hours either way, 840 minutes with both ends allowed. The answer below spells the number
    // out and has to change along with it.
    constexpr int Farthest = 14 * 60;
    int minutes = 0;
    if (!ReadBetween(words, -Farthest, Farthest, minutes)) return "minutes from -840 to 840";
    m_zone = minutes;
    return {};
}

std::string Controls::Seed(Words words) {
    uint64_t seed = 0;
    if (words.empty() || !ReadNumber(words[0], seed)) return "a number";
    // Travels with the next request rather than working at once. As the field is optional, a seed
    // of 0 differs from none.
    m_next.seed = seed;
    return {};
}
