#pragma once

#include "core/touchable_object.h"
#include "player/prop_data.h"
#include "whale/prop_editor.h"

class AquariumPropAgent;

// On each decoration of a bowl: a tap opens its editor, while the player decorates. Its shape, the first that it
// finds, hangs below a new child "root", which turns it.
class AquariumPropSlot : public TouchableObject, public IEditorbleProp {
public:
    void Init(AquariumPropAgent& agent, const ActiveProp& prop);
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void DisableEditor() override;
    void EnableEditor(SceneObject& handle) override;

    void OnCreate() override;

    Ref<SceneObject> m_root;

private:
    void Drag(const glm::vec2& way);

    Ref<AquariumPropAgent> m_agent;
    ActiveProp m_activeAquariumDecoProp;
    Ref<PropMoveHandle> m_handle;
};
