/*
 * Takes screenshots with a real picture device and compares the file that was kept with the
 * texture handed over. A test calls Take, which waits for the answer and stores its path and
 * picture for the checks. Where no device can be opened, the tests are skipped.
 */
#include "photographs/screenshot_manager.h"

#include "../engine/world_test.h"
#include "engine/files.h"
#include "engine/interface/canvas.h"
#include "engine/interface/rect.h"
#include "engine/interface/rounded_rectangle.h"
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
    // The answer comes some frames later, so three are played before it is counted. Exactly one is
    // required, also when saving fails. A canvas passed in is meant to stay in the picture.
    void Take(const Canvas* with = nullptr) {
        m_answers = 0;
        ScreenshotManager::Instance().TakeProcess(
            [this](const std::string& path, std::shared_ptr<Texture> picture) {
                ++m_answers;
                m_path = path;
                m_picture = std::move(picture);
            },
            with);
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
    // The shape of the window is kept and the shorter side becomes 1080: 300 by 200 times 5.4 is
    // 1620 by 1080.
    EXPECT_EQ(pixels->size, glm::ivec2(1620, 1080)) << "however small the window is";
    EXPECT_EQ(m_picture->Size(), pixels->size);
}

TEST_F(ScreenshotManagerTest, LeavesOutTheInterfaceButForWhatBelongsToThePicture) {
    std::vector<Canvas*> canvases;
    // A green canvas comes first and a red one second, both larger than the window, so the colour
    // found tells which was drawn.
    for (const glm::vec4 colour : {glm::vec4(0, 1, 0, 1), glm::vec4(1, 0, 0, 1)}) {
        canvases.push_back(SceneObject::Create("Canvas")->Add<Canvas>());
        SceneObject* cover = SceneObject::Create("Cover", canvases.back()->Owner());
        cover->Add<Rect>()->SetSize({9999, 9999});
        cover->Add<RoundedRectangle>()->SetColor(colour);
    }
    const auto middle = [this] {
        const auto file = Files::ReadPrivate(std::filesystem::relative(m_path, Files::Home()).string());
        return Pixels::Decode({reinterpret_cast<const uint8_t*>(file->data()), file->size()})->colours[300 * 100 + 150];
    };
    Take();
    EXPECT_EQ(middle(), glm::u8vec4(0, 0, 0, 255));
    // Green shows that the chosen canvas was drawn and that the red one was left out.
    Take(canvases[0]);
    EXPECT_EQ(middle(), glm::u8vec4(0, 255, 0, 255));
}

TEST_F(ScreenshotManagerTest, HandsOverNoneWhenItCannotBeKept) {
    const Log::Capture quiet;
    // No folder can be made there, so writing fails. The log is captured first to take in the
    // errors this brings.
    Files::SetHome("/proc/nowhere");
    Take();
    EXPECT_FALSE(m_picture);
    EXPECT_FALSE(std::filesystem::exists(m_path));
}
}  // namespace
