/*
 * Keeps a table from names to calls, and runs those of a name on the components of an object.
 * Several calls may share a name; Run answers whether at least one of them accepted.
 */
#include "engine/operation.h"

#include "engine/scene_object.h"
#include "engine/words.h"

namespace {
// The keys are views, so the text of a registered name must outlive the table, as a literal does.
std::unordered_multimap<std::string_view, Operations::Call>& All() {
    static std::unordered_multimap<std::string_view, Operations::Call> all;
    return all;
}
}  // namespace

void Operations::Register(std::string_view name, Call call) { All().emplace(name, call); }

bool Operations::Run(SceneObject* object, std::string_view name, std::string_view argument) {
    const auto [first, last] = All().equal_range(name);
    // The operation may change or destroy the object: what has it is found out before any is called.
    std::vector<Ref<Component>> components;
    if (first != last)
        for (const auto& component : object->Components()) components.emplace_back(component.get());
    bool found = false;
    // Each Ref is tested again before every call, since the call before may have destroyed its
    // component.
    for (const Ref<Component>& component : components)
        for (auto each = first; each != last && component; ++each) found |= each->second(*component, argument);
    return found;
}

int Operations::ToNumber(std::string_view argument) {
    int number = 0;
    ReadNumber(argument, number);
    return number;
}
