#include "whale/prop_editor.h"

#include "engine/component_type.h"

void PropEditorUI::Init(const ActiveProp&, GetPropData) {}
void PropEditorUI::OnSave() {}
void PropEditorUI::OnClose() {}
void PropEditorUI::OnRemoveProp() {}
void PropEditorMenuUI::Set(const ActiveProp&) {}
void PropEditorMenuUI::ChangeAxis(Axis) {}
void PropEditorMenuUI::ChangeAxis() {}
void PropEditorMenuUI::OnRotation(float) {}
REGISTER_COMPONENT(PropMoveHandle);
REGISTER_COMPONENT(PropEditorUI);
REGISTER_COMPONENT(PropEditorMenuUI);
