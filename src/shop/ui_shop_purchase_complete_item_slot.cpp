/*
 * Spreads the presents of a purchase over cells that the screen already has. ShowAll fills one
 * cell for each present as far as they go, switches the others off, lets them spring up in turn,
 * and sizes them by the width of the ground they share, which is the parent of the first cell.
 */
#include "shop/ui_shop_purchase_complete_item_slot.h"

#include <cmath>

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/rect.h"
#include "ui/spring_up.h"

REGISTER_COMPONENT(UIShopPurchaseCompleteItemSlot);

namespace {
constexpr float Largest = 400;
constexpr float Spacing = 16;
constexpr size_t MostInRow = 3;  // more than that are too small for their names

// So that they fill their ground without many rows.
float SizeOfEach(size_t count, float width) {
    // Up to 3 stand in a single row. Beyond that the columns are the square root rounded up: 5
    // presents make 3 columns, 10 make 4. A count of 0 must not get here, as the width is divided
    // by the columns.
    const float columns =
        count <= MostInRow ? static_cast<float>(count) : std::ceil(std::sqrt(static_cast<float>(count)));
    // The gaps come off first: 3 columns in a width of 632 leave 600, so 200 each. A single
    // present would get all 632 and is held to 400.
    return std::min(Largest, std::floor((width - Spacing * (columns - 1)) / columns));
}
}  // namespace

void UIShopPurchaseCompleteItemSlot::SetItem(int32_t itemID, const std::string& count) {
    SetItemIcon("Icon", itemID);
    SetText("CountText", "x" + count);
}

UIShopPurchaseCompleteItemSlot::Slots UIShopPurchaseCompleteItemSlot::Below(const SceneObject& screen) {
    const auto cells = screen.GetAllInChildren<UIShopPurchaseCompleteItemSlot>(true);
    return {cells.begin(), cells.end()};
}

void UIShopPurchaseCompleteItemSlot::ShowAll(const Slots& slots, const std::vector<ServerParameter::Item>& given,
                                             SceneObject& afterwards) {
    const size_t count = std::min(slots.size(), given.size());
    // Up to 4 presents keep the full 0.2, while 9 get 0.1 each. What comes afterwards waits count
    // + 1 pauses, which is at most 1.
    const float pause = std::min(0.2f, 1 / static_cast<float>(count + 1));  // so that many don't take long
    for (size_t i = 0; i < slots.size(); ++i) {
        SceneObject& cell = *slots[i]->Owner();
        cell.SetActive(i < count);
        if (i >= count) continue;
        slots[i]->SetItem(given[i].itemID, given[i].count);
        const bool hasRoom = count <= MostInRow;
        // Cells are used again, so the name has to be blanked when there is no room, or an earlier
        // one would stay.
        slots[i]->SetText("PresentName", hasRoom ? Localization::GetText<DSItem>(given[i].itemID, "Title_") : "");
        SpringUp(cell, pause * static_cast<float>(i + 1));
    }
    SpringUp(afterwards, pause * static_cast<float>(count + 1));
    // What comes afterwards has sprung up by now, even with no presents. Past this line there is
    // at least one slot and one present, as front() and SizeOfEach need.
    if (count == 0) return;
    SceneObject* ground = slots.front()->Owner()->Parent();
    ground->Need<LayoutGroup>().SetCell(glm::vec2(SizeOfEach(count, ground->Need<Rect>().OwnSize().x)));
}
