#pragma once

#include "core/touchable_object.h"
#include "player/prop_data.h"
#include "whale/prop_editor.h"

class Collider;
class WhalePropAgent;

// On each thing that stands on the whale: a tap opens its editor, while the player decorates.
class WhalePropSlot : public TouchableObject, public IEditorbleProp {
public:
    void Init(WhalePropAgent& agent, const ActiveProp& activeProp);
    void SetCollider(bool on);
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void DisableEditor() override;
    void EnableEditor(SceneObject& handle) override;

private:
    void Drag(const glm::vec2& way);

    Ref<WhalePropAgent> m_agent;
    ActiveProp m_activeProp;
    Ref<Collider> m_collider;  // off, unless the player decorates
    Ref<PropMoveHandle> m_handle;
    glm::vec2 m_behind{0};  // how far the finger is ahead, in pixels: where nothing can stand, it goes on alone
};

// On the shape of a thing that shall turn about its middle: brings that to where the shape's object stands.
class WhalePropSetting : public Component {
public:
    void OnStart() override;
};
