/*
 * Fades a body's renderers and particles while it hides whoever the camera looks at, and back
 * afterwards; the destructor restores renderers left faded.
 */
#include "core/making_way.h"

#include <algorithm>

#include "core/camera_manager.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/particle_system.h"
#include "engine/scene_object.h"

MakingWay::~MakingWay() {
    for (const Ref<MeshRenderer>& part : m_faded)
        if (part) part->SetOpacity(1);
}

void MakingWay::Update(const SceneObject& body, float dt, bool stays) {
    constexpr float Quickest = 0.1f, Return = 0.3f;  // seconds
    m_motion.Note(body.Position(), dt);
    std::optional<float> left;
    if (!stays && CameraManager::IsInstaniated())
        left =
            CameraManager::Instance().m_worldCamera->ItsClearView().WhenHiddenBy(body, m_motion.Velocity(), m_isAside);
    m_isAside = left.has_value();
    // The exact comparison works because the clamp below ends at precisely 1.
    if (!m_isAside && m_opacity == 1) return;
    // With 0.5 s left and dt 0.05, opacity drops by 0.1. Quickest also keeps a left of 0 from
    // dividing by zero.
    const float change = left ? -dt / std::max(*left, Quickest) : dt / Return;
    m_opacity = std::clamp(m_opacity + change, 0.0f, 1.0f);
    // Rebuilt each time, so it ends empty at full opacity.
    m_faded.clear();
    for (MeshRenderer* part : body.GetAllInChildren<MeshRenderer>(true)) {
        part->SetOpacity(m_opacity);
        if (m_opacity < 1) m_faded.emplace_back(part);
    }
    for (ParticleSystem* part : body.GetAllInChildren<ParticleSystem>(true)) part->SetOpacity(m_opacity);
}
