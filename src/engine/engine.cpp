/*
 * Drives the hooks of components through activation, frames and destruction. A change sets the
 * flags of whole trees first, then lets Create and Settle bring each component in line, which puts
 * those with frame hooks on lists that the frame calls walk. Destroyed things are parked in
 * m_gone, and FreeMemory clears the lists of inactive components before it frees them. Raw
 * pointers gathered during a frame therefore stay valid until then, whatever the hooks do.
 */
#include "engine/engine.h"

#include "engine/delayed_calls.h"
#include "engine/routines.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"

namespace {
// Calls use(thing) for each. Whole scenes come and go here, which no cache holds: memory is fetched some steps ahead.
template<class Pointer, class F> void ForEachOf(std::vector<Pointer>& things, F&& use) {
    // Of 20 things, the first step fetches the ninth; the last eight steps have nothing left to
    // fetch.
    constexpr size_t Ahead = 8;
    for (size_t i = 0; i < things.size(); ++i) {
        if (i + Ahead < things.size()) {
            const char* next = reinterpret_cast<const char*>(&*things[i + Ahead]);
            __builtin_prefetch(next);
            __builtin_prefetch(next + 64);
        }
        use(things[i]);
    }
}
}  // namespace

// Never destroyed: objects of other files may outlive main.
Engine& Engine::Get() {
    static Engine& engine = *new Engine;
    return engine;
}

// Asks for the parent's actual state and not for its wish, so a parent's m_active must be up to
// date before its children are judged.
bool Engine::ShouldBeActive(const SceneObject& object) {
    return object.m_activeSelf && !object.m_asleep && !object.m_dying &&
           (object.m_parent ? object.m_parent->m_active : !object.m_scene->m_asleep);
}

void Engine::SetActive(SceneObject& tree, bool active, std::vector<Component*>& concerned) {
    tree.m_active = active;
    for (const auto& component : tree.m_components) {
        concerned.push_back(component.get());
        if (active && component->m_phase == Component::Phase::New) component->Expect();
    }
    // A child that already is as it should be keeps its whole subtree out of this: one switched
    // off by itself stays off when its parent goes on.
    for (SceneObject* child : tree.m_children)
        if (ShouldBeActive(*child) != child->m_active) SetActive(*child, active, concerned);
}

void Engine::Refresh(std::span<SceneObject* const> trees) {
    std::vector<Component*> concerned;
    for (SceneObject* tree : trees)
        if (const bool active = ShouldBeActive(*tree); active != tree->m_active) SetActive(*tree, active, concerned);
    // Two passes, so that each component concerned has had its turn at OnCreate before the first
    // of them gets OnEnable and perhaps looks for the others.
    ForEachOf(concerned, [this](Component* component) { Create(*component); });
    ForEachOf(concerned, [this](Component* component) { Settle(*component); });
}

void Engine::Begin(Component& component) {
    Create(component);
    Settle(component);
}

void Engine::Create(Component& component) {
    component.Arrive();
    if (!component.IsAlive() || !component.m_owner->m_active || component.m_phase != Component::Phase::New) return;
    // Set before the hook: a nested call can't create it twice, and Settle holds back OnEnable
    // until the phase is Created.
    component.m_phase = Component::Phase::InCreation;
    World::Try(&component, "OnCreate", [&] { component.OnCreate(); });
    component.m_phase = Component::Phase::Created;
}

// Compares what the component should be with m_isLive and calls a hook only on a difference, so it
// may be called at any time and repeatedly.
void Engine::Settle(Component& component) {
    if (!component.IsAlive()) return;
    if (!component.m_owner->m_active) Routines::Get().StopAll(component);
    const bool live = component.IsActive() && !component.m_isLeaving && component.m_phase == Component::Phase::Created;
    if (live == component.m_isLive) return;
    // Noted before the hook, which may itself switch things and come back here.
    component.m_isLive = live;
    if (!live) {
        m_hasIdle = true;
        World::Try(&component, "OnDisable", [&] { component.OnDisable(); });
        return;
    }
    // Off and on again before its start puts it here twice; CallStarts passes over the second
    // entry.
    if (!component.m_hasStarted) m_starts.push_back(&component);
    // It may still be listed from an earlier activation in this frame, and a second entry would
    // call its hooks twice.
    if (!component.m_isListed) {
        const ComponentType& type = component.Kind();
        if (type.onFrame) m_frame.push_back(&component);
        if (type.onLateFrame) m_lateFrame.push_back(&component);
        if (type.onFixedStep) m_fixedStep.push_back(&component);
        component.m_isListed = true;
    }
    World::Try(&component, "OnEnable", [&] { component.OnEnable(); });
}

void Engine::Leave(Component& component, Farewell why) {
    if (!component.IsAlive() || component.m_isLeaving) return;
    // Makes Settle see it as no longer live, which brings OnDisable before OnDestroy, and keeps a
    // hook from starting the farewell again.
    component.m_isLeaving = true;
    Settle(component);
    // One that never had OnCreate gets no OnDestroy either.
    if (component.m_phase != Component::Phase::New)
        World::Try(&component, "OnDestroy", [&] { component.OnDestroy(why); });
    // After the hooks, since these may have started routines of their own.
    Routines::Get().StopAll(component);
    if (component.m_hasCalls) DelayedCalls::Get().OwnerLeaves();
}

void Engine::Remove(Component& component) {
    if (!component.IsAlive() || component.m_isLeaving) return;
    Leave(component, Farewell::Removed);
    if (!component.IsAlive()) return;  // its whole object was destroyed on the way
    component.BecomeAbsent();
    auto& all = component.m_owner->m_components;
    const auto place = std::ranges::find(all, &component, &std::unique_ptr<Component>::get);
    // Ownership moves to m_gone, because the frame lists and callers further up may still hold the
    // pointer.
    m_gone.push_back(std::move(*place));
    all.erase(place);
}

void Engine::Destroy(std::span<SceneObject* const> trees, Farewell why) {
    // Dying trees count as inactive, so Refresh sends OnDisable through all of them before the
    // first OnDestroy.
    for (SceneObject* tree : trees) tree->m_dying = true;
    Refresh(trees);
    std::vector<Component*> leaving;
    for (SceneObject* tree : trees) {
        // A hook may have destroyed this tree in the meantime.
        if (!tree->IsAlive()) continue;
        tree->ForEachInTree([&](SceneObject& object) {
            object.m_dying = true;
            for (const auto& component : object.m_components) leaving.push_back(component.get());
        });
    }
    ForEachOf(leaving, [&](Component* component) { Leave(*component, why); });
    // The last first, which is where Detach looks for them: a scene may have thousands of roots.
    for (size_t i = trees.size(); i-- > 0;)
        if (trees[i]->IsAlive()) trees[i]->Detach();
    for (SceneObject* tree : trees)
        if (tree->IsAlive()) Bury(*tree);
}

// Each object gets its own entry in m_gone, and its components go with it as their owner is freed.
void Engine::Bury(SceneObject& tree) {
    tree.ForEachInTree([this](SceneObject& object) {
        for (const auto& component : object.m_components) component->BecomeAbsent();
        object.BecomeAbsent();
        m_gone.emplace_back(&object);
    });
}

void Engine::DestroyLater(SceneObject& object, float seconds) {
    // The tolerance makes a frame that falls short of the time by a rounding error count as due.
    m_doomed.push_back({&object, Time::Now() + seconds - Time::Tolerance});
}

void Engine::DestroyDue() {
    const auto isDue = [now = Time::Now()](const Doomed& doomed) { return doomed.due <= now; };
    // Taken out before anything is destroyed, since hooks may call DestroyLater and change
    // m_doomed. An object that is gone by its turn is passed over.
    std::vector<Doomed> due;
    std::ranges::copy_if(m_doomed, std::back_inserter(due), isDue);
    std::erase_if(m_doomed, isDue);
    for (const Doomed& doomed : due)
        if (SceneObject* object = doomed.object.Get()) object->DestroyNow();
}

void Engine::CallStarts() {
    // The size is read anew each time: what an OnStart enables is appended and starts in this same
    // pass. Those no longer live are dropped, and Settle enters them again when they are switched
    // on.
    for (size_t i = 0; i < m_starts.size(); ++i) {
        Component* component = m_starts[i];
        if (!component->m_isLive || component->m_hasStarted) continue;
        component->m_hasStarted = true;
        World::Try(component, "OnStart", [component] { component->OnStart(); });
    }
    m_starts.clear();
}

template<auto Hook> void Engine::CallAll(const std::vector<Component*>& list, const char* name) {
    // What the hooks add stands behind the count and has its turn in the next frame.
    for (size_t i = 0, count = list.size(); i < count; ++i)
        if (Component* component = list[i]; component->m_isLive && component->m_hasStarted)
            World::Try(component, name, [component] { (component->*Hook)(); });
}

void Engine::CallFrameHooks() {
    // Starts come before each kind of hook. A component enabled during OnFrame has its OnStart
    // ahead of the late hooks that follow and joins them, but gets its first OnFrame a frame
    // later.
    CallStarts();
    CallAll<&Component::OnFrame>(m_frame, "OnFrame");
}

void Engine::CallLateFrameHooks() {
    CallStarts();
    CallAll<&Component::OnLateFrame>(m_lateFrame, "OnLateFrame");
}

void Engine::CallFixedStepHooks() {
    CallStarts();
    CallAll<&Component::OnFixedStep>(m_fixedStep, "OnFixedStep");
}

void Engine::FreeMemory() {
    // The lists are searched only after something was switched off. Whatever is about to be freed
    // has left them by the end of this block.
    if (std::exchange(m_hasIdle, false)) {
        const auto isIdle = [](const Component* component) { return !component->m_isLive; };
        std::erase_if(m_starts, isIdle);
        for (std::vector<Component*>* list : {&m_frame, &m_lateFrame, &m_fixedStep}) {
            // The mark must go before the entry does, or the next activation would believe it is
            // still listed.
            for (Component* component : *list)
                if (isIdle(component)) component->m_isListed = false;
            std::erase_if(*list, isIdle);
        }
    }
    DelayedCalls::Get().DropOrphans();
    // Emptied first, so that what destructors add to m_gone waits for the next call.
    auto gone = std::exchange(m_gone, {});
    ForEachOf(gone, [](std::unique_ptr<Object>& each) { each.reset(); });
}

void Engine::Reset() {
    m_doomed.clear();
    FreeMemory();
}
