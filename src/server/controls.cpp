#include "server/controls.h"

#include <algorithm>

#include "engine/files.h"
#include "engine/words.h"
#include "server/account_orders.h"
#include "server/player.h"

namespace {
// On a full disk files can still be written where they have been written before.
uintmax_t LargestFile() {
    uintmax_t most = 0;
    for (const auto& entry : std::filesystem::directory_iterator(Files::Home()))
        if (entry.is_regular_file()) most = std::max(most, entry.file_size());
    return most;
}
}  // namespace

Controls::Fate Controls::TakeNext() {
    const std::lock_guard lock(m_mutex);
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
    if (!gain.empty()) m_hadTwice += (m_hadTwice.empty() ? "" : "; ") + std::move(gain);
}

void Controls::Fill(ServiceMaintenanceConfig& config) const {
    const std::lock_guard lock(m_mutex);
    if (m_isClosed) config.MaintainInfo.end_dt = DateTime::Max();
    config.Last_App_Versions = {{ServiceMaintenanceConfig::Market, m_latest}};
    config.Valid_App_Versions = {{ServiceMaintenanceConfig::Market, m_oldest}};
}

std::string Controls::Do(const std::string& line) {
    std::vector<std::string> words;
    for (Word& word : SplitWords(line)) words.push_back(std::move(word.text));
    if (words.empty()) return "expected an order";
    if (words[0] == "notice") return Publish(words);  // without the lock: a request may be asking meanwhile
    const std::lock_guard lock(m_mutex);
    const std::string expected = Set(words);
    return expected.empty() ? "ok" : "expected " + expected;
}

std::string Controls::Publish(std::span<const std::string> words) const {
    if (words.size() != 2 || words[1].empty()) return "expected notice TEXT";
    try {
        PublishNotice(words[1]);
        return "ok";
    } catch (const std::exception& error) {
        return std::string("expected players who can be told: ") + error.what();
    }
}

std::string Controls::Set(std::span<const std::string> words) {
    const std::string& what = words[0];
    const std::string value = words.size() > 1 ? words[1] : "";
    double number = 0;
    const bool isNumber = ReadNumber(value, number) && number >= 0;

    if (what == "drop") {
        m_next.isLost = true;
    } else if (what == "status") {
        if (!isNumber || number < 400 || number > 599) return "an HTTP status from 400 to 599";
        m_next.status = static_cast<int>(number);
    } else if (what == "result") {
        if (!isNumber || number < 1) return "a result above 0";
        m_next.result = static_cast<int>(number);
        m_next.message = words.size() > 2 ? words[2] : "";
    } else if (what == "maintenance") {
        if (value != "on" && value != "off") return "on or off";
        m_isClosed = value == "on";
    } else if (what == "version") {
        if (!isNumber) return "the number of a patch";
        m_latest = value;
        m_oldest = words.size() > 2 ? words[2] : value;
    } else if (what == "account") {
        if (value != "open" && value != "blocked" && value != "deleted") return "open, blocked or deleted";
        m_account = value;
    } else if (what == "tutorial") {
        if (value != "on" && value != "off") return "on or off";
        m_wantsTutorial = value == "on";
    } else if (what == "once") {
        m_claimsTwice = true;
        if (!m_hadTwice.empty()) return "each reward once, not twice: " + std::exchange(m_hadTwice, {});
    } else if (what == "disk") {
        if (value != "full" && value != "free") return "full or free";
        m_fullDisk.reset();
        if (value == "full") m_fullDisk.emplace(LargestFile());
    } else if (what == "seed") {
        if (!isNumber) return "a number";
        m_next.seed = static_cast<uint64_t>(number);
    } else if (IsAccountOrder(what)) {
        Player nobody;  // shows now whether it can be followed
        const std::string expected = FollowAccountOrder(words, nobody, {});
        if (!expected.empty()) return expected;
        m_accountOrders.emplace_back(words.begin(), words.end());
    } else {
        return "drop, status, result, maintenance, version, account, tutorial, once, disk, seed, notice or one of " +
               AccountOrders();
    }
    return {};
}
