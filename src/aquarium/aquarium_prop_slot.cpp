/*
 * Makes a decoration answer to taps and drags. OnCreate hangs its shape below a new root, Init
 * then ties it to the agent and to its data, and a tap hands that data to the decorating screen.
 * Between EnableEditor and DisableEditor the handle's drags go to Drag, which passes them on to
 * AquariumPropAgent::TranslateProp.
 */
#include "aquarium/aquarium_prop_slot.h"

#include "aquarium/aquarium_prop_agent.h"
#include "aquarium/ui_aquarium_decorating.h"
#include "engine/interface/canvas.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model_renderer.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(AquariumPropSlot);

namespace {
// A whole model below the thing, or else the first of its parts.
SceneObject* FindShape(const SceneObject& thing) {
    for (const SceneObject* child : thing.Children())
        if (const auto* model = child->GetInChildren<ModelRenderer>(true)) return model->Owner();
    for (const SceneObject* child : thing.Children())
        if (const auto* part = child->GetInChildren<MeshRenderer>(true)) return part->Owner();
    return nullptr;
}
}  // namespace

void AquariumPropSlot::OnCreate() {
    TouchableObject::OnCreate();
    // Looked for before root exists, so root is not among the children that are searched.
    SceneObject* shape = FindShape(*Owner());
    m_root = SceneObject::Create("root", Owner());
    if (!shape) return;
    // Root takes the shape's place and the shape sits at its zero, so a turn of root spins the
    // shape where it stands.
    m_root->SetPosition(shape->Position());
    shape->SetParent(m_root.Get(), Keep::LocalPose);
    shape->SetLocalPosition({0, 0, 0});
}

void AquariumPropSlot::Init(AquariumPropAgent& agent, const ActiveProp& prop) {
    m_agent = &agent;
    m_activeAquariumDecoProp = prop;
}

void AquariumPropSlot::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    UIManager& screens = UIManager::Instance();
    if (screens.IsShowUI<UIAquariumDecorating>() && m_activeAquariumDecoProp.m_tf)
        screens.GetUI<UIAquariumDecorating>()->Edit(m_activeAquariumDecoProp);
}

void AquariumPropSlot::EnableEditor(SceneObject& handle) {
    m_handle = handle.Get<PropMoveHandle>();
    if (m_handle) m_handle->m_onDrag = WhileThere(this, &AquariumPropSlot::Drag);
    if (m_agent) m_agent->EditorMode(true);
}

void AquariumPropSlot::DisableEditor() {
    if (m_handle) m_handle->m_onDrag = {};
    m_handle = nullptr;
    if (m_agent) m_agent->EditorMode(false);
}

void AquariumPropSlot::Drag(const glm::vec2& way) {
    constexpr float WorldPerUnit = 0.001f;
    // A drag of zero length has no direction, and normalize would divide by zero.
    if (!m_agent || !m_activeAquariumDecoProp.m_tf || way == glm::vec2(0)) return;
    const glm::vec2 direction = glm::normalize(way);
    // At 2 pixels per unit, a drag of 100 pixels is 50 units and moves the decoration by 0.05.
    m_agent->TranslateProp(m_activeAquariumDecoProp, {direction.x, 0, direction.y},
                           glm::length(way) / CanvasKeeper::PixelsPerUnit() * WorldPerUnit);
}
