/*
 * Picks a colour in two steps: it keeps 0 while that is new among the kind, and else goes through
 * the colour table for the least worn one that the player has.
 */
#include "server/fresh_colour.h"

#include <algorithm>

#include "common/account/inventory.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

namespace {
// Kinds whose own colour looks like one that the player can give them, and which that is.
constexpr std::pair<int32_t, int32_t> Likenesses[] = {
    {1001, 2111006}, {1002, 2111003}, {1003, 2111002}, {1005, 2111008}, {1006, 2111003},
    {1007, 2111008}, {1008, 2111005}, {1009, 2111006}, {1010, 2111008}, {1011, 2111004}};

int32_t LikenessOf(int32_t kind) {
    const auto* found = std::ranges::find(Likenesses, kind, &std::pair<int32_t, int32_t>::first);
    return found == std::end(Likenesses) ? 0 : found->second;
}
}  // namespace

int32_t FreshColour(const WebResponse::UserAccount& account, int32_t kind) {
    // Without ofKind it counts wearers of all kinds.
    const auto wearers = [&account](int32_t colour, int32_t ofKind = 0) {
        return std::ranges::count_if(account.userCharacter, [=](const ServerParameter::Character& each) {
            return each.skinID == colour && (ofKind == 0 || each.characterID == ofKind);
        });
    };
    const int32_t likeTheirOwn = LikenessOf(kind);
    // A kind without a likeness gets 0 here and counts the same wearers twice, which doesn't
    // matter to a comparison with 0.
    if (wearers(0, kind) + wearers(likeTheirOwn, kind) == 0) return 0;
    int32_t fresh = 0;
    for (const DSCharacter_Color& colour : TableDataManager::TableOf<DSCharacter_Color>()) {
        const int32_t id = colour.Key();
        if (colour.Special || id == likeTheirOwn || Inventory::Count(account, id) < 1 || wearers(id, kind) > 0)
            continue;
        // Equal counts let the later row win: of 2, 1 and 1 wearers the third is taken. If no row
        // passes, 0 remains.
        if (fresh == 0 || wearers(id) <= wearers(fresh)) fresh = id;
    }
    return fresh;
}
