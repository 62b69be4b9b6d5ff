/*
 * Tests the sunbath that the residents take together at the square: it fills everybody, calls
 * those who are near, and brings a bonus that is seen and heard while it lasts. The fixture dates
 * the last one an hour back before the scene is loaded, so the next is due. Begin starts the
 * square and updates it once, which brings up its bubble. The last two tests cover the guide,
 * which has to wait until a sunbath can be had.
 */
#include "facilities/photosynthesis_square.h"

#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "data/signed_in.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_source.h"
#include "player/buff_container.h"
#include "player/character_container.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "player/user_duration.h"
#include "player/user_guides.h"
#include "scenes/main_controller.h"

namespace {
constexpr int32_t SquareID = 11, Sunbath = 1;

// The square, where all have waited for a sunbath for an hour.
class PhotosynthesisSquareTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::UserFacilities->Add(SquareID, 1, 1, 1, Now());
        UserData::UserDuration->m_groupPhotosynthesis = Now().AddSeconds(-3600);
        // Below the 100 that a sunbath gives, so that filling can be told from no change.
        for (CharacterData& each : UserData::UserCharacter->GetAll()) each.m_photosynthesis = 50;
        Scenes::Load("Main");
        Pass(0.2f);
        Screens().FadeOff(0);
        MainController::Instance()->SetSurroundings(true);
        m_square = MainController::Instance()->GetFacilities<PhotosynthesisSquare>();
    }
    // The update at the end takes no time, but lets the square see that the sunbath is due, so
    // tests can use the bubble right away.
    void Begin() {
        m_square->Init(MainController::Instance()->WorldSpaceCanvas());
        m_square->OnMainSceneStart();
        m_square->OnUpdate(0);
    }
    PhotosynthesisSquare* m_square = nullptr;
};

TEST_F(PhotosynthesisSquareTest, FillsEverybodyAndCallsThoseWhoAreNear) {
    Begin();
    ASSERT_TRUE(m_square->m_floatingUI);
    const auto residents = CharacterManager::Instance().GetAll<CharacterModel>(false);
    // One resident has to be near and at least one far away for the comparison below.
    ASSERT_GE(residents.size(), 2u);
    const glm::vec3 here = m_square->Owner()->Position();
    // The first stands about 2.8 units away, all others 30.
    residents[0]->Owner()->SetPosition(here + glm::vec3(2, 0, 2));
    for (size_t i = 1; i < residents.size(); ++i) residents[i]->Owner()->SetPosition(here + glm::vec3(30, 0, 0));
    Pass(0.1f);
    m_square->GroupPhotosynthesis();
    for (CharacterModel* each : residents) {
        // A single step lets each resident react to the call before it is checked.
        each->Process(MainController::UpdateStep);
        EXPECT_EQ(each->m_data->m_photosynthesis, 100);
        // Compares two truths, so it fails as well if somebody far away is charging.
        EXPECT_EQ(each->AI()->BehaviorStatus == CharacterBehaviorUnit::BehaviorType::Charging, each == residents[0]);
    }
    EXPECT_TRUE(UserData::UserBuff->Has(Sunbath));
    m_square->OnUpdate(0);
    EXPECT_FALSE(m_square->m_floatingUI) << "the next one takes a while";
}

TEST_F(PhotosynthesisSquareTest, TheFeastIsSeenAndHeardAsLongAsItsBonusLastsAndNowhereElse) {
    // Searches all sound sources there are, so the sound is found whichever object plays it.
    const auto isHeard = [] {
        return std::ranges::any_of(Scenes::FindAll<SoundSource>(), [](const SoundSource* each) {
            return each->IsPlaying() && each->Clip()->Name() == "SD_BG_etc3_1";
        });
    };
    Begin();
    m_square->GroupPhotosynthesis();
    Pass(1);
    EXPECT_TRUE(isHeard());
    Play({"expect MotesLeft"});
    // Comes back from a pause as if 120 seconds had gone by. The bonus runs out in that time, and
    // both its light and its sound have to end.
    World::Pause(true);
    World::Pause(false, 120);
    Pass(0.1f);
    m_square->OnUpdate(0);
    Pass(0.1f);
    EXPECT_FALSE(isHeard());
    Play({"expect no MotesLeft"});

    // The second feast begins on the island and is left for the other scene. There the motes are
    // still seen, but the sound has to stay behind.
    m_square->GroupPhotosynthesis();
    Pass(1);
    EXPECT_TRUE(isHeard());
    UserData::NickName = "Moby";
    Scenes::Load("Landscape");
    Pass(1);
    EXPECT_FALSE(isHeard());
    Play({"expect MotesLeft"});
    World::Pause(true);
    World::Pause(false, 120);
    Pass(0.1f);
    Play({"expect no MotesLeft"});
}

TEST_F(PhotosynthesisSquareTest, TheGuideKeepsNobodyWaitingUntilItsTime) {
    UserData::CompletedGuideField = 0;
    // The last sunbath was just now, so none is due and the guide has nothing to show. Starting it
    // would lock the player in until the next one.
    UserData::UserDuration->m_groupPhotosynthesis = Now();
    Begin();
    Pass(0.5f);
    EXPECT_FALSE(UserData::PlayingGuide);
}

TEST_F(PhotosynthesisSquareTest, TheFirstOneIsExplained) {
    UserData::CompletedGuideField = AllGuides & ~static_cast<int32_t>(GuideField::PhotosynthesisSquare);
    Begin();
    // Small steps, for at most two seconds, stop right when the guide begins. The highlight has to
    // be up at that moment already, not some frames later.
    for (int frames = 0; frames < 200 && !UserData::PlayingGuide; ++frames) Pass(0.01f);
    ASSERT_TRUE(UserData::PlayingGuide);
    EXPECT_TRUE(Screens().IsShowUI("UIHighlight")) << "something else could take the view";
    Play({"expect UITutorialDialogue"});
    EXPECT_EQ(GuideScreens::Read(), Text(10038));
    // Closing the popup is enough for the guide to go on to its pages; the player needn't take the
    // sunbath.
    Play({"until UIGroupPhotosynthesisPopup within 2", "expect no UIHighlight", "wait 0.5",
          "tap UIGroupPhotosynthesisPopup/Btn_Close", "until no UIGroupPhotosynthesisPopup within 1",
          "until UITutorialGuidePopup within 2"});
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::PhotosynthesisSquare));
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide18");
    EXPECT_FALSE(UserData::PlayingGuide);
}
}  // namespace
