/*
 * Checks how floating bubbles are handed out, reused and tapped. SetUp puts a camera and a canvas
 * into the scene, and Show takes a bubble from Get and binds it to a fresh guest with Active. That
 * order matters: until Active is called, Get still counts the bubble as free and may hand it out
 * again.
 */
#include "hud/floating_ui.h"

#include "../ui/screen_test.h"
#include "engine/interface/canvas.h"
#include "engine/picture/camera.h"

namespace {
class FloatingUITest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        SceneObject::Create("Eye")->Add<Camera>();
        m_canvas = SceneObject::Create("Bubbles");
        m_canvas->Add<Canvas>();
    }

    SceneObject* Guest(const glm::vec3& place) {
        SceneObject* guest = SceneObject::Create("Guest");
        guest->SetPosition(place);
        return guest;
    }

    FloatingUI* Show(FloatingUI::FloatingType type, const glm::vec3& place) {
        FloatingUI* bubble = FloatingUI::Get(type, m_canvas.Get());
        bubble->Active(Guest(place));
        return bubble;
    }

    Ref<SceneObject> m_canvas;
};
}  // namespace

TEST_F(FloatingUITest, ABubbleIsUsedAgainForItsKind) {
    FloatingUI* photo = FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get());
    EXPECT_EQ(FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get()), photo) << "nobody has shown it yet";
    photo->Active(Guest({0, 0, 40}));
    FloatingUI* second = FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get());
    EXPECT_NE(second, photo);
    photo->Owner()->SetActive(false);
    // Switching the owner off frees photo, but only for its own kind: Growth gets another bubble,
    // while CameraQuest gets photo back even though second was never shown either.
    EXPECT_NE(FloatingUI::Get(FloatingUI::Growth, m_canvas.Get()), photo);
    EXPECT_EQ(FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get()), photo);

    Scenes::Replace("Next");
    EXPECT_NE(FloatingUI::Get(FloatingUI::CameraQuest, nullptr), nullptr) << "the old ones went with their scene";
}

TEST_F(FloatingUITest, EveryKindIsThereAndAnswersATap) {
    for (int kind = FloatingUI::Default; kind <= FloatingUI::RelayAttendance; ++kind) {
        SCOPED_TRACE(kind);
        FloatingUI* bubble = Show(static_cast<FloatingUI::FloatingType>(kind), {0, 0, 40});
        int taps = 0;
        bubble->SetCallBack([&] { ++taps; });
        Pass(0.3f);
        if (kind != FloatingUI::Dummy) {
            Play({"tap Btn_Action", "wait 0.5"});
            EXPECT_EQ(taps, 1);
            // Default has no sprite in its icon, the other kinds tapped here have one.
            EXPECT_EQ(bubble->GetImage("Icon")->ItsSprite() == nullptr, kind == FloatingUI::Default);
        }
        bubble->Owner()->DestroyNow();
    }
}
