/*
 * Checks the icons that fly to the counters when something is gained, and the hold they put on
 * those counters. Action starts a batch; while one is in flight UICostDirector::Pause is set and
 * GoldText keeps its old amount, although the inventory already has the new one. When the last
 * icon has landed the hold ends, the counter catches up and the callback has run once. The tests
 * step through this with Pass and read it back through Shown, Icons and m_calls.
 */
#include "hud/massive_collecting_item_ui.h"

#include "../ui/screen_test.h"
#include "common/account/new_account.h"
#include "engine/interface/canvas.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "hud/collecting_item_ui.h"
#include "hud/ui_cost_director.h"
#include "hud/ui_header.h"
#include "player/item_container.h"
#include "player/user_data.h"

namespace {
// A player with 100 gold who sees the counters.
class FlightTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        UserData::Init(NewAccountAfterTutorial("ann", DateTime::FromDate(2026, 5, 1)));
        Own(100);
        Screens().ShowUI<UIHeader>();
        Pass(0.5f);
    }
    static ItemContainer& Items() { return *UserData::UserInventory; }
    static void Own(int gold) { Items().Set(Items().GoldID(), gold); }
    static std::string Shown() { return Scenes::Find("GoldText")->Get<Label>()->Text(); }
    // Empty both when no icon flies and when the icons' screen is gone.
    static std::vector<SceneObject*> Icons() {
        SceneObject* icons = Scenes::Find("Icons");
        return icons ? std::vector(icons->Children().begin(), icons->Children().end()) : std::vector<SceneObject*>();
    }

    int m_calls = 0;
    std::function<void()> m_count = [this] { ++m_calls; };
};
}  // namespace

TEST_F(FlightTest, TheCounterRisesWhenTheIconsHaveLanded) {
    Own(900);
    // The 0 has no counter, so 10 icons are made and not 20.
    MassiveCollectingItemUI::Action({Items().GoldID(), 0}, {540, 960, 0}, 10, m_count);
    Pass(1.2f);
    EXPECT_EQ(Icons().size(), 10) << "what has no counter doesn't fly";
    const SceneObject* counter = Scenes::Find("Costs")->Find("Gold");
    EXPECT_EQ(counter->LocalScale().x, 1);
    // 1.6 seconds in, the first icons have landed but the batch isn't over; at 2.8 seconds all of
    // it is.
    Pass(0.4f);
    EXPECT_NE(counter->LocalScale().x, 1) << "it hops when the first one lands";
    EXPECT_LT(Icons().size(), 10);
    EXPECT_EQ(Shown(), "100");
    EXPECT_EQ(m_calls, 0);
    Pass(1.2f);
    EXPECT_EQ(Shown(), "900");
    EXPECT_EQ(counter->LocalScale().x, 1);
    EXPECT_EQ(m_calls, 1);
    EXPECT_FALSE(Scenes::Find("Icons")) << "the screen goes with the last one";
}

TEST_F(FlightTest, IconsHeadForTheCountersOfTheHeader) {
    // Two shapes of screen and a notch, so that goals at fixed places would miss the header's
    // counters.
    for (const glm::ivec2 screen : {glm::ivec2(1080, 1920), {1536, 2048}}) {
        Device::SetSize(screen);
        Device::SetNotch({60, 100});
        MassiveCollectingItemUI::Action(Items().StoneID(), {540, 300, 0}, 1);
        Pass(0.1f);
        Interface::Refresh();
        for (const char* name : {"Gold", "Heart", "Water", "ShellFish", "Stone"}) {
            // The goals are siblings of Icons, named like the header's counters.
            const SceneObject* goal = Scenes::Find("Icons")->Parent()->Find(name);
            EXPECT_EQ(goal->Position(), Scenes::Find("Costs")->Find(name)->Position()) << name;
        }
        // Lets the batch end before the next size, or Find could meet the old icons.
        Pass(2.5f);
    }
}

TEST_F(FlightTest, BatchesHoldTheCountersTogether) {
    MassiveCollectingItemUI::Action(Items().GoldID(), {540, 960, 0}, 1);
    Pass(1);
    MassiveCollectingItemUI::Action(Items().HeartID(), {540, 960, 0}, 1);
    Own(500);
    // Afterwards the first batch is 2.2 seconds old and the second 1.2, so the hold has to outlast
    // the first.
    Pass(1.2f);
    EXPECT_EQ(Shown(), "100") << "the second one is still on its way";
    Pass(1.2f);
    EXPECT_EQ(Shown(), "500");
}

TEST_F(FlightTest, ABatchThatGoesWithItsSceneHoldsNothing) {
    MassiveCollectingItemUI::Action({Items().GoldID()}, {540, 960, 0}, 10, m_count);
    Pass(0.5f);
    EXPECT_TRUE(UICostDirector::Pause);
    // The icons go before they land, so landing can't be what releases Pause.
    Scenes::Replace("Next");
    Pass(0.1f);
    EXPECT_FALSE(UICostDirector::Pause);
}

TEST_F(FlightTest, WhatHasNoCounterIsDoneAtOnce) {
    MassiveCollectingItemUI::Action(std::vector{2012016}, {540, 960, 0}, 10, m_count);
    // No Pass comes before this: the callback runs within Action itself.
    EXPECT_EQ(m_calls, 1);
    EXPECT_FALSE(UICostDirector::Pause);
    EXPECT_TRUE(Icons().empty());
}

TEST_F(FlightTest, IconsFlyFromAThingOfTheWorldToOneOnTheScreen) {
    SceneObject::Create("Eye")->Add<Camera>();
    SceneObject* canvas = Screens().GetCanvasTransform(eCanvasType::Popup);
    SceneObject* tree = SceneObject::Create("Tree");
    tree->SetPosition({1, 0, 10});
    const Log::Capture log;
    MassiveCollectingItemUI::Action("Sprites/Icons/Heart", tree, canvas, 3, m_count);
    Pass(0.05f);
    EXPECT_THAT(log.Errors(), testing::IsEmpty()) << "a picture needs no item";
    ASSERT_FALSE(Icons().empty());
    // WorldToScreen gives where the tree is seen; 0.05 seconds after the start the icon may have
    // spread up to 220 from there.
    const glm::vec2 seen = Scenes::FindFirst<Camera>()->WorldToScreen(tree->Position());
    EXPECT_LT(glm::distance(glm::vec2(Icons()[0]->Position()), seen), 220) << "it bursts out there";
    Pass(2.3f);
    EXPECT_EQ(m_calls, 1);
}

TEST_F(FlightTest, ColoursTintTheDropThatAllOfThemShow) {
    SceneObject* canvas = Screens().GetCanvasTransform(eCanvasType::Popup);
    constexpr int32_t Peach = 2111002, OceanBlue = 3111001, Lantern = 3211001;
    MassiveCollectingItemUI::Action({Peach, OceanBlue, Lantern}, canvas, canvas, 1);
    Pass(0.05f);
    ASSERT_EQ(Icons().size(), 3);
    const auto colourOf = [](const SceneObject* icon) { return icon->GetInChildren<Image>()->Color(); };
    // White leaves a picture as it is, so another colour means a tint.
    EXPECT_NE(colourOf(Icons()[0]), glm::vec4(1));
    EXPECT_NE(colourOf(Icons()[1]), glm::vec4(1));
    EXPECT_EQ(colourOf(Icons()[2]), glm::vec4(1)) << "has a picture of its own";
}

TEST_F(FlightTest, OneIconFliesBetweenTwoThingsOfTheWorld) {
    SceneObject::Create("Eye")->Add<Camera>();
    SceneObject* canvas = SceneObject::Create("Bubbles");
    canvas->Add<Canvas>();
    SceneObject* hole = SceneObject::Create("Hole");
    hole->SetPosition({0, 0, 10});
    SceneObject* gauge = SceneObject::Create("Gauge");
    gauge->SetPosition({2, 3, 10});
    const Ref heart = CollectingItemUI::Get(canvas);
    heart->Active(hole, gauge);
    heart->Icon("Sprites/Icons/Heart", {100, 100});
    heart->Set(50, m_count);
    Pass(0.2f);
    // The flight ends between 0.2 and 0.5 seconds.
    EXPECT_EQ(m_calls, 0);
    Pass(0.3f);
    EXPECT_EQ(m_calls, 1);
    const glm::vec2 goal = Scenes::FindFirst<Camera>()->WorldToScreen(gauge->Position());
    EXPECT_LT(glm::distance(glm::vec2(heart->Owner()->Find("Item")->Position()), goal), 1);
    // Get hands out the same one once its flight is over, so a Ref kept longer may point at an
    // icon that flies for somebody else.
    EXPECT_EQ(CollectingItemUI::Get(canvas), heart.Get()) << "it is free again";
}
