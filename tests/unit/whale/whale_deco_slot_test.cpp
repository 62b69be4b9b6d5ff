/*
 * Puts one cell through the states of a decoration and compares what shows as one text, the count
 * followed by the active marks. The same cell is set again for each look, so marks of the item
 * before have to go out as well.
 */
#include "../ui/screen_test.h"

#include "common/account/new_account.h"
#include "engine/text_template.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/whale_deco.h"
#include "whale/ui_whale_selectable_deco_slot.h"

namespace {
// What the cell tells of each state that a decoration can have for a player.
TEST_F(ScreenTest, TheCellOfADecorationTellsWhatThePlayerHasOfIt) {
    constexpr int32_t Lantern = 3211001, OceanBlue = 3111001, CoralPink = 3111002;
    UserData::Init(NewAccountAfterTutorial("ann", Now()));
    for (const int32_t item : {Lantern, OceanBlue, CoralPink}) UserData::UserInventory->Set(item, 0);
    auto& cell = Template::Parse("Cell adornment", "")->Build()->Need<UIWhaleSelectableDecoSlot>();
    const auto look = [&](int32_t item) {
        cell.Set(item, {});
        // An item without a count leaves this empty, so its text begins with the blank before the
        // first mark.
        std::string shown = Interface::TextOf(cell.Owner()->Find("CountText"));
        for (const char* mark : {"Dimmed", "LockIcon", "SalePrice", "ItemNew_Noti"})
            if (cell.GetImage(mark)->Owner()->IsActive()) shown += std::string(" ") + mark;
        return shown;
    };
    EXPECT_EQ(look(CoralPink), " Dimmed SalePrice");
    EXPECT_EQ(look(OceanBlue), " Dimmed LockIcon") << "nobody sells it";

    // With true as the last argument the lantern is marked as new; the colour gets false and has
    // no mark.
    UserData::UserInventory->Increase(Lantern, 2, true);
    UserData::UserInventory->Increase(CoralPink, 1, false);
    EXPECT_EQ(look(Lantern), "2/2 ItemNew_Noti");
    UserData::UserWhaleDeco->m_datas.Add(Lantern, std::make_shared<PropData>());
    EXPECT_EQ(look(Lantern), "1/2 ItemNew_Noti") << "one stands on the whale";
    // One owned less two placed would be -1, but the cell stops at 0.
    UserData::UserInventory->Set(Lantern, 1);
    UserData::UserWhaleDeco->m_datas.Add(Lantern, std::make_shared<PropData>());
    EXPECT_EQ(look(Lantern), "0/1 ItemNew_Noti") << "more stand there than the player still has";
    EXPECT_EQ(look(CoralPink), "") << "colours aren't counted";
}
}  // namespace
