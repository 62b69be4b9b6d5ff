#include "plays/wishes.h"

#include "../ui/screen_test.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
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

// Whatever the game has to say waits below it.
TEST_F(WishesTest, AFilmThatIsOverIsClosedFirst) {
    CreateFrom("Common/IslandFilm");
    OpenSample("UISystemMessagePopup", "");
    Pass(0.5f);
    EXPECT_TRUE(WishesOfPlayer().empty());
    Pass(7);
    const std::vector<CuriousPlayer::Wish> wishes = WishesOfPlayer();
    ASSERT_EQ(wishes.size(), 1u);
    EXPECT_EQ(wishes.front().target->Name(), "Btn_CloseFilm");
}
}  // namespace
