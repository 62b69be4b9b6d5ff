#include "engine/picture/device.h"

#include <gmock/gmock.h>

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
    const auto open = [](const char* driver) {
        setenv("DISPLAY", ":4711", 1);
        unsetenv("WAYLAND_DISPLAY");
        driver ? setenv("SDL_VIDEODRIVER", driver, 1) : unsetenv("SDL_VIDEODRIVER");
        const bool hasDisplay = Device::HasDisplay();
        Device::Open({20, 20}, hasDisplay, "");
        std::quick_exit(hasDisplay ? EXIT_FAILURE : EXIT_SUCCESS);
    };
    for (const char* driver : {static_cast<const char*>(nullptr), "x11"})  // that the player has named
        EXPECT_EXIT(open(driver), testing::ExitedWithCode(EXIT_SUCCESS),
                    testing::Not(testing::HasSubstr("not available")));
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
