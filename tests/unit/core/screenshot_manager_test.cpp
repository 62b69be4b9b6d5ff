/*
 * Takes screenshots of a 300 by 200 window and checks what the manager hands to its callback. The
 * fixture readies the device and collects path and texture; one test then decodes the kept file
 * and compares its size with the texture's, while the other makes keeping impossible.
 */
#include "core/screenshot_manager.h"

#include "../engine/world_test.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/picture/device.h"
#include "engine/picture/pixels.h"
#include "engine/picture/texture.h"

namespace {
class ScreenshotManagerTest : public WorldTest {
protected:
    void SetUp() override {
        if (!Device::IsOpen() && !Device::Open({200, 200}, false, "")) GTEST_SKIP() << "no picture here";
        Device::SetSize({300, 200});
    }
    void Take() {
        m_answers = 0;
        ScreenshotManager::Instance().TakeProcess([this](const std::string& path, std::shared_ptr<Texture> picture) {
            ++m_answers;
            m_path = path;
            m_picture = std::move(picture);
        });
        // The callback comes within three frames and exactly once, also when nothing could be
        // kept.
        Frames(3);
        EXPECT_EQ(m_answers, 1);
    }

    int m_answers = 0;
    std::string m_path;
    std::shared_ptr<Texture> m_picture;
};

TEST_F(ScreenshotManagerTest, HandsOverAWholePicture) {
    Take();
    ASSERT_TRUE(m_picture);
    const auto file = Files::ReadPrivate(std::filesystem::relative(m_path, Files::Home()).string());
    ASSERT_TRUE(file);
    const auto pixels = Pixels::Decode({reinterpret_cast<const uint8_t*>(file->data()), file->size()});
    ASSERT_TRUE(pixels);
    EXPECT_EQ(pixels->size, glm::ivec2(300, 200));
    EXPECT_EQ(m_picture->Size(), pixels->size);
}

TEST_F(ScreenshotManagerTest, HandsOverNoneWhenItCannotBeKept) {
    const Log::Capture quiet;
    // No folder can be made under /proc, so the write must fail; the answer still comes, without a
    // texture.
    Files::SetHome("/proc/nowhere");
    Take();
    EXPECT_FALSE(m_picture);
    EXPECT_FALSE(std::filesystem::exists(m_path));
}
}  // namespace
