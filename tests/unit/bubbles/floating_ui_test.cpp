/*
 * Exercises the widgets that float over things in the world: single bubbles, gains and lists of
 * gains. A widget is fetched with Get for a canvas, tied to a guest with Active and, for gains,
 * filled with Init; once its object is switched off, Get may hand it out again. The tests
 * therefore look at what a former use could leave behind, as well as at taps, drags and the order
 * of drawing. Positions are given in world units, while touches are measured on the screen.
 */
#include "bubbles/floating_ui.h"

#include "bubble_test.h"
#include "bubbles/gain_value_ui.h"
#include "bubbles/gain_values_ui.h"
#include "bubbles/level_up_ui.h"
#include "engine/input.h"
#include "engine/world/gesture.h"

namespace {
// What nothing may cover, however far away it is.
class Offer : public WorldWidget {
public:
    using WorldWidget::Show;
    // Sort has to put such a widget last among the canvas's children, whatever its distance.
    Offer() { m_standsInFront = true; }
};

class FloatingUITest : public BubbleTest {
protected:
    SceneObject* Guest(const glm::vec3& place) {
        SceneObject* guest = SceneObject::Create("Guest");
        guest->SetPosition(place);
        return guest;
    }

    // Active is what takes the bubble into use. Without it, the next Get for the same kind would
    // answer this one again.
    FloatingUI* Show(FloatingUI::FloatingType type, const glm::vec3& place) {
        FloatingUI* bubble = FloatingUI::Get(type, m_canvas.Get());
        bubble->Active(Guest(place));
        return bubble;
    }
};
}  // namespace

TEST_F(FloatingUITest, ABubbleIsUsedAgainForItsKind) {
    FloatingUI* photo = FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get());
    EXPECT_EQ(FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get()), photo) << "nobody has shown it yet";
    photo->Active(Guest({0, 0, 40}));
    FloatingUI* second = FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get());
    EXPECT_NE(second, photo);
    // These traces of the former user have to be gone when the bubble is handed out again: the
    // button can be pressed, and OnClick below no longer reaches the callback that fails.
    photo->SetInteractable(false);
    photo->SetCallBack([] { FAIL() << "this was another's"; });
    photo->Owner()->SetActive(false);
    // It is free now, but only for its own kind.
    EXPECT_NE(FloatingUI::Get(FloatingUI::Growth, m_canvas.Get()), photo);
    EXPECT_EQ(FloatingUI::Get(FloatingUI::CameraQuest, m_canvas.Get()), photo);
    EXPECT_TRUE(photo->GetButton("Btn_Action")->IsInteractable());
    photo->OnClick();

    // Replacing the scene takes its bubbles along. What is kept for later use must not hand out
    // one of them afterwards.
    Scenes::Replace("Next");
    EXPECT_NE(FloatingUI::Get(FloatingUI::CameraQuest, SceneObject::Create("Canvas")), nullptr)
        << "the old ones went with their scene";
}

TEST_F(FloatingUITest, EveryKindIsThereAndAnswersATap) {
    // Relies on the kinds being numbered without gaps from Default to RelayAttendance. A kind
    // added after the last one is not covered until this bound moves.
    for (int kind = FloatingUI::Default; kind <= FloatingUI::RelayAttendance; ++kind) {
        SCOPED_TRACE(kind);
        FloatingUI* bubble = Show(static_cast<FloatingUI::FloatingType>(kind), {0, 0, 40});
        int taps = 0;
        bubble->SetCallBack([&] { ++taps; });
        Pass(0.3f);
        // A Dummy is shown, too, but neither tapped nor asked for its icon.
        if (kind != FloatingUI::Dummy) {
            Play({"tap Btn_Action", "wait 0.5"});
            EXPECT_EQ(taps, 1);
            // Works in both directions: Default must have no icon, and the other kinds tapped here
            // must have one.
            EXPECT_EQ(bubble->GetImage("Icon")->ItsSprite() == nullptr, kind == FloatingUI::Default);
        }
        // Removed at once, so that the next round's "tap Btn_Action" can only mean the bubble of
        // the next kind.
        bubble->Owner()->DestroyNow();
    }
}

TEST_F(FloatingUITest, AFingerFindsTheNearestOfSmallBubblesAndDragsTheWorldThroughThem) {
    std::vector<std::string> tapped;
    const auto show = [&](const char* name, float x) {
        FloatingUI* bubble = Show(FloatingUI::Nest, {x, 0, 200});  // drawn half as large
        bubble->SetCallBack([&tapped, name] { tapped.emplace_back(name); });
        return bubble;
    };
    const FloatingUI* left = show("left", 0);
    show("right", 7);
    Pass(0.3f);
    // The two buttons are roughly 90 apart on the screen. The distances touched below depend on
    // that, so it is asserted before anything is tapped.
    const glm::vec2 middle = *Interface::PlaceOf(*left->Owner()->Find("Btn_Action"));
    const glm::vec2 next = *Interface::PlaceOf(*m_canvas->Children()[1]->Find("Btn_Action"));
    ASSERT_NEAR(next.x - middle.x, 90, 15);
    // Five moves, each a fifth of the way, with frames between them as from a real finger. When
    // both ends are the same place this is a tap.
    const auto touch = [&](glm::vec2 from, glm::vec2 to) {
        Input::FeedTouch(1, Input::Touch::Phase::Began, from);
        Pass(0.05f);
        for (int i = 1; i <= 5; ++i) {
            Input::FeedTouch(1, Input::Touch::Phase::Moved, glm::mix(from, to, static_cast<float>(i) / 5));
            Pass(0.03f);
        }
        Input::FeedTouch(1, Input::Touch::Phase::Ended, to);
        Pass(1);
    };
    PanGesture pan;
    int pans = 0;
    // A gesture reports many changes while it lasts. Only its beginning is counted, so one drag
    // adds one.
    pan.OnChange = [&](Gesture& gesture) { pans += gesture.Now() == Gesture::State::Began; };
    const auto beside = [&](float x) { return middle + glm::vec2(x, 0); };
    // Left lies at 0 and right at about 90. A touch at -55 has only left within reach; 40 is 40
    // from left and 50 from right, so left; 52 is 52 from left but 38 from right, so right.
    touch(beside(-55), beside(-55));
    touch(beside(40), beside(40));
    touch(beside(52), beside(52));
    EXPECT_THAT(tapped, testing::ElementsAre("left", "left", "right"));
    EXPECT_EQ(pans, 0);
    // Both drags begin in the middle of the left bubble, one sideways by 200, one along the other
    // axis by just 45. Each starts a pan, and neither counts as a tap.
    touch(beside(0), beside(200));
    touch(beside(0), beside(0) + glm::vec2(0, 45));
    EXPECT_EQ(pans, 2);
    EXPECT_EQ(tapped.size(), 3u) << "who drags the world taps no bubble";
}

TEST_F(FloatingUITest, NearerBubblesAreDrawnOverThoseFartherAway) {
    // Made in the order 20, 80, 50, so that sorting has something to do: the farthest is drawn
    // first, which gives 80, 50, 20.
    const FloatingUI* near = Show(FloatingUI::Nest, {0, 0, 20});
    const FloatingUI* far = Show(FloatingUI::Growth, {0, 0, 80});
    const FloatingUI* between = Show(FloatingUI::Offline, {0, 0, 50});
    const auto order = [&] {
        WorldWidget::Sort(*m_canvas);
        return std::vector(m_canvas->Children().begin(), m_canvas->Children().end());
    };
    EXPECT_THAT(order(), testing::ElementsAre(far->Owner(), between->Owner(), near->Owner()));
    // Seen from z = 100 the distances are 80, 50 and 20 for near, between and far, so the order
    // turns around.
    Camera::Main()->Owner()->SetPosition({0, 0, 100});
    EXPECT_THAT(order(), testing::ElementsAre(near->Owner(), between->Owner(), far->Owner()));

    SceneObject* offer = SceneObject::Create("Offer");
    offer->SetParent(m_canvas.Get(), Keep::LocalPose);
    // At z = 10 it is 90 away, the farthest of them, and would be drawn first if distance alone
    // counted.
    offer->Add<Offer>()->Show(Guest({0, 0, 10}));
    EXPECT_THAT(order(), testing::ElementsAre(near->Owner(), between->Owner(), far->Owner(), offer));
}

TEST_F(FloatingUITest, AGainRisesAndIsFreeAgain) {
    EXPECT_EQ(GainValueUI::Get(), nullptr) << "this scene has no canvas of its own";
    EXPECT_EQ(LevelUpUI::Get(), nullptr);
    SceneObject* guest = Guest({0, 0, 40});
    int ends = 0;
    GainValueUI* gain = GainValueUI::Get(m_canvas.Get());
    gain->Active(guest);
    // A gain of 0 shows nothing: the object is switched off at once, and the callback isn't
    // called, for the count is still 0 further down.
    gain->Init(2, 0, [&] { ++ends; });
    EXPECT_FALSE(gain->Owner()->IsActive());
    gain->Active(guest);
    // 1500 is shortened to "+1.5A". It is still there after 0.1 s, and by 0.6 s it has called back
    // once and is free again.
    gain->Init(2, 1500, [&] { ++ends; });
    Pass(0.1f);
    Play({"expect GainValueUI \"+1.5A\""});
    EXPECT_EQ(ends, 0);
    Pass(0.5f);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(gain->Owner()->IsActive());
    EXPECT_EQ(GainValueUI::Get(m_canvas.Get()), gain);
}

TEST_F(FloatingUITest, AListOfGainsShowsNoRowsOfTheLastOne) {
    GainValuesUI* gains = GainValuesUI::Get(m_canvas.Get());
    // The longer list comes first: rows left over from the five would make the second count 5
    // instead of 3. A count of 999 is still written out in full.
    for (const size_t count : {5u, 3u}) {
        gains->Active(Guest({0, 0, 40}));
        gains->Init(std::vector<ServerParameter::Item>(count, {.itemID = 2, .count = "999"}));
        size_t shown = 0;
        for (const Label* label : gains->Owner()->GetAllInChildren<Label>()) shown += label->Text() == "+999";
        EXPECT_EQ(shown, count);
        Pass(0.7f);
        EXPECT_FALSE(gains->Owner()->IsActive());
    }
}
