/*
 * Checks how screens are opened, redrawn, covered, answered and closed, and what taps, Enter and
 * the back key do meanwhile. Most tests show a screen through the UIManager, act as a player with
 * lines of a play or with raw touches, and collect the answers in a string or a counter. Much
 * depends on time: screens fade, buttons bounce before they answer, and quick second taps are
 * dropped, so the waits between the steps are part of what is tested. Where a real screen would
 * get in the way, a StandIn puts a small template in its place. The last tests check single
 * widgets on trees of their own.
 */
#include "core/changes.h"
#include "data/signed_in.h"
#include "economy/quest_requests.h"
#include "engine/input.h"
#include "engine/interface/canvas.h"
#include "engine/interface/rect.h"
#include "engine/interface/recycling_list.h"
#include "engine/picture/device.h"
#include "engine/resources.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "net/local_store.h"
#include "screen_test.h"
#include "stand_in.h"
#include "ui/button_event_listener.h"
#include "ui/counting.h"
#include "ui/double_scroll_rect.h"
#include "ui/loading_indicator.h"
#include "ui/outside_screen.h"
#include "ui/pressed_button_component.h"
#include "ui/price_tag.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_font.h"
#include "ui/ui_highlight.h"
#include "ui/ui_swipe_detector.h"
#include "ui/ui_touchable_screen.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {
// Notes when it is redrawn, and may do something then.
class RedrawSpy : public UIBase {
public:
    void OnRefresh() override {
        s_redrawn.push_back(UIName());
        // Runs after the name was noted, so a test can ask for more redraws in the middle of one.
        if (s_meanwhile) s_meanwhile();
    }
    // Static, because the screens are built from templates and the test holds no spy of its own.
    // Both values outlive a test, which therefore has to clear them.
    static inline std::vector<std::string> s_redrawn;
    static inline std::function<void()> s_meanwhile;
};
REGISTER_COMPONENT(RedrawSpy);

class OutsideSpy : public OutsideScreen {
public:
    // It isn't set back anywhere, so a second test that uses it would have to count from what it
    // finds.
    static inline int s_cancelled = 0;

protected:
    void OnCancel() override { ++s_cancelled; }
};
REGISTER_COMPONENT(OutsideSpy);
}  // namespace

// An argument that doesn't fit the screen isn't compiled.
template<class Screen, class Argument>
concept Opens = requires(UIManager& screens, Argument argument) { screens.ShowUI<Screen>(argument); };
static_assert(Opens<UISystemMessagePopup, UIMessagePopup::UIArgument>);
// The first is the argument of another screen, the second the bare base, which lacks what a
// question needs.
static_assert(!Opens<UIMessagePopup, UIHighlight::UIArgument> && !Opens<UIMessagePopup, UIBase::Argument>);
static_assert(!Opens<RedrawSpy, UIMessagePopup::UIArgument>, "it takes none");

TEST_F(ScreenTest, AnArgumentArrivesWhole) {
    // A type derived from the screen's own argument, to see that the added field isn't cut off on
    // the way.
    struct Signed : UIMessagePopup::UIArgument {
        std::string m_by;
    };
    const UIBase* popup = Screens().ShowUI<UIMessagePopup>(Signed{Question("One"), "Moby"});
    EXPECT_EQ(popup->GetArgument<Signed>()->m_by, "Moby");
    EXPECT_EQ(popup->GetArgument<MessageContent>()->m_titleText, "One");
    // Asking for a type that the argument doesn't have gives null and not a wrong cast.
    EXPECT_FALSE(popup->GetArgument<UIHighlight::UIArgument>());
}

TEST_F(ScreenTest, AScreenIsMadeOnceAndComesToTheFront) {
    UIBase* popup = Screens().ShowUI("UIMessagePopup", Question("One"));
    Screens().ShowUI("UIContentUnlock");
    Screens().ShowUI("UISystemNotification", std::make_shared<SystemNotificationArgument>());
    // The second call gives back the same object with a new question, and moves it behind its
    // siblings in the list of children, which puts it in front.
    EXPECT_EQ(Screens().ShowUI("UIMessagePopup", Question("Two")), popup);
    EXPECT_EQ(Screens().GetCanvasTransform(eCanvasType::Popup)->Children().back(), popup->Owner());
    EXPECT_TRUE(Screens().IsShowUI(eCanvasType::System));

    Screens().Clear<UIMessagePopup>();  // not while it is open
    EXPECT_EQ(Screens().GetUI("UIMessagePopup"), popup);
    EXPECT_TRUE(Screens().Hide("UIMessagePopup"));
    EXPECT_TRUE(Screens().IsShowUI("UIMessagePopup")) << "until it has faded out";
    Pass(0.1f);
    // The second call falls into the fade of the first. It must neither start the fade again nor
    // make the screen visible.
    Screens().Hide("UIMessagePopup");
    Pass(0.1f);
    EXPECT_FALSE(Screens().IsShowUI("UIMessagePopup")) << "hidden twice, it doesn't flash up again";
    EXPECT_FALSE(Screens().Hide("UIMessagePopup"));
    // Now that it is closed, Clear does take it away, and GetUI finds nothing.
    Screens().Clear<UIMessagePopup>();
    EXPECT_EQ(Screens().GetUI("UIMessagePopup"), nullptr);
}

TEST_F(ScreenTest, AScreenThatIsShownAgainWhileItClosesStays) {
    const auto toast = [](const char* text) { return std::make_shared<BasicNotificationArgument>(text); };
    Screens().ShowUI("UIBasicNotification", toast("One"));
    Pass(0.5f);
    Screens().Hide("UIBasicNotification");
    Pass(0.1f);
    // It is shown again 0.1 s into the fade, so the end of the old fade must not close the new
    // message.
    Screens().ShowUI("UIBasicNotification", toast("Two"));
    Play({"wait 1", "expect ToastMsg \"Two\""});
    Screens().Hide("UIBasicNotification");
    // Here no frame lies between hiding and showing, and no new argument comes. The message still
    // stays for its time and then leaves by itself.
    Screens().ShowUI("UIBasicNotification");
    Play({"wait 1", "expect UIBasicNotification", "until no UIBasicNotification within 3"});
}

TEST_F(ScreenTest, AScreenThatIsBuiltAfreshEachTimeComesBackWhileItCloses) {
    OpenSample("UISurpriseShop", "");
    Pass(1);
    Screens().Hide("UISurpriseShop");
    Pass(0.1f);
    // Hiding has begun but the old object may still be fading. The wait outlasts that, so a button
    // found afterwards belongs to a shop that has stayed.
    Screens().ShowUI("UISurpriseShop");
    Play({"wait 1", "expect UISurpriseShop/Btn_Close"});
}

// Where prices leave them and presents arrive, also while a sheet is open.
TEST_F(ScreenTest, AMessageLeavesTheCountersInSight) {
    const auto area = [](const char* name) {
        const SceneObject& object = *Scenes::Find(name);
        const Area own = object.Get<Rect>()->Local();
        return Area{own.min + glm::vec2(object.Position()), own.max + glm::vec2(object.Position())};
    };
    EnterIsland();
    for (const char* sheet : {"", "UIPopulationManager"}) {
        if (*sheet) OpenSample(sheet, "");
        Screens().ShowUI("UIBasicNotification", std::make_shared<BasicNotificationArgument>("Quest done!"));
        Pass(1);
        Interface::Refresh();
        // Common gives the part that both areas share; an empty one means that the message doesn't
        // cover the counters.
        EXPECT_TRUE(area("Btn_Skip").Common(area("Costs")).IsEmpty()) << sheet;
    }
}

TEST_F(ScreenTest, AScreenThatMakesRoomGoesOnUnseen) {
    UIBase* screen = Screens().ShowUI("UIMessagePopup", Question("One"));
    screen->SetSeen(false);
    int steps = 0;
    // The counter is a parameter and not a capture: the lambda is a temporary, and its captures
    // would be gone when the routine goes on, while a parameter lives in the routine's own frame.
    screen->StartRoutine([](int& count) -> Routine {
        for (;; ++count) co_await NextFrame{};
    }(steps));
    Pass(0.5f);  // by now it would have faded in
    EXPECT_GT(steps, 5);
    EXPECT_FALSE(Interface::ObjectAt(glm::vec2(Device::Size()) / 2.0f)) << "a finger reaches what lies behind it";
    Play({"expect no UIMessagePopup"});
    screen->SetSeen(true);
    Play({"expect UIMessagePopup"});

    // Closed meanwhile, it comes back like any other time.
    screen->SetSeen(false);
    Screens().Hide("UIMessagePopup");
    Pass(0.5f);
    // Being seen again isn't the same as being shown: a screen that was hidden in between stays
    // closed.
    screen->SetSeen(true);
    Play({"expect no UIMessagePopup"});
    screen->SetSeen(false);
    // Showing it anew also undoes the SetSeen(false) from the line before.
    Screens().ShowUI("UIMessagePopup", Question("Two"));
    Play({"wait 0.5", "expect UIMessagePopup"});
}

TEST_F(ScreenTest, AFadeThatFollowsAnotherLosesNoAction) {
    std::string ends;
    Screens().FadeOn(1, [&] { ends += "on "; });
    Pass(0.3f);
    // The second fade cuts off the first after 0.3 of its 1 s. The action of the first still runs,
    // and before that of the second.
    Screens().FadeOff(1, [&] { ends += "off "; });
    Play({"expect FadeScreen", "wait 1.1", "expect no FadeScreen"});
    EXPECT_EQ(ends, "on off ");
}

TEST_F(ScreenTest, InstantCopiesLiveUntilTheyAreHidden) {
    // The last argument asks for a copy of its own, so two calls give two objects.
    Ref<UIBase> one = Screens().ShowUI("UITouchableScreen", nullptr, true);
    Ref<UIBase> two = Screens().ShowUI("UITouchableScreen", nullptr, true);
    EXPECT_NE(one->UIName(), two->UIName());
    EXPECT_EQ(one->UIName(), "UITouchableScreen_" + std::to_string(one->Owner()->Id()));
    // The plain name belongs to the shared screen, which was not opened; the copies carry their id
    // in their names.
    EXPECT_FALSE(Screens().IsShowUI("UITouchableScreen"));
    one->Hide();
    // A hidden copy is destroyed at once, which empties the Ref, and the other copy isn't touched.
    EXPECT_FALSE(one);
    EXPECT_TRUE(two);
}

TEST_F(ScreenTest, WhatIsNoScreenOpensNothing) {
    const std::string nobody = "There is no screen \"UINobody\": ui_load_info.cpp has them all";
    Log::Capture log;
    EXPECT_EQ(Screens().ShowUI("UINobody"), nullptr);
    EXPECT_THAT(log.Warnings(), ElementsAre("There is no resource : "));
    Screens().Refresh<class UINobody>();
    // One error comes from ShowUI and one from Refresh: an unknown name is reported by both, and
    // neither breaks off the game.
    EXPECT_THAT(log.Errors(), ElementsAre(nobody, nobody));
    Screens().Refresh<class UIShop>();  // closed, or not built yet
    EXPECT_EQ(log.Errors().size(), 2u);
}

TEST_F(ScreenTest, AScreenIsRedrawnOnceHoweverOftenItChanges) {
    // Both screens become bare spies under their usual paths, so the names in the list show which
    // was redrawn and in what order.
    const StandIn skip("UI/Common/UICoroutineSkip", "Skip  RedrawSpy\n");
    const StandIn touch("UI/Common/UITouchableScreen", "Touch  RedrawSpy\n");
    std::vector<std::string>& redrawn = RedrawSpy::s_redrawn;
    redrawn.clear();
    const auto change = [] {
        for (int i = 0; i < 3; ++i) {
            Screens().Refresh<UITouchableScreen>();
            Screens().Refresh<UICoroutineSkip>();
        }
    };
    // Asks for redraws while both screens are closed; these must not be made up for when one
    // opens.
    change();
    Screens().ShowUI("UICoroutineSkip");
    Pass(0.1f);
    EXPECT_THAT(redrawn, IsEmpty()) << "it was closed";
    Screens().ShowUI("UITouchableScreen");
    change();
    EXPECT_THAT(redrawn, IsEmpty()) << "there may be more to come";
    Pass(0.1f);
    // Three requests for each have become one redraw each, in the order in which they were first
    // asked for. The exchange empties the list for the next step.
    EXPECT_THAT(std::exchange(redrawn, {}), ElementsAre("UITouchableScreen", "UICoroutineSkip"));

    // Who goes on at once with what a screen shows finds it up to date.
    change();
    // Getting a screen that is due redraws it at once, while the other one still waits for the
    // frame.
    Screens().GetUI("UICoroutineSkip");
    EXPECT_THAT(redrawn, ElementsAre("UICoroutineSkip"));
    // It was just redrawn, so it isn't due again; the frame brings only the other one.
    Screens().ShowUI("UICoroutineSkip");
    Pass(0.1f);
    EXPECT_THAT(std::exchange(redrawn, {}), ElementsAre("UICoroutineSkip", "UITouchableScreen"));

    // What has changed may be anything, and the clock alone brings some things.
    Changes::Note(Change::Mail);
    Pass(0.1f);
    EXPECT_EQ(std::exchange(redrawn, {}).size(), 2u);
    // Nothing was noted in this second, so this one redraw of each comes from the clock.
    Pass(1);
    EXPECT_EQ(std::exchange(redrawn, {}).size(), 2u);

    // One that never comes to rest holds up nobody.
    RedrawSpy::s_meanwhile = change;
    change();
    World::Frame(1 / 30.0);
    EXPECT_EQ(redrawn.size(), 2u);
    RedrawSpy::s_meanwhile = nullptr;
    Screens().Hide("UITouchableScreen");
    World::Frame(1 / 30.0);
    // The first two are from the frame above, the last one from the frame after, in which the
    // hidden screen was passed over.
    EXPECT_THAT(std::exchange(redrawn, {}), ElementsAre("UITouchableScreen", "UICoroutineSkip", "UICoroutineSkip"));
}

TEST_F(ScreenTest, TheBackKeyIsForTheFrontmostSheetAndPressesWhatLeadsBackThere) {
    // A toast lies over both, and a list is open on the first one.
    const StandIn toast("UI/Common/UISystemNotification", "Toast  Canvas order=330  RedrawSpy isSheet=off\n");
    // Both buttons listen to the back key. While the list's button is active it gets the key, and
    // after it has switched itself off the key falls to Btn_Close.
    const StandIn sheet("UI/Common/UICoroutineSkip", "Sheet  Rect at=fill  RedrawSpy\n"
                                                     "  Btn_List   button  Button back=on  active=off\n"
                                                     "  Btn_Close  button  Button back=on\n");
    const StandIn stays("UI/Common/UITouchableScreen", "Stays  RedrawSpy\n");
    std::string pressed;
    UIBase* below = Screens().ShowUI("UICoroutineSkip");
    below->AddClickListener("Btn_Close", "Close", [&] {
        pressed += "close ";
        below->Hide();
    });
    below->AddClickListener("Btn_List", "Close", [&] {
        pressed += "list ";
        below->GetButton("Btn_List")->Owner()->SetActive(false);
    });
    Pass(0.1f);
    // Switched on by hand, as if the player had opened a list on the sheet.
    below->GetButton("Btn_List")->Owner()->SetActive(true);
    Screens().ShowUI("UITouchableScreen");
    Screens().ShowUI("UISystemNotification");
    Play({"wait 0.5", "back", "wait 0.5", "expect UITouchableScreen", "expect no UISystemMessagePopup"});
    EXPECT_EQ(pressed, "") << "what lies in front has the key to itself, whatever it does with it";
    Screens().Hide("UITouchableScreen");
    Play({"back", "wait 0.5"});
    EXPECT_EQ(pressed, "list ");
    // The button that leads back can't be pressed now, so the key does nothing and doesn't ask
    // whether to leave either.
    below->GetButton("Btn_Close")->SetInteractable(false);
    Play({"back", "wait 0.5"});
    EXPECT_EQ(pressed, "list ");
    below->GetButton("Btn_Close")->SetInteractable(true);
    Play({"back", "wait 0.5", "expect no UICoroutineSkip", "expect UISystemNotification"});
    EXPECT_EQ(pressed, "list close ");
}

TEST_F(ScreenTest, TheSecondOfTwoQuickBackKeysMeansWhatLayThereAtTheFirst) {
    std::string answers;
    const auto ask = [&](const char* screen, std::string name, std::function<void()> then = {}) {
        // The action sits in the place of "No", which is what the back key answers. Name and
        // follow-up are copied, since they are needed long after this call has ended.
        Screens().ShowUI(screen, Question(name, {}, [&answers, name, then] {
                             answers += name + " ";
                             if (then) then();
                         }));
    };
    ask("UIMessagePopup", "below");
    ask("UISystemMessagePopup", "above");
    // No time lies between the two, so the second meets the dialog that is already closing and
    // must not reach the one below.
    Play({"wait 1", "back", "back"});
    EXPECT_EQ(answers, "above ") << "it still closes";
    // The first key here answers the lower dialog. The second comes 0.15 s later, when no question
    // is left, and must not bring up the one about leaving.
    Play({"wait 0.15", "back", "wait 0.15", "back", "wait 0.5", "expect no UISystemMessagePopup"});
    EXPECT_EQ(answers, "above below ") << "and then nobody is asked whether to leave";

    answers.clear();
    // The answer opens a dialog that wasn't there at the first key, so the second key 0.15 s later
    // must leave it alone.
    ask("UISystemMessagePopup", "above", [&] { ask("UIMessagePopup", "new"); });
    Play({"wait 1", "back", "wait 0.15", "back", "wait 1", "expect UIMessagePopup"});
    EXPECT_EQ(answers, "above ") << "one that comes in answer to the first hasn't been seen";

    answers.clear();
    // The dialog from the step before is still open, so this answer puts a new question into it
    // and opens none. The second key must not answer that either.
    ask("UISystemMessagePopup", "above", [&] { ask("UIMessagePopup", "newer"); });
    Play({"wait 1", "back", "wait 0.15", "back", "wait 1", "expect TitleText \"newer\""});
    EXPECT_EQ(answers, "above ") << "nor has another question of one that was open";
}

TEST_F(ScreenTest, AQuestionTakesOneLine) {
    int answers = 0;
    // No text is given for the buttons, so the usual ones appear.
    UIMessagePopup::Ask({.m_titleText = "Stay?", .m_negative = [&] { ++answers; }});
    Play({"wait 0.5", "expect TitleText \"Stay?\"", "expect PositiveBtn \"Yes\"", "tap NegativeBtn", "wait 1"});
    EXPECT_EQ(answers, 1);
    // Tell has nothing to refuse, so there is one button and its action runs on "OK".
    UISystemMessagePopup::Tell({.m_titleText = "Stay.", .m_positive = [&] { ++answers; }});
    Play({"until UISystemMessagePopup", "expect PositiveBtn \"OK\"", "expect no NegativeBtn", "tap PositiveBtn",
          "wait 1"});
    EXPECT_EQ(answers, 2);
}

TEST_F(ScreenTest, OneUnlockTurnsTheSwitchOff) {
    Screens().SetScreenLock();
    // The switch doesn't count how often it was turned on, so one unlock undoes both.
    Screens().SetScreenLock();
    Screens().SetScreenUnlock();
    EXPECT_FALSE(Screens().IsScreenLock());

    Screens().SetScreenLock(2);
    Pass(1);
    // The new end replaces the old one: set after 1 s for 1.5 s, the lock lasts until 2.5 s. It
    // still holds at 2.4 s, past the first end at 2 s, and is gone at 2.6 s.
    Screens().SetScreenLock(1.5f);
    Pass(1.4f);
    EXPECT_TRUE(Screens().IsScreenLock()) << "the first one's end doesn't count any more";
    Pass(0.2f);
    EXPECT_FALSE(Screens().IsScreenLock());
}

TEST_F(ScreenTest, TheBackKeyIsForTheTopmostScreenThatWantsIt) {
    std::string answers;
    Screens().ShowUI("UIMessagePopup", Question("Below", {}, [&] { answers += "below "; }));
    Screens().ShowUI("UISystemMessagePopup", Question("Above", {}, [&] { answers += "above "; }));
    Screens().SetScreenLock();
    // A locked screen takes the key from both dialogs, and it isn't kept for later.
    Play({"back"});
    EXPECT_EQ(answers, "");
    Screens().SetScreenUnlock();
    // The half second lets the upper dialog close, so the second key is a new one for the dialog
    // below.
    Play({"back", "wait 0.5", "back", "wait 0.5"});
    EXPECT_EQ(answers, "above below ");

    // Nobody wants it: does the player want to leave?
    Play({"back", "until UISystemMessagePopup", "expect TitleText \"Leave the whale?\"", "tap NegativeBtn",
          "until no UISystemMessagePopup"});
    // While a guide says something, the question comes over everything.
    Screens().ShowUI("UIMessagePopup", Question("Below", {}, [&] { answers = "below"; }));
    // Says that a guide is running, which changes where the back key goes: it brings the question
    // about leaving though a dialog is open below.
    UserData::PlayingGuide = true;
    OpenSample("UITutorialDialogue", "");
    Play({"wait 2", "back", "until UISystemMessagePopup", "expect UIMessagePopup", "wait 0.5", "back",
          "until no UISystemMessagePopup", "expect UITutorialDialogue"});
    Screens().Hide("UITutorialDialogue");
    // A page that explains something has a button for it.
    OpenSample("UITutorialGuidePopup", "");
    // The page takes the key for itself and closes, and the dialog below stays unanswered.
    Play({"wait 2", "back", "until no UITutorialGuidePopup within 1", "expect UIMessagePopup",
          "expect no UISystemMessagePopup"});
    // One that waits for the player hides nothing from the key.
    Play({"wait 0.5", "back", "until no UIMessagePopup", "expect no UISystemMessagePopup"});
    // The flag is static and would outlive this test, so it is put back by hand.
    UserData::PlayingGuide = false;
}

TEST_F(ScreenTest, WhatLiesOverTheGameIsTappedThroughEveryLock) {
    const StandIn sheet("UI/Common/UITouchableScreen", "Sheet  outside  OutsideSpy\n  Btn_Pay  button at=center\n");
    // Built directly and not through the UIManager, which therefore doesn't close it; the test
    // destroys it at the end.
    const Ref<SceneObject> shown = CreateFrom("UI/Common/UITouchableScreen");
    Screens().SetScreenLock();
    Screens().ShowProgress("A moment");
    // Both the lock and the progress are on, and the tap and the key have to get through all the
    // same.
    Play({"tap Btn_Pay", "back"});
    Screens().SetScreenUnlock();
    // The second key reaches it again, which makes two cancels, and no question about leaving
    // comes up behind it.
    Play({"back", "wait 0.5", "expect no UISystemMessagePopup"});
    EXPECT_EQ(OutsideSpy::s_cancelled, 2);
    shown->DestroyNow();
}

// A change of the scene may have locked the screen meanwhile, and waits for the answer.
TEST_F(ScreenTest, WhetherToLeaveIsAnsweredThroughALock) {
    Screens().AskToQuit();
    // The lock comes after the question, which for other dialogs would make the answer impossible.
    Screens().SetScreenLock();
    Play({"wait 0.5", "tap NegativeBtn", "until no UISystemMessagePopup within 1"});
    EXPECT_TRUE(Screens().IsScreenLock());
}

TEST_F(ScreenTest, TheSecondTapOfAQuickDoubleTapIsSwallowed) {
    int taps = 0;
    auto* popup = Screens().ShowUI<UIMessagePopup>(Question("Tap"));
    Pass(1);
    // The dialog's own action would close it at the first tap. With it gone, the same button can
    // be tapped again and again.
    popup->RemoveClickListener("PositiveBtn");
    popup->AddClickListener("PositiveBtn", "Count", [&] { ++taps; });
    popup->AddClickListener("PositiveBtn", "Count", [&] { taps += 100; });  // the same name: not added
    Play({"tap PositiveBtn"});
    EXPECT_EQ(taps, 0) << "the button bounces first";
    Pass(0.25f);
    EXPECT_EQ(taps, 1);
    // It comes too soon after one that counted, so nothing is added even after the bounce.
    Play({"tap PositiveBtn"});  // 0.3 s after the first
    Pass(0.25f);
    EXPECT_EQ(taps, 1);
    // It follows the second as closely as that followed the first. It counts, so a tap that was
    // swallowed doesn't start the waiting time over.
    Play({"tap PositiveBtn"});  // a third one counts again
    Pass(0.25f);
    EXPECT_EQ(taps, 2);
    Pass(1);
    const glm::vec2 place = *Interface::PlaceOf(*popup->GetButton("PositiveBtn")->Owner());
    // Both fingers go down before either is lifted, and no frame lies between, so the button gets
    // two taps at once and may count one.
    for (const auto phase : {Input::Touch::Phase::Began, Input::Touch::Phase::Ended})
        for (const int finger : {1, 2}) Input::FeedTouch(finger, phase, place);
    Pass(0.5f);
    EXPECT_EQ(taps, 3) << "two fingers at once";
    popup->GetButton("PositiveBtn")->SetInteractable(false);
    Play({"wait 1", "tap 700 900", "wait 1"});
    EXPECT_EQ(taps, 3);
}

TEST_F(ScreenTest, ADialogThatIsAskedAgainShowsTheNewQuestion) {
    std::string answers;
    // This question is replaced before it is answered, so "one" must not turn up in the answers.
    Screens().ShowUI("UIMessagePopup", Question("One", [&] { answers += "one "; }));
    Pass(0.5f);
    Screens().ShowUI("UIMessagePopup", Question("Two", [&] {
                         answers += "two ";
                         // Asked from within the answer, while the dialog is about to close. That
                         // closing must not take the third question away with it.
                         Screens().ShowUI("UIMessagePopup", Question("Three", [&] { answers += "three "; }));
                     }));
    // The answer closes the dialog and asks the next question in the same moment.
    Play({"expect TitleText \"Two\"", "tap PositiveBtn", "wait 1", "expect TitleText \"Three\"", "tap PositiveBtn",
          "wait 1", "expect no UIMessagePopup"});
    EXPECT_EQ(answers, "two three ");
}

TEST_F(ScreenTest, ATapOnAnOldQuestionDoesNotAnswerTheNext) {
    std::string answers;
    const auto ask = [&](const char* title) {
        Screens().ShowUI("UIMessagePopup", Question(title, [&answers, title] { answers += title; }));
    };
    ask("One");
    Play({"wait 1", "tap PositiveBtn"});  // and while the button bounces
    // The tap was meant for the first question, but its action waits for the bounce. By then the
    // second question stands there, and neither action may run.
    ask("Two");
    Play({"wait 1", "expect TitleText \"Two\""});

    const glm::vec2 yes = *Interface::PlaceOf(*Scenes::Find("PositiveBtn"));
    // The finger goes down on the second question and is lifted on the third, so the touch belongs
    // to neither.
    Input::FeedTouch(1, Input::Touch::Phase::Began, yes);
    Pass(0.1f);
    ask("Three");  // under the finger
    Input::FeedTouch(1, Input::Touch::Phase::Ended, yes);
    Play({"wait 1", "expect TitleText \"Three\""});
    EXPECT_EQ(answers, "");
    Play({"tap PositiveBtn", "wait 1"});
    EXPECT_EQ(answers, "Three");
}

TEST_F(ScreenTest, TheSecondOfTwoTapsDoesNotAnswerWhatTheFirstHasOpened) {
    // Opens something on a touch of the world: it looks at the raw touches in each frame and
    // reacts as soon as one ends, without the bounce of a button.
    class Thing : public Component {
    public:
        std::function<void()> onTap;
        void OnFrame() override {
            // The action is taken out before it runs, so the second tap can't open the dialog
            // again.
            if (!Input::Touches().empty() && Input::Touches()[0].IsOver() && onTap) std::exchange(onTap, {})();
        }
    };
    int answers = 0;
    const auto ask = [&] { Screens().ShowUI<UIMessagePopup>(Question("Buy it?", [&] { ++answers; })); };
    ask();
    Pass(1);
    // The dialog is opened once beforehand, just to learn where its button will be, and then
    // refused.
    const glm::vec2 place = *Interface::PlaceOf(*Scenes::Find("PositiveBtn"));
    Play({"tap NegativeBtn", "wait 1", "expect no UIMessagePopup"});
    SceneObject::Create("thing")->Add<Thing>()->onTap = ask;
    // The first tap opens the dialog and the second, 0.2 s later, lands on its "Yes". The player
    // can't have read it by then, so it must not count.
    for (int tap = 0; tap < 2; ++tap) {
        Input::FeedTouch(1, Input::Touch::Phase::Began, place);
        Input::FeedTouch(1, Input::Touch::Phase::Ended, place);
        Pass(0.2f);
    }
    Play({"wait 1", "expect UIMessagePopup"});
    EXPECT_EQ(answers, 0);
}

TEST_F(ScreenTest, AClosingDialogTakesNoSecondAnswer) {
    int answers = 0;
    Screens().ShowUI("UIMessagePopup", Question("Once", [&] { ++answers; }, [&] { ++answers; }));
    Pass(0.5f);
    // Both keys come within the time in which the dialog fades, and "No" counts just once.
    Play({"back", "back", "wait 1"});
    EXPECT_EQ(answers, 1);
}

TEST_F(ScreenTest, WhoeverLeavesAScreenHasLeftWhatTheyHaveJustOpenedOverIt) {
    for (const auto& [screen, opens] : {std::pair("UIOption", "Btn_Leave"), {"UINestRewardPopup", "Btn_Probability"}}) {
        SCOPED_TRACE(screen);
        OpenSample(screen, "");
        Pass(1);
        // The results aren't looked at, since it may be right that one of the taps doesn't get
        // through. What matters is that nothing is left open afterwards.
        m_hand.Do(fmt::format("tap {}/{}", screen, opens));
        m_hand.Do(fmt::format("tap {}/Btn_Close", screen));
        Pass(1);
        EXPECT_FALSE(Screens().HasPopup());
    }
    // Two thumbs, which a slow machine answers in the same frame; and a button that answers at once, before the way
    // back.
    const auto tapBoth = [](const char* screen, const char* first, const char* second) {
        OpenSample(screen, "");
        Pass(1.5f);
        int finger = 0;
        // No frame runs within this loop, so both taps are handled together.
        for (const char* button : {first, second}) {
            const glm::vec2 place = *Interface::PlaceOf(*Screens().GetUI(screen)->Owner()->Find(button));
            Input::FeedTouch(++finger, Input::Touch::Phase::Began, place);
            Input::FeedTouch(finger, Input::Touch::Phase::Ended, place);
        }
        // Steps of a tenth of a second stand for a slow machine.
        for (int i = 0; i < 20; ++i) World::Frame(0.1);
        EXPECT_FALSE(Screens().HasPopup()) << screen;
    };
    // Here the button that opens something comes first and the way back second; the next line has
    // them the other way round.
    tapBoth("UIOption", "Btn_Leave", "Btn_Close");
    tapBoth("UIShop", "Btn_Close", "Package");
    for (const auto& [screen, button] : {std::pair("UIOption", "Btn_Close"), {"UIMessagePopup", "NegativeBtn"}}) {
        SCOPED_TRACE(screen);
        OpenSample(screen, "");
        Pass(1);
        m_hand.Do(fmt::format("tap {}/{}", screen, button));
        Pass(0.05f);
        // Nobody tapped for this one: it opens 0.05 s after the tap that closes the screen, and
        // must not be closed along with it.
        OpenSample("UIRewardItemPopup", "");
        Pass(2);
        EXPECT_FALSE(Screens().IsShowUI(screen));
        EXPECT_TRUE(Screens().IsShowUI("UIRewardItemPopup")) << "it has come by itself";
    }
}

TEST_F(ScreenTest, WhileAButtonBouncesTheBackKeyWaitsAndItsScreenCanGo) {
    std::string answers;
    const auto ask = [&] {
        Screens().ShowUI("UIMessagePopup", Question("Yes?", [&] { answers += "yes "; }, [&] { answers += "no "; }));
        Pass(0.5f);
    };
    ask();
    // "Yes" is still bouncing when the key comes. The key must not answer "No" in its place, nor
    // after it.
    Play({"tap PositiveBtn", "back", "wait 1"});
    EXPECT_EQ(answers, "yes ");
    ask();
    Play({"tap PositiveBtn"});
    // The screen goes before the bounce is over, so the tap is lost and "yes" isn't added a second
    // time.
    Screens().Hide("UIMessagePopup");  // something else has taken over
    Pass(1);
    EXPECT_EQ(answers, "yes ");
}

TEST_F(ScreenTest, WhatLocksTheScreenAloneAnswersTheFingers) {
    UIBase* screen = Screens().ShowUI("UIMessagePopup", Question("Level up?"));
    bool isLeft = false;
    screen->SetClickListener("NegativeBtn", [&] { isLeft = true; });
    Pass(0.6f);
    // The plus signs turn both lambdas into plain function pointers, so that they have one type
    // and fit into one list.
    for (const auto lock : {+[] { Screens().SetScreenLock(); }, +[] { Screens().ShowProgress(); }}) {
        screen->SetClickListener("PositiveBtn", lock);
        // The second tap falls into the bounce of the first button, before the lock is on. It must
        // not count either, or the player would leave while the request runs.
        Play({"tap PositiveBtn", "tap NegativeBtn"});
        Pass(1);
        EXPECT_TRUE(Screens().IsScreenLock() || Screens().IsShowProgress());
        EXPECT_FALSE(isLeft);
        // Ends whichever of the two was started, so the next round begins free.
        Screens().StopWaiting();
    }
}

TEST_F(ScreenTest, EnterPressesTheGoldenButtonInFront) {
    std::string answers;
    const auto notes = [&](const char* answer) { return [&answers, answer] { answers += answer; }; };
    Screens().ShowUI("UIMessagePopup", Question("A blue whale?", notes("blue ")));
    UISystemMessagePopup::Ask({.m_titleText = "Leave it?", .m_positive = notes("left ")});
    Pass(0.6f);
    // The system dialog lies in front and gets the key first; the next press goes to the one
    // below.
    PressEnter();
    EXPECT_EQ(answers, "left ");
    PressEnter();
    EXPECT_EQ(answers, "left blue ");
    PressEnter();
    EXPECT_EQ(answers, "left blue ") << "nothing is open";

    UIBase* screen = Screens().ShowUI("UIMessagePopup", Question("Which one?", notes("this ")));
    // Now neither button waits, so both are golden and Enter has no clear choice.
    screen->GetButton("NegativeBtn")->SetWaits(false);
    Pass(0.6f);
    PressEnter();
    EXPECT_EQ(answers, "left blue ") << "either may be meant";
    screen->GetButton("NegativeBtn")->SetWaits(true);
    // One golden button is left again, but its tag shows real money, so Enter leaves it alone.
    screen->GetButton("PositiveBtn")->Need<PriceTag>().SetMoney("3 €");
    PressEnter();
    EXPECT_EQ(answers, "left blue ") << "nobody pays by a slip of the hand";
}

TEST_F(ScreenTest, AScreenThatClosesAnswersNoFinger) {
    UIBase* screen = Screens().ShowUI("UIMessagePopup", Question("Save it?"));
    bool isSaved = false;
    screen->SetClickListener("PositiveBtn", [&] { isSaved = true; });
    Pass(0.6f);
    // The dialog is still fading when the tap comes, so its button can be seen but must not
    // answer.
    Screens().Hide("UIMessagePopup");
    Play({"tap PositiveBtn", "wait 1"});
    EXPECT_FALSE(isSaved);
}

TEST_F(ScreenTest, ADialogAsksForWhatItsAnswerCosts) {
    OpenSample("UITouchableScreen", "");  // tables and an empty inventory
    Screens().Hide("UITouchableScreen");
    Screens().SetScreenUnlock();
    // Reaching this action at all is a failure, since the player owns nothing in this test.
    UIMessagePopup::UIArgument question = Question("Buy?", [] { FAIL() << "paid with nothing"; });
    question.m_requiredItemID = 2;
    Screens().ShowUI("UIMessagePopup", question);  // no amount: nothing to pay
    Play({"wait 0.5", "expect Required", "expect PositiveBtn on"});
    // The inventory holds none of the item, so the price is shown, shortened to "12.3A", and the
    // button is off.
    question.m_requiredItemValue = 12'300;
    Screens().ShowUI("UIMessagePopup", question);
    Play({"expect RequiredText \"12.3A\"", "expect PositiveBtn off"});
    bool sentToShop = false;
    // With a way to go when the item is lacking, the button can be pressed again and leads there,
    // not to the purchase.
    question.m_notenough = [&] { sentToShop = true; };
    Screens().ShowUI("UIMessagePopup", question);
    Play({"tap PositiveBtn", "wait 1"});
    EXPECT_TRUE(sentToShop);
}

TEST_F(ScreenTest, TheNewestMessageThatIsDueComesFirst) {
    auto& queue = GameNotificationManager::Instance();
    queue.Clear();
    auto& clock = ServerSyncTime::Instance();
    // A fixed time, from which the message below is counted 60 s ahead.
    clock.Set(DateTime::FromDate(2026, 5, 1));
    int seen = 0;
    for (const char* text : {"first", "second", "third"}) {
        queue.AddLast(std::make_unique<BasicNotificationArgument>(text));
    }
    const auto late = std::make_shared<BasicNotificationArgument>("late");
    late->m_ticks = clock.GetSyncTime().AddSeconds(60).Ticks();
    late->m_resultCallback = [&] { ++seen; };
    queue.AddLast(late);
    // The last one added comes first, then the two before it. The late one isn't shown in the 20 s
    // after them, although it waits in the same queue, because its time hasn't come.
    Play({"wait 0.1", "expect ToastMsg \"third\"", "wait 0.5", "tap Btn_Skip", "until ToastMsg \"second\" within 1",
          "until ToastMsg \"first\" within 5", "until no UIBasicNotification within 5", "wait 20",
          "expect no UIBasicNotification", "until ToastMsg \"late\" within 60", "until no UIBasicNotification"});
    EXPECT_EQ(seen, 1);

    for (const int times : {2, 3}) {  // the second back key meets a message that is closing
        // The time of the late message has passed by now, so it is shown as soon as it is added.
        // Its callback must run once each round, though two keys come.
        queue.AddLast(late);
        Play({"until UIBasicNotification", "wait 0.5", "back", "back", "until no UIBasicNotification"});
        EXPECT_EQ(seen, times);
    }

    queue.AddLast(std::make_unique<BasicNotificationArgument>("held back"));
    // Holds back one kind for as long as it isn't resumed; the other kind, added after it, gets
    // past.
    queue.Pause(NotificationType::Basic, std::numeric_limits<float>::max());
    queue.AddLast(std::make_unique<DimmedNotificationArgument>("not held back"));
    Play({"until UIDimmedNotification within 1", "wait 6", "expect no UIBasicNotification"});
    queue.Resume(NotificationType::Basic);
    // This pause is for the whole queue and ends by itself after 2 s: nothing is shown at 1.8 s,
    // and the message comes within the next second.
    queue.Pause(2);
    Play({"wait 1.8", "expect no UIBasicNotification", "until ToastMsg \"held back\" within 1"});
}

TEST_F(ScreenTest, AnAnswerToATapDoesNotWaitBehindAnother) {
    ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1));
    GameNotificationManager::Instance().Clear();
    GameNotificationManager::Toast("It is locked.");
    Pass(0.5f);
    // The same words as those on the screen, three times over. They must not line up, or the next
    // message would have to wait for them.
    for (int i = 0; i < 3; ++i) GameNotificationManager::Toast("It is locked.");
    Play({"wait 2.6", "expect ToastMsg \"It is locked.\""});
    GameNotificationManager::Toast("It is too dear.");
    // The new text replaces the old one within half a second. Nothing comes after it, so the
    // repeated ones were not kept.
    Play({"until ToastMsg \"It is too dear.\" within 0.5", "until no UIBasicNotification within 4", "wait 1",
          "expect no UIBasicNotification"});
}

// It has gone below the finger before that is lifted, or while its button bounces.
TEST_F(ScreenTest, AMessageLeadsThereAlsoAtItsLastMoment) {
    ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1));
    for (const char* touch : {"tap Btn_Shortcut", "hold Btn_Shortcut 0.3"}) {
        bool isThere = false;
        GameNotificationManager::Toast("Over there!", [&] { isThere = true; });
        Play({"until Btn_Shortcut within 1"});
        // Lets the message stand until 3.2 s after it appeared, so that the touch below falls into
        // its last moment. A touch at a fixed delay from the call would miss that, since the
        // message may appear later.
        const auto* toast = Screens().GetUI("UIBasicNotification");
        while (toast->ShownSince() + 3.2 > Time::Running()) Pass(0.03f);
        Play({touch, "until no UIBasicNotification within 1"});
        EXPECT_TRUE(isThere) << touch;
    }
}

TEST_F(ScreenTest, ASlowServerIsSeenToBeWaitedFor) {
    EnterIsland();
    // A request in the background alone shows no sign of waiting, however long it takes.
    WebRequestAPI::RefreshQuest();
    Play({"wait 2", "expect no LockScreen/Waiting"});
    // Now the player is kept waiting, too. The sign still takes between half a second and one
    // second to appear, so quick answers don't make it flicker.
    Screens().SetScreenLock();
    Play({"wait 0.5", "expect no LockScreen/Waiting", "wait 0.5", "expect LockScreen/Waiting"});
    Screens().SetScreenUnlock();
    Play({"wait 0.1", "expect no LockScreen/Waiting"});
}

TEST_F(ScreenTest, AQuickAnswerComesWithoutAFlash) {
    Screens().ShowUI("UIMessagePopup", Question("Here"));
    Pass(0.5f);
    Screens().ShowProgress();
    Play({"wait 0.3", "expect no Progress/Panel"});
    // Touches are kept off from the start, even while the panel can't be seen yet.
    EXPECT_FALSE(Interface::IsReachable(Scenes::Find("PositiveBtn")));
    Play({"wait 0.4", "expect Progress \"Processing Now\""});
    Screens().HideProgress();
    // Starting again begins the delay anew, so the panel isn't there at once although it was a
    // moment ago.
    Screens().ShowProgress();
    Play({"wait 0.1", "expect no Progress/Panel"});
}

TEST_F(ScreenTest, ASkipEndsTheSceneOnce) {
    auto* host = SceneObject::Create("Scene")->Add<UIComponent>();
    int ends = 0;
    // Runs far longer than the test, so if it has ended below, the skip has stopped it.
    const RoutineHandle scene = host->StartRoutine([]() -> Routine { co_await Seconds{100}; });
    Screens().ShowUI<UICoroutineSkip>({.m_coroutine = scene, .m_finished = [&] { ++ends; }});
    // The button and the back key both skip, in quick succession, and the end may be reported just
    // once.
    Play({"tap Btn_Skip", "wait 0.1", "back", "wait 0.5"});
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(scene.IsRunning());
}

TEST_F(ScreenTest, AFilmThatIsSkippedBeforeItBeginsWaitsForTheAnswer) {
    // Called before a single frame has run, so the question stands there before the film has
    // begun.
    Screens().ShowUI("UIOpening")->AndroidFunc_GoBack();
    // The film has to stay for the 15 s of the question, and after "No" it still plays for more
    // than 5 s before it ends by itself.
    Play({"wait 15", "expect UIOpening", "tap NegativeBtn", "wait 5", "expect UIOpening", "until no UIOpening"});
}

TEST_F(ScreenTest, TheCoverOfTheTitleKeepsTheOtherOneAway) {
    auto& covers = LoadingIndicator::Instance();
    RoutineHandle title = covers.StartRoutine(covers.ShowTitleSceneLoadIndicator(true));
    // Covering takes between 0.3 and 0.5 s.
    Pass(0.3f);
    EXPECT_TRUE(title.IsRunning());
    Pass(0.2f);
    EXPECT_FALSE(title.IsRunning());
    // While the title's cover is up, the routine of the other one ends at once and lays nothing
    // over it.
    EXPECT_FALSE(covers.StartRoutine(covers.ShowSceneLoadIndicator(true, glm::vec4(1))).IsRunning());
    covers.OnProgress(0.5f);
    Play({"wait 0.2", "expect Gauge fill 0.5"});
    // Uncovering takes longer than covering: it still runs after 0.8 s and is over after 1 s.
    title = covers.StartRoutine(covers.ShowTitleSceneLoadIndicator(false));
    Pass(0.8f);
    EXPECT_TRUE(title.IsRunning()) << "the white behind it goes last";
    Pass(0.2f);
    Play({"expect no TitleLoading"});
}

TEST_F(ScreenTest, AShopThatCantSellStaysClosed) {
    LocalStore::Do(std::vector<std::string>{"closed"});
    ServerSyncTime::Instance().Set(DateTime::FromDate(2026, 5, 1));
    // This action is for a store that can be reached, so it must not run here.
    Screens().StartRoutine(Screens().InitIAP([] { FAIL(); }));
    EXPECT_TRUE(Screens().IsShowProgress());
    Play({"wait 0.5", "expect no Progress", "until ToastMsg ~ \"The store can't be reached\" within 1"});
    bool isOpen = false;
    // Unlike InitIAP above, this one goes on without prices, so that the shop can open.
    Screens().StartRoutine(Screens().GetPrices([&] { isOpen = true; }));
    Play({"wait 0.5", "expect no Progress"});
    EXPECT_TRUE(isOpen) << "what also has something free";
}

TEST_F(ScreenTest, FadedScreensTakeNoTouches) {
    Screens().ShowUI("UIMessagePopup", Question("Here"));
    Pass(0.5f);
    // Half a second is twice the time of the fade, so both checks look at its end and not at a
    // state in between.
    Screens().DeActivateUI(0.25f);
    Pass(0.5f);
    EXPECT_FALSE(Interface::IsReachable(Scenes::Find("PositiveBtn")));
    Screens().ActivateUI(0.25f);
    Pass(0.5f);
    EXPECT_TRUE(Interface::IsReachable(Scenes::Find("PositiveBtn")));
}

TEST_F(ScreenTest, AHeldButtonRepeatsAndStillTakesTheTap) {
    const auto tree = Template::Parse("Stage  Canvas\n"
                                      "  Btn_Level  button  PressedButtonComponent\n",
                                      "stage");
    SceneObject* button = tree->Build()->Find("Btn_Level");
    int steps = 0;
    button->Get<PressedButtonComponent>()->SetPressedCallback([&] { ++steps; });
    int taps = 0;
    // A second listener on the same button, to see that repeating while held doesn't use up the
    // tap.
    auto* listener = button->Add<ButtonEventListener>();
    listener->AddAction({"Count", listener, [&] { ++taps; }});
    // Just over a second of holding gives four steps, and lifting the finger gives the one tap.
    Play({"hold Btn_Level 1.05", "wait 0.5"});
    EXPECT_EQ(steps, 4);
    EXPECT_EQ(taps, 1);
}

TEST_F(ScreenTest, ASwipeIsReportedOnceAndOnlyAlongItsDirection) {
    const auto tree = Template::Parse("Stage  Canvas\n"
                                      "  Pages  cover  UISwipeDetector dectector=Horizontal\n",
                                      "stage");
    std::vector<int> swipes;
    tree->Build()->Find("Pages")->Get<UISwipeDetector>()->SetCallback([&](int way) { swipes.push_back(way); });
    // A drag to the left reports 1, one to the right -1. The third goes mainly up or down and
    // isn't reported, though it is just as long.
    Play({"drag Pages -300 20", "drag Pages 300 20", "drag Pages 20 300"});
    EXPECT_THAT(swipes, ElementsAre(1, -1));
}

TEST_F(ScreenTest, ADragAcrossAScrollViewScrollsItsPartner) {
    const auto tree =
        Template::Parse("Stage  Canvas\n"
                        "  Shelf  Rect size=600,600  ScrollView content=Rows\n"
                        "    Rows  Rect size=600,2000\n"
                        "  Row  Rect size=600,300  Image touch=on\n"
                        "  + DoubleScrollRect horizontal=on vertical=off content=Jars verticalScroll=Shelf"
                        " minDistanceForSwipe=60\n"
                        "    Jars  Rect size=2000,300\n",
                        "stage");
    SceneObject* stage = tree->Build();
    const auto* shelf = stage->Find("Shelf")->Get<ScrollView>();
    auto* row = stage->Find("Row")->Get<DoubleScrollRect>();
    const auto play = [&](const char* drag) {
        // Both positions are read before the drag, so the pair tells which view has moved: first
        // the shelf, then the row.
        const glm::vec2 before[] = {shelf->NormalizedPosition(), row->NormalizedPosition()};
        Play({drag});
        return std::pair(shelf->NormalizedPosition() != before[0], row->NormalizedPosition() != before[1]);
    };
    // 50 is below the row's minDistanceForSwipe of 60, so neither moves.
    EXPECT_EQ(play("drag Row -50 0"), std::pair(false, false)) << "too short to tell";
    // The row takes the drag along its own direction and hands the one across it to the shelf.
    EXPECT_EQ(play("drag Row -200 20"), std::pair(false, true));
    EXPECT_EQ(play("drag Row 20 200"), std::pair(true, false));
}

TEST_F(ScreenTest, ANumberCountsUpAndFallsAtOnce) {
    auto* label = SceneObject::Create("Shells")->Add<Label>();
    int changes = 0, ends = 0;
    // The first action is for the end of the count, the second for each change of the number.
    GameUtil::UpdateCost(label, 1000, 4000, [&] { ++ends; }, [&] { ++changes; });
    Pass(0.5f);
    EXPECT_GT(changes, 10);
    EXPECT_THAT(label->Text(), testing::MatchesRegex("[23],[0-9]{3}"));
    // A lower number is set at once. It also stops the count that is still running, or that would
    // write its own numbers over the 20.
    GameUtil::UpdateCost(label, 4000, 20);
    EXPECT_EQ(label->Text(), "20");
    Pass(1);
    EXPECT_EQ(label->Text(), "20");
    EXPECT_EQ(ends, 0) << "another count has taken its place";
    GameUtil::UpdateCost(nullptr, 4000, 20);  // a damaged screen lacks it, and the game goes on
}

TEST_F(ScreenTest, AWidgetsControlsAreItsOwn) {
    const auto tree = Template::Parse("Shelf  UIComponent\n"
                                      "  Btn_Buy  button text=Buy\n"
                                      "  Row  UIComponent  Button\n"
                                      "    PriceText  text text=5\n"
                                      "  Gold  currency text=1\n",
                                      "shelf");
    auto* shelf = tree->Build()->Get<UIComponent>();
    // The label inside a button is reached through the button's name with "Text" added.
    shelf->SetText("Btn_BuyText", "Sell");
    EXPECT_EQ(shelf->GetButton("Btn_Buy")->GetInChildren<Label>()->Text(), "Sell");
    // The row is a widget of its own and a button of the shelf at the same time; what lies inside
    // it belongs to the row alone.
    EXPECT_NE(shelf->GetButton("Row"), nullptr);
    EXPECT_NE(shelf->GetImage("GoldIcon"), nullptr);
    Log::Capture log;
    shelf->SetText("PriceText", "6");  // the row's
    EXPECT_THAT(log.Warnings(), ElementsAre("there is no Label named \"PriceText\""));
}

TEST_F(ScreenTest, NoneOfSeveralControlsIsTakenWithoutAWord) {
    const auto tree = Template::Parse("Sheet  UIComponent\n"
                                      "  Dimmed  Rect  Image  Button\n"
                                      "  Btn_Buy  button text=Buy\n"
                                      "  Btn_Sell  button text=Sell\n"
                                      "  List\n"
                                      "    Bar  Rect  Image\n"
                                      "    Dimmed  Rect  Image  RoundedRectangle\n"
                                      "  Bar  Rect  Image\n",
                                      "sheet");
    SceneObject& object = *tree->Build();
    auto* sheet = object.Get<UIComponent>();
    Log::Capture log;
    // Two objects have this name, but the one with a Button doesn't compete for it. The one in the
    // list is taken, and no error is logged.
    sheet->SetActive("Dimmed", false);  // the button is asked for as such
    EXPECT_FALSE(object.Need("List/Dimmed").IsActiveSelf());
    EXPECT_THAT(log.Errors(), testing::IsEmpty());
    // Here nothing tells the two apart, so the last one is taken and an error says so; the same
    // goes for the two labels in the next line.
    sheet->SetActive("Bar", false);
    sheet->SetText("Text", "Give");
    EXPECT_THAT(log.Errors(), ElementsAre("several Images are named \"Bar\": the last one was taken",
                                          "several Labels are named \"Text\": the last one was taken"));
}

TEST_F(ScreenTest, ARowThatIsUsedAgainDoesWhatItShows) {
    const auto tree = Template::Parse("Stage  Canvas\n"
                                      "  List  list  at=fill\n"
                                      "    Items\n"
                                      "      Row  card  UIComponent\n"
                                      "        Btn_Buy  button\n",
                                      "stage");
    auto* list = tree->Build()->GetInChildren<RecyclingList>();
    std::vector<int> bought;
    int first = 1;
    // The list has one row, and this action fills it again at each redraw.
    list->Begin(1, [&](int) {
        auto* row = list->NewItem<UIComponent>("Row");
        row->Owner()->SetName("Offer");
        // The item is captured by value, so the button buys what the row showed when it was
        // filled. Setting the listener replaces the one from before, or the first tap would buy 1
        // as well as 2.
        row->SetClickListener("Btn_Buy", [&, item = first] { bought.push_back(item); });
        return row->Owner();
    });
    Interface::Refresh();  // lays out the list, as the first picture would
    Play({"wait 0.1", "expect Offer"});
    first = 2;
    list->Redraw();
    Play({"tap Offer/Btn_Buy", "wait 0.5"});
    EXPECT_THAT(bought, ElementsAre(2));
    Play({"wait 0.5", "tap Offer/Btn_Buy"});
    first = 3;
    // The tap was for offer 2 and its answer is still due when the row turns into offer 3. It has
    // to buy 2, which the player saw.
    list->Redraw();  // while the button still bounces
    Pass(0.5f);
    EXPECT_THAT(bought, ElementsAre(2, 2));
}

TEST(UIFont, PutsTextsOfTheTablesIntoLabels) {
    TableDataManager::Instance().Load();
    Localization::SetLanguageType(Language::ENG);
    EXPECT_EQ(UIFont::GetTableText("<table=1>, <table=2>!"), "Yes, No!");
    // With a ">" before the first command the text comes back unchanged.
    EXPECT_EQ(UIFont::GetTableText("a > b <table=1>"), "a > b <table=1>");
    SceneObject* object = SceneObject::Create("Title");
    const auto* label = object->Add<Label>();
    // The spaces around the number are dropped. The label keeps the command as its text and not
    // the word from the table.
    object->Add<UIFont>()->SetTableCmd(" 2 ");
    EXPECT_EQ(label->Text(), "<table=2>");
}

TEST(UIManager, AFingerMovesHalfACentimetreBeforeItDrags) {
    // Half a centimetre is 0.5 / 2.54 inches, at 160 dots per inch 31.5, which is cut to 31; at
    // 480 it is 94.5, cut to 94.
    EXPECT_EQ(UIManager::DragThreshold(160), 31);
    EXPECT_EQ(UIManager::DragThreshold(480), 94);
}

TEST_F(ScreenTest, ATapBesideASheetIsOneOnItsBackButton) {
    const auto tree = Template::Parse("Stage    Canvas\n"
                                      "  Sheet  sheet UIComponent\n"
                                      "    Panel\n"
                                      "      Thing  box size=400,300\n",
                                      "stage");
    // Nothing is there yet; the tap just counts as the first of two quick ones.
    Play({"tap 500 1800", "wait 0.2"});  // which opens it
    // The tree names neither Btn_Close nor Dimmed, which the listeners below use; both come with
    // "sheet".
    auto* sheet = tree->Build()->Find("Sheet")->Get<UIComponent>();
    std::string taps;
    sheet->AddClickListener("Btn_Close", "Close", [&] { taps += "back "; });
    Play({"tap 500 1800", "wait 1"});
    EXPECT_EQ(taps, "") << "the second of two quick taps meant what was here before";
    // The tap at 200 adds nothing. The one at 1800, by now long after the first, counts as the
    // back button.
    Play({"tap 500 200", "wait 1", "tap 500 1800", "wait 1"});
    EXPECT_EQ(taps, "back ");
    // With an action of its own, the ground beside the sheet no longer passes the tap on to the
    // back button, so "back" isn't added again.
    sheet->AddClickListener("Dimmed", "Close", [&] { taps += "beside "; });  // a screen may want something else
    Play({"tap 500 1800", "wait 1"});
    EXPECT_EQ(taps, "back beside ");
}
