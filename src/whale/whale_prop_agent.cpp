#include "whale/whale_prop_agent.h"

#include "engine/component_type.h"

bool WhalePropAgent::SetProp(const DSWhale_Prop&, const std::function<void(const ActiveProp&)>&) { return false; }
void WhalePropAgent::SetProp(const DSWhale_Prop&, std::shared_ptr<PropData>) {}
void WhalePropAgent::TranslateProp(const ActiveProp&, const glm::vec3&) {}
const ActiveProp* WhalePropAgent::GetActiveProp(const std::string&) const { return nullptr; }
void WhalePropAgent::Refresh() {}
REGISTER_COMPONENT(WhalePropAgent);
