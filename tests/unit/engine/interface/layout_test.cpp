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
#include "interface_stage.h"

namespace {
using testing::ElementsAre;

class LayoutTest : public InterfaceStage {};

TEST_F(LayoutTest, ARectangleKeepsToItsPartOfTheParent) {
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
    EXPECT_EQ(rect.AnchoredPosition(), glm::vec2(400, 300 - 1920));
}

TEST_F(LayoutTest, TheCanvasFitsEveryWindow) {
    Rect& rect = Add("Corner", "top-right", {100, 100});
    for (const glm::ivec2 size : {glm::ivec2(540, 960), {1080, 2400}, {1920, 1080}}) {
        Device::SetSize(size);
        Interface::Refresh();
        const float scale = std::min(size.x / 1080.0f, size.y / 1920.0f);
        EXPECT_EQ(glm::vec2(rect.Owner()->Position()), glm::vec2(size));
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
    EXPECT_EQ(column.Size(), glm::vec2(300, 20 + 50 + 5 + 50 + 30));
    EXPECT_EQ(OnCanvas(*column.Owner()->Find("A")->Get<Rect>()), (Area{{490, 1850}, {590, 1900}}));
    EXPECT_EQ(OnCanvas(*column.Owner()->Find("C")->Get<Rect>()), (Area{{490, 1795}, {590, 1845}}));
}

TEST_F(LayoutTest, ARowSharesItsSpareRoom) {
    Rect& row = Add("Row", "center", {1000, 100});
    row.Owner()->Add<LayoutGroup>()->SetDirection(LayoutGroup::Direction::Row);
    Add("Fixed", "center", {100, 50}, &row);
    Add("One", "center", {0, 50}, &row).SetStretch(1);
    Add("Two", "center", {0, 50}, &row).SetStretch(2);
    Interface::Refresh();
    EXPECT_EQ(row.Owner()->Find("One")->Get<Rect>()->Size().x, 300);
    EXPECT_EQ(row.Owner()->Find("Two")->Get<Rect>()->Size().x, 600);
}

TEST_F(LayoutTest, AStillInterfaceIsNotLaidOutAgain) {
    Rect& panel = Add("Panel", "center", {400, 600});
    auto* label = Add("Text", "fill", {0, 0}, &panel).Owner()->Add<Label>();
    Interface::Refresh();
    const uint64_t before = CanvasKeeper::LayoutCount();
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
    EXPECT_NEAR(bubble.Owner()->LocalScale().x, 0.9f, 0.01f);
    EXPECT_EQ(Interface::ObjectAt(seen), bubble.Owner());

    guest->SetPosition({1, 2, -60});
    EXPECT_FALSE(Interface::IsShown(*bubble.Owner())) << "it is behind the camera";
    EXPECT_EQ(Interface::ObjectAt(seen), nullptr);
}

TEST_F(LayoutTest, ATouchReachesTheTopmostThing) {
    Rect& below = Add("Below", "center", {400, 400});
    Rect& above = Add("Above", "center", {200, 200});
    const glm::vec2 middle(540, 960);
    EXPECT_EQ(Interface::ObjectAt(middle), above.Owner());
    EXPECT_EQ(Interface::ObjectAt(middle + 150.0f), below.Owner());

    std::string why;
    EXPECT_FALSE(Interface::IsReachable(below.Owner(), &why));
    EXPECT_EQ(why, "Below is covered by Above");
    above.Owner()->Add<OpacityGroup>()->SetStopsTouch(false);
    EXPECT_TRUE(Interface::IsReachable(below.Owner()));
    below.Owner()->Add<OpacityGroup>()->SetOpacity(0);
    EXPECT_FALSE(Interface::IsReachable(below.Owner(), &why));
    EXPECT_EQ(why, "Below is invisible");
    EXPECT_EQ(Interface::ObjectAt(middle + 150.0f), below.Owner()) << "an invisible control still covers the world";

    Canvas* popups = MakeCanvas("Popups", 5);
    EXPECT_EQ(Interface::ObjectAt(middle), below.Owner());
    Rect& popup = Add("Popup", "fill", {0, 0}, popups->Get<Rect>());
    EXPECT_EQ(Interface::ObjectAt(middle), popup.Owner());
}

TEST_F(LayoutTest, AClickNeedsAUsableButtonAndNoDrag) {
    auto* button = Add("Button", "center", {200, 100}).Owner()->Add<Button>();
    Add("Icon", "center", {50, 50}, button->Get<Rect>());
    int clicks = 0;
    button->AddListener([&] { ++clicks; });
    Tap({540, 960});
    EXPECT_EQ(clicks, 1);
    Drag({540, 960}, {300, 0});
    EXPECT_EQ(clicks, 1);
    button->SetInteractable(false);
    Tap({540, 960});
    EXPECT_EQ(clicks, 1);
    EXPECT_FALSE(Interface::IsOn(button->Owner()));
}
}  // namespace
