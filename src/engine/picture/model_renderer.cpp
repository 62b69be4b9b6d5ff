#include "engine/picture/model_renderer.h"

#include "engine/clip_player.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/model.h"
#include "engine/resources.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(ModelRenderer);

void ModelRenderer::OnCreate() { Build(); }

void ModelRenderer::SetModel(const Model* model) {
    if (model == m_model) return;
    const std::vector<Ref<SceneObject>> parts = std::move(m_parts);
    m_parts.clear();
    for (const Ref<SceneObject>& part : parts)
        if (part) part->DestroyNow();
    m_model = model;
    Build();
}

void ModelRenderer::SetSway(float sway) {
    m_sway = sway;
    for (MeshRenderer* renderer : Owner()->GetAllInChildren<MeshRenderer>(true)) renderer->SetSway(sway);
}

void ModelRenderer::Build() {
    if (!m_model) return;
    const size_t before = Owner()->Children().size();
    m_model->Build(Owner());
    for (SceneObject* child : Owner()->Children().subspan(before)) {
        m_parts.emplace_back(child);
        for (MeshRenderer* renderer : child->GetAllInChildren<MeshRenderer>(true)) {
            renderer->SetSway(m_sway);
            renderer->SetCastsShadow(m_castsShadow);
        }
    }
    if (m_model->clips.empty()) return;
    ClipPlayer* player = Owner()->GetOrAdd<ClipPlayer>();
    for (const auto& clip : m_model->clips) player->Add(clip.get());
}
