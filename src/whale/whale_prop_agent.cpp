#include "whale/whale_prop_agent.h"

#include "engine/component_type.h"
#include "engine/scene_object.h"
#include "player/whale_deco.h"

bool WhalePropAgent::SetProp(const DSWhale_Prop&, const std::function<void(const ActiveProp&)>&) { return false; }
void WhalePropAgent::SetProp(const DSWhale_Prop&, std::shared_ptr<PropData>) {}
void WhalePropAgent::TranslateProp(const ActiveProp&, const glm::vec3&) {}
const ActiveProp* WhalePropAgent::GetActiveProp(const std::string&) const { return nullptr; }
void WhalePropAgent::Refresh() {}

void WhalePropAgent::Remove(std::string guid) {  // its own: callers name the one in the record
    for (auto& [kind, props] : m_activeProps) {
        const auto prop =
            std::ranges::find_if(props, [&](const ActiveProp& each) { return each.m_data->m_guid == guid; });
        if (prop == props.end()) continue;
        const Ref<SceneObject> thing = prop->m_tf;
        props.erase(prop);
        if (props.empty()) m_activeProps.Remove(int32_t(kind));
        if (thing) thing->DestroyNow();
        break;
    }
    UserData::UserWhaleDeco->m_datas.Remove(guid);
}

REGISTER_COMPONENT(WhalePropAgent);
