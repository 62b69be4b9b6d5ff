/*
 * Keeps the materials worn, which may be shared, beside a list of pointers to those this object
 * has copied for itself. The first call of OwnMaterial for a place makes the copy and wears it;
 * putting on another material forgets it.
 */
#include "engine/picture/renderer.h"

#include "engine/picture/material.h"

bool Renderer::HasPattern() const {
    return std::ranges::any_of(m_materials,
                               [](const auto& material) { return material->ItsPattern() != Material::Pattern::None; });
}

Material& Renderer::OwnMaterial(int index) {
    std::shared_ptr<const Material>& worn = m_materials.at(index);
    m_own.resize(m_materials.size());
    if (!m_own[index]) {
        auto copy = std::make_shared<Material>(*worn);
        // This plain pointer owns nothing: the copy lives through m_materials. Whoever replaces an
        // entry there must clear its pointer here too, or it would dangle.
        m_own[index] = copy.get();
        worn = std::move(copy);
    }
    return *m_own[index];
}

void Renderer::SetMaterial(int index, std::shared_ptr<const Material> material) {
    if (!material) return;
    m_materials.at(index) = std::move(material);
    if (index < static_cast<int>(m_own.size())) m_own[index] = nullptr;
}

void Renderer::ResetMaterials(std::vector<std::shared_ptr<const Material>> materials) {
    m_materials = std::move(materials);
    m_own.clear();
}
