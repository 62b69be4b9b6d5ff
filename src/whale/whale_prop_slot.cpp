/*
 * Lets the player pick and drag a thing that stands on the whale. A tap hands its guid to the
 * decorating screen, and the editor then lends it a handle whose drags pass through Drag to the
 * agent. Init has to come first, since it supplies the agent and the collider that the rest relies
 * on.
 */
#include "whale/whale_prop_slot.h"

#include "core/camera_manager.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/world/collider.h"
#include "ui/ui_manager.h"
#include "whale/ui_whale_decorating.h"
#include "whale/whale_prop_agent.h"

REGISTER_COMPONENT(WhalePropSlot);
REGISTER_COMPONENT(WhalePropSetting);

void WhalePropSlot::Init(WhalePropAgent& agent, const ActiveProp& activeProp) {
    m_agent = &agent;
    m_activeProp = activeProp;
    m_collider = GetInChildren<Collider>(true);
    SetCollider(false);
}

void WhalePropSlot::SetCollider(bool on) {
    if (m_collider) m_collider->SetEnabled(on);
}

void WhalePropSlot::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    auto* screen = UIManager::Instance().GetUI<UIWhaleDecorating>();
    if (screen && screen->IsShow() && screen->IsSeen())  // it makes room for photographs
        screen->OnSelectParts(m_activeProp.m_data->m_guid);
}

void WhalePropSlot::EnableEditor(SceneObject& handle) {
    m_handle = handle.Get<PropMoveHandle>();
    if (m_handle) {
        m_handle->m_onBegin = WhileThere(this, [this] { m_behind = {0, 0}; });
        m_handle->m_onDrag = WhileThere(this, &WhalePropSlot::Drag);
    }
    SetCollider(true);
}

void WhalePropSlot::DisableEditor() {
    if (m_handle) m_handle->m_onBegin = {}, m_handle->m_onDrag = {};
    m_handle = nullptr;
}

void WhalePropSlot::Drag(const glm::vec2& way) {
    if (!m_agent || !m_activeProp.m_tf) return;
    const CameraManager& cameras = CameraManager::Instance();
    const auto onScreen = [&] { return cameras.WorldToScreenPoint(m_activeProp.m_tf->Position()); };
    // The depth of the thing's own screen point is kept, so the goal turns back into a world point
    // just as far away.
    const glm::vec3 goal = onScreen() + glm::vec3(m_behind + way, 0);
    m_agent->TranslateProp(m_activeProp, cameras.ScreenToWorldPoint(goal));
    // Measured after the move: if the agent refused 10 pixels, they stay here, and a further drag
    // of 5 aims 15 ahead.
    m_behind = goal - onScreen();
}

void WhalePropSetting::OnStart() {
    const auto* shape = GetInChildren<MeshRenderer>();
    // With the object at 3 and the shape's middle at 5 it goes to 1, which brings the middle to 3.
    if (shape) Owner()->SetPosition(2.0f * Owner()->Position() - shape->Around().middle);
}
