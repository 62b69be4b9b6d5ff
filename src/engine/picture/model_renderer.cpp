/*
 * Builds a model's parts below the owner and takes them down again. Build sorts them into those
 * that were the owner's children before and those that the model added, since TakeDown hands the
 * former back to the owner and destroys the latter. SetModel runs TakeDown before Build, so that
 * the next model finds the owner's own children directly below it again.
 */
#include "engine/picture/model_renderer.h"

#include "engine/clip_player.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model.h"
#include "engine/resources.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(ModelRenderer);

void ModelRenderer::OnCreate() { Build(); }

void ModelRenderer::SetModel(const Model* model) {
    if (model == m_model) return;
    TakeDown();
    m_model = model;
    Build();
}

void ModelRenderer::SetSway(float sway) {
    m_sway = sway;
    for (MeshRenderer* renderer : Owner()->GetAllInChildren<MeshRenderer>(true)) renderer->SetSway(sway);
}

void ModelRenderer::ColourLike(const ModelRenderer& other) {
    m_colours = other.m_colours;
    for (const Ref<SceneObject>& part : m_madeParts)
        if (auto* renderer = part ? part->Get<MeshRenderer>() : nullptr) Colour(*renderer);
}

void ModelRenderer::Colour(MeshRenderer& part) const {
    // The pointer owns nothing, so the material has to outlive its use here. This comes before the
    // colours, since they are looked up by the name of the material that the part has by then.
    for (int i = 0; i < part.MaterialCount() && m_material; ++i)
        part.SetMaterial(i, std::shared_ptr<const Material>(std::shared_ptr<void>(), m_material));
    for (int i = 0; i < part.MaterialCount() && !m_colours.empty(); ++i)
        if (const auto colour = m_colours.find(part.SharedMaterial(i).Name()); colour != m_colours.end())
            part.OwnMaterial(i).SetColour(Material::BaseColour, colour->second);
}

void ModelRenderer::Build() {
    if (!m_model) return;
    const std::vector<SceneObject*> authored(Owner()->Children().begin(), Owner()->Children().end());
    for (const Ref<SceneObject>& part : m_model->Build(Owner())) {
        const bool isNamed = std::ranges::find(authored, part.Get()) != authored.end();
        (isNamed ? m_namedParts : m_madeParts).push_back(part);
        if (auto* renderer = part->Get<MeshRenderer>()) {
            renderer->SetSway(m_sway);
            renderer->SetShade(m_shade);
            renderer->SetCastsShadow(m_castsShadow);
            Colour(*renderer);
        }
    }
    if (m_model->clips.empty()) return;
    ClipPlayer* player = Owner()->GetOrAdd<ClipPlayer>();
    for (const auto& clip : m_model->clips) player->Add(clip.get());
}

void ModelRenderer::TakeDown() {
    for (const Ref<SceneObject>& part : std::exchange(m_namedParts, {})) {
        if (!part) continue;
        // This has to happen before the made parts are destroyed, so that none of the owner's own
        // children still hangs below one of them.
        part->SetParent(Owner(), Keep::LocalPose);
        if (auto* renderer = part->Get<MeshRenderer>()) {
            renderer->SetMesh(nullptr);
            renderer->SetSkeleton({}, nullptr);
        }
    }
    for (const Ref<SceneObject>& part : std::exchange(m_madeParts, {}))
        if (part) part->DestroyNow();
}
