/*
 * Gives interface tests a ready canvas and the means to fill it, touch it and measure it. Places
 * are in canvas units with the origin at the bottom left. Touches are fed and followed by a World
 * frame, so each step of a gesture is handled before the next one; layout is brought up to date
 * before anything is measured. A derived SetUp has to call this one first, as Add hangs its
 * objects under the canvas made here.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/input.h"
#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/rect.h"
#include "engine/interface/rounded_rectangle.h"
#include "engine/picture/device.h"
#include "engine/scene.h"
#include "engine/scene_object.h"
#include "engine/world.h"

// Found by GoogleTest through the type of its argument, so a failed comparison shows coordinates
// instead of bytes.
inline void PrintTo(const Area& a, std::ostream* out) {
    *out << "(" << a.min.x << ", " << a.min.y << ") to (" << a.max.x << ", " << a.max.y << ")";
}

// A canvas of 1080 × 1920 without a window, and a finger.
class InterfaceStage : public testing::Test {
protected:
    void SetUp() override { m_canvas = MakeCanvas("Canvas", 0); }

    Canvas* MakeCanvas(std::string name, int order) {
        SceneObject* object = SceneObject::Create(std::move(name));
        object->Add<Rect>();
        auto* canvas = object->Add<Canvas>();
        canvas->SetOrder(order);
        Interface::Refresh();
        return canvas;
    }

    // A plain rectangle that can be seen and touched.
    Rect& Add(std::string name, const char* at, glm::vec2 size, Rect* parent = nullptr) {
        SceneObject* object = SceneObject::Create(std::move(name), parent ? parent->Owner() : m_canvas->Owner());
        Rect& rect = *object->Add<Rect>();
        Anchors anchors;
        // Takes a name such as "top-left" or numbers as text; a misspelt one fails the test and is
        // shown.
        EXPECT_TRUE(TextForm<Anchors>::Read(at, anchors)) << at;
        rect.SetSize(size);
        rect.SetPlace(anchors);
        object->Add<RoundedRectangle>();
        return rect;
    }

    static Area OnCanvas(const Rect& rect) {
        // Without this the rectangle might still have the place from before the last change.
        // Position counts in window pixels and Local in canvas units, so the corners hold where
        // the two are the same; at another scale, use only the size.
        Interface::Refresh();
        return rect.Local().Moved(rect.Owner()->Position());
    }

    static void Frame() { World::Frame(1 / 30.0); }
    static void Finger(Input::Touch::Phase phase, glm::vec2 at) {
        Input::FeedTouch(1, phase, at);
        Frame();
    }
    static void Tap(glm::vec2 at) {
        Finger(Input::Touch::Phase::Began, at);
        Finger(Input::Touch::Phase::Ended, at);
    }
    // In ten frames; the finger rests before it lifts unless it flicks.
    static void Drag(glm::vec2 from, glm::vec2 by, bool flicks = false) {
        Finger(Input::Touch::Phase::Began, from);
        for (int i = 1; i <= 10; ++i) Finger(Input::Touch::Phase::Moved, from + by * (float(i) / 10));
        // Fifteen frames are half a second at rest, so no speed is left when the finger lifts. A
        // flick skips them and lifts right after the last move.
        for (int i = 0; i < 15 && !flicks; ++i) Frame();
        Finger(Input::Touch::Phase::Ended, from + by);
    }

    Canvas* m_canvas = nullptr;
};
