#pragma once

#include <functional>

#include "common/ordered_map.h"
#include "engine/scene_object.h"

// Calls take(T&) for what lies below the target, in order. Below an object with the ignored tag nothing is looked at,
// though the object itself is.
template<class T, class F> void ForEachBelow(SceneObject& target, std::string_view ignoreTag, F&& take) {
    if (!ignoreTag.empty() && target.Tag() == ignoreTag) return;
    for (size_t i = 0; i < target.Children().size(); ++i) {
        SceneObject& child = *target.Children()[i];
        if (T* found = child.Get<T>()) take(*found);
        ForEachBelow<T>(child, ignoreTag, take);
    }
}

void WarnOfMissing(std::string_view type, std::string_view name);
void TellOfSeveral(std::string_view type, std::string_view name);

// A control, or null where the template lacks it: using it then throws, which is logged, instead of crashing the game.
template<class T> class Control : public Ref<T> {
public:
    using Ref<T>::Ref;
    operator T*() const { return this->Get(); }
};

// Controls by the names of their objects. A name that isn't there gives null and a warning. Of several that are named
// alike, the last one stays; asking for it is an error, since another may have been meant.
template<class T> class ComponentDictionary {
public:
    ComponentDictionary() = default;
    explicit ComponentDictionary(SceneObject* target) { AddComponent(target->GetAllInChildren<T>(true)); }
    explicit ComponentDictionary(Component* target) : ComponentDictionary(target->Owner()) {}
    ComponentDictionary(Component* target, std::string_view ignoreTag) { SearchComponent(target, ignoreTag); }

    Control<T> operator[](std::string_view name) const;
    // For controls that some templates do without.
    bool HasComponent(std::string_view name) const { return m_dictionary.Contains(std::string(name)); }

    void AddComponent(const std::string& name, T* value) {
        Named named{Ref<T>(value)};
        if (const Named* before = m_dictionary.Find(name))
            named.isOneOfSeveral = before->isOneOfSeveral || (*before && (*before)->Owner() != value->Owner());
        m_dictionary.Set(name, named);
    }
    template<class List> void AddComponent(const List& list) {
        for (const auto& each : list)
            if (each) AddComponent(each->Owner()->Name(), &*each);
    }
    void RemoveComponent(const std::string& name) { m_dictionary.Remove(name); }
    void SearchComponent(Component* target, std::string_view ignoreTag) {
        ForEachBelow<T>(*target->Owner(), ignoreTag, [&](T& found) { AddComponent(found.Owner()->Name(), &found); });
    }
    void Clear() { m_dictionary.clear(); }

    size_t GetCount() const { return m_dictionary.size(); }
    std::vector<std::string> Keys() const {
        std::vector<std::string> keys;
        for (const auto& [name, value] : m_dictionary) keys.push_back(name);
        return keys;
    }
    std::vector<T*> GetValueList() const {
        std::vector<T*> values;
        for (const auto& [name, value] : m_dictionary) values.push_back(value.Get());
        return values;
    }
    const auto& GetDictionary() const { return m_dictionary; }

private:
    struct Named : Ref<T> {
        bool isOneOfSeveral = false;  // of different objects
    };
    OrderedMap<std::string, Named> m_dictionary;
};

template<class T> Control<T> ComponentDictionary<T>::operator[](std::string_view name) const {
    const Named* found = m_dictionary.Find(std::string(name));
    if (!found) WarnOfMissing(TypeName<T>(), name);
    if (found && found->isOneOfSeveral) TellOfSeveral(TypeName<T>(), name);
    return found ? found->Get() : nullptr;
}

// Controls in the order of the template; names may repeat.
template<class T> class ComponentList {
public:
    ComponentList() = default;
    explicit ComponentList(SceneObject* target) { AddComponent(target->GetAllInChildren<T>(true)); }
    explicit ComponentList(Component* target) : ComponentList(target->Owner()) {}
    ComponentList(Component* target, std::string_view ignoreTag) { SearchComponent(target, ignoreTag); }

    Control<T> operator[](size_t index) const { return index < m_list.size() ? m_list[index].Get() : nullptr; }

    void AddComponent(T* value) { m_list.emplace_back(value); }
    template<class List> void AddComponent(const List& list) {
        for (const auto& each : list) m_list.emplace_back(each);
    }
    void SearchComponent(Component* target, std::string_view ignoreTag) {
        ForEachBelow<T>(*target->Owner(), ignoreTag, [&](T& found) { AddComponent(&found); });
    }
    void Clear() { m_list.clear(); }

    size_t GetCount() const { return m_list.size(); }
    const std::vector<Ref<T>>& GetList() const { return m_list; }
    std::vector<T*> GetComponents(std::string_view name) const {
        return FindAll([&](const T& each) { return each.Owner()->Name() == name; });
    }
    std::vector<T*> FindAll(const std::function<bool(const T&)>& matches) const {
        std::vector<T*> found;
        for (const Ref<T>& each : m_list)
            if (each && matches(*each)) found.push_back(each.Get());
        return found;
    }

private:
    std::vector<Ref<T>> m_list;
};
