#pragma once

#include <memory>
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
    std::span<SceneObject* const> Roots() const { return m_roots; }

    // The first object of that name, searched root by root as SceneObject::Find does.
    SceneObject* Find(std::string_view name) const;

    // Every component of that class or interface under the roots, root by root in hierarchy order.
    template<class T> std::vector<T*> FindAll(bool inactiveToo = false) const {
        std::vector<T*> found;
        for (SceneObject* root : m_roots)
            for (T* each : root->GetAllInChildren<T>(inactiveToo)) found.push_back(each);
        return found;
    }
    template<class T> T* FindFirst(bool inactiveToo = false) const {
        for (SceneObject* root : m_roots)
            if (T* found = root->GetInChildren<T>(inactiveToo)) return found;
        return nullptr;
    }

private:
    friend class SceneObject;
    friend class Engine;  // world.cpp: what runs the hooks
    std::string m_name;
    std::vector<SceneObject*> m_roots;
};

// The scenes. One is active: new objects go there. Objects kept across scenes live in a scene of their own that never
// ends. A scene's template is the resource "Scenes/" + its name.
namespace Scenes {
Scene& Active();
Scene& Kept();

// Makes the scene the only loaded one (or one more), at the end of the frame: the old objects read absent before the
// first hook of the new ones runs. The routine ends when every OnCreate and OnEnable of the new scene has run.
Routine Load(std::string name);
Routine Add(std::string name);
bool IsLoading();

// An empty scene at once, for tests and tools.
Scene& Replace(std::string name);

// Searches of the active scene and of the kept objects.
SceneObject* Find(std::string_view name);
template<class T> T* FindFirst(bool inactiveToo = false) {
    if (T* found = Active().FindFirst<T>(inactiveToo)) return found;
    return Kept().FindFirst<T>(inactiveToo);
}
}  // namespace Scenes
