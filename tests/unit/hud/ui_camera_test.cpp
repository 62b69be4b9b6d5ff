/*
 * Checks that closing the camera, by button or back key, calls the waiting callbacks in the order
 * they were added.
 */
#include "hud/ui_camera.h"

#include "../ui/screen_test.h"

namespace {
class UICameraTest : public ScreenTest {};

TEST_F(UICameraTest, AnswersAllThatWaitForItsEndOnce) {
    std::string ended;
    const auto argument = std::make_shared<UICamera::UIArgument>();
    argument->m_callback = [&] { ended += "a"; };
    auto* camera = Screens().ShowUI<UICamera>(argument);
    camera->AddCallback([&] { ended += "b"; });
    Play({"tap Btn_Close", "wait 1", "expect no UICamera"});
    EXPECT_EQ(ended, "ab");
    argument->m_callback = [&] { ended += "c"; };
    Screens().ShowUI<UICamera>(argument);
    Play({"back"});
    // There is no second b: an added callback doesn't last into the next showing.
    EXPECT_EQ(ended, "abc");
}
}  // namespace
