#pragma once

#include "engine/component.h"
#include "engine/reflect.h"

class GameCamera3D;

// A quiet place: while the camera flies in this trigger, screens and bubbles are gone, and it turns to look at
// something. It leaves with the view that it came with. A dialog, or whatever else takes the camera, ends the rest.
class MainSceneRestMode : public Component {
public:
    void OnCreate() override;
    void OnTriggerEnter(Component* collider) override;
    void OnTriggerLeave(Component* collider) override;
    void OnFrame() override;

    FIELDS(m_lookAt)

private:
    void SetRests(bool rests);
    void ShowScreens();

    Ref<SceneObject> m_lookAt;
    Ref<GameCamera3D> m_visitor;  // the camera while it is inside
    bool m_rests = false;
};
