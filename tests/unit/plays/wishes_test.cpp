#include "plays/wishes.h"

#include "../ui/screen_test.h"
#include "engine/scene_object.h"
#include "player/item_container.h"

namespace {
using WishesTest = ScreenTest;

TEST_F(WishesTest, AnEmptyListHasToSayWhy) {
    EnterIsland();
    UserData::UserInventory->Clear();
    OpenSample("UIWhaleFeedingFood", "");
    Pass(1);
    Play({"expect UIWhaleFeedingFood/EmptyText"});
    EXPECT_EQ(ComplaintOfPlayer(), "");
    Screens().GetUI("UIWhaleFeedingFood")->Owner()->Need("EmptyText").SetActive(false);
    Pass(0.1f);
    EXPECT_THAT(ComplaintOfPlayer(), testing::HasSubstr("UIWhaleFeedingFood/Sheet/Panel/Dishes"));
}
}  // namespace
