/*
 * Sails out with an account that lacks one guide and follows that guide to its end, for the first
 * feeding and for the naming of the whale. SailOut prepares the account and loads the scene,
 * scripted plays stand in for the player's hands, and Confirm plays the server. PlayingGuide has
 * to hold until the last page is closed and be false afterwards.
 */
#include "../tutorial/guide_screens.h"
#include "../ui/screen_test.h"
#include "common/account/guide_field.h"
#include "common/account/new_account.h"
#include "common/wire/web_response.h"
#include "data/signed_in.h"
#include "engine/json.h"
#include "player/food_quest.h"
#include "player/quest_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "sea/landscape_controller.h"
#include "ui/ui_highlight.h"

namespace {
// Somebody who has been through all guides but some sails out.
class SeaGuidesTest : public ScreenTest {
protected:
    void SailOut(const char* whaleName, GuideField forgotten) {
        UserData::Init(NewAccountAfterTutorial("ann", Now()));
        UserData::NickName = whaleName;
        // Clears the bit of the forgotten guide and keeps the others. With GuideField{} the mask
        // has all bits set, so nothing is forgotten.
        UserData::CompletedGuideField &= ~static_cast<int32_t>(forgotten);
        Scenes::Load("Landscape");
        Pass(2);
        Screens().FadeOff(0);
    }
    // Answers the waiting request with a bare success that carries the time, then gives the game a
    // second to go on.
    void Confirm() {
        const Log::Capture quiet;
        m_http.Answer(WriteJson(WebResponse::Response{.serverTime = Now().ToText()}));
        Pass(1);
    }
};

TEST_F(SeaGuidesTest, TheFirstDishOfTheWhale) {
    SailOut("Momo", GuideField::Feeding);
    Play({"expect UIHighlight", "expect UILandscape/Btn_Feeding off"});
    // Emptied before the pages are read, so that the single wish found later must have come from
    // the guide.
    UserData::UserQuest->m_foodQuests->m_datas.clear();
    EXPECT_EQ(GuideScreens::Read(), Text(10037));
    Pass(2);
    Play({"expect UIWhaleFeedingFood", "expect no UIHighlight"});
    EXPECT_EQ(UserData::UserQuest->m_foodQuests->m_datas.size(), 1u) << "its first wish";
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::Feeding));
    EXPECT_TRUE(UserData::PlayingGuide) << "until the pages are turned";
    Play({"tap UIWhaleFeedingFood/Btn_Close", "wait 1", "expect UILandscape/Btn_Feeding on"});
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide16");
    EXPECT_FALSE(UserData::PlayingGuide);
}

// Whoever has been through the guide before the whale had a name gets the present without its words.
TEST_F(SeaGuidesTest, TheFirstNameOfTheWhale) {
    for (const bool isNew : {true, false}) {
        SCOPED_TRACE(isNew);
        // Both rounds run in one test, so the first one's world has to go before the second sails
        // out.
        World::Reset();
        SailOut("", isNew ? GuideField::NickName : GuideField{});
        Play({"type Momo", "wait 0.5", "tap PositiveBtn", "wait 0.7", "tap PositiveBtn", "wait 0.5"});
        Confirm();
        EXPECT_EQ(UserData::NickName, "Momo");
        if (isNew) {
            EXPECT_THAT(GuideScreens::Read(), testing::HasSubstr("Momo"));
            Pass(1);
            EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide7");
            // A second answer is needed here, as finishing the guide asks the server once more;
            // without the guide there is just the naming to confirm.
            Confirm();
        }
        Pass(1);
        Play({"expect UIRewardItemsPopup", "tap UIRewardItemsPopup/Btn_Ok", "until UILandscape within 1"});
        EXPECT_FALSE(UserData::PlayingGuide);
    }
}
}  // namespace
