#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <ranges>
#include <vector>

#include "common/ordered_map.h"
#include "engine/reflect.h"

class SceneObject;

// A vector that JSON knows as an object of x, y and z.
struct SavedVector : glm::vec3 {
    SavedVector() : glm::vec3(0) {}
    SavedVector(const glm::vec3& vector) : glm::vec3(vector) {}
    FIELDS(x, y, z)
};

// A decoration that was placed somewhere. m_guid is its identity for good.
struct PropBase {
    virtual ~PropBase() = default;
    // Takes over everything that the other one says about a prop of this kind.
    virtual void Set(const PropBase& source) { *this = source; }

    std::string m_name;  // of the model, for readers of the file
    std::string m_guid;
    SavedVector m_position;
    SavedVector m_angle;  // the prop's own turn, in degrees
    FIELDS(m_name, m_guid, m_position, m_angle)
};

// A prop that is pinned to a triangle of the whale's skin: it stands m_distance from its centre, in m_direction.
struct PropData : PropBase {
    void Set(const PropBase& source) override;

    int32_t m_p0 = 0, m_p1 = 0, m_p2 = 0;  // vertices of the mesh
    SavedVector m_direction;
    float m_distance = 0;
    FIELDS_AFTER(PropBase, m_p0, m_p1, m_p2, m_direction, m_distance)
};

// A prop that stands in the scene. m_data may be the stored record itself, or one to try things on.
struct ActiveProp {
    std::shared_ptr<PropBase> m_data;
    Ref<SceneObject> m_tf;
};

// All that stand there: by kind, and in the order in which they came.
class ActiveProps : public OrderedMap<int32_t, std::vector<ActiveProp>> {
public:
    const ActiveProp* ByGuid(const std::string& guid) const;
    void Destroy(const std::string& guid);
    std::vector<glm::vec3> Places(const SceneObject* except = nullptr) const;
};

// Where a new thing doesn't hide in one that stands there: the first of some places that is so far from all that is
// taken, or else the one with the most room. Places may be reckoned on the way, as none after that one is looked at.
template<std::ranges::input_range Places>
std::optional<glm::vec3> FindRoom(Places&& places, const std::vector<glm::vec3>& taken, float enough) {
    std::optional<glm::vec3> roomiest;
    float most = 0;
    for (const glm::vec3 place : places) {
        float room = enough;
        for (const glm::vec3& other : taken) room = std::min(room, glm::distance(place, other));
        if (!roomiest || room > most) roomiest = place, most = room;
        if (most >= enough) break;
    }
    return roomiest;
}

// What is placed on a surface: by kind, which is the id of the item, and in the order of placing. Kinds without props
// are not there.
template<class T> class PlacedProps {
public:
    using List = std::vector<std::shared_ptr<T>>;

    auto begin() const { return m_kinds.begin(); }  // pairs of a kind and its List
    auto end() const { return m_kinds.end(); }
    bool empty() const { return m_kinds.empty(); }
    void clear() { m_kinds.clear(); }

    T* Find(const std::string& guid) const {
        for (const auto& [kind, props] : m_kinds)
            for (const auto& prop : props)
                if (prop->m_guid == guid) return prop.get();
        return nullptr;
    }
    T* First(int32_t kind) const {
        const List* props = m_kinds.Find(kind);
        return props ? props->front().get() : nullptr;
    }
    void Add(int32_t kind, std::shared_ptr<T> prop) { m_kinds[kind].push_back(std::move(prop)); }
    bool Remove(const std::string& guid) {
        for (auto& [kind, props] : m_kinds)
            if (std::erase_if(props, [&](const auto& prop) { return prop->m_guid == guid; })) {
                if (props.empty()) m_kinds.Remove(int32_t(kind));
                return true;
            }
        return false;
    }
    int32_t Count(int32_t kind) const {
        const List* props = m_kinds.Find(kind);
        return props ? static_cast<int32_t>(props->size()) : 0;
    }
    int32_t Count() const {
        int32_t count = 0;
        for (const auto& [kind, props] : m_kinds) count += static_cast<int32_t>(props.size());
        return count;
    }

    // As save files keep them: one record for each kind, with its m_key and m_localPropData.
    template<class Local> std::vector<Local> ToSaved() const {
        std::vector<Local> saved;
        for (const auto& [kind, props] : m_kinds) {
            Local& local = saved.emplace_back();
            local.m_key = kind;
            for (const auto& prop : props) local.m_localPropData.push_back(*prop);
        }
        return saved;
    }
    template<class Local> void FromSaved(const std::vector<Local>& saved) {
        m_kinds.clear();
        for (const Local& local : saved)
            for (const T& prop : local.m_localPropData) Add(local.m_key, std::make_shared<T>(prop));
    }

private:
    OrderedMap<int32_t, List> m_kinds;
};
