/*
 * Plays guides on a real canvas and checks when one may begin, what holds it back, and when it
 * gives way to something else. Many tests build theirs with Make: its step writes a name into
 * `m_story` and lasts until `m_done` has that name, so the story shows the order in which guides
 * had their turn. Time passes through Pass, World::Frame and the commands of Play.
 * UserData::PlayingGuide tells whether a guide is on. The function given to Start runs when the
 * last step is over, and has to end the guide; where it holds a FAIL, the guide must be given up
 * instead.
 */
#include "tutorial/guide.h"

#include <gtest/gtest.h>

#include "../ui/screen_test.h"
#include "common/tables/general_rows.h"
#include "common/tables/row_type.h"
#include "common/tables/table_data_manager.h"
#include "core/scene_controller.h"
#include "data/signed_in.h"
#include "engine/interface/rect.h"
#include "engine/interface/touch_area.h"
#include "engine/picture/device.h"
#include "guide_screens.h"
#include "hud/island_shows.h"
#include "net/restart_popup.h"
#include "player/user_guides.h"
#include "plays/wishes.h"
#include "scenes/main_controller.h"
#include "ui/button_scale.h"

// Counts what a finger does on it.
class Finger : public Component, public PressHandler, public ClickHandler {
public:
    void OnPointerDown(const PointerEvent&) override { m_isDown = true; }
    void OnPointerUp(const PointerEvent&) override { m_isDown = false; }
    void OnPointerClick(const PointerEvent&) override { ++m_taps; }
    // Grows by the length of each frame while the finger is down and falls to 0 in the first frame
    // after it is lifted, so `m_held > 3` means more than three seconds without a break.
    void OnFrame() override { m_held = m_isDown ? m_held + Time::Delta() : 0; }

    int m_taps = 0;
    float m_held = 0;

private:
    bool m_isDown = false;
};

namespace {
class GuideTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        // Something for guides to point at, 200 by 200. The touch area is what lets taps reach it.
        m_control = SceneObject::Create("Control", Screens().GetCanvasTransform(eCanvasType::Main));
        m_control->Add<Rect>()->SetSize({200, 200});
        m_control->Add<TouchArea>();
    }

    // It goes on once `m_done` has its name.
    Guide Make(const std::string& name, bool onIsland = false) {
        Guide guide(name);
        // A guide for the island waits for a free view there as well; the other kind only waits
        // for its turn.
        onIsland ? guide.TakeTurnOnIsland() : guide.TakeTurn();
        // The first function begins the step, the second is asked until it says yes. Both copy the
        // name, as they run after this call has returned.
        guide.Step([=, this] { m_story += name + " "; }, [=, this] { return m_done.contains(name); });
        return guide;
    }

    Ref<SceneObject> m_control;
    // A test puts a name in here to let the guide of that name go on.
    std::set<std::string> m_done;
    std::string m_story;
};

TEST_F(GuideTest, OnePlaysAtATime) {
    Make("First").Start([this] {
        // The turn has to be given up before the sequel can have it. The sequel still comes before
        // "Second", which has been waiting for longer.
        Guide::End();
        Make("Sequel").Start(&Guide::End);
    });
    Make("Second").Start(&Guide::End);
    Make("Third").Start(&Guide::End);
    for (const char* done : {"First", "Sequel", "Second", "Third"}) {
        Pass(0.3f);
        // Only the latest name may have been added, as the guide before has just been allowed to
        // end.
        EXPECT_TRUE(m_story.ends_with(std::string(done) + " ")) << m_story;
        m_done.insert(done);
    }
    Pass(0.3f);
    EXPECT_EQ(m_story, "First Sequel Second Third ");
    EXPECT_FALSE(UserData::PlayingGuide);
}

TEST_F(GuideTest, WaitsForAFreeViewWithoutHoldingUpOthers) {
    // With all guides completed the player is no newcomer. A newcomer would be left alone for more
    // than fifty seconds, and the waits below would be far too short.
    UserData::CompletedGuideField = AllGuides;
    EnterIsland();
    Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    Make("Patient", true).Start(&Guide::End);
    Pass(0.3f);
    EXPECT_EQ(m_story, "");
    EXPECT_FALSE(UserData::PlayingGuide) << "others may go first";
    Play({"back", "wait 1"});
    EXPECT_EQ(m_story, "Patient ");
}

TEST_F(GuideTest, WaitsForWhatComesAMomentAfterATap) {
    UserData::CompletedGuideField = AllGuides;
    EnterIsland();
    Pass(1);
    auto* button = SceneObject::Create("Button", Screens().GetCanvasTransform(eCanvasType::Main))->Add<Rect>();
    // The popup opens a thirtieth of a second after the button's action has run, so for a moment
    // neither a tap nor a screen is there to hold a guide back.
    button->Owner()->Add<ButtonScale>()->DoTouchScale(
        [=] { button->CallLater("show", 1 / 30.0f, [] { OpenSample("UIMessagePopup", ""); }); });
    // Started while the tap is still on its way: no popup is open yet, and the guide must wait all
    // the same.
    Make("Patient", true).Start(&Guide::End);
    Pass(1);
    EXPECT_EQ(m_story, "");
    Play({"back", "wait 1"});
    EXPECT_EQ(m_story, "Patient ");
}

TEST_F(GuideTest, ANewcomerHasTheIslandForThemselvesAtFirst) {
    EnterIsland();
    Make("Patient", true).Start(&Guide::End);
    // No guide is marked as completed here, which makes the player a newcomer. The guide may begin
    // only between 50 and 56 seconds after the arrival.
    Pass(50);
    EXPECT_EQ(m_story, "");
    Pass(6);
    EXPECT_EQ(m_story, "Patient ") << "before the screens fade for somebody idle";
}

// Whoever has read a page has half a minute of their own, whatever brought the page along.
TEST_F(GuideTest, EachPageIsFollowedByHalfAMinuteOfOnesOwn) {
    UserData::CompletedGuideField = AllGuides;
    EnterIsland();
    UITutorialGuidePopup::Open("Tutorial_Guide29");
    Pass(1);
    // The half minute counts from here, where the page is closed.
    GuideScreens::CloseThePages();
    Guide::Announce("News", UIContentUnlock::ContentType::Aquarium, {}, [this] { Make("Led").Start(&Guide::End); });
    // The same name as above, so this second announcement must be dropped along with its function.
    Guide::Announce("News", UIContentUnlock::ContentType::Aquarium, {}, [] { FAIL() << "it is told once"; });
    Make("Second", true).Start(&Guide::End);
    Pass(29);
    EXPECT_FALSE(Guide::MayBegin()) << "on a screen that is opened meanwhile";
    // 29 seconds and 1.5 more make 30.5, just past the half minute. The news then stay open for 40
    // seconds, longer than another half minute, and "Led" must still come before "Second", which
    // has waited all along.
    Play({"expect no UIContentUnlock", "wait 1.5", "expect UIContentUnlock", "wait 40", "tap Btn_Ok", "wait 1",
          "expect no UIContentUnlock"});
    EXPECT_EQ(m_story, "Led ") << "what the news lead to comes next, however long they were open";
    m_done = {"Led"};
    Pass(0.3f);
    EXPECT_EQ(m_story, "Led Second ");
}

// There was no time for it before they went out to sea, say.
TEST_F(GuideTest, WhatThePlayerHasDoneIsExplainedOnceBeItAfterAnotherArrival) {
    const auto arrive = [] {
        EnterIsland();
        Guide::CatchUp();
    };
    UserData::CompletedGuideField = AllGuides;
    arrive();
    // Takes back a single bit, so this is the one guide that is still to be told.
    UserData::CompletedGuideField &= ~static_cast<int32_t>(GuideField::GrowthUp);
    // Begins the player's own time, so the page can't open at once and has to be kept for later.
    Guide::LeaveAlone();
    // Asked for twice, to be shown once.
    for (int times = 0; times < 2; ++times) Guide::Explain("GrowthUp", GuideField::GrowthUp, "Tutorial_Guide11");
    Pass(1);
    // Neither arrival leaves enough time for the page, and it must outlast both.
    for (int arrivals = 0; arrivals < 2; ++arrivals) {
        EXPECT_FALSE(Screens().IsShowUI<UITutorialGuidePopup>());
        arrive();
    }
    Play({"until UITutorialGuidePopup/TitleText \"Growing up\" within 30"});
    EXPECT_TRUE(UserData::HasCompletedGuide(GuideField::GrowthUp));
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide11");
    arrive();
    // 32 seconds are more than the half minute after a page, so a second telling would have shown
    // by now.
    Play({"wait 32", "expect no UITutorialGuidePopup"});
}

TEST_F(GuideTest, NoneBeginsDuringAShowNorOnTheWayToAnotherScene) {
    UserData::CompletedGuideField = AllGuides;
    EnterIsland();
    // The show takes one second: after 0.8 the guide must still wait, after 1.2 it must have
    // begun.
    IslandShows::LetSee(1);
    Make("AfterIt", true).Start(&Guide::End);
    Pass(0.8f);
    EXPECT_EQ(m_story, "");
    Pass(0.4f);
    EXPECT_EQ(m_story, "AfterIt ");
    m_done = {"AfterIt"};
    // The way to the other scene has only begun, and 0.2 seconds later the island may still be
    // there. No guide may use that gap.
    SceneController::Landscape();
    Make("OnTheWay", true).Start(&Guide::End);
    Pass(0.2f);
    EXPECT_FALSE(UserData::PlayingGuide);
    EXPECT_EQ(m_story, "AfterIt ");
}

// A show is due as soon as the player has closed a list, and so is what a guide says of it.
TEST_F(GuideTest, SpeaksBeforeAShowOfWhatThePlayerHasDone) {
    UserData::CompletedGuideField = AllGuides;
    EnterIsland();
    Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    Guide guide("Taught");
    guide.GoOn();
    // There are no steps of its own: once the player is back from the popup, the guide ends with
    // its pages.
    guide.AwaitReturn();
    guide.Start([] { Guide::EndWithPages("Tutorial_Guide8"); });
    const auto play = [this]() -> Routine {
        m_story += "show";
        co_return;
    };
    // The show is queued while the popup is open, so closing that makes show and guide due at the
    // same moment.
    IslandShows::Await({MainController::Instance(), "Growth", play, [] {}});
    Pass(1);
    Screens().Hide("UIMessagePopup");
    // Long frames let both come due within one frame, where the guide still has to be first.
    for (int frames = 0; frames < 10; ++frames) World::Frame(0.1);  // with several ticks of the island in each
    EXPECT_EQ(m_story, "");
    // The show has waited for the pages to be closed and only plays after that.
    EXPECT_EQ(GuideScreens::CloseThePages(), "Tutorial_Guide8");
    Pass(1);
    EXPECT_EQ(m_story, "show");
}

TEST_F(GuideTest, LetsGoOfWhatHasGone) {
    bool isGivenBack = false;
    Guide guide = Make("Lost");
    // Runs also when the guide is given up, unlike the function given to Start, which must not run
    // here.
    guide.Finally([&] { isGivenBack = true; });
    guide.Start([] { FAIL() << "it isn't over"; });
    Guide::PointAt(*m_control);
    Guide::Say("Read me", Guide::Place::Toast_Top);
    // What the guide points at is gone from now on, but the unread words keep it going for all of
    // the 8 seconds.
    m_control->DestroyNow();
    Pass(8);
    EXPECT_TRUE(UserData::PlayingGuide) << "there is something to read";
    GuideScreens::Read();
    // With the words read, the wait for the lost object counts: 4 seconds are borne, 6 are not.
    Pass(4);
    EXPECT_TRUE(UserData::PlayingGuide) << "it may come back";
    // Captures from here on only, so the one error expected must come within the last two seconds,
    // when the guide is given up.
    const Log::Capture log;
    Pass(2);
    EXPECT_THAT(log.Errors(), testing::ElementsAre(testing::HasSubstr("\"Lost\"")));
    EXPECT_FALSE(UserData::PlayingGuide);
    EXPECT_TRUE(isGivenBack);
    Play({"expect no UIHighlight"});
}

// Quick fingers have tapped a resident and a house at once: no tap reaches either any more.
TEST_F(GuideTest, MakesWayForWhatHasOpenedOverIt) {
    Guide guide("Covered");
    guide.TakeTurn();
    // This step can't end by itself, so the guide stops only by being given up.
    guide.Step([this] { Guide::PointAt(*m_control); }, [] { return false; });
    guide.Start([] { FAIL() << "it isn't over"; });
    Pass(8);
    EXPECT_TRUE(UserData::PlayingGuide) << "it waits for a tap, however long";
    Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    // Counted from the popup's opening: after 4 seconds the guide is still there, after 6 it has
    // gone.
    Pass(4);
    EXPECT_TRUE(UserData::PlayingGuide) << "that may close by itself";
    Pass(2);
    EXPECT_FALSE(UserData::PlayingGuide);
    // The popup must answer the back key again once the guide no longer covers it.
    Play({"expect no UIHighlight", "back", "wait 1", "expect no UIMessagePopup"});
}

TEST_F(GuideTest, MakesWayAlsoForAPlayerWhoKeepsPressingTheBackKey) {
    Guide guide("Covered");
    guide.TakeTurn();
    guide.Step([this] { Guide::PointAt(*m_control); }, [] { return false; });
    guide.Start([] { FAIL() << "it isn't over"; });
    Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    // At most eight rounds of 1.5 seconds, 12 in all. The keys pressed in between must not put off
    // the end for ever.
    for (int time = 0; time < 8 && UserData::PlayingGuide; ++time) Play({"wait 1", "back", "wait 0.5", "back"});
    EXPECT_FALSE(UserData::PlayingGuide);
}

TEST_F(GuideTest, GoesOnAfterAQuestionHoweverLongThePlayerThinks) {
    Guide guide("Patient");
    guide.TakeTurn();
    guide.Step([this] { Guide::PointAt(*m_control); }, [] { return false; });
    guide.Start([] { FAIL() << "it isn't over"; });
    // The first press asks the question, the second closes it. The 20 seconds between are far more
    // than the 6 after which a guide gives way to another screen, yet light and hand must come
    // back.
    Play({"back", "until UISystemMessagePopup within 1", "wait 20", "back", "until no UISystemMessagePopup within 1",
          "expect UIHighlight", "until Hand within 2"});
    EXPECT_TRUE(UserData::PlayingGuide);
}

TEST_F(GuideTest, NothingThatWasTappedBeforeLeadsAwayFromIt) {
    // Already under way when the guide begins, this action must be dropped and not just put off:
    // the second that passes below would let it run.
    m_control->Add<ButtonScale>()->DoTouchScale([] { FAIL() << "the way to somebody else"; });
    Make("Begun").Start(&Guide::End);
    Guide::PointAt(*m_control);
    Pass(1);
}

TEST_F(GuideTest, GoesOnOnceAScreenIsOpenAgainThatAQuickBackKeyHasClosed) {
    UIBase* screen = Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    Play({"wait 1", "back"});
    Guide guide("Closed");
    // Ties the guide to this screen, which is closed by now, so it must not start until the screen
    // is shown again.
    guide.GoOnWith(*screen);
    // Keeps the pointer from the first opening, and so counts on the same object being shown the
    // second time.
    guide.Step([screen] { Guide::PointAt(*screen->GetButton("PositiveBtn")->Owner()); }, [] { return false; });
    guide.Start({});
    Play({"wait 2", "expect no UIHighlight"});
    EXPECT_FALSE(UserData::PlayingGuide);
    Screens().ShowUI("UIMessagePopup", ScreenSamples::Find("UIMessagePopup")());
    Play({"until Hand within 3"});
}

TEST_F(GuideTest, EndsWithItsScene) {
    Make("Left").Start(&Guide::End);
    // No frame has passed since Start: with nobody else waiting, a guide begins at once.
    ASSERT_TRUE(UserData::PlayingGuide);
    Scenes::Load("Landscape");
    Pass(0.3f);
    EXPECT_FALSE(UserData::PlayingGuide);
}

TEST_F(GuideTest, TheBackKeyOnlyAsksWhetherToLeave) {
    Make("Playing").Start(&Guide::End);
    Guide::PointAt(*m_control);
    Guide::Say("Read me", Guide::Place::Whale);
    // The second press closes the question only. Words and light must both still be there, so the
    // guide has not been left.
    Play({"wait 1.6", "back", "until UISystemMessagePopup within 1", "wait 0.5", "back",
          "until no UISystemMessagePopup within 1", "expect UITutorialDialogue", "expect UIHighlight"});
}

TEST_F(GuideTest, MakesWayForTheNewsThatAllHasFailed) {
    Guide guide("Playing");
    guide.TakeTurn();
    // Over as soon as the words are hidden, by whomever. That is how the test makes the next step
    // due while the popup is open.
    guide.Step([] { Guide::Say("Read me", Guide::Place::Whale); }, &Guide::IsRead);
    guide.Step([this] { Guide::PointAt(*m_control); }, [] { return false; });
    guide.Start([] { FAIL() << "it isn't over"; });
    ShowRestartPopup();
    UIManager::Instance().Hide("UITutorialDialogue");  // as when the connection goes: the next step is due
    // The next step must not lay its light over the popup, whose button is the player's way on.
    Play({"wait 1", "expect no UIHighlight", "expect UISystemMessagePopup/PositiveBtn on"});
    EXPECT_FALSE(UserData::PlayingGuide);
}

TEST_F(GuideTest, WordsThatOnlyCountOnLockNothing) {
    const auto say = [](const char* text, Guide::Until until) { Guide::Say(text, Guide::Place::Toast_Top, until); };
    // Hushed words lock the screen when they appear.
    say("1 of 10", Guide::Until::Hushed);
    EXPECT_TRUE(Screens().IsScreenLock());
    Play({"wait 1.6"});
    // Takes the place of the words before and must also lift the lock they have set, so that the
    // player can go on with what is counted.
    say("2 of 10", Guide::Until::CountsOn);
    EXPECT_FALSE(Screens().IsScreenLock());
    Play({"expect ToastText \"2 of 10\""});
    // Ordinary words after a count must lock again.
    say("Open the list", Guide::Until::Hushed);
    EXPECT_TRUE(Screens().IsScreenLock());
}

TEST_F(GuideTest, ItsWordsMakeWayForWhatItShows) {
    for (const auto place : {Guide::Place::Toast_Top, Guide::Place::Toast_Bottom})
        for (const float height : {-800.0f, 800.0f}) {
            // The control goes far down or far up, so the words have to move for at least one of
            // the two heights at each place.
            m_control->Need<Rect>().SetAnchoredPosition({0, height});
            Guide::PointAt(*m_control);
            Guide::Say("Here", place, Guide::Until::Hushed);
            Play({"wait 2", "expect Hand", "tap Control"});
            const glm::vec2 said =
                *Interface::PlaceOf(Ref(Screens().GetUI("UITutorialDialogue"))->Owner()->Need("ToastText"));
            // With the control at -800 the words must stand beyond half of the height, with it at
            // 800 they must not, whichever toast was asked for.
            EXPECT_EQ(said.y > Device::Size().y / 2, height < 0);
        }
}

TEST_F(GuideTest, AFingerFollowsItsHand) {
    const auto* finger = m_control->Add<Finger>();
    Guide guide("Followed");
    guide.TakeTurn();
    // One step for each thing the hand can follow: words to read, taps, and a press that is held.
    guide.Step([] { Guide::Say("Read me", Guide::Place::Whale); }, &Guide::IsRead);
    guide.Step([this] { Guide::PointAt(*m_control); }, [=] { return finger->m_taps == 2; });
    guide.Step([this] { Guide::PointAt(*m_control, Guide::Hand::Holds); }, [=] { return finger->m_held > 3; });
    guide.Start([] {
        Guide::Hush();
        Guide::EndWithPages("Tutorial_Guide2");
    });
    // The hand moves time on by itself, a thirtieth of a second at each frame.
    PlayHand hand([] { World::Frame(1 / 30.0); }, {}, {}, {},
                  {.wishes = {}, .gained = {}, .request = &RequestToPlayer});
    EXPECT_TRUE(hand.Do("follow").held);
    EXPECT_TRUE(Guide::IsRead());
    // Two taps are what the second step waits for, so this ends it and leaves the held press to
    // the next command.
    EXPECT_TRUE(hand.Do("follow twice").held);
    EXPECT_EQ(finger->m_taps, 2);
    EXPECT_TRUE(hand.Do("follow until UITutorialGuidePopup/Btn_Ok").held);
    // Deals with the open page, after which the guide is over.
    EXPECT_TRUE(hand.Do("follow 2").held);
    EXPECT_FALSE(UserData::PlayingGuide);
    // With no guide left, the hand gives up after 30 seconds and says so.
    EXPECT_EQ(hand.Do("follow").found, "none for 30 seconds");
}

// The light fades out around a thing, over what answers nothing meanwhile.
TEST_F(GuideTest, AllThatIsLitAnswers) {
    const auto* finger = m_control->Add<Finger>();
    Guide::PointAt(*m_control);
    // The control reaches 100 from its centre. A tap at 690 is 150 to the right of 540, past the
    // edge but still in the light, and counts.
    Play({"until Hand within 3", "tap 690 960", "wait 0.2"});
    EXPECT_EQ(finger->m_taps, 1);
    Play({"tap 540 1010", "wait 0.2"});
    EXPECT_EQ(finger->m_taps, 2);
    // 200 to the right of 540 is outside the light, so the count stays at 2.
    Play({"tap 740 960", "wait 0.2"});
    EXPECT_EQ(finger->m_taps, 2) << "in the dark";
    // Without a hand the thing is only shown: the same spot that answered above must not answer
    // now.
    Guide::PointAt(*m_control, Guide::Hand::None);
    Play({"wait 3", "tap 690 960", "wait 0.2"});
    EXPECT_EQ(finger->m_taps, 2) << "it is only shown";
}

TEST_F(GuideTest, PagesAreTurnedByButtonOrSwipe) {
    for (const char* page : {"Quests", "Skills"}) {
        auto* row = static_cast<DSGuide*>(RowTypeOf<DSGuide>().create());
        // Both rows share this index, which makes them two pages of one group.
        row->stringIndex = "Both";
        row->GuideID = page;
        TableDataManager::Instance().m_tableGuide.Add(row);
    }
    int closed = 0;
    UITutorialGuidePopup::Open("Both", [&] { ++closed; });
    // A drag of 20 across and 300 along is no swipe. 200 to the left turns to the last page, which
    // has Btn_Ok for Btn_Next; 200 to the right turns back, and once more on the first page
    // changes nothing.
    Play({"wait 1", "expect Btn_Next", "expect no Btn_Ok", "drag 540 1000 20 300 0.3", "expect Btn_Next",
          "drag 540 1000 -200 20 0.3", "expect Btn_Ok", "expect no Btn_Next", "drag 540 1000 200 0 0.3",
          "expect Btn_Next", "drag 540 1000 200 0 0.3", "tap Btn_Next", "wait 0.5", "expect Btn_Ok"});
    // Opened while the first group is still up. The back key ends only that one, so `closed` is 1
    // and the new page stays; its own button then adds 10 and makes 11.
    UITutorialGuidePopup::Open("Tutorial_Guide6", [&] { closed += 10; });
    Play({"back", "wait 0.5", "expect Btn_Ok", "expect no Dot1"});
    EXPECT_EQ(closed, 1);
    Play({"tap Btn_Ok", "wait 0.5", "expect no UITutorialGuidePopup"});
    EXPECT_EQ(closed, 11);
}
}  // namespace
