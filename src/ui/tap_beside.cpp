/*
 * Hands a tap on to both the button and its listener, unless its own listener has actions or the
 * button's object is inactive.
 */
#include "ui/tap_beside.h"

#include "engine/interface/button.h"
#include "engine/scene_object.h"
#include "ui/button_event_listener.h"

REGISTER_COMPONENT(TapBeside);

void TapBeside::OnPointerClick(const PointerEvent& event) {
    const auto* own = Get<ButtonEventListener>();
    if ((own && own->HasActions()) || !m_button || !m_button->Owner()->IsActive()) return;
    m_button->OnPointerClick(event);
    if (auto* listener = m_button->Get<ButtonEventListener>()) listener->OnPointerClick(event);
}
