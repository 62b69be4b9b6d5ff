#pragma once

#include "engine/component.h"
#include "engine/reflect.h"
#include "engine/scene_object.h"

class Image;

// A small hand on what somebody says: it shows once a tap there counts.
class TapSign : public Component {
public:
    // What to tap, or null while a tap does nothing.
    SceneObject* Invites() const;
    void SetControl(SceneObject* control) { m_control = control; }

    void OnCreate() override;
    void OnLateFrame() override;
    FIELDS(m_control)

private:
    Ref<SceneObject> m_control;
    Ref<Image> m_image;
};
