/*
 * Runs a resident's energy as a cycle driven by Process: points are spent in random steps until
 * none are left, then a charge takes its time, refills them and is followed by a rest. Every
 * change of points goes through UpdateAntenaStatus, which derives the status, notes what changed,
 * redraws the sprout and may send the resident to sit down. One clock, m_actionTime, serves both
 * spending and charging and starts over with each new status. Until Set has supplied the record,
 * Process does nothing.
 */
#include "actors/character_photosynthesis_updater.h"

#include <fmt/format.h>

#include "actors/character_ai.h"
#include "actors/character_model.h"
#include "common/tables/game_setting.h"
#include "core/changes.h"
#include "core/resource_manager.h"
#include "engine/picture/camera.h"
#include "engine/picture/material.h"
#include "engine/picture/renderer.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "player/buff_container.h"
#include "player/character_data.h"

REGISTER_COMPONENT(CharacterPhotosynthesisUpdater);

// Shared by all residents, so that those with the same colour use one material instead of a copy
// each.
std::map<std::string, std::shared_ptr<const Material>> CharacterPhotosynthesisUpdater::s_antenaMaterials;

namespace {
constexpr float WiltSeconds = 0.8f;
constexpr glm::vec3 Wilted{105, 0, 20};  // degrees: it hangs over the brow

// The table counts in thousandths: 250 gives 0.25. An unknown level gives 0, which leaves the
// hunger threshold at m_level1.
float WeightOf(int32_t affectionLevel) {
    const auto* level = RowOf<DSCharacter_Affection_Level>(affectionLevel);
    return level ? static_cast<float>(level->PhotosynthesisWeight) / 1000 : 0;
}
}  // namespace

void CharacterPhotosynthesisUpdater::OnCreate() {
    m_maxPhotosynthesisPoint = GameSetting::Int("MaxPhotosynthesisPoint");
    m_photosynthesisChargingValue = GameSetting::Int("PhotosynthesisChargingValue");
    m_photosynthesisConsumptionMin = GameSetting::Int("PhotosynthesisConsumptionMin");
    m_photosynthesisConsumptionMax = GameSetting::Int("PhotosynthesisConsumptionMax");
    m_groupPhotosynthesisBuffID = GameSetting::Int("GroupPhotosynthesisBuffID");
    m_photosynthesisChargingTime = GameSetting::Float("PhotosynthesisChargingTime");
    m_photosynthesisChargingRetentionTime = GameSetting::Float("PhotosynthesisChargingRetentionTime");
    m_photosynthesisConsumptionCycle = GameSetting::Float("PhotosynthesisConsumptionCycle");
    m_level1 = GameSetting::Float("PhotosynthesisLevel1");
    m_level2 = GameSetting::Float("PhotosynthesisLevel2");
    m_level3 = GameSetting::Float("PhotosynthesisLevel3");
    SetAntenaColor(m_antenaStatus[m_currentStatus].m_color);
}

// The owner's m_data must be set already. The setting is taken before the status is worked out, so
// that arriving doesn't pass for a change of setting.
void CharacterPhotosynthesisUpdater::Set(CharacterModel* owner) {
    m_owner = owner;
    m_data = owner->m_data;
    m_setting = m_data->GetSetting();
    UpdateAntenaStatus(m_data->m_photosynthesis);
    SetAntenaColor(m_antenaStatus[m_currentStatus].m_color);  // who arrives full hasn't changed
}

void CharacterPhotosynthesisUpdater::SetAntenaColor(const glm::vec4& color) {
    auto* leaves = m_antena ? m_antena->GetInChildren<Renderer>(true) : nullptr;
    if (!leaves) return;
    const std::string key = fmt::format("RGBA({:.3f}, {:.3f}, {:.3f}, {:.3f})", color.r, color.g, color.b, color.a);
    // A new colour puts an empty entry into the map, and the reference lets the material made
    // below fill it in place.
    std::shared_ptr<const Material>& known = s_antenaMaterials[key];
    if (!known) {
        auto made = std::make_shared<Material>(leaves->SharedMaterial());
        made->SetName(key);
        made->SetColour(Material::BaseColour, color);
        made->SetGlow(m_antenaStatus[m_currentStatus].m_glow);
        known = std::move(made);
    }
    leaves->SetMaterial(0, known);
}

// Fondness lowers the border of hunger. With m_level1 at 30 and a weight of 0.5 it lies at 15, so
// 20 points are Satiation, where a weight of 0 would make them Starvation.
CharacterPhotosynthesisUpdater::AntenaStatus CharacterPhotosynthesisUpdater::StatusOf(int32_t points) const {
    const float hunger =
        m_level1 * (1 - WeightOf(m_data->GetAffectionLevel()));  // who is fond of the player lasts longer
    const auto energy = static_cast<float>(points);
    if (energy <= 0) return AntenaStatus::Charging;
    if (energy <= hunger) return AntenaStatus::Starvation;
    if (energy <= m_level2) return AntenaStatus::Satiation;
    return energy <= m_level3 ? AntenaStatus::Full : m_currentStatus;
}

void CharacterPhotosynthesisUpdater::UpdateAntenaStatus(int32_t points) {
    const AntenaStatus status = StatusOf(points);
    const DSCharacter_Setting* setting = m_data->GetSetting();
    // What they give has steps of its own.
    if (status != m_currentStatus || setting != m_setting) Changes::Note(Change::Energy);
    // Stored before the early return, or a new setting within the same status would be noted again
    // at each update.
    m_setting = setting;
    if (status == m_currentStatus) return;
    m_currentStatus = status;
    m_actionTime = 0;
    // While the light is still on its way the old look stays; LightUp then shows the status of
    // that moment.
    if (!m_isAwaitingLight) ShowStatus();
    GatherLight();
}

// A false result only means that they don't sit down. The charge itself is timed in Process and
// goes on for guests and for those in focus too.
bool CharacterPhotosynthesisUpdater::GatherLight() {
    if (!IsCharging()) return false;
    auto* ai = m_owner->GetAI<CharacterAI>();
    if (ai->m_pairingMode == PairMode::Guest || ai->IsFocused()) return false;
    CharacterBehaviorUnit::OnCharging(ai, m_photosynthesisChargingRetentionTime - m_actionTime);
    CharacterBehaviorUnit::OnIdle(ai, CharacterAnimationState::Idle, false);
    return true;
}

void CharacterPhotosynthesisUpdater::ShowStatus() {
    SetAntenaColor(m_antenaStatus[m_currentStatus].m_color);
    if (!m_antena) return;
    const glm::vec3 way = IsCharging() ? glm::radians(Wilted) : glm::vec3(0);
    // A turn still under way is dropped, so that wilting and rising don't work against each other.
    Tweens::Kill(m_antena.Get());
    Tweens::Turn(m_antena.Get(), glm::quat(way), WiltSeconds, {.ease = Ease::OutBack});
}

// Spending may overshoot: 3 points less 5 are kept as -2, and StatusOf takes everything up to zero
// as Charging.
void CharacterPhotosynthesisUpdater::SetPoints(int32_t points) {
    m_data->m_photosynthesis = points;
    UpdateAntenaStatus(points);
}

void CharacterPhotosynthesisUpdater::SetPhotosynthesisMax(float delay) {
    if (delay > 0) {
        // Has to be set before SetPoints below, which would otherwise show the new status at once.
        // The points themselves rise without delay.
        m_isAwaitingLight = true;
        CallLater("LightUp", delay, [this] { LightUp(); });
    }
    SetPoints(m_maxPhotosynthesisPoint);
}

void CharacterPhotosynthesisUpdater::LightUp() {
    m_isAwaitingLight = false;
    ShowStatus();
    if (m_antena && m_antena->IsActive() && m_owner->IsShow())
        ResourceManager::SpawnEffect("Prefab/FX/FX_CH_LightUp", 2, Owner());
}

// So that one reads the mood of a street from the whale's head.
void CharacterPhotosynthesisUpdater::GrowWithDistance() {
    constexpr float Near = 25, Largest = 2.2f, Step = 0.05f;
    const Camera* camera = Camera::Main();
    if (!m_antena || !camera) return;
    const float away = glm::distance(camera->Owner()->Position(), Owner()->Position());
    // At 40 units from the camera the sprout is 1.6 times its size, up to 25 units it keeps it,
    // and from 55 units on it stays at 2.2.
    const float size = std::clamp(away / Near, 1.0f, Largest);
    // Differences below 0.05 are left alone, so a slowly moving camera doesn't rescale every
    // sprout in every tick.
    if (std::abs(size - m_antena->LocalScale().x) >= Step) m_antena->SetLocalScale(glm::vec3(size));
}

void CharacterPhotosynthesisUpdater::Process(float dt) {
    if (!m_data) return;
    GrowWithDistance();
    // During the rest after a charge m_actionTime stands still too, so the first cycle of spending
    // begins only afterwards.
    if (m_retentionTime > 0) {
        m_retentionTime -= dt;
        return;
    }
    if (!IsCharging()) {
        // While the group buff lasts nothing is spent, and points above the charging value may
        // stay. The first tick without it cuts them down to that value.
        if (UserData::UserBuff->Has(m_groupPhotosynthesisBuffID)) return;
        if (m_data->m_photosynthesis > m_photosynthesisChargingValue) SetPoints(m_photosynthesisChargingValue);
        if (m_actionTime >= m_photosynthesisConsumptionCycle) {
            // Keeps the remainder: with a cycle of 10 seconds, 10.3 become 0.3. This comes before
            // SetPoints, which sets the clock to zero if the status changes.
            m_actionTime -= m_photosynthesisConsumptionCycle;
            SetPoints(m_data->m_photosynthesis -
                      Random::Between(m_photosynthesisConsumptionMin, m_photosynthesisConsumptionMax));
        }
    } else if (m_actionTime >= m_photosynthesisChargingTime) {
        m_retentionTime = m_photosynthesisChargingRetentionTime;
        SetPoints(m_photosynthesisChargingValue);
    }
    m_actionTime += dt;
}
