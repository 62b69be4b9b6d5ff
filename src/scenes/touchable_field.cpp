#include "scenes/touchable_field.h"

#include "actors/character_ai.h"
#include "actors/character_behavior_unit.h"
#include "core/camera_manager.h"
#include "core/layers.h"
#include "core/mono_scheduler.h"
#include "core/resource_manager.h"
#include "engine/picture/camera.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "net/server_sync_time.h"

REGISTER_COMPONENT(TouchableField);

namespace {
constexpr float NoticeReach = 5;      // metres
constexpr int32_t NoticeSeconds = 3;  // of the server's time
}  // namespace

void TouchableField::OnTouchEvent(const glm::vec3& screenPoint) {
    const CameraManager& cameras = CameraManager::Instance();
    if (m_touchParticle.empty() || cameras.m_worldCamera->m_mode != GameCamera3D::Mode::Local) return;
    const auto hit = Physics::Raycast(cameras.m_mainCamera->ScreenToRay(screenPoint));
    if (hit && hit->collider->Owner() == Owner()) SpawnTouchEffect(hit->point);
}

void TouchableField::SpawnTouchEffect(const glm::vec3& point) {
    SceneObject* effect = ResourceManager::SpawnEffect(m_touchParticle, m_touchParticleLifeTime, nullptr);
    if (effect) effect->SetPosition(point + m_spawnOffsetPosition);
    const size_t count = Physics::Overlap(point, NoticeReach, m_hitColliders, 1 << Layers::Inhabitants);
    for (size_t i = 0; i < count; ++i) TurnToCamera(*m_hitColliders[i]);
}

void TouchableField::TurnToCamera(Collider& inhabitant) {
    auto* ai = inhabitant.Get<CharacterAI>();
    if (!ai || !ai->Interactable()) return;
    ai->ResetDoingNow(true);
    ai->m_interacting = true;
    CharacterBehaviorUnit::OnLookAtMainCamera(ai, true, true);

    const DateTime end = Now().AddSeconds(NoticeSeconds);
    auto* scheduler = SceneObject::Create(inhabitant.Owner()->Name(), Owner())->Add<MonoScheduler>();
    scheduler->RegisterScheduler([end] { return Now() >= end; });
    scheduler->OnStart({}, {}, [ai = Ref(ai), scheduler](AppSchedulerUnitBase*) {
        if (ai) ai->m_interacting = false;
        scheduler->Owner()->Destroy();
    });
}
