/*
 * Checks how finely the game draws and what happens when the connection is lost. The first two
 * tests set a device's size, memory or graphics card, let the settings follow by a frame or by
 * Refresh, and read the resulting scale from the picture. The others switch the network off.
 */
#include "net/app_settings.h"

#include "../ui/screen_test.h"
#include "core/scene_controller.h"
#include "engine/net/network.h"
#include "engine/picture/device.h"
#include "engine/picture/picture.h"

namespace {
class AppSettingsTest : public ScreenTest {};

TEST_F(AppSettingsTest, DrawsAsMuchAsTheDeviceBears) {
    // Width times scale gives what is drawn: 720 for 1440, and 480 for 720. At level 1 the ratio
    // counts too: 0.5 * 0.8 = 0.4. A memory of 2048 brings both levels tried here down to 0, while
    // 3072 leaves level 2 alone.
    const struct {
        std::optional<int> memory;
        int width, level;
        float ratio;
        float scale;
        int levelThen;
    } cases[]{
        {std::nullopt, 1440, 2, 0.5f, 0.5f, 2},
        {std::nullopt, 720, 2, 1, 2.0f / 3, 2},
        {std::nullopt, 1440, 1, 0.8f, 0.4f, 1},
        {std::nullopt, 400, 2, 1, 1, 2},
        {2048, 1440, 2, 1, 1.0f / 3, 0},
        {2048, 1440, 1, 0.5f, 0.25f, 0},
        {3072, 1440, 2, 1, 0.5f, 2},
    };
    for (const auto& each : cases) {
        World::Reset();
        Device::SetGraphicsMemory(each.memory);
        Device::SetSize({each.width, each.width * 2});
        AppSettings::SetQualityLevel(each.level);
        AppSettings::Instance().m_ratio = each.ratio;
        World::Frame(1 / 30.0);
        EXPECT_FLOAT_EQ(Picture::RenderScale(), each.scale);
        EXPECT_EQ(AppSettings::QualityLevel(), each.levelThen);
        EXPECT_EQ(static_cast<int>(Picture::ItsQuality()), each.levelThen);
        EXPECT_EQ(AppSettings::Instance().LowQuality, each.memory == 2048);
    }
    Device::SetSize({720, 1280});  // a window of a desktop grows and shrinks
    World::Frame(1 / 30.0);
    EXPECT_FLOAT_EQ(Picture::RenderScale(), 2.0f / 3);
}

TEST_F(AppSettingsTest, DrawsADesktopsWindowByItsShorterSide) {
    // Without a card, a wide window is drawn with 720 on its shorter side: 720 / 1000 = 0.72. With
    // one it is drawn in full at level 2, but at level 1 the ratio of 0.5 applies and gives 0.36.
    // Upright windows get the scales of a phone even with a card.
    const struct {
        glm::ivec2 window;
        int level;
        bool hasCard;
        float scale;
    } cases[]{
        {{720, 1280}, 2, true, 2.0f / 3}, {{1920, 1000}, 2, true, 1},    {{1920, 1000}, 2, false, 0.72f},
        {{1920, 1000}, 1, true, 0.36f},   {{3840, 2160}, 2, true, 1},    {{3840, 2160}, 2, false, 1.0f / 3},
        {{3840, 1440}, 2, false, 0.5f},   {{1440, 2160}, 2, true, 0.5f},
    };
    AppSettings::Instance().m_ratio = 0.5f;
    for (const auto& each : cases) {
        Device::SetGraphicsCard(each.hasCard);
        AppSettings::SetQualityLevel(each.level);
        Device::SetSize(each.window);
        AppSettings::Instance().Refresh();
        EXPECT_FLOAT_EQ(Picture::RenderScale(), each.scale) << each.window.x << " x " << each.window.y;
    }
}

TEST_F(AppSettingsTest, TellsOnceThatTheConnectionIsLost) {
    // Asked for so that the settings exist before the network goes off.
    AppSettings::Instance();
    Screens().ShowUI("UIGuestPage");
    Screens().SetScreenLock();
    Pass(1);
    Play({"expect UIGuestPage", "network off", "wait 1", "expect no UIGuestPage",
          "expect UISystemMessagePopup/TitleText \"Notice\"", "network on", "wait 1", "expect UISystemMessagePopup",
          "tap PositiveBtn", "wait 0.4"});
    EXPECT_TRUE(SceneController::IsLoading());
}

TEST(NetworkTest, AlwaysReachesThisMachine) {
    for (const char* near :
         {"http://127.0.0.1:8080", "http://localhost/api", "http://[::1]:80/a", "http://unix:/run/island:/a"})
        EXPECT_TRUE(Network::Reaches(near)) << near;
    Network::SetOff(true);
    EXPECT_FALSE(Network::Reaches("http://127.0.0.1:8080"));
}
}  // namespace
