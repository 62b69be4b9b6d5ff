/*
 * Writes the icon, its tint, name, count, gauge and button of one row from what it is given; the
 * row keeps no count, and a tap goes back to the caller.
 */
#include "demo/pantry_jar.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"

REGISTER_COMPONENT(PantryJar);

namespace {
constexpr glm::vec4 Tiles[] = {{0.96f, 0.93f, 0.83f, 1},
                               {0.90f, 0.95f, 0.84f, 1},
                               {0.84f, 0.92f, 0.97f, 1},
                               {0.99f, 0.90f, 0.85f, 1},
                               {0.93f, 0.89f, 0.97f, 1}};
}  // namespace

void PantryJar::Set(int32_t itemID, uint8_t spoons, std::function<void()> onFill) {
    SetItemIcon("Icon", itemID);
    // The remainder picks the tint, so an item has the same one in every row: 304 % 5 = 4, the
    // last.
    GetImage("Icon")->SetColor(Tiles[itemID % std::size(Tiles)]);
    SetText("Name", Localization::GetText(TableDataManager::GetData<DSItem>(itemID)->Title_));
    SetText("Info", fmt::format("{}/{}", spoons, MaxSpoons));
    GetImage("Gauge")->SetFillAmount(static_cast<float>(spoons) / MaxSpoons);
    // A full jar can't be tapped, which stops the caller's count at MaxSpoons.
    GetButton("Btn_Fill")->SetInteractable(spoons < MaxSpoons);
    SetClickListener("Btn_Fill", std::move(onFill));
}
