#pragma once

#include "../ui/screen_test.h"
#include "engine/interface/canvas.h"
#include "engine/picture/camera.h"

// A camera that looks along the world's z axis, and a canvas for what floats over things.
class BubbleTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        SceneObject::Create("Eye")->Add<Camera>();
        m_canvas = SceneObject::Create("Bubbles");
        m_canvas->Add<Canvas>();
    }

    Ref<SceneObject> m_canvas;
};
