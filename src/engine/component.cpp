/*
 * Hands a component's requests on to the engine, the routines and the delayed calls, and turns
 * away those that come too late in its life.
 */
#include "engine/component.h"

#include "engine/delayed_calls.h"
#include "engine/engine.h"
#include "engine/routines.h"
#include "engine/scene_object.h"

bool Component::IsActive() const { return m_enabled && m_owner->IsActive() && IsAlive(); }

void Component::SetEnabled(bool enabled) {
    // Set before Settle, which is handed only the component and has to find the new state in it.
    m_enabled = enabled;
    Engine::Get().Settle(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    // Asks whether the object is active, not whether this component is enabled; a refusal gives an
    // empty handle.
    if (!routine || !IsAlive() || m_isLeaving || !m_owner->IsActive()) return {};
    return Routines::Get().Start(*this, std::move(routine));
}

void Component::StopRoutines() { Routines::Get().StopAll(*this); }

void Component::CallLater(std::string_view name, float seconds, std::function<void()> call, float repeat) {
    if (!IsAlive() || m_isLeaving) return;
    m_hasCalls = true;
    DelayedCalls::Get().Add(*this, name, seconds, std::move(call), repeat);
}

void Component::CancelCall(std::string_view name) { DelayedCalls::Get().Cancel(*this, name); }
void Component::CancelCalls() { DelayedCalls::Get().CancelAll(*this); }
bool Component::IsCalling(std::string_view name) const { return DelayedCalls::Get().Has(*this, name); }
