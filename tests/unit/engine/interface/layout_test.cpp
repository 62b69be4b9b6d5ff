/*
 * Lays out rectangles on a canvas of 1080 by 1920 units and checks where they end up, how big they
 * get and which of them a finger meets. Most tests build a few objects, by hand or from a text
 * template, call Interface::Refresh and compare with numbers that follow from the parent's area.
 * The touch tests ask Interface::ObjectAt or tap for real, which shows that drawing order,
 * see-through groups, other canvases and the wider reach of small buttons are all respected.
 */
#include <gmock/gmock.h>

#include "engine/interface/button.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/interface/world_anchor.h"
#include "engine/picture/camera.h"
#include "engine/text_template.h"
#include "interface_stage.h"

namespace {
using testing::ElementsAre;

class LayoutTest : public InterfaceStage {};

TEST_F(LayoutTest, ARectangleKeepsToItsPartOfTheParent) {
    // Covers 340 to 740 across and 660 to 1260 up, which the expected areas below count from.
    Rect& panel = Add("Panel", "center", {400, 600});
    struct {
        const char* at;
        glm::vec2 position, size;
        glm::vec4 margin;
        Area expected;  // on the canvas
    } cases[] = {
        {"center", {0, 0}, {100, 50}, {}, {{490, 935}, {590, 985}}},
        {"top-left", {10, -20}, {100, 50}, {}, {{350, 1190}, {450, 1240}}},
        {"bottom", {0, 30}, {100, 50}, {}, {{490, 690}, {590, 740}}},
        {"fill", {0, 0}, {0, 0}, {10, 20, 30, 40}, {{350, 700}, {710, 1240}}},
        {"fill-top", {0, 0}, {0, 80}, {20, 0, 20, 0}, {{360, 1180}, {720, 1260}}},
        {"fill-right", {0, 0}, {60, 0}, {0, 5, 0, 5}, {{680, 665}, {740, 1255}}},
        {"0,0.5 1,1 0.5,1", {0, 0}, {0, 0}, {}, {{340, 960}, {740, 1260}}},
    };
    // The position is the offset of the pivot: "top-left" with 10, -20 starts from 340, 1260 and
    // puts the corner at 350, 1240. Margins go left, top, right, bottom, so 10, 20, 30, 40 leave
    // 350 to 710 and 700 to 1240. The last case gives the two anchors and the pivot in numbers and
    // fills the upper half.
    for (const auto& each : cases) {
        Rect& rect = Add("Thing", each.at, each.size, &panel);
        rect.SetAnchoredPosition(each.position);
        rect.SetMargin(each.margin);
        EXPECT_EQ(OnCanvas(rect), each.expected) << each.at;
        rect.Owner()->DestroyNow();
    }
}

TEST_F(LayoutTest, MovingTheObjectMovesTheRectangle) {
    Rect& rect = Add("Thing", "top-left", {100, 100});
    Interface::Refresh();
    rect.Owner()->SetPosition({400, 300, 0});
    EXPECT_EQ(OnCanvas(rect), (Area{{400, 200}, {500, 300}}));
    // The object stands at the pivot, here the upper left corner. Its offset is counted from the
    // canvas corner at 0, 1920, so a height of 300 becomes -1620.
    EXPECT_EQ(rect.AnchoredPosition(), glm::vec2(400, 300 - 1920));
}

TEST_F(LayoutTest, TheCanvasFitsEveryWindow) {
    Rect& rect = Add("Corner", "top-right", {100, 100});
    for (const glm::ivec2 size : {glm::ivec2(540, 960), {1080, 2400}, {1920, 1080}}) {
        Device::SetSize(size);
        Interface::Refresh();
        // The tighter side decides: 0.5 for the small window, 1 for the tall one and 0.5625 for
        // the wide one. The spare room goes to the canvas, so the corner still reaches the
        // window's edge.
        const float scale = std::min(size.x / 1080.0f, size.y / 1920.0f);
        EXPECT_EQ(glm::vec2(rect.Owner()->Position()), glm::vec2(size));
        // The rectangle is 100 units wide: 99 from the corner is still inside, 103 no longer.
        EXPECT_EQ(Interface::ObjectAt(glm::vec2(size) - 99 * scale), rect.Owner());
        EXPECT_EQ(Interface::ObjectAt(glm::vec2(size) - 103 * scale), nullptr);
    }
}

TEST_F(LayoutTest, GroupsPlaceWhatIsSwitchedOnAndGrowWithIt) {
    Rect& column = Add("Column", "top", {300, 0});
    auto* group = column.Owner()->Add<LayoutGroup>();
    group->SetPadding({10, 20, 10, 30});
    group->SetSpacing({0, 5});
    column.SetHug(Hug::Height);
    for (const char* name : {"A", "B", "C"}) Add(name, "center", {100, 50}, &column);
    column.Owner()->Find("B")->SetActive(false);
    Interface::Refresh();
    // What is switched off takes neither room nor spacing. Padding of 20 above and 30 below, two
    // children of 50 and one gap of 5 make 155.
    EXPECT_EQ(column.Size(), glm::vec2(300, 20 + 50 + 5 + 50 + 30));
    EXPECT_EQ(OnCanvas(*column.Owner()->Find("A")->Get<Rect>()), (Area{{490, 1850}, {590, 1900}}));
    // A ends at 1850; 5 lower, C begins at 1845, as if B weren't there.
    EXPECT_EQ(OnCanvas(*column.Owner()->Find("C")->Get<Rect>()), (Area{{490, 1795}, {590, 1845}}));
}

TEST_F(LayoutTest, ARowSharesItsSpareRoom) {
    Rect& row = Add("Row", "center", {1000, 100});
    row.Owner()->Add<LayoutGroup>()->SetDirection(LayoutGroup::Direction::Row);
    Add("Fixed", "center", {100, 50}, &row);
    // The fixed child leaves 900 of 1000. Shared one to two, that gives 300 and 600.
    Add("One", "center", {0, 50}, &row).SetStretch(1);
    Add("Two", "center", {0, 50}, &row).SetStretch(2);
    Interface::Refresh();
    EXPECT_EQ(row.Owner()->Find("One")->Get<Rect>()->Size().x, 300);
    EXPECT_EQ(row.Owner()->Find("Two")->Get<Rect>()->Size().x, 600);
}

TEST_F(LayoutTest, ARowIsAsHighAsATextBetweenOthersNeeds) {
    Rect& row = Add("Row", "center", {500, 0});
    row.SetHug(Hug::Height);
    row.Owner()->Add<LayoutGroup>()->SetDirection(LayoutGroup::Direction::Row);
    Add("Icon", "center", {100, 50}, &row);
    Rect& text = Add("Text", "center", {0, 0}, &row);
    text.SetHug(Hug::Height);
    text.SetStretch(1);
    auto* label = text.Owner()->Add<Label>();
    // Height depends on width here: the icon leaves 400 for the text, whose lines at that width
    // give its height, and then the row takes the greater of this and the icon's 50. From one text
    // to the next the row must follow.
    for (const char* words : {"Hm.", "The sea is calm, and there is no news.",
                              "Your last save couldn't be read, so the game goes on with what it found."}) {
        label->SetText(words);
        Interface::Refresh();
        EXPECT_EQ(text.Size().x, 400);
        EXPECT_NEAR(text.Size().y, label->Layout({400, 1e4f}).Extent().y, 1) << words;
        EXPECT_FLOAT_EQ(row.Size().y, std::max(50.0f, text.Size().y)) << words;
    }
}

TEST_F(LayoutTest, AStillInterfaceIsNotLaidOutAgain) {
    Rect& panel = Add("Panel", "center", {400, 600});
    auto* label = Add("Text", "fill", {0, 0}, &panel).Owner()->Add<Label>();
    Interface::Refresh();
    const uint64_t before = CanvasKeeper::LayoutCount();
    // Nothing has changed in between, so the count must stay where it is.
    for (int i = 0; i < 10; ++i) Interface::Refresh();
    EXPECT_EQ(CanvasKeeper::LayoutCount(), before);

    const std::function<void()> changes[] = {
        [&] { label->SetText("new"); },
        [&] { label->SetColor({1, 0, 0, 1}); },
        [&] { panel.Owner()->SetLocalScale(glm::vec3(0.5f)); },
        [&] { label->SetEnabled(false); },
        [&] { label->Owner()->SetActive(false); },
        [&] { panel.Owner()->Remove(panel.Owner()->Get<RoundedRectangle>()); },
    };
    uint64_t expected = before;
    for (const auto& change : changes) {
        change();
        Interface::Refresh();
        // Exactly one more for each change: none goes unnoticed, and none has the canvas laid out
        // twice.
        EXPECT_EQ(CanvasKeeper::LayoutCount(), ++expected);
    }
}

TEST_F(LayoutTest, AWidgetFollowsAThingOfTheWorld) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    SceneObject* guest = SceneObject::Create("Guest");
    guest->SetPosition({1, 2, 60});
    Rect& bubble = Add("Bubble", "center", {200, 100});
    auto* anchor = bubble.Owner()->Add<WorldAnchor>();
    anchor->SetProximity({.farthest = 100, .nearest = 50, .smallest = 0.5f, .largest = 1});
    anchor->SetTarget(guest);
    Interface::Refresh();
    const glm::vec2 seen(camera->WorldToScreen(guest->Position()));
    EXPECT_LT(glm::distance(glm::vec2(bubble.Owner()->Position()), seen), 0.1f);
    // The guest is about 60 away. That is a fifth of the way from 50, where the scale is 1, to
    // 100, where it is 0.5, so 0.9 comes out.
    EXPECT_NEAR(bubble.Owner()->LocalScale().x, 0.9f, 0.01f);
    EXPECT_EQ(Interface::ObjectAt(seen), bubble.Owner());

    SceneObject* late = SceneObject::Create("Late");  // comes to life before it stands on the canvas
    late->Add<Rect>();
    late->Add<WorldAnchor>()->SetTarget(guest);
    late->SetActive(false);
    // Switched off while it changes its parent, so the anchor meets its canvas only when it is
    // switched on again, and a single Refresh has to be enough to place it.
    late->SetParent(bubble.Owner()->Parent(), Keep::LocalPose);
    late->SetActive(true);
    Interface::Refresh();
    EXPECT_LT(glm::distance(glm::vec2(late->Position()), seen), 0.1f) << "in the first picture, too";
    late->DestroyNow();

    guest->SetPosition({1, 2, -60});
    // Asked without a Refresh in between: whether the bubble shows must follow from where the
    // guest is now.
    EXPECT_FALSE(Interface::IsShown(*bubble.Owner())) << "it is behind the camera";
    EXPECT_EQ(Interface::ObjectAt(seen), nullptr);
}

TEST_F(LayoutTest, AFingerMeetsABubbleThatGlidesOnWithTheCamera) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    SceneObject* guest = SceneObject::Create("Guest");
    guest->SetPosition({0, 0, 20});
    Rect& bubble = Add("Bubble", "center", {100, 100});
    bubble.Owner()->Add<WorldAnchor>()->SetTarget(guest);
    int clicks = 0;
    bubble.Owner()->Add<Button>()->AddListener([&] { ++clicks; });
    Interface::Refresh();
    const glm::vec2 place(camera->WorldToScreen(guest->Position()));
    Finger(Input::Touch::Phase::Began, place);
    // Between touch and lift the bubble moves away under a finger that stays still. The place no
    // longer belongs to the bubble, as the check below shows, yet the click counts.
    guest->SetPosition({3, 0, 20});
    Finger(Input::Touch::Phase::Ended, place);
    EXPECT_NE(Interface::ObjectAt(place), bubble.Owner());
    EXPECT_EQ(clicks, 1);

    // Under something else it is out of reach.
    const glm::vec2 next(camera->WorldToScreen(guest->Position()));
    Finger(Input::Touch::Phase::Began, next);
    // This time the bubble stays where it is and a panel comes over it before the finger lifts, so
    // no further click counts.
    Add("Panel", "fill", {0, 0});
    Finger(Input::Touch::Phase::Ended, next);
    EXPECT_EQ(clicks, 1);
}

TEST_F(LayoutTest, ATouchReachesTheTopmostThing) {
    Rect& below = Add("Below", "center", {400, 400});
    Rect& above = Add("Above", "center", {200, 200});
    const glm::vec2 middle(540, 960);
    EXPECT_EQ(Interface::ObjectAt(middle), above.Owner());
    // Adds 150 both across and up: outside the upper square, which reaches 100 from the middle,
    // but inside the lower one, which reaches 200.
    EXPECT_EQ(Interface::ObjectAt(middle + 150.0f), below.Owner());

    std::string why;
    EXPECT_FALSE(Interface::IsReachable(below.Owner(), &why));
    EXPECT_EQ(why, "Below is covered by Above");
    // Touches now pass through the upper one, so the lower one can be reached although it is still
    // covered to the eye.
    above.Owner()->Add<OpacityGroup>()->SetStopsTouch(false);
    EXPECT_TRUE(Interface::IsReachable(below.Owner()));
    below.Owner()->Add<OpacityGroup>()->SetOpacity(0);
    EXPECT_FALSE(Interface::IsReachable(below.Owner(), &why));
    EXPECT_EQ(why, "Below is invisible");
    EXPECT_EQ(Interface::ObjectAt(middle + 150.0f), below.Owner()) << "an invisible control still covers the world";

    Canvas* popups = MakeCanvas("Popups", 5);
    // An empty canvas in front takes no touches; it needs something on it, like the popup added
    // next.
    EXPECT_EQ(Interface::ObjectAt(middle), below.Owner());
    Rect& popup = Add("Popup", "fill", {0, 0}, popups->Get<Rect>());
    EXPECT_EQ(Interface::ObjectAt(middle), popup.Owner());
}

TEST_F(LayoutTest, AClickNeedsAUsableButtonAndNoDrag) {
    auto* button = Add("Button", "center", {200, 100}).Owner()->Add<Button>();
    // Lies right where the tap goes. The touch meets the icon, and the click has to find its way
    // up to the button.
    Add("Icon", "center", {50, 50}, button->Get<Rect>());
    int clicks = 0;
    button->AddListener([&] { ++clicks; });
    Tap({540, 960});
    EXPECT_EQ(clicks, 1);
    // Starts on the button and ends 300 to the right, far outside its half width of 100, so this
    // isn't a click.
    Drag({540, 960}, {300, 0});
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(false);
    Tap({540, 960});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(Interface::IsOn(button->Owner()));
}

TEST_F(LayoutTest, ASmallButtonHasRoomForAFingerButTakesNothingFromItsNeighbours) {
    Rect& card = Add("Card", "center", {600, 300});
    auto button = [&](const char* name, glm::vec2 at, glm::vec2 size) {
        Rect& rect = Add(name, "center", size, &card);
        rect.SetAnchoredPosition(at);
        rect.Owner()->Add<Button>();
        return rect.Owner();
    };
    // The buttons reach from 5 to 85 above the middle and from 5 to 85 below it, so 10 units of
    // card lie between them.
    const SceneObject* upper = button("Upper", {0, 45}, {80, 80});
    const SceneObject* lower = button("Lower", {0, -45}, {80, 80});
    const glm::vec2 middle(540, 960);
    const auto isUnder = [&](glm::vec2 at) { return Interface::ObjectAt(middle + at); };
    // The button ends at 40 across. A finger 15 beyond it still counts, one 25 beyond it meets the
    // card.
    EXPECT_EQ(isUnder({55, 45}), upper);
    EXPECT_EQ(isUnder({65, 45}), card.Owner());
    EXPECT_EQ(isUnder({0, 7}), upper) << "though the lower one would reach up to here";
    // In the gap the nearer one wins: at 3 the upper is 2 away and the lower 8, at -3 it is the
    // other way round.
    EXPECT_EQ(isUnder({0, 3}), upper);
    EXPECT_EQ(isUnder({0, -3}), lower);
    // The rim must win against a card that is a button itself, though the finger is really inside
    // the card and outside the small button.
    card.Owner()->Add<Button>();
    EXPECT_EQ(isUnder({55, 45}), upper) << "on a card that can be tapped, too";
    Add("Cover", "fill", {0, 0});
    // What lies in front takes the touch, rim or not.
    EXPECT_EQ(isUnder({55, 45})->Name(), "Cover");
}

TEST_F(LayoutTest, TheUnseenRimOfAHeartTakesNothingFromABubbleBelowIt) {
    Rect& bubble = Add("Bubble", "center", {128, 128});
    bubble.Owner()->Add<Button>();
    // The heart spans 30 to 150 across and overlaps the bubble, which ends at 64. It has no
    // picture of its own; what is seen is the icon, from 52 to 128 across and from -64 to 12 up.
    const auto tree = Template::Parse("Heart   Rect at=center size=120,128 position=90,0  Button roomy=off\n"
                                      "  Icon  Rect at=bottom size=76,76  Image\n",
                                      "heart");
    SceneObject* heart = tree->Build(m_canvas->Owner());
    const auto isUnder = [&](glm::vec2 at) { return Interface::ObjectAt(glm::vec2(540, 960) + at); };
    // Inside both, but the heart shows nothing here, so the bubble below gets the touch.
    EXPECT_EQ(isUnder({45, 0}), bubble.Owner());
    EXPECT_EQ(isUnder({90, -30}), heart->Find("Icon"));
    EXPECT_EQ(isUnder({90, 60}), heart) << "where there is nothing else";
    // Six units under the heart. With roomy off it has no rim, so the touch goes through to the
    // world.
    EXPECT_EQ(isUnder({90, -70}), nullptr) << "those whose heart it is";
}

TEST_F(LayoutTest, TheSecondOfTwoQuickTapsOnARimMeansTheSameButton) {
    Rect& rise = Add("Rise", "center", {340, 140});
    rise.Owner()->Add<Button>();
    Rect& more = Add("More", "center", {340, 84});
    more.SetAnchoredPosition({0, 116});  // a little above it
    more.Owner()->Add<Button>();
    // The lower button's top edge is at 70 above the middle, or at 66.5 when shrunk; the other one
    // begins at 74. A finger at 69 is then outside by 2.5 and still closer to the first than to
    // the second, which is 5 away.
    for (const float scale : {1.0f, 0.95f}) {
        rise.Owner()->SetLocalScale(glm::vec3(scale));
        EXPECT_EQ(Interface::ObjectAt({540, 960 + 69}), rise.Owner()) << scale;
        EXPECT_EQ(Interface::ObjectAt({540, 960 + 76}), more.Owner()) << scale;
    }
}

TEST_F(LayoutTest, WhatOneTapsStaysClearOfTheNotchAndInTheMiddleOfAWideWindow) {
    const auto tree = Template::Parse("Screen    Rect at=fill notch=Clear\n"
                                      "  Ground  Rect at=fill notch=Covered\n"
                                      "  Back    Rect at=bottom-left size=100,100\n",
                                      "notch");
    SceneObject* screen = tree->Build(m_canvas->Owner());
    const auto counters = Template::Parse("Counters  Rect at=fill-top notch=Clear\n", "counters");
    const SceneObject* alone = counters->Build(m_canvas->Owner());
    // Laid out once before window and notch change, so the new sizes below show that these changes
    // cause a new layout by themselves.
    Interface::Refresh();
    Device::SetSize({540, 960});
    Device::SetNotch({30, 50});  // below and above
    // The scale is 0.5, so 30 and 50 pixels of notch are 160 units. The screen keeps clear of them
    // while its ground still covers the full height. Positions are compared in pixels, sizes in
    // units.
    EXPECT_EQ(OnCanvas(*screen->Get<Rect>()).Size(), glm::vec2(1080, 1920 - 160));
    EXPECT_EQ(screen->Find("Ground")->Get<Rect>()->Size(), glm::vec2(1080, 1920));
    EXPECT_EQ(screen->Find("Back")->Position().y, 30);
    EXPECT_EQ(alone->Position().y, 960 - 50);
    Device::SetNotch({0, 0});
    Device::SetSize({2000, 960});  // 4000 units
    // The content stays 1700 wide in the middle of 4000 units. That leaves 1150 on the left, which
    // is 575 pixels.
    EXPECT_EQ(OnCanvas(*screen->Get<Rect>()).Size(), glm::vec2(1700, 1920));
    EXPECT_EQ(screen->Find("Ground")->Get<Rect>()->Size(), glm::vec2(4000, 1920));
    EXPECT_EQ(screen->Find("Back")->Position().x, 575);
}

TEST_F(LayoutTest, WhatGrowsWithItsContentGivesWayWhereThereIsNoRoom) {
    const auto tree = Template::Parse("Sheet     Rect at=bottom size=400,0 margin=0,160,0,0 hug=Height  LayoutGroup\n"
                                      "  Title   Rect size=400,100\n"
                                      "  Note    Rect size=400,50 hidesEmpty=on  Label\n"
                                      "  Window  Rect size=400,0 hug=Height  ScrollView\n"
                                      "    Content Rect at=top size=400,300\n",
                                      "sheet");
    Rect& sheet = *tree->Build(m_canvas->Owner())->Get<Rect>();
    Rect& window = *sheet.Owner()->Find("Window")->Get<Rect>();
    // Title and window content make 100 and 300. The empty note takes no room until it has a text,
    // and then adds its 50.
    EXPECT_EQ(OnCanvas(sheet), (Area{{340, 0}, {740, 400}}));
    sheet.Owner()->Find("Note")->Get<Label>()->SetText("Here I am.");
    EXPECT_EQ(OnCanvas(sheet).Size().y, 450);
    sheet.Owner()->Find("Content")->Get<Rect>()->SetHeight(5000);
    EXPECT_EQ(OnCanvas(sheet).Size().y, 1920 - 160);
    // The sheet may grow up to its upper margin of 160, which leaves 1760. Title and note keep
    // their 150, so it is the scrolling window that gives way and gets 1610 instead of 5000.
    EXPECT_NEAR(window.Size().y, 1920 - 160 - 150, 0.01f);
    // A slide counts in the rectangle's own size: down by one whole height puts the upper edge at
    // 0.
    sheet.SetSlide({0, -1});
    EXPECT_EQ(OnCanvas(sheet).max.y, 0) << "out of sight, however high it is";

    const auto price = Template::Parse("Price     Rect at=center size=100,80  LayoutGroup\n"
                                       "  Held    Rect size=0,40 hug=Width  Label text=\"Yours: 1,000,000\" fit=on\n",
                                       "price");
    const Rect& held = *price->Build(m_canvas->Owner())->Find("Held")->Get<Rect>();
    // The column is 100 wide, from 490 to 590. The text would ask for more, but its rectangle
    // stops at the column and the label fits itself into it.
    EXPECT_EQ(OnCanvas(held), (Area{{490, 960}, {590, 1000}})) << "a text across a column, too";
}
}  // namespace
