/*
 * Tests the board that arranges the bubbles on one canvas, which it does frame by frame, so the
 * tests let time pass before they measure. Places are compared as the middles of the bubbles'
 * buttons on the screen: neighbours part and return, a crowd comes to rest, and some kinds stay
 * hidden until the camera is near or a highlight points at them.
 */
#include "bubbles/pin_board.h"

#include "bubble_test.h"
#include "bubbles/floating_ui.h"
#include "ui/ui_highlight.h"

namespace {
class PinBoardTest : public BubbleTest {
protected:
    void SetUp() override {
        BubbleTest::SetUp();
        m_canvas->Add<PinBoard>();
    }
    FloatingUI* Show(FloatingUI::FloatingType type, const glm::vec3& place) {
        SceneObject* thing = SceneObject::Create("Thing");
        thing->SetPosition(place);
        FloatingUI* bubble = FloatingUI::Get(type, m_canvas.Get());
        bubble->Active(thing);
        return bubble;
    }
    static glm::vec2 MiddleOf(const FloatingUI* bubble) {
        // A button that has no place on the screen counts as lying at the origin.
        return Interface::PlaceOf(*bubble->Owner()->Find("Btn_Action")).value_or(glm::vec2(0));
    }
};

TEST_F(PinBoardTest, NeighboursMakeRoomForEachOther) {
    FloatingUI* first = Show(FloatingUI::Offline, {0, 0, 50});
    Pass(1);
    // Where it settles while it is alone, to be compared once its neighbour has gone.
    const glm::vec2 home = MiddleOf(first);
    // Only 0.3 above the first and equally deep, so without the board the two would nearly
    // coincide. It parts them by 125, give or take 5, mostly sideways.
    FloatingUI* second = Show(FloatingUI::Growth, {0, 0.3f, 50});
    Pass(1);
    const glm::vec2 between = glm::abs(MiddleOf(second) - MiddleOf(first));
    EXPECT_NEAR(glm::length(between), 125, 5);
    EXPECT_GT(between.x, 2 * between.y) << "what it belongs to lies below it";
    second->Owner()->SetActive(false);
    Pass(1);
    EXPECT_NEAR(glm::distance(MiddleOf(first), home), 0, 1);
}

TEST_F(PinBoardTest, ACrowdStandsStillNearItsPlace) {
    std::vector<FloatingUI*> crowd;
    std::vector<glm::vec2> homes, places;
    // Whole numbers are divided before the multiplication, which makes four columns and three
    // rows: i = 6 stands at x = 2 * 0.5 = 1 and y = 1 * 0.5.
    for (int i = 0; i < 12; ++i) crowd.push_back(Show(FloatingUI::Offline, {i % 4 * 0.5f, i / 4 * 0.5f, 100}));
    // Taken before any time passes, while the board has not moved them yet.
    for (const FloatingUI* each : crowd) homes.push_back(MiddleOf(each));
    Pass(4);
    for (const FloatingUI* each : crowd) places.push_back(MiddleOf(each));
    // After four seconds everything has settled. Comparing frame after frame with the same places
    // finds both trembling and slow drifting.
    for (int frame = 0; frame < 5; ++frame) {
        Pass(1 / 30.0f);
        for (size_t i = 0; i < crowd.size(); ++i) EXPECT_NEAR(glm::distance(MiddleOf(crowd[i]), places[i]), 0, 0.5f);
    }
    for (size_t i = 0; i < crowd.size(); ++i) EXPECT_LT(glm::distance(places[i], homes[i]), 70);
    EXPECT_LT(crowd.front()->Owner()->LocalScale().x, 0.45f) << "where there is no room they are smaller";
}

TEST_F(PinBoardTest, WhatOnlyInvitesShowsFromNearbyOrWhenAGuidePointsAtIt) {
    // Both are about 91 away from the camera, so only their kind decides which is shown.
    const FloatingUI* present = Show(FloatingUI::PlayGift, {-15, 0, 90});
    const FloatingUI* nest = Show(FloatingUI::Nest, {15, 0, 90});
    const auto isShown = [](const FloatingUI* bubble) {
        return Interface::IsReachable(bubble->Owner()->Find("Btn_Action"));
    };
    Pass(0.5f);
    EXPECT_TRUE(isShown(present));
    EXPECT_FALSE(isShown(nest));
    Screens().ShowUI<UIHighlight>({.m_target = nest->Owner(), .m_useTargetRectSize = true});
    Pass(2);
    EXPECT_TRUE(isShown(nest));
    Screens().Hide<UIHighlight>();
    Pass(1);
    EXPECT_FALSE(isShown(nest));
    // Now the nest is about 50 away, 5 to the side and 50 ahead, and shows without a highlight.
    Camera::Main()->Owner()->SetPosition({10, 0, 40});
    Pass(0.5f);
    EXPECT_TRUE(isShown(nest));
}
}  // namespace
