/*
 * Answers a finger on the whale with a sound, emotion points, at times a smile, and an effect
 * where the ray meets its body. TouchableObject gets the touch first, then the points are counted,
 * and only then is it settled whether an effect appears. The range of points comes from the
 * settings in OnCreate.
 */
#include "whale/main_whale_model.h"

#include "common/tables/game_setting.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/signed_in.h"
#include "engine/clip_player.h"
#include "engine/picture/camera.h"
#include "engine/random.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "player/whale_emotion.h"

REGISTER_COMPONENT(MainWhaleModel);

void MainWhaleModel::OnCreate() {
    TouchableObject::OnCreate();
    // Without loaded tables both ends of the range stay 0.
    if (TableDataManager::Instance().Status() != TableDataManager::eStatus::Loaded) return;
    m_landscapeTabIncreaseEmotionPoint = {GameSetting::Float("LandscapeTabIncreaseEmotionPointMin"),
                                          GameSetting::Float("LandscapeTabIncreaseEmotionPointMax")};
}

void MainWhaleModel::OnTouchEvent(const glm::vec3& screenPoint) {
    TouchableObject::OnTouchEvent(screenPoint);
    const CameraManager& cameras = CameraManager::Instance();
    if (cameras.m_worldCamera->m_mode != GameCamera3D::Mode::Local || !UserData::IsInit()) return;
    SoundManager::Instance().PlaySFX("Sound/FX/Button/SD_Ui_etc_06");
    const glm::vec2& worth = m_landscapeTabIncreaseEmotionPoint;
    // The cast drops the fraction: a draw of 2.9 is worth 2 points.
    if (UserData::UserWhaleEmotion->IncreaseEmotionPoint(static_cast<int32_t>(Random::Between(worth.x, worth.y))))
        Smile();

    if (m_touchParticle.empty()) return;
    const std::vector<RayHit> hits = Physics::RaycastAll(cameras.m_mainCamera->ScreenToRay(screenPoint));
    // One hit tagged Ignore anywhere along the ray, even behind the whale, stops the effect,
    // though the points are already counted by then.
    if (std::ranges::any_of(hits, [](const RayHit& hit) { return hit.collider->Owner()->Tag() == "Ignore"; })) return;
    for (const RayHit& hit : hits)
        if (hit.collider->Owner() == Owner()) SpawnTouchEffect(hit.point);
}

// While it swims on.
void MainWhaleModel::Smile() {
    auto* body = Owner()->Get<ClipPlayer>();
    ClipState* smile = body ? body->Find("Happy") : nullptr;
    if (!smile) return;
    // Played once, the smile ends by itself.
    smile->wrap = Wrap::Once;
    smile->layer = 1;
    smile->additive = true;
    body->Blend(smile->Name());
}

void MainWhaleModel::SpawnTouchEffect(const glm::vec3& position) {
    SceneObject* effect = ResourceManager::SpawnEffect(m_touchParticle, m_touchParticleLifeTime, nullptr);
    if (effect) effect->SetPosition(position + m_spawnOffsetPosition);
}
