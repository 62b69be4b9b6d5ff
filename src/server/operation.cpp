/*
 * Finds the operation that a verb and a path mean, and does the checks and the storing that come
 * before its own work. Operations enter themselves in one list as they are constructed; Find
 * compares their patterns part by part and collects the values of the places. CheckAddress and
 * StoreSnapshot are then called from the answer that each operation builds in its constructor.
 */
#include "server/operation.h"

#include "common/account/inventory.h"
#include "engine/words.h"
#include "server/snapshot.h"

namespace {
std::string_view TakePart(std::string_view& path) {
    // Without a slash the whole rest is the part, and the path becomes empty; the second min keeps
    // the cut inside the text.
    const size_t end = std::min(path.find('/'), path.size());
    const std::string_view part = path.substr(0, end);
    path.remove_prefix(std::min(end + 1, path.size()));
    return part;
}

// Pattern "a/{0}/b/{1}" and path "a/x/b/7" give "x" and "7". Values follow their order in the
// path; the digits in braces aren't read. A single slash at the end makes no difference.
bool Matches(std::string_view pattern, std::string_view path, std::vector<std::string>& values) {
    values.clear();
    while (!pattern.empty() && !path.empty()) {
        const std::string_view expected = TakePart(pattern), part = TakePart(path);
        if (expected.starts_with('{'))
            values.emplace_back(part);
        else if (part != expected)
            return false;
    }
    return pattern.empty() && path.empty();
}
}  // namespace

int32_t Call::Number(size_t place) const {
    // The place isn't checked, so the operation's path must have it.
    const std::string& text = values[place];
    int32_t number = 0;
    if (!ReadNumber(text, number)) throw Refusal("The request can't be read: " + text);
    return number;
}

std::vector<const Operation*>& Operation::All() {
    // Operations register during static initialization, in no fixed order across files. A local
    // static exists from the first call on.
    static std::vector<const Operation*> all;
    return all;
}

const Operation* Operation::Find(std::string_view verb, std::string_view path, std::vector<std::string>& values) {
    for (const Operation* operation : All())
        if (operation->m_verb == verb && Matches(operation->m_path, path, values)) return operation;
    return nullptr;
}

void Operation::CheckAddress(const Call& call, const WebRequest::Request& request, std::string_view path) {
    if (request.userID != call.player.id) throw Refusal("This request belongs to another player.");
    // The values of a path begin with the player's id.
    const std::span<const std::string> rest = call.values.empty() ? call.values : call.values.subspan(1);
    // Both the pattern and its values come from the path that was called, so the address inside
    // the body has to agree with it.
    if (request.uri != WebRequest::FillPath(path, call.player.id, rest))
        throw Refusal("This request was meant for something else.");
}

void Operation::StoreSnapshot(Call& call, const WebRequest::SyncData& snapshot) {
    ::StoreSnapshot(call.account, snapshot);
    // The counts, lastSyncDate and hasCounts then stay untouched, though the snapshot has gone
    // through the storing above.
    if (call.mark.number < call.player.lastSnapshot) return;  // a later request has overtaken it
    call.player.TakeCounts(call.mark, snapshot.items);
    call.countedByGame = Inventory::CountedByGame(call.account);
    call.account.lastSyncDate = call.keyDate;
    call.hasCounts = true;
}
