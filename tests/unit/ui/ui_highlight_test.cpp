/*
 * Checks the screen that points at one thing and keeps touches away from the rest. Each test shows
 * UIHighlight with a target and lets time pass, since the frame needs a moment before it lets a
 * touch through. What the player could do is then read in two ways: Asks tells whether and where a
 * tap is wanted, and Interface tells what a finger would reach. The targets are a button of a
 * popup, bare controls on the main canvas and an object of the world.
 */
#include "ui/ui_highlight.h"

#include "engine/interface/rect.h"
#include "engine/interface/touch_area.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "screen_test.h"

namespace {
using HighlightTest = ScreenTest;

TEST_F(HighlightTest, LetsTouchesThroughItsFrameOnly) {
    int taps = 0;
    auto* popup = Screens().ShowUI<UIMessagePopup>(Question("Tap"));
    // With its own listener gone, a tap just counts and the popup stays open for the steps below.
    popup->RemoveClickListener("PositiveBtn");
    popup->AddClickListener("PositiveBtn", "Count", [&] { ++taps; });
    Pass(1);
    Rect* target = popup->GetButton("PositiveBtn")->Get<Rect>();
    Screens().ShowUI<UIHighlight>({.m_target = target->Owner(), .m_useTargetRectSize = true});
    // After 1.4 s the target is still covered, and 0.4 s later a tap goes through.
    Pass(1.4f);
    std::string why;
    EXPECT_FALSE(Interface::IsReachable(target->Owner(), &why));
    EXPECT_EQ(why, "PositiveBtn is covered by Lock");
    Pass(0.4f);
    Play({"expect Touch", "tap PositiveBtn", "wait 0.3"});
    EXPECT_EQ(taps, 1);
    EXPECT_FALSE(Interface::IsReachable(popup->GetButton("NegativeBtn")->Owner()));
    const std::optional<glm::vec2> place = Interface::PlaceOf(*Scenes::Find("Focus"));
    EXPECT_LT(glm::distance(*place, *Interface::PlaceOf(*target->Owner())), 1);

    const auto point = [&] { Screens().ShowUI<UIHighlight>({.m_target = target->Owner(), .m_duration = 3}); };
    // Shown again after 2 s, the 3 s start anew: it is still there 4.9 s after the first call and
    // gone by 5.1 s.
    point();
    Pass(2);
    point();
    Pass(2.9f);
    EXPECT_TRUE(Screens().IsShowUI("UIHighlight"));
    Pass(0.2f);
    EXPECT_FALSE(Screens().IsShowUI("UIHighlight"));
}

TEST_F(HighlightTest, WhatTakesThePlaceOfTheThingIsNotMeant) {
    // Both controls get the same size and place, so when the target goes, the other one lies right
    // where the frame is.
    const auto make = [](const char* name) {
        auto* control = SceneObject::Create(name, Screens().GetCanvasTransform(eCanvasType::Main))->Add<Rect>();
        control->SetSize({120, 120});
        control->Owner()->Add<TouchArea>();
        return control->Owner();
    };
    SceneObject *other = make("Other"), *target = make("Target");
    auto* screen = Screens().ShowUI<UIHighlight>({.m_target = target, .m_useTargetRectSize = true});
    Pass(2);
    ASSERT_TRUE(screen->Asks());
    // The frame must not pass a tap on to whatever lies there now, and it asks again once the
    // target is back.
    target->SetActive(false);
    Pass(0.5f);
    EXPECT_FALSE(screen->Asks());
    EXPECT_FALSE(Interface::IsReachable(other));
    target->SetActive(true);
    Pass(2);
    EXPECT_TRUE(screen->Asks());
}

TEST_F(HighlightTest, FollowsAThingOfTheWorld) {
    Device::SetSize({540, 960});
    const Camera* camera = SceneObject::Create("Eye")->Add<Camera>();
    SceneObject* otter = SceneObject::Create("Otter");
    const SceneObject* focus =
        Screens()
            .ShowUI<UIHighlight>({.m_mode = UIHighlight::ScreenMode::World, .m_target = otter, .m_size = {300, 300}})
            ->Owner()
            ->Find("Focus");
    Interface::PlaceOf(*focus);  // lays out the canvases, as the first picture would
    for (const glm::vec3 place : {glm::vec3(0, 0, 20), {3, -2, 20}}) {
        otter->SetPosition(place);
        Pass(0.1f);
        const glm::vec2 frame = *Interface::PlaceOf(*focus);
        EXPECT_LT(glm::distance(frame, glm::vec2(camera->WorldToScreen(place))), 1);
    }
}

TEST_F(HighlightTest, ItsHandComesFromWhereThereIsRoom) {
    auto* target = SceneObject::Create("Target", Screens().GetCanvasTransform(eCanvasType::Main))->Add<Rect>();
    target->SetSize({120, 120});
    target->Owner()->Add<TouchArea>();
    auto* screen = Screens().ShowUI<UIHighlight>({.m_target = target->Owner(), .m_useTargetRectSize = true});
    // The middle and places near the four corners, where a hand that came from a fixed side would
    // leave the picture.
    for (const glm::vec2 place : {glm::vec2(0, 0), {-480, 900}, {480, 900}, {-480, -900}, {480, -900}}) {
        target->SetAnchoredPosition(place);
        Pass(2);
        const glm::vec2 middle(target->Owner()->Position());
        ASSERT_TRUE(screen->Asks());
        EXPECT_LT(glm::distance(screen->Asks()->place, middle), 1);
        const Rect* hand = Ref(screen->Owner()->Find("Hand"))->Get<Rect>();
        const Area own = hand->Local();
        // Starts inside out, so that the first corner sets both ends.
        Area seen{glm::vec2(1e6f), glm::vec2(-1e6f)};
        // The hand may be turned, so its lower left and upper right corner alone wouldn't give its
        // bounds; all four are taken to the world and the extremes kept.
        for (const glm::vec2 corner : {own.min, own.max, {own.min.x, own.max.y}, {own.max.x, own.min.y}}) {
            const glm::vec2 at(hand->Owner()->ToWorld() * glm::vec4(corner, 0, 1));
            seen = {glm::min(seen.min, at), glm::max(seen.max, at)};
        }
        // The hand may stick out by 15 units at most.
        const Area picture{{0, 0}, {1080, 1920}};
        EXPECT_TRUE(picture.Grown(15).Contains(seen)) << place.x << ", " << place.y;
        EXPECT_LT(glm::distance(glm::vec2(hand->Owner()->Position()), middle), 75) << "the fingertip";
    }
    target->Get<TouchArea>()->SetEnabled(false);
    Pass(0.1f);
    EXPECT_FALSE(screen->Asks()) << "a tap wouldn't count";
}
}  // namespace
