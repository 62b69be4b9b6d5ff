/*
 * Dyes the whale and the sea around it from one colour row. Both components first remember the
 * colours their materials came with, then show the worn colour through ShowWorn; later calls can
 * try on another row or go back. Changes go to a renderer's own material, while the originals are
 * read from the shared one.
 */
#include "whale/whale_skin.h"

#include "common/tables/table_data_manager.h"
#include "common/tables/whale_rows.h"
#include "data/signed_in.h"
#include "engine/component_type.h"
#include "engine/picture/air.h"
#include "engine/picture/material.h"
#include "engine/picture/model_renderer.h"
#include "engine/picture/renderer.h"
#include "engine/scene_object.h"
#include "player/whale_deco.h"

REGISTER_COMPONENT(WhaleSkin);
REGISTER_COMPONENT(WhaleSkinEnvironment);

namespace {
constexpr float DyeSeconds = 0.7f;  // until all the sea has its new colour

// The tone of that code, as opaque as the material's own is.
std::optional<glm::vec4> ToneOf(const std::string& code, const glm::vec4& own) {
    glm::vec4 tone;
    // The tables write the code without its leading #. Any text that comes back from the reader
    // counts as a failure, and then there is no tone.
    if (!ReadValue(TypeOf<glm::vec4>(), &tone, '#' + code).empty()) return {};
    return glm::vec4(glm::vec3(tone), own.a);
}

// Null before the user data is there, or when no row has the worn id; ShowWorn then falls back to
// the original colours.
const DSWhale_Color* WornColor() {
    return UserData::IsInit() ? RowOf<DSWhale_Color>(UserData::UserWhaleDeco->m_skinID) : nullptr;
}

template<class T> void ShowWorn(T& dyed) {
    if (const DSWhale_Color* color = WornColor())
        dyed.SetColor(*color);
    else
        dyed.ResetColor();
}
}  // namespace

void WhaleSkin::OnCreate() {
    if (m_skins.empty()) m_skins.emplace_back(Owner());
    for (const Ref<SceneObject>& skin : m_skins) {
        if (!skin) continue;
        skin->Get<ModelRenderer>();  // has its parts from now on
        for (Renderer* part : skin->GetAllInChildren<Renderer>(true))
            for (int i = 0; i < part->MaterialCount(); ++i)
                if (m_materialName.empty() ? i == m_index : part->SharedMaterial(i).Name().starts_with(m_materialName))
                    m_materials.emplace_back(part, i, part->SharedMaterial(i).Colour(BASE_COLOR));
    }
    // Only now, since dyeing goes through the list that was just filled.
    SetWorn();
}

void WhaleSkin::SetColor(const DSWhale_Color& color) {
    // Tested before anything is touched: with an unreadable code both the colour and m_skinID stay
    // as they were. The empty second argument only affects the opacity, which is not used here.
    if (!ToneOf(color.Color, {})) return;
    m_skinID = color.Key();
    for (const auto& [part, index, own] : m_materials)
        if (part) part->OwnMaterial(index).SetColour(BASE_COLOR, *ToneOf(color.Color, own));
}

void WhaleSkin::ResetColor() {
    m_skinID = 0;
    for (const auto& [part, index, own] : m_materials)
        if (part) part->OwnMaterial(index).SetColour(BASE_COLOR, own);
}

void WhaleSkin::SetWorn() { ShowWorn(*this); }

void WhaleSkinEnvironment::OnCreate() {
    m_renderer = Get<Renderer>();
    if (!m_renderer) return;
    // Read before SetWorn, or ResetColor would have nothing to go back to.
    m_base = m_renderer->SharedMaterial().Colour(BASE_COLOR);
    m_deep = m_renderer->SharedMaterial().Colour(DEEP_COLOR);
    SetWorn();
}

void WhaleSkinEnvironment::SetColor(const DSWhale_Color& color) {
    if (!m_renderer) return;
    Material& water = m_renderer->OwnMaterial();
    // Each tint stands alone: if one code can't be read, that tint stays as it is and the other
    // still changes.
    if (const auto tone = ToneOf(color.Environment_Base, m_base)) water.SetColour(BASE_COLOR, *tone);
    if (const auto tone = ToneOf(color.Environment_Deep, m_deep)) water.SetColour(DEEP_COLOR, *tone);
    Air::TurnWithin(DyeSeconds);
}

void WhaleSkinEnvironment::ResetColor() {
    if (!m_renderer) return;
    m_renderer->OwnMaterial().SetColour(BASE_COLOR, m_base);
    m_renderer->OwnMaterial().SetColour(DEEP_COLOR, m_deep);
    Air::TurnWithin(DyeSeconds);
}

void WhaleSkinEnvironment::SetWorn() { ShowWorn(*this); }
