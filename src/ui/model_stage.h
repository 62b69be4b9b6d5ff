#pragma once

#include "engine/component.h"
#include "engine/interface/pointer.h"
#include "engine/reflect.h"
#include "ui/swipe.h"

class Camera;

// A small round stage on a screen (style modelStage), where a model stands and turns under the finger. It has a camera
// of its own, which draws only while the stage is to be seen.
//
//     if (SceneObject* crab = m_stage->Show("Prefab/Folk/Crab")) crab->Need<NpcBaseModel>() …
class ModelStage : public Component, public DragHandler, public Swipe {
public:
    // Made from its template, in place of who was there, and with its face to the player. Null without a template.
    SceneObject* Show(std::string_view path);
    void Clear();
    void SetGround(bool shown);  // what swims needs none
    void TurnRound();            // shows the back
    void LightAll();             // also what the model has put on since
    // As large as there is room for above the ground, whatever its size in the world. What floats hangs in the middle.
    void FitIn(bool floats = false);

    void OnEnable() override;
    void OnLateFrame() override;
    void OnDisable() override;
    void OnDestroy(Farewell why) override;

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override { m_swipe = Direction::None; }

    FIELDS(m_size, m_height)

private:
    void Build();  // what the camera sees, once
    void FitPicture();

    // Of its picture, in units of the canvas; 0 for one that fills the screen, whatever its shape.
    glm::vec2 m_size{720, 720};
    float m_height = 1;  // of what fits onto it, in units of the world
    Ref<SceneObject> m_scene;
    Ref<SceneObject> m_root;  // the turntable
    Ref<SceneObject> m_model;
    Ref<Camera> m_eye;
};
