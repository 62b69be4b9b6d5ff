/*
 * Checks CompareAnew, which holds an open screen against what it would show if it were opened now.
 * One test spoils a heading and expects the difference to be named, the other opens a popup twice
 * and expects none.
 */
#include "plays/anew.h"

#include "../ui/screen_test.h"
#include "shop/ui_shop_item_preview_popup.h"

namespace {
using AnewTest = ScreenTest;
using testing::HasSubstr;

// A heading is written when its screen opens, and never again.
TEST_F(AnewTest, NamesWhatIsNoLongerTrue) {
    OpenSample("UIAchievement", "");
    Pass(1);
    const PlayResult whole = CompareAnew({});
    EXPECT_TRUE(whole.held) << whole.found;

    auto* screen = Screens().GetUI("UIAchievement");
    screen->SetText("TitleText", "Yesterday's news");
    const PlayResult old = CompareAnew({});
    EXPECT_FALSE(old.held);
    EXPECT_THAT(old.found, HasSubstr("TitleText says \"Yesterday's news\""));
    // The comparison must leave things as they were: one screen, still shown.
    EXPECT_EQ(Scenes::FindAll<UIBase>().size(), 1);
    EXPECT_TRUE(screen->IsShow());
}

TEST_F(AnewTest, AgreesWithWhatStaysTheFirstOfTwoThingsTappedAtOnce) {
    OpenSample("UIShopItemPreviewPopup", "");
    // The second request comes before any time has passed. The popup's name is looked for in the
    // answer, so that a comparison of nothing can't pass.
    Screens().ShowUI<UIShopItemPreviewPopup>({.m_productID = 300003});
    Pass(1);
    const PlayResult result = CompareAnew({});
    EXPECT_TRUE(result.held) << result.found;
    EXPECT_THAT(result.says, HasSubstr("UIShopItemPreviewPopup"));
}
}  // namespace
