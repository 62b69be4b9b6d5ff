/*
 * Loads materials from JSON and finds their colours by name. The list is searched from its start,
 * so the first of two equal names counts, for reading and for setting.
 */
#include "engine/picture/material.h"

#include <stdexcept>

#include "engine/json.h"
#include "engine/resources.h"

// Initialising this variable registers the loader. A mistake in the JSON is thrown, so no
// half-read material gets out.
[[maybe_unused]] static const bool s_loads = Resources::AddLoader<Material>({".material"}, [](Resources::File& file) {
    auto material = std::make_unique<Material>();
    std::string mistake;
    if (!ReadJson(file.bytes, *material, &mistake)) throw std::runtime_error(mistake);
    return material;
});

glm::vec4 Material::Colour(std::string_view name) const {
    for (const NamedColour& each : m_colours)
        if (each.name == name) return each.value;
    return glm::vec4(1);
}

void Material::SetColour(std::string_view name, const glm::vec4& colour) {
    for (NamedColour& each : m_colours)
        if (each.name == name) {
            each.value = colour;
            return;
        }
    m_colours.push_back({std::string(name), colour});
}
