/*
 * Answers a tap on the ground: a ray through the main camera finds the point, an effect is put
 * there, and residents around it are asked to glance at the player.
 */
#include "scenes/touchable_field.h"

#include "actors/character_ai.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"

REGISTER_COMPONENT(TouchableField);

namespace {
constexpr float NoticeReach = 5;      // metres
constexpr int32_t NoticeSeconds = 3;  // of the server's time
}  // namespace

void TouchableField::OnTouchEvent(const glm::vec3& screenPoint) {
    const CameraManager& cameras = CameraManager::Instance();
    if (m_touchParticle.empty() || cameras.m_worldCamera->m_mode != GameCamera3D::Mode::Local) return;
    const auto hit = Physics::Raycast(cameras.m_mainCamera->ScreenToRay(screenPoint));
    // Whatever stands in front of the ground takes the hit, and then the ground does nothing.
    if (hit && hit->collider->Owner() == Owner()) SpawnTouchEffect(hit->point);
}

void TouchableField::SpawnTouchEffect(const glm::vec3& point) {
    SceneObject* effect = ResourceManager::SpawnEffect(m_touchParticle, m_touchParticleLifeTime, nullptr);
    if (effect) effect->SetPosition(point + m_spawnOffsetPosition);
    // The array has room for MaxColliders, so a sixth inhabitant in reach is left out. Only the
    // first count entries belong to this tap.
    const size_t count = Physics::Overlap(point, NoticeReach, m_hitColliders, 1 << Layers::Inhabitants);
    for (size_t i = 0; i < count; ++i)
        if (auto* resident = m_hitColliders[i]->Get<CharacterAI>(); resident && resident->Interactable())
            resident->GlanceAtPlayer(NoticeSeconds);
}
