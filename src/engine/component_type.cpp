/*
 * Keeps component types by name in a map made at its first use, so static initialisers of other
 * files can register in any order.
 */
#include "engine/component_type.h"

namespace {
std::map<std::string_view, const ComponentType*>& Registered() {
    static std::map<std::string_view, const ComponentType*> types;
    return types;
}
}  // namespace

const ComponentType* ComponentType::Find(std::string_view name) {
    const auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : found->second;
}

void ComponentType::Register(const ComponentType& type) { Registered().emplace(type.name, &type); }
