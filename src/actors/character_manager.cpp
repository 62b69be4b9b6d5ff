/*
 * Ticks every registered character in turn, then hands the same list to GiveWay, so that it runs
 * once all have been processed. Nothing moves while the manager's own object is inactive. All
 * characters sit in m_cached, which the tick, the lookup by key and the GetAll templates share.
 */
#include "actors/character_manager.h"

#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/giving_way.h"
#include "actors/package_base_model.h"
#include "common/tables/game_setting.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/world.h"

void CharacterManager::OnCreate() {
    CharacterUnlockItemID = GameSetting::Int("CharacterUnlockItemID");
    DefaultCharacterUnlockCost = GameSetting::Int("DefaultCharacterUnlockCost");
    CharacterUnlockRatio = GameSetting::Float("CharacterUnlockRatio");
    const auto* sleepyhead = ResourceManager::LoadAssetResource<Template>("Model/CH/Dummy/PackageBabyFolk");
    if (auto* model = sleepyhead ? sleepyhead->Build(Owner())->Get<PackageBaseModel>() : nullptr)
        m_packageModelPool[model->GetUnclokItemID()] = model;
}

CharacterBaseModel* CharacterManager::Get(const std::string& key) const {
    const Ref<CharacterBaseModel>* model = m_cached.Find(key);
    return model ? model->Get() : nullptr;
}

// The delay grows by 0.06 seconds per unit: a resident 50 units away lights up after 3 seconds,
// one at the very spot at once. GetAll with false leaves out kinds derived from CharacterModel.
void CharacterManager::SetPhotosynthesisMax(const glm::vec3& from) const {
    constexpr float SecondsPerUnit = 0.06f;
    for (const CharacterModel* resident : GetAll<CharacterModel>(false))
        if (resident->m_photosynthesisUpdater)
            resident->m_photosynthesisUpdater->SetPhotosynthesisMax(SecondsPerUnit *
                                                                    glm::distance(from, resident->Owner()->Position()));
}

void CharacterManager::OnUpdate(float dt) {
    if (!Owner()->IsActive()) return;
    std::vector<Ref<CharacterBaseModel>> everybody;  // some may come or go meanwhile
    for (const auto& [key, model] : m_cached) everybody.push_back(model);
    for (const Ref<CharacterBaseModel>& model : everybody) {
        if (!model) continue;
        try {
            model->Process(dt);
        } catch (...) {
            // What fails once would fail in every tick.
            World::ReportException(model.Get(), "Process");
            // Tested again, since Process may have removed the character before it threw.
            if (model && model->AI()) model->AI()->ResetDoingNow(true);
        }
    }
    GiveWay(everybody, dt);
}
