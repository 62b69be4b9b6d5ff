/*
 * Switches the hand's image every late frame by whether the control can be reached; it starts
 * hidden, and an inactive sign invites to nothing.
 */
#include "ui/tap_sign.h"

#include "engine/component_type.h"
#include "engine/interface/image.h"
#include "engine/interface/interface.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(TapSign);

void TapSign::OnCreate() {
    m_image = Get<Image>();
    m_image->SetEnabled(false);
}

SceneObject* TapSign::Invites() const {
    return Owner()->IsActive() && Interface::IsReachable(m_control.Get()) ? m_control.Get() : nullptr;
}

void TapSign::OnLateFrame() { m_image->SetEnabled(Invites() != nullptr); }
