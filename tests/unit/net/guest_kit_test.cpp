/*
 * Opens three kinds of page through the guest kit and counts the reports of a close that does not
 * ask to quit.
 */
#include "net/guest_kit.h"

#include "../ui/screen_test.h"

namespace {
class GuestKitTest : public ScreenTest {};

TEST_F(GuestKitTest, TellsWhenAPageIsClosed) {
    int closed = 0;
    const auto count = [&](const PlatformKit::PageEvent& event) { closed += event.isClosed && !event.mustQuit; };
    GuestKit kit;
    // No time passes before the count is checked, so the close must be reported before ShowPage
    // returns.
    kit.ShowPage(PlatformKit::Page::Banner, count);
    EXPECT_EQ(closed, 1);  // there is none
    kit.ShowPage(PlatformKit::Page::Notice, count);
    Play({"wait 1", "expect TitleText \"News\""});
    EXPECT_EQ(closed, 1);
    Play({"tap Btn_Ok", "wait 1", "expect no UIGuestPage"});
    EXPECT_EQ(closed, 2);
    kit.ShowPage(PlatformKit::Page::Community, count);
    Play({"wait 1", "expect TitleText \"Community\"", "back", "wait 1", "expect no UIGuestPage"});
    EXPECT_EQ(closed, 3);
}
}  // namespace
