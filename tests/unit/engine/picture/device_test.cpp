#include "engine/picture/device.h"

#include <gtest/gtest.h>

#include "../world_test.h"
#include "engine/picture/end_of_display.h"

// Its header gives short names to many things, and some are ours.
extern "C" int (*XSetIOErrorHandler(int (*handler)(struct _XDisplay*)))(struct _XDisplay*);

namespace {
class DeviceTest : public WorldTest {
protected:
    // The graphics of this process may be open already, so these tests end others.
    DeviceTest() { GTEST_FLAG_SET(death_test_style, "threadsafe"); }
};

TEST_F(DeviceTest, ADisplayThatDoesNotAnswerIsNone) {
    const auto ask = [] {
        setenv("DISPLAY", ":4711", 1);
        unsetenv("WAYLAND_DISPLAY");
        unsetenv("SDL_VIDEODRIVER");
        std::exit(Device::HasDisplay() ? EXIT_FAILURE : EXIT_SUCCESS);
    };
    EXPECT_EXIT(ask(), testing::ExitedWithCode(EXIT_SUCCESS), "");
}

TEST_F(DeviceTest, WhenTheDisplayEndsTheGameSavesAndQuits) {
    struct Saver : Component {
        void OnQuit() override { std::fputs("saved", stderr); }
    };
    SceneObject::Create("saver")->Add<Saver>();
    QuitWithDisplay();
    const auto end = XSetIOErrorHandler(nullptr);
    EXPECT_EXIT(end(nullptr), testing::ExitedWithCode(EXIT_SUCCESS), "saved");
}
}  // namespace
