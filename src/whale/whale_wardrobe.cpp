/*
 * Works out which of the whale's colours and things a list offers, and fills the parts that its
 * screens share. The lists start from the table rows, Owned narrows them by the inventory, and the
 * two screen functions write straight into the screen they are given.
 */
#include "whale/whale_wardrobe.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "ui/ui_component.h"

namespace {
template<class Row, class Is> std::vector<int32_t> Shown(const Is& is) {
    std::vector<int32_t> shown;
    // Walks the rows in table order, and drops those that fail the caller's test or whose item
    // isn't live.
    for (const Row& row : TableDataManager::TableOf<Row>().Rows())
        if (is(row) && ItemData::IsLive(row.Key())) shown.push_back(row.Key());
    return shown;
}
}  // namespace

std::vector<int32_t> WhaleWardrobe::Colors() {
    return Shown<DSWhale_Color>([](const DSWhale_Color&) { return true; });
}

std::vector<int32_t> WhaleWardrobe::Parts(std::string_view group) {
    // Only the row's side is lowered, so the group has to be passed in lower case: "text" finds a
    // row marked "Text", but "Text" finds none.
    return Shown<DSWhale_Prop>([&](const DSWhale_Prop& row) { return GameUtil::ToLower(row.Group) == group; });
}

// Works on its own copy, and keeps the order of what is left.
std::vector<int32_t> WhaleWardrobe::Owned(std::vector<int32_t> items) {
    std::erase_if(items, [](int32_t id) { return !UserData::UserInventory->Has(id); });
    return items;
}

void WhaleWardrobe::MarkNew(UIComponent& screen) {
    const ItemContainer& items = *UserData::UserInventory;
    // The items are fetched once and kept in the lambda, which serves both groups.
    const auto isNew = [things = items.GetAll("facilities_prop")](std::string_view group) {
        return std::ranges::any_of(things, [&](const ItemData* item) {
            const auto* row = RowOf<DSWhale_Prop>(item->Key);
            return row && row->Group == group;
        });
    };
    const auto mark = [&](const char* dot, const char* tab, bool hasNew) {
        // The tab is looked up only if there is something to mark, and has to exist then. A tab
        // that is switched off gets no dot.
        screen.SetActive(dot, hasNew && screen.GetButton(tab)->Owner()->IsActiveSelf());
    };
    mark("ColorNew_Noti", "Tab_Color", items.IsNew("whale_color"));
    mark("CommonPartsNew_Noti", "Tab_CommonParts", isNew(CommonParts));
    mark("TextPartsNew_Noti", "Tab_TextParts", isNew(TextParts));
}

void WhaleWardrobe::TellOfPowers(UIComponent& screen) {
    screen.SetText("MysticAbilityInfoText",
                   Text(UserData::AppliedMysticability ? Words::ThingsHavePowers : Words::SchoolGivesPowers));
}
