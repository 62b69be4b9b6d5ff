#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/routine.h"
#include "engine/scene_object.h"

// A loaded scene: the roots of its object tree, in order.
class Scene {
public:
    explicit Scene(std::string name) : m_name(std::move(name)) {}
    const std::string& Name() const { return m_name; }
    std::span<SceneObject* const> Roots() const { return {m_roots.data(), m_roots.size()}; }

    // The first object of that name: a root (a name with "/" is followed as a path), then everything depth-first,
    // inactive ones included.
    SceneObject* Find(std::string_view name) const;

    // Every component of that class or interface under the roots, root by root in hierarchy order.
    template<class T> std::vector<T*> FindAll(bool inactiveToo = false) const {
        std::vector<T*> found;
        for (size_t i = 0; i < m_roots.size(); ++i)
            for (T* each : m_roots[i]->GetAllInChildren<T>(inactiveToo)) found.push_back(each);
        return found;
    }
    template<class T> T* FindFirst(bool inactiveToo = false) const {
        for (size_t i = 0; i < m_roots.size(); ++i)
            if (T* found = m_roots[i]->GetInChildren<T>(inactiveToo)) return found;
        return nullptr;
    }

private:
    friend class SceneObject;
    friend class Engine;       // runs the hooks
    friend class SceneKeeper;  // scene.cpp: loads and ends scenes

    std::string m_name;
    std::vector<SceneObject*> m_roots;
    bool m_asleep = false;  // being built, or ended: nothing in it is active
};

// The scenes. One is active: new objects go there. Objects kept across scenes live in a scene of their own that never
// ends.
namespace Scenes {
Scene& Active();
Scene& Kept();
std::vector<Scene*> All();  // the active one first, the kept objects last

// Makes the scene the only loaded one (or one more), at the end of the frame: the old objects read absent before the
// first hook of the new ones runs. What is answered can be awaited: it holds when every OnCreate and OnEnable of the
// new scene has run.
Until Load(std::string name);
Until Add(std::string name);
// Has new objects go there from now on: the latest of that name. False when none is loaded.
bool Activate(std::string_view name);
bool IsLoading();

// Who fills a scene that is loaded: he creates its objects in the ordinary way, and their hooks run when all of them
// are there. False when there is no scene of that name. Answers the one before.
using Builder = std::function<bool(const std::string& name)>;
Builder SetBuilder(Builder builder);

// An empty scene at once, for tests and tools.
Scene& Replace(std::string name);

// Searches of all scenes.
SceneObject* Find(std::string_view name);
template<class T> T* FindFirst(bool inactiveToo = false) {
    for (const Scene* scene : All())
        if (T* found = scene->FindFirst<T>(inactiveToo)) return found;
    return nullptr;
}
template<class T> std::vector<T*> FindAll(bool inactiveToo = false) {
    std::vector<T*> found;
    for (const Scene* scene : All())
        for (T* each : scene->FindAll<T>(inactiveToo)) found.push_back(each);
    return found;
}
}  // namespace Scenes
