#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/ref.h"
#include "engine/routine.h"

class SceneObject;
struct ComponentType;

// Why a component goes: taken away by somebody, or with its whole scene.
enum class Farewell { Removed, SceneEnds };

// One ability of a scene object. The hooks below are called by the engine; override those you need. An exception in a
// hook is logged with its place, and the frame goes on.
class Component : public Object {
public:
    // Once, inside the call that creates it while its object is active in the hierarchy; for an object authored
    // inactive, inside its first activation. Authored fields are filled and children exist.
    virtual void OnCreate() {}
    // On every activation and deactivation, inside the activating call, in hierarchy order.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Once, after the creating call has returned and before the first of the three below.
    virtual void OnStart() {}
    // Every frame; and again after tweens and clips have moved things.
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    // Every fixed step (Time::FixedStep), none or several in a frame.
    virtual void OnFixedStep() {}
    virtual void OnDestroy(Farewell) {}
    // The application's own events, for active components.
    virtual void OnFocus(bool /*gained*/) {}
    virtual void OnPause(bool /*asleep*/) {}
    virtual void OnQuit() {}
    // A collider of another object entered or left a trigger on this object.
    virtual void OnTriggerEnter(Component* /*collider*/) {}
    virtual void OnTriggerLeave(Component* /*collider*/) {}
    // A clip or an eased animation has written authored fields of this component.
    virtual void OnAnimated() {}

    SceneObject* Owner() const { return m_owner; }
    const ComponentType& Kind() const { return *m_kind; }

    bool IsEnabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    // Enabled, on an object that is active in the hierarchy.
    bool IsActive() const;

    // Starts a routine that lives on this component: it runs at once up to its first wait, and stops when the object is
    // switched off or destroyed, or through the handle; disabling the component alone leaves it running. On an inactive
    // object it does nothing. A callable that returns a Routine is kept alive with what it captured.
    RoutineHandle StartRoutine(Routine routine);
    template<class F>
        requires std::is_invocable_r_v<Routine, F>
    RoutineHandle StartRoutine(F callable) {
        return StartRoutine(KeepCallable(std::move(callable)));
    }
    void StopRoutines();

    // A delayed call: it survives the object being switched off and dies with the component. Seconds of frame time;
    // with a repeat above 0 it comes again every so many seconds. The earliest is the next frame. Calling under the
    // name of one under way adds another.
    void CallLater(std::string_view name, float seconds, std::function<void()> call, float repeat = 0);
    void CancelCall(std::string_view name);
    void CancelCalls();
    bool IsCalling(std::string_view name) const;

    // Shorthands for the owner's operations of the same names (scene_object.h).
    template<class T> T* Get() const;
    template<class T> T& Need() const;
    template<class T> T* GetInChildren(bool inactiveToo = false) const;

private:
    friend class SceneObject;
    friend class Engine;        // runs the hooks
    friend class Routines;      // runs the routines
    friend class DelayedCalls;  // runs the delayed calls

    template<class F> static Routine KeepCallable(F callable) { co_await callable(); }

    SceneObject* m_owner = nullptr;
    const ComponentType* m_kind = nullptr;
    RoutineRoot* m_routines = nullptr;  // the first of those that live here
    enum class Phase : uint8_t { New, InCreation, Created } m_phase = Phase::New;
    bool m_enabled = true;
    bool m_isLive = false;  // between OnEnable and OnDisable
    bool m_hasStarted = false;
    bool m_isLeaving = false;  // has had its OnDestroy, or has it now
    bool m_isListed = false;   // stands in the lists of those who are called every frame
    bool m_hasCalls = false;   // delayed ones, now or before
};
