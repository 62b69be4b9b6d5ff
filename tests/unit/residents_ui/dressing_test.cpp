/*
 * Loads the main scene with a new account and looks at its first resident through the focusing
 * screen, or hands that resident straight to the wardrobe. Most tests go in through
 * MainController, whose OnFocusIn has to return true before any taps make sense, and then play a
 * script of taps and waits. Several change the resident's data while the screen is open, without
 * telling it, to see that it notices by itself. The wardrobe tests check how moves are learnt and
 * forgotten, and which presents count for affection.
 */
#include <gmock/gmock.h>

#include "../ui/screen_test.h"
#include "../ui/text_fit.h"

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/tables/inhabitant_rows.h"
#include "engine/interface/opacity_group.h"
#include "player/character_data.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/wardrobe.h"
#include "scenes/main_controller.h"

using testing::HasSubstr;

namespace {
// Wave is also the first of six keys in a row, which the test about the sixth move counts through.
constexpr int32_t Wave = 2121001, ChefsHat = 2012003;

class DressingTest : public ScreenTest {
protected:
    // The account goes in before the scene is loaded, and the three seconds afterwards give the
    // residents time to be there for Everybody.
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        Scenes::Load("Main");
        Pass(3);
    }
    // Asks the manager anew on each call. The list is a temporary, but the models it points to are
    // not part of it, so a reference to the first of them may be kept.
    static std::vector<CharacterModel*> Everybody() {
        return CharacterManager::Instance().GetAll<CharacterModel>(false);
    }
};

TEST_F(DressingTest, WhoIsLeftIsFreeAlsoWhenTheirEnergyRanOut) {
    CharacterModel* resident = Everybody().front();
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*resident));
    Pass(1);
    EXPECT_TRUE(resident->AI()->IsInteracting());
    // Pause and charging are set by hand to stand for a resident without energy. Leaving the
    // screen has to undo the pause as well as the interaction, or they would stand there for good.
    resident->AI()->SetPause(true);
    resident->m_photosynthesisUpdater->m_currentStatus = CharacterPhotosynthesisUpdater::AntenaStatus::Charging;
    Play({"back", "until no UICharacterFocusing within 1"});
    EXPECT_FALSE(resident->AI()->IsInteracting());
    EXPECT_FALSE(resident->AI()->IsPause());
}

// By a concert, for one.
TEST_F(DressingTest, WhoeverWasBusyIsFreeAsSoonAsThatIsOver) {
    CharacterModel* resident = Everybody().front();
    resident->AI()->m_pairingMode = PairMode::Guest;
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*resident));
    Play({"wait 1", "expect LockAction", "expect UICharacterFocusing/Btn_Camera off"});
    // The screen stays open and isn't told, so it has to look at the pairing mode again by itself
    // to drop the lock and bring back the camera button.
    resident->AI()->m_pairingMode = PairMode::None;
    Play({"wait 1", "expect no LockAction", "expect UICharacterFocusing/Btn_Camera on"});
}

// The camera leads to the album, where they can get one, too.
TEST_F(DressingTest, ABookmarkShowsWhereverItComesFrom) {
    CharacterModel* resident = Everybody().front();
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*resident));
    Play({"wait 1", "expect no Bookmark_On"});
    resident->m_data->m_bookmark = true;
    // The bookmark was set behind the screen's back, which therefore gets a little more than a
    // second to find out.
    Play({"until Bookmark_On within 1.1"});
}

TEST_F(DressingTest, AWishMakesWayForAPictureAndComesBack) {
    CharacterModel& resident = *Everybody().front();
    UserData::UserInventory->Set(ChefsHat, 1);
    resident.m_ui->m_floatingUI =
        FloatingUI::Get(FloatingUI::SimpleBubble, MainController::Instance()->WorldSpaceCanvas());
    Screens().FadeOff(0);
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(resident));
    Play({"wait 2", "expect UICharacterFocusing/SpeechText"});
    // Fetches the screen on every call. The values are compared exactly with 0 and 1, so any
    // fading has to be over within the half second the scripts wait.
    const auto opacity = [] {
        return Screens().GetUI<UICharacterFocusing>()->Owner()->Need("Words").Need<OpacityGroup>().Opacity();
    };
    EXPECT_EQ(opacity(), 1);
    Play({"tap UICharacterFocusing/Btn_Camera", "wait 0.5"});
    EXPECT_EQ(opacity(), 0);
    Play({"tap UICharacterFocusing/Btn_Info", "wait 0.5"});
    EXPECT_EQ(opacity(), 1);
}

TEST_F(DressingTest, ASixthMoveTakesThePlaceOfTheFirst) {
    CharacterModel& resident = *Everybody().front();
    // A reference to the resident's own list, so that what Learn does to it can be read here
    // directly.
    std::vector<int32_t>& known = resident.m_data->m_inventory;
    known.clear();
    resident.m_data->m_skinID = 0;
    // Learns six moves in a row, from Wave to Wave + 5. Each call succeeds, but the list holds
    // five: the sixth pushes out Wave, and the rest keep their order.
    for (int32_t move = Wave; move < Wave + 6; ++move) EXPECT_TRUE(Wardrobe::Learn(resident, move));
    EXPECT_EQ(known, (std::vector<int32_t>{Wave + 1, Wave + 2, Wave + 3, Wave + 4, Wave + 5}));
    // Neither changes anything, and both say so: Wave + 1 is known already, and Wave has just been
    // dropped.
    EXPECT_FALSE(Wardrobe::Learn(resident, Wave + 1));
    EXPECT_FALSE(Wardrobe::Forget(resident, Wave));
}

// Once for each kind of thing, and each time for what they have wished for.
TEST_F(DressingTest, WhoIsDressedGrowsFonderOfThePlayer) {
    constexpr int32_t SunHat = 2012009, Sunglasses = 2022002, Rose = 2111007, Lemon = 2111006;
    CharacterModel& resident = *Everybody().front();
    CharacterData& data = *resident.m_data;
    data.m_doingSent = 1;  // nothing leaves for the server
    // Sets the count back to nought first, so that the answer is about this one present. The
    // parameter is generic because things to wear and colours are rows of different tables.
    const auto thanks = [&](const auto& present) {
        data.m_doing = 0;
        Wardrobe::Thank(resident, present);
        return data.m_doing > 0;
    };
    const auto prop = [](int32_t id) -> const auto& { return *TableDataManager::GetData<DSCharacter_Prop>(id); };
    const auto colour = [](int32_t id) -> const auto& { return *TableDataManager::GetData<DSCharacter_Color>(id); };
    FloatingUI* wish = FloatingUI::Get(FloatingUI::SimpleBubble, MainController::Instance()->WorldSpaceCanvas());
    resident.m_ui->m_floatingUI = wish;
    // The order of these calls matters. The first hat fulfils the wish and takes the bubble away,
    // which leaves the turn of the hats unused for the second. After that another hat earns
    // nothing, while sunglasses are a new kind, and so is the first colour; the second colour
    // comes too late again.
    EXPECT_TRUE(thanks(prop(ChefsHat)));
    EXPECT_FALSE(resident.m_ui->m_floatingUI) << "the wish has come true";
    EXPECT_TRUE(thanks(prop(ChefsHat))) << "the first hat without a wish";
    EXPECT_FALSE(thanks(prop(SunHat)));
    EXPECT_TRUE(thanks(prop(Sunglasses)));
    EXPECT_TRUE(thanks(colour(Rose)));
    EXPECT_FALSE(thanks(colour(Lemon)));
}

TEST_F(DressingTest, TheLongestNameLeavesRoomForWhatStandsBesideIt) {
    // Twelve of the widest letter. The name is set before the focusing screen opens, so that the
    // screen is laid out with it.
    Everybody().front()->m_data->m_nickName = "WWWWWWWWWWWW";
    Screens().FadeOff(0);
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*Everybody().front()));
    Play({"wait 2", "tap UICharacterFocusing/Btn_Bookmark", "wait 0.5", "tap UICharacterFocusing/Affection",
          "until UICharacterAffection within 1", "back", "wait 0.5"});
    for (int language = 1; language < static_cast<int>(Language::Count); ++language) {
        SCOPED_TRACE(language);
        Localization::SetLanguageType(Language{language});
        // The colour menu is opened anew after each change of language and closed again, so that
        // every round starts from the same screen.
        Play({"tap UICharacterFocusing/Btn_Color", "wait 0.5"});
        EXPECT_THAT(TextFit::Faults(), testing::IsEmpty());
        Play({"back", "wait 0.5"});
    }
}

TEST_F(DressingTest, TheCupboardsWayBackLeadsToTheMenu) {
    Screens().FadeOff(0);
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*Everybody().front()));
    // Switches the tab before going back, since Btn_Back must close the whole popup and not return
    // to the former tab. Behind it the menu with Btn_HeadParts has to show, and not the colours
    // from which the popup was opened.
    Play({"wait 2", "tap UICharacterFocusing/Btn_Color", "wait 0.5", "tap Btn_More",
          "until UICharacterResourcesPopup within 1", "wait 0.5", "tap UICharacterResourcesPopup/Tab_BackParts",
          "wait 0.5", "tap UICharacterResourcesPopup/Btn_Back", "wait 0.5", "expect no UICharacterResourcesPopup",
          "expect UICharacterFocusing/Btn_HeadParts"});
}

TEST_F(DressingTest, NobodyReachesThroughTheCoverOfClosedSkins) {
    UserData::CompletedGuideField = AllGuides & ~int32_t(GuideField::SpecialSkin);
    Screens().FadeOff(0);
    ASSERT_TRUE(MainController::Instance()->OnFocusIn(*Everybody().front()));
    Play({"wait 2", "tap UICharacterFocusing/Btn_Color", "wait 0.5", "tap UICharacterFocusing/Tab_Skin", "wait 0.5",
          "expect UICharacterSelectablePartsSlot"});
    // Calls the hand directly because this tap is meant to fail, and the reason it gives is what
    // counts: the slot is there, but Dimmed lies over it.
    EXPECT_THAT(m_hand.Do("tap UICharacterSelectablePartsSlot/Btn_Action").found, HasSubstr("covered by Dimmed"));
    Play({"tap Btn_More", "until UICharacterResourcesPopup within 1", "wait 0.5"});
    EXPECT_THAT(m_hand.Do("tap UICharacterResourcesPartsSlot/Btn_Action").found, HasSubstr("covered by Dimmed"));
}
}  // namespace
