/*
 * Checks how the waterstone on the island appears, and that a tap on it loads the next scene.
 * Arrive sets up the account and enters the island, then keeps two objects: the model that takes
 * taps and the stone that is seen. They are switched on separately, so the tests ask about each.
 * SetActive plays the rise and reports its end through a callback.
 */
#include "../ui/screen_test.h"
#include "aquarium/waterstone_model.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "core/camera_manager.h"
#include "core/scene_controller.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "scenes/main_controller.h"

namespace {
class WaterstoneTest : public ScreenTest {
protected:
    // Whether the player has been led to the aquarium.
    void Arrive(bool isOpen) {
        // The guide's flag has to be cleared before the island is entered, as the stone's state is
        // looked at right after that.
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        if (!isOpen) UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::AquaPet);
        EnterIsland();
        OpenSample("UIFooter", "");
        Pass(0.5f);
        // The model must be found even while its object is switched off, as it is when the
        // aquarium isn't open yet.
        m_stone = MainController::Instance()->GetInChildren<WaterstoneModel>(true);
        m_spring = m_stone->Owner()->Parent()->FindChild("Stone");
    }
    bool IsThere() const { return m_stone->Owner()->IsActive(); }
    bool IsSeen() const { return m_spring->IsActive(); }

    Ref<WaterstoneModel> m_stone;
    Ref<SceneObject> m_spring;
};

TEST_F(WaterstoneTest, RisesBeforeItCanBeTapped) {
    Arrive(false);
    EXPECT_FALSE(IsThere() || IsSeen());

    int calls = 0;
    // The callback may come only once, at the end of the rise: after 0.5 + 5.5 = 6 s it has not
    // come, after 7 s it has. Until then the screen is locked and the camera fixed.
    m_stone->SetActive([&] { ++calls; });
    Pass(0.5f);
    EXPECT_TRUE(IsSeen());
    EXPECT_TRUE(Screens().IsScreenLock());
    Play({"expect no UIHeader", "expect no UIFooter"});
    EXPECT_EQ(CameraManager::Instance().m_worldCamera->m_mode, GameCamera3D::Mode::Fixed);
    Pass(5.5f);
    EXPECT_EQ(calls, 0);
    Pass(1);
    EXPECT_EQ(calls, 1);
    EXPECT_FALSE(Screens().IsScreenLock());
    Play({"expect UIHeader", "expect UIFooter"});
    EXPECT_FALSE(IsThere()) << "until the next visit to the island";
    EXPECT_FALSE(MainController::Instance()->WorldSpaceCanvas()->IsActive()) << "the guide goes on here";
}

TEST_F(WaterstoneTest, ShowsNothingWithoutItsClip) {
    Arrive(false);
    // With no clip there is nothing to wait for, so the callback has to come almost at once.
    // Otherwise whoever waits for it would wait forever.
    m_spring->Remove(m_spring->Get<ClipPlayer>());
    bool isOver = false;
    m_stone->SetActive([&] { isOver = true; });
    Pass(0.1f);
    EXPECT_TRUE(isOver);
}

TEST_F(WaterstoneTest, LeadsIntoTheAquarium) {
    Arrive(true);
    EXPECT_TRUE(IsThere() && IsSeen());
    GameCamera3D& eye = *CameraManager::Instance().m_worldCamera;
    // The same touch is sent twice and only the camera's mode differs: Focus ignores it, Local
    // begins to load.
    eye.m_mode = GameCamera3D::Mode::Focus;
    m_stone->OnTouchEvent({});
    EXPECT_FALSE(SceneController::IsLoading()) << "while somebody is looked at";
    eye.m_mode = GameCamera3D::Mode::Local;
    m_stone->OnTouchEvent({});
    EXPECT_TRUE(SceneController::IsLoading());
}
}  // namespace
