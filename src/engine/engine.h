#pragma once

#include <memory>
#include <span>
#include <vector>

#include "engine/component.h"

// Runs the life of objects and components: which hook is called when. For the files of this folder; everybody else
// works with SceneObject, Component, Scenes and World.
//
// Hooks may create, destroy, move and switch anything, so nothing here walks a live tree while it calls them: a change
// first sets the flags of the whole tree and notes the components concerned, and then brings each of them in line with
// what is true when its turn comes. Memory is freed at the end of the frame only.
class Engine {
public:
    static Engine& Get();

    // Switches trees on or off, with all hooks, where a flag or a parent has changed what they should be.
    void Refresh(std::span<SceneObject* const> trees);

    void Begin(Component& component);   // just added
    void Create(Component& component);  // calls OnCreate if it is due
    void Settle(Component& component);  // calls OnEnable or OnDisable if one is due

    void Remove(Component& component);
    void Destroy(std::span<SceneObject* const> trees, Farewell why);
    void DestroyLater(SceneObject& object, float seconds);

    // The parts of a frame.
    void CallFrameHooks();
    void CallLateFrameHooks();
    void CallFixedStepHooks();
    void DestroyDue();
    void FreeMemory();

    void Reset();

private:
    struct Doomed {
        Ref<SceneObject> object;
        double due;
    };

    static bool ShouldBeActive(const SceneObject& object);
    static void SetActive(SceneObject& tree, bool active, std::vector<Component*>& concerned);
    void Leave(Component& component, Farewell why);
    void Bury(SceneObject& tree);
    void CallStarts();
    template<auto Hook> static void CallAll(const std::vector<Component*>& list, const char* name);

    std::vector<Component*> m_starts;  // enabled ones whose OnStart is still to come
    // Those of a class that has the hook, from an activation on until they are found inactive at the end of a frame.
    std::vector<Component*> m_frame;
    std::vector<Component*> m_lateFrame;
    std::vector<Component*> m_fixedStep;
    bool m_hasIdle = false;  // some in the lists above have been switched off
    std::vector<Doomed> m_doomed;
    std::vector<std::unique_ptr<Object>> m_gone;  // destroyed, to be freed at the end of the frame
};
