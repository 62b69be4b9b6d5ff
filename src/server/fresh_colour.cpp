#include "server/fresh_colour.h"

#include <algorithm>

#include "common/account/inventory.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "common/wire/user_account.h"

int32_t FreshColour(const WebResponse::UserAccount& account, int32_t kind) {
    const auto wearers = [&account](int32_t colour, int32_t ofKind = 0) {
        return std::ranges::count_if(account.userCharacter, [=](const ServerParameter::Character& each) {
            return each.skinID == colour && (ofKind == 0 || each.characterID == ofKind);
        });
    };
    if (wearers(0, kind) == 0) return 0;
    int32_t fresh = 0;
    for (const DSCharacter_Color& colour : TableDataManager::TableOf<DSCharacter_Color>()) {
        if (colour.Special || Inventory::Count(account, colour.Key()) < 1 || wearers(colour.Key(), kind) > 0) continue;
        if (fresh == 0 || wearers(colour.Key()) < wearers(fresh)) fresh = colour.Key();
    }
    return fresh;
}
