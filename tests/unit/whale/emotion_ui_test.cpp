/*
 * Puts the bubble over the whale through its feelings and messages, and plays the show that
 * follows a new level. The fixture fixes the server clock, builds a small scene and activates the
 * bubble on its eye. Pass lets the scene run on, while Later only sets the server clock ahead, so
 * a test usually needs a Tick before the bubble can take notice.
 */
#include "whale/emotion_ui.h"

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "common/tables/whale_rows.h"
#include "core/app_controller.h"
#include "core/camera_manager.h"
#include "core/clip_behaviours.h"
#include "engine/picture/camera.h"
#include "engine/text_template.h"
#include "player/user_data.h"
#include "player/whale_emotion.h"
#include "sea/whale_level_up.h"

// The head of a scene with room for a bubble.
class WhaleStage : public AppController {
public:
    // No fields of its own: worldSpaceCanvas, which the scene's text sets, comes from
    // AppController.
    FIELDS_AFTER(AppController)
};
REGISTER_COMPONENT(WhaleStage);

namespace {
class EmotionUITest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // Set before the account is made, since that takes its time from Now().
        ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 3, 5, 10));
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        SceneObject* scene = Template::Parse("Scene   WhaleStage worldSpaceCanvas=Widgets\n"
                                             "  Eye      position=0,0,40\n"
                                             "  Camera   Camera\n"
                                             "  Widgets  Rect at=fill  Canvas\n",
                                             "test")
                                 ->Build();
        m_bubble = EmotionUI::Get();
        m_bubble->Active(scene->Find("Eye"));
        Pass(0.3f);
    }
    static void Later(double seconds) { ServerSyncTime::Instance().Set(Now().AddSeconds(seconds)); }
    void Tick() { m_bubble->OnUpdate(1 / 30.0f); }
    // A group can have several rows, so one matching icon is enough. Sprites are compared by
    // address, which needs GetSprite to give the same one for the same icon again.
    bool Feels(std::string_view group) const {
        const Sprite* icon = m_bubble->GetImage("EmotionIcon")->ItsSprite();
        for (const DSWhale_Emotion& row : RowsOf<DSWhale_Emotion>(group))
            if (UIComponent::GetSprite(row.Icon) == icon) return true;
        return false;
    }
    static UserData::WhaleEmotion& Whale() { return *UserData::UserWhaleEmotion; }

    Ref<EmotionUI> m_bubble;
};

TEST_F(EmotionUITest, ShowsWhatTheWhaleFeels) {
    Tick();
    Play({"expect Emotion"});
    EXPECT_TRUE(Feels("normal")) << "at a start";
    Pass(2);
    // The call in the condition does the work, 30 points at a time, until it reports true.
    while (!Whale().IncreaseEmotionPoint(30)) {
    }
    Tick();
    EXPECT_TRUE(Feels("normal")) << "the last feeling still shows";
    Pass(2);
    Play({"expect no Emotion"});

    m_bubble->SetEmotion(WhaleEmotionState::Bad);
    EXPECT_TRUE(Feels("bad"));
    Pass(4);
    Later(Whale().m_goodEmotionHoldingTime + 1);
    Tick();
    EXPECT_EQ(Whale().m_status, WhaleEmotionState::Normal) << "the happy time is over";
    EXPECT_TRUE(Feels("normal"));
}

TEST_F(EmotionUITest, HasSomethingToSayEveryDayAndEveryTenMinutes) {
    Play({"expect Message"});
    Tick();
    Play({"tap Message", "until UIWhaleMessage", "expect no Message"});
    Play({"wait 0.5", "tap UIWhaleMessage/Btn_Close", "wait 0.5", "expect no UIWhaleMessage"});
    // Nine minutes after the reading are too few; the 60 seconds below make it 600, and the whale
    // speaks again.
    Later(9 * 60);
    Tick();
    EXPECT_FALSE(m_bubble->IsActiveMessage());
    Later(60);
    Tick();
    EXPECT_TRUE(m_bubble->IsActiveMessage());

    // What somebody else has it say waits behind that.
    m_bubble->SetMessageQueue({"Come out to sea!", {}});
    // The whale's own words come first, so the bubble still shows Message while they are open; the
    // queued text needs a second tap.
    Play({"tap Message", "until UIWhaleMessage", "expect Message", "wait 0.4", "tap Btn_Close", "wait 0.5"});
    Play({"tap Message", "until WhaleText \"Come out to sea!\"", "expect no Message"});
    Play({"back", "until no UIWhaleMessage within 1", "wait 0.5", "expect no UISystemMessagePopup"});
}

TEST_F(EmotionUITest, ComparesTheNewBodyWithTheLastOne) {
    UserData::Level = 11;
    SceneObject* model = Template::Parse("Show         WhaleLevelUp  ClipPlayer auto=off  AnimationEvent\n"
                                         "  ViewPoint  position=0,0,9\n"
                                         "  02         ClipPlayer\n",
                                         "test")
                             ->Build();
    Clip clip;
    clip.name = "WhaleGrade1";
    clip.length = 1;
    // Half way through a clip of one second, so at 0.9 seconds the popup has been called up and
    // the clip still runs.
    clip.events.push_back({0.5f, "OnShowPopup", ""});
    model->Get<ClipPlayer>()->Add(std::move(clip));
    auto* show = model->Get<WhaleLevelUp>();
    // Turns false once the show has destroyed its object, where a plain pointer would dangle.
    const Ref<SceneObject> shown(model);
    const CameraManager& cameras = CameraManager::Instance();
    const glm::vec3 before = cameras.m_mainCamera->Owner()->Position();
    show->StartRoutine(show->LevelUp(1));
    Pass(0.9f);
    EXPECT_EQ(cameras.m_mainCamera->Owner()->Position(), glm::vec3(0, 0, 9));
    Play({"expect Prev \"Stage 1\"", "expect Next \"Stage 2\""});
    // At 0.9 + 2.05 = 2.95 seconds the camera is back, and 0.3 later the model is gone.
    Pass(2.05f);
    EXPECT_LT(glm::distance(cameras.m_mainCamera->Owner()->Position(), before), 0.1f);
    Pass(0.3f);
    EXPECT_FALSE(shown);
}
}  // namespace
