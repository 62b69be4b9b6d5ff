/*
 * Copies props and looks after the lists of those in the scene, which are grouped by kind and
 * searched one by one.
 */
#include "player/prop_data.h"

#include <algorithm>

#include "engine/scene_object.h"

void PropData::Set(const PropBase& source) {
    // A full PropData is copied whole; from another source just the PropBase part is taken over.
    if (const auto* data = dynamic_cast<const PropData*>(&source))
        *this = *data;
    else
        PropBase::Set(source);
}

const ActiveProp* ActiveProps::ByGuid(const std::string& guid) const {
    for (const auto& [kind, props] : *this)
        for (const ActiveProp& prop : props)
            if (prop.m_data->m_guid == guid) return &prop;
    return nullptr;
}

std::vector<glm::vec3> ActiveProps::Places(const SceneObject* except) const {
    std::vector<glm::vec3> places;
    for (const auto& [kind, props] : *this)
        for (const ActiveProp& prop : props)
            if (prop.m_tf && prop.m_tf.Get() != except) places.push_back(prop.m_tf->Position());
    return places;
}

void ActiveProps::Destroy(const std::string& guid) {
    for (auto& [kind, props] : *this) {
        const auto prop =
            std::ranges::find_if(props, [&](const ActiveProp& each) { return each.m_data->m_guid == guid; });
        if (prop == props.end()) continue;
        // Copied out because erasing the entry invalidates prop.
        const Ref<SceneObject> thing = prop->m_tf;
        props.erase(prop);
        if (props.empty()) Remove(int32_t(kind));
        if (thing) thing->DestroyNow();
        // Remove may have taken the current kind out of the map, so the loop must not go on.
        return;
    }
}
