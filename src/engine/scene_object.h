#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/component_type.h"
#include "engine/ref.h"

class Scene;

// What stays as it is when an object gets another parent.
enum class Keep { WorldPose, LocalPose };

// One thing in the tree of a scene: a name, a place in the world, children in drawing order, and components that make
// it what it is. Objects are made by Create or from a template and owned by their scene.
class SceneObject final : public Object {
public:
    // Makes an active object in the active scene, under the parent or as a root.
    static SceneObject* Create(std::string name, SceneObject* parent = nullptr);

    // For builders of trees: makes an object that is not active yet, nor is anything that is put below it, until Wake
    // runs the hooks of the whole tree. So the children are there and the fields are filled before the first hook.
    static SceneObject* CreateAsleep(std::string name, SceneObject* parent = nullptr);
    void Wake();

    ~SceneObject() override;

    // At once: the hooks have run and every reference reads absent when this returns. Otherwise at the end of the frame
    // or after so many seconds.
    void DestroyNow();
    void Destroy(float afterSeconds = 0);

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    std::string Path() const;  // "Canvas/Panel/Title": the names from the root down to this
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }
    int Layer() const { return m_layer; }
    void SetLayer(int layer) { m_layer = layer; }
    void SetLayerOfTree(int layer);  // this object and everything below it

    bool IsActiveSelf() const { return m_activeSelf; }
    bool IsActive() const { return m_active; }  // itself and all above it
    void SetActive(bool active);

    // The tree. Sibling order is drawing order.
    SceneObject* Parent() const { return m_parent; }
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);  // last among its children; null: a root
    std::span<SceneObject* const> Children() const { return {m_children.data(), m_children.size()}; }
    int SiblingIndex() const;
    void SetSiblingIndex(int index);                  // -1, or any beyond: the last
    bool IsBelow(const SceneObject* ancestor) const;  // itself counts

    // Keeps this object and all below it when another scene replaces the loaded one. It becomes a root.
    void KeepAcrossScenes();

    // Direct children first (a name with "/" is followed as a path), then the object itself, then everything below it
    // depth-first, inactive ones included. Null when nothing has that name.
    SceneObject* Find(std::string_view name);
    SceneObject& Need(std::string_view name);  // throws when nothing has it
    // The child of that name, or what a path of names leads to.
    SceneObject* FindChild(std::string_view path) const { return FollowPath(Children(), path); }

    // The pose, in the parent's space and in the world's.
    const glm::vec3& LocalPosition() const { return m_position; }
    const glm::quat& LocalRotation() const { return m_rotation; }
    const glm::vec3& LocalScale() const { return m_scale; }
    void SetLocalPosition(const glm::vec3& position);
    void SetLocalRotation(const glm::quat& rotation);
    void SetLocalScale(const glm::vec3& scale);
    glm::vec3 Position() const;
    glm::quat Rotation() const;
    glm::vec3 WorldScale() const;
    void SetPosition(const glm::vec3& position);
    void SetRotation(const glm::quat& rotation);
    const glm::mat4& ToWorld() const;
    glm::vec3 Forward() const { return Rotation() * glm::vec3(0, 0, 1); }
    glm::vec3 Right() const { return Rotation() * glm::vec3(1, 0, 0); }
    glm::vec3 Up() const { return Rotation() * glm::vec3(0, 1, 0); }
    void LookAt(const glm::vec3& target, const glm::vec3& up = {0, 1, 0});
    // Grows whenever the world pose may have changed: for caches of what follows from it.
    uint32_t PoseVersion() const;

    // Components. T may be a class of components or an interface that some of them implement.
    template<class T> T* Add() { return static_cast<T*>(Add(ComponentType::Of<T>())); }
    Component* Add(const ComponentType& type);
    template<class T> T* GetOrAdd() {
        if (T* found = Get<T>()) return found;
        return Add<T>();
    }
    void Remove(Component* component);  // at once
    const std::vector<std::unique_ptr<Component>>& Components() const { return m_components; }

    // The first of that class or derived from it (Get) or of exactly that class (GetExact) on this object.
    template<class T> T* Get() const {
        for (size_t i = 0; i < m_components.size(); ++i)
            if (T* found = As<T>(m_components[i].get()); found && HasArrived(*m_components[i])) return found;
        return nullptr;
    }
    // For what a template has to bring: throws where it is missing.
    template<class T> T& Need() const {
        if (T* found = Get<T>()) return *found;
        ThrowAbsentReference(typeid(T).name());
    }
    template<class T> T* GetExact() const {
        for (size_t i = 0; i < m_components.size(); ++i)
            if (Component& component = *m_components[i]; typeid(component) == typeid(T) && HasArrived(component))
                return static_cast<T*>(&component);
        return nullptr;
    }
    // The same on this object and all below it, in hierarchy order.
    template<class T> T* GetInChildren(bool inactiveToo = false) const;
    template<class T> std::vector<T*> GetAllInChildren(bool inactiveToo = false) const;
    template<class T> T* GetInParents() const {
        for (const SceneObject* object = this; object; object = object->m_parent)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    // Calls visit(SceneObject&) for this object and everything below it in hierarchy order.
    template<class F> void ForEachInTree(F&& visit, bool inactiveToo = true) {
        if (!inactiveToo && !m_active) return;
        visit(*this);
        for (size_t i = 0; i < m_children.size(); ++i) m_children[i]->ForEachInTree(visit, inactiveToo);
    }

private:
    friend class Scene;
    friend class Engine;  // runs the hooks

    SceneObject(std::string name, Scene* scene);

    static SceneObject* FollowPath(std::span<SceneObject* const> among, std::string_view path);
    static SceneObject* FindBelow(std::span<SceneObject* const> among, std::string_view name);
    std::vector<SceneObject*>& Siblings() const;  // with this among them
    void Detach();
    void MoveTo(SceneObject* parent, Scene* scene, Keep keep);
    void RefreshActive();
    void PoseChanged();
    void RefreshPose() const;

    // False for a component that has gone. One whose OnCreate is still to come in the activation under way gets it now.
    static bool HasArrived(Component& component) {
        if (component.IsExpected()) [[unlikely]]
            CreateNow(component);
        return component.IsAlive();
    }
    static void CreateNow(Component& component);
    // The same for all those on this object and below it that match.
    void LetArrive(bool (*matches)(Component*), bool inactiveToo);

    template<class T> static T* As(Component* component) {
        if constexpr (std::is_same_v<T, Component>)
            return component;
        else if constexpr (std::is_final_v<T>)
            return typeid(*component) == typeid(T) ? static_cast<T*>(component) : nullptr;
        else
            return dynamic_cast<T*>(component);
    }

    std::string m_name;
    std::string m_tag;
    int m_layer = 0;
    bool m_activeSelf = true;
    bool m_active = false;
    bool m_asleep = false;  // being built
    bool m_dying = false;   // being destroyed
    Scene* m_scene;
    SceneObject* m_parent = nullptr;
    std::vector<SceneObject*> m_children;
    std::vector<std::unique_ptr<Component>> m_components;

    glm::vec3 m_position{0};
    glm::quat m_rotation{1, 0, 0, 0};
    glm::vec3 m_scale{1};
    // The pose in the world as it was last asked for. While it is stale, so is that of everything below.
    mutable glm::mat4 m_toWorld{1};
    mutable glm::quat m_worldRotation{1, 0, 0, 0};
    mutable uint32_t m_poseVersion = 0;
    mutable bool m_poseStale = true;
};

template<class T> T* SceneObject::GetInChildren(bool inactiveToo) const {
    if (!inactiveToo && !m_active) return nullptr;
    if (T* found = Get<T>()) return found;
    for (size_t i = 0; i < m_children.size(); ++i)
        if (T* found = m_children[i]->GetInChildren<T>(inactiveToo)) return found;
    return nullptr;
}

template<class T> std::vector<T*> SceneObject::GetAllInChildren(bool inactiveToo) const {
    std::vector<T*> found;
    bool isComplete = true;
    const_cast<SceneObject*>(this)->ForEachInTree(
        [&](SceneObject& object) {
            for (const auto& component : object.m_components) {
                T* match = As<T>(component.get());
                if (!match) continue;
                found.push_back(match);
                if (component->IsExpected()) isComplete = false;
            }
        },
        inactiveToo);
    if (isComplete) return found;
    const_cast<SceneObject*>(this)->LetArrive([](Component* component) { return As<T>(component) != nullptr; },
                                              inactiveToo);
    return GetAllInChildren<T>(inactiveToo);  // the hooks may have changed the tree
}

template<class T> T* Component::Get() const { return m_owner->Get<T>(); }
template<class T> T& Component::Need() const { return m_owner->Need<T>(); }
template<class T> T* Component::GetInChildren(bool inactiveToo) const { return m_owner->GetInChildren<T>(inactiveToo); }
