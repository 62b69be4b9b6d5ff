/*
 * Checks where the whale's speech bubble is placed: over its mouth if that is in view, within the
 * screen in any case, and clear of whatever a guide points at. Each test moves the mouth or the
 * control, lets the bubble settle and measures its rectangle.
 */
#include "hud/whale_speech.h"

#include "../ui/screen_test.h"
#include "engine/interface/rect.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "hud/ui_whale_message.h"
#include "tutorial/guide.h"

namespace {
class WhaleSpeechTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        SceneObject::Create("Eye")->Add<Camera>();
        m_mouth = SceneObject::Create("Mouth");
        m_mouth->Add<WhaleMouth>();
    }

    // Both screens that let the whale speak call their bubble "Voice", so one helper measures
    // either.
    static Area BubbleOf(const char* screen) { return PlaceOf(Ref(Screens().GetUI(screen))->Owner()->Need("Voice")); }

    Ref<SceneObject> m_mouth;
};

TEST_F(WhaleSpeechTest, TheBubbleStandsOverTheMouthAsFarAsTheScreenHasRoom) {
    for (const glm::ivec2 size : {glm::ivec2(1080, 1920), {1536, 2048}, {1920, 1080}}) {
        Device::SetSize(size);
        // Besides two places in view, the mouth lies beyond the left, right and lower edges and,
        // with z = -9, behind the camera.
        for (const glm::vec3& mouth :
             {glm::vec3(0, 0, 40), {4, -1, 40}, {-90, 0, 40}, {90, 50, 40}, {0, -90, 40}, {3, 0, -9}}) {
            m_mouth->SetPosition(mouth);
            UIWhaleMessage::Open("I feel brand new!");
            Pass(0.6f);
            const Area bubble = BubbleOf("UIWhaleMessage");
            EXPECT_TRUE(bubble.min.x >= 0 && bubble.max.x <= size.x && bubble.min.y >= 0 && bubble.max.y <= size.y)
                << size.x << ": " << mouth.x << ", " << mouth.y;
            const glm::vec3 seen = Camera::Main()->WorldToScreen(mouth);
            const glm::vec2 tip(Ref(Screens().GetUI("UIWhaleMessage"))->Owner()->Need("Tip").Position());
            // Picks the mouths in view, such as (4, -1, 40); for (90, 50, 40) or (3, 0, -9) there
            // is nothing to point at, so staying on the screen is enough.
            if (std::abs(mouth.x) < 9 && mouth.y > -9 && mouth.z > 0) {
                EXPECT_NEAR(tip.x, seen.x, 2);
                EXPECT_GT(bubble.min.y, seen.y) << "its face stays in view";
            }
            Screens().Hide("UIWhaleMessage");
            Pass(0.5f);
        }
    }
}

TEST_F(WhaleSpeechTest, TheBubbleLeavesFreeWhatAGuideShows) {
    SceneObject* control = SceneObject::Create("Control", Screens().GetCanvasTransform(eCanvasType::Main));
    control->Add<Rect>()->SetSize({900, 160});
    m_mouth->SetPosition({2, 0, 40});
    // Slides the control from the bottom to the top in 17 steps, so the bubble has to change sides
    // somewhere; it may lie above or below but not overlap.
    for (int height = -880; height <= 880; height += 110) {
        control->Need<Rect>().SetAnchoredPosition({0, height});
        Guide::PointAt(*control);
        Guide::Say("Will you help me?", Guide::Place::Whale, Guide::Until::Hushed);
        Pass(0.5f);
        const Area bubble = BubbleOf("UITutorialDialogue"), shown = PlaceOf(*control);
        EXPECT_TRUE(bubble.min.y >= shown.max.y || bubble.max.y <= shown.min.y) << height;
        EXPECT_TRUE(bubble.min.y >= 0 && bubble.max.y <= Device::Size().y) << height;
    }
}

TEST_F(WhaleSpeechTest, ABubbleThatADamagedTemplatePutsNowhereIsLogged) {
    // This bubble stands outside any screen. A single frame must yield exactly one error that
    // names Rect, instead of a crash or silence.
    SceneObject::Create("Voice")->Add<Rect>()->Owner()->Add<WhaleSpeech>();
    const Log::Capture log;
    World::Frame(0.1);
    EXPECT_THAT(log.Errors(), testing::ElementsAre(testing::HasSubstr("Rect")));
}
}  // namespace
