/*
 * Finds the skin among the materials of a body and swaps it for a coloured one or back. OnCreate
 * has to come first; without a skin the other methods do nothing.
 */
#include "actors/character_body.h"

#include "common/tables/inhabitant_rows.h"
#include "core/resource_manager.h"
#include "engine/picture/material.h"
#include "engine/picture/renderer.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CharacterBody);

std::map<int32_t, std::shared_ptr<const Material>> CharacterBody::s_colorTable;

void CharacterBody::OnCreate() {
    for (Renderer* renderer : Owner()->GetAllInChildren<Renderer>(true))
        for (int i = 0; i < renderer->MaterialCount(); ++i)
            if (renderer->SharedMaterial(i).Name() == "Skin" && !m_renderer) {
                // The first match is kept, and later ones are passed over.
                m_renderer = renderer;
                m_skin = i;
                // A copy, so that ResetColor has the look from before any change.
                m_natural = std::make_shared<Material>(renderer->SharedMaterial(i));
            }
}

void CharacterBody::ResetColor() {
    if (m_renderer) m_renderer->SetMaterial(m_skin, m_natural);
}

void CharacterBody::SetColor(const DSCharacter_Color& color) {
    glm::vec4 tone(1);
    // ReadValue answers with an error text, so a colour that can't be read leaves the skin as it
    // is.
    if (!m_renderer || !ReadValue(TypeOf<glm::vec4>(), &tone, '#' + color.Color).empty()) return;
    // Made on first use and kept under the colour's key for all bodies.
    std::shared_ptr<const Material>& known = s_colorTable[color.Key()];
    if (!known) {
        const auto* special = ResourceManager::LoadAssetResource<Material>(color.Material);
        auto made = special ? std::make_shared<Material>(*special) : std::make_shared<Material>();
        made->SetName(std::to_string(color.Key()));
        made->SetColour(BASE_COLOR, tone);
        known = std::move(made);
    }
    m_renderer->SetMaterial(m_skin, known);
}
