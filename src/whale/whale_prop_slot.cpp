#include "whale/whale_prop_slot.h"

#include "engine/component_type.h"

void WhalePropSlot::Init(WhalePropAgent&, const ActiveProp&) {}
void WhalePropSlot::SetCollider(bool) {}
void WhalePropSlot::DisableEditor() {}
void WhalePropSlot::EnableEditor(SceneObject&) {}
REGISTER_COMPONENT(WhalePropSlot);
