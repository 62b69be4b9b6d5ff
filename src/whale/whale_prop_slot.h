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
    void DisableEditor() override;
    void EnableEditor(SceneObject& handle) override;
};
