/*
 * Runs the scene that shows one bowl, and keeps the player's record of it in step with the
 * objects. InitScheduler finds the record and registers SpawnFishbowl, which makes the bowl;
 * OnSchedulerFinished then opens the screen, calls Fill to put in what is recorded, and starts a
 * tick once a second. AddAquaPet, DeleteAquaPet and SetProp work on both m_fishbowl and
 * m_propAgent, and do nothing without an agent. SetBowl goes through spawning and filling again
 * for another record.
 */
#include "aquarium/aquarium_controller.h"

#include "aquarium/aquarium_prop_agent.h"
#include "aquarium/ui_aquarium.h"
#include "aquarium/ui_aquarium_aquapet.h"
#include "aquarium/ui_aquarium_decorating.h"
#include "common/account/guide_field.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "core/changes.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "engine/input.h"
#include "engine/picture/camera.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/scene.h"
#include "engine/text_template.h"
#include "engine/tween.h"
#include "net/server_sync_time.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_lock.h"
#include "ui/ui_manager.h"
#include "whale/prop_editor.h"

REGISTER_COMPONENT(AquariumController);

AquariumController* AquariumController::Instance() {
    static Ref<AquariumController> instance;
    // The Ref is empty at first and again once the controller is gone, and then the scene is
    // searched anew.
    if (!instance) instance = Scenes::FindFirst<AquariumController>();
    return instance.Get();
}

AquariumData* AquariumController::Bowl() {
    const AquariumController* scene = Instance();
    return scene ? scene->m_fishbowl.Get() : nullptr;
}

// Fish come closer than anything of the island.
void AquariumController::OnCreate() {
    constexpr float Nearest = 0.02f;
    AwayController::OnCreate();
    m_camera = CameraManager::Instance().m_mainCamera;
    // Kept for OnDestroy, since the camera is shared with other scenes.
    m_nearest = m_camera->Nearest();
    m_camera->SetNearest(Nearest);
}

void AquariumController::OnDestroy(Farewell) {
    if (m_camera) m_camera->SetNearest(m_nearest);
    // What the bowl changes is no news elsewhere.
    if (auto* messages = GameNotificationManager::checkInstance()) messages->FindAll(NotificationType::Dimmed);
}

void AquariumController::InitScheduler() {
    AwayController::InitScheduler();
    // Without user data m_fishbowl stays empty, no bowl is spawned, and OnSchedulerFinished goes
    // to SceneController::Main instead of opening the screen.
    if (!UserData::IsInit()) return;
    m_fishbowl = UserData::UserAquarium->Get(GameSetting::Int("DefaultAquariumID"));
    RegisterScheduler("the bowl", [this] { SpawnFishbowl(); });
}

void AquariumController::SpawnFishbowl() {
    SceneObject* bowl = m_fishbowl ? CreateFrom(m_fishbowl->Data->Model, Owner()) : nullptr;
    m_propAgent = bowl ? bowl->GetInChildren<AquariumPropAgent>(true) : nullptr;
    ResetCamera();
}

void AquariumController::ResetCamera() const {
    if (m_propAgent)
        CameraManager::Instance().Init(m_cameraResetPoint.Get(), GameCamera3D::Mode::Aquarium, m_aquariumPivot.Get(),
                                       m_propAgent->m_cameraRange);
}

void AquariumController::OnSchedulerFinished() {
    if (!m_propAgent) return SceneController::Main();
    UIManager::Instance().ShowUI<UIAquarium>();
    Fill();
    StartRoutine(OnUpdate());
    if (UserData::HasCompletedGuide(GuideField::FoodStuff)) StartRoutine(OnFoodStuffSync());
    ServerSyncTime::Instance().ResetHealthCheckTimer();
}

// What has no row in the tables any more isn't shown, but stays in the records.
void AquariumController::Fill() {
    if (!m_propAgent) return;
    for (const auto& [kind, props] : m_fishbowl->m_deco.m_datas)
        if (const auto* row = TableDataManager::GetData<DSAquarium_Prop>(kind))
            for (const auto& prop : props) m_propAgent->SetProp(*row, prop);
    // m_pet holds only a number for each kind, so as many equal pets are added; a kind whose path
    // this bowl lacks is skipped and its number stays.
    for (const auto& [kind, count] : m_fishbowl->m_pet.m_datas)
        if (const auto* row = TableDataManager::GetData<DSAquarium_Pet>(kind); row && m_propAgent->HasPath(*row))
            for (int32_t i = 0; i < count; ++i) m_propAgent->AddPet(*row);
}

void AquariumController::SetBowl(int32_t id) {
    if (m_propAgent) {
        // The agent may sit deeper in the bowl's template, so the climb ends at the child of this
        // object, and the whole bowl goes.
        SceneObject* bowl = m_propAgent->Owner();
        while (bowl->Parent() != Owner()) bowl = bowl->Parent();
        bowl->DestroyNow();
    }
    m_fishbowl = UserData::UserAquarium->Get(id);
    SpawnFishbowl();
    Fill();
}

Routine AquariumController::OnUpdate() {
    while (true) {
        Tick();
        co_await Seconds{UpdateStep};
    }
}

void AquariumController::Tick() {
    // Read once a tick, so a touch that begins and ends between two ticks goes unseen.
    Dragging = !Input::Touches().empty();
    LiveOn(UpdateStep);
    m_updates.Advance(UpdateStep);
}

void AquariumController::LowerView(float depth) {
    constexpr float Seconds = 0.25f;
    SceneObject* pivot = m_aquariumPivot.Get();
    if (!pivot) return;
    // A move still under way is dropped, and the new one starts from wherever the pivot is now.
    Tweens::Kill(pivot);
    const glm::vec3 here = pivot->LocalPosition();
    // A depth of 0.3 takes the pivot to a local height of -0.3, and a depth of 0 brings it back to
    // height 0.
    Tweens::To<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>(pivot, glm::vec3(here.x, -depth, here.z),
                                                                            Seconds);
}

void AquariumController::EditorMode(bool on) {
    if (m_propAgent) m_propAgent->EditorMode(on);
}

namespace {
// Then the screen leads to the button that enlarges the bowl, if it is still open.
template<class Screen> void TellThatItIsFull(int32_t text) {
    GameNotificationManager::Toast(Text(text), {}, [] {
        UIManager& screens = UIManager::Instance();
        if (screens.IsShowUI<Screen>()) screens.GetUI<Screen>()->OnStartExpansionGuide();
    });
}
}  // namespace

// ---- What the screens ask for -------------------------------------------------------------------------------------

bool AquariumController::AddAquaPet(const DSAquarium_Pet& pet, SceneObject*& addedPet) {
    constexpr int32_t FullText = 20011;
    addedPet = nullptr;
    if (!m_propAgent) return false;
    // With 5 slots the fifth pet still goes in and the sixth is refused.
    if (m_fishbowl->GetActivePetCount() >= m_fishbowl->GetPetSlotSize()) {
        TellThatItIsFull<UIAquariumAquapet>(FullText);
        return false;
    }
    if (!m_propAgent->HasPath(pet)) {
        GameNotificationManager::Toast("Not Found Path");
        return false;
    }
    // Counted first, since AddPet goes on to report TotalActivePets to the achievements.
    ++m_fishbowl->m_pet.m_datas[pet.Key()];
    addedPet = m_propAgent->AddPet(pet);
    Changes::Note(Change::Aquarium);
    return true;
}

void AquariumController::DeleteAquaPet(const DSAquarium_Pet& pet) {
    if (!m_propAgent) return;
    m_propAgent->DeletePet(pet);
    auto& pets = m_fishbowl->m_pet.m_datas;
    int32_t* count = pets.Find(pet.Key());
    if (!count) return;
    // The last one of a kind takes the entry with it, so no kind stays behind with 0.
    if (--*count <= 0) pets.Remove(pet.Key());
    Changes::Note(Change::Aquarium);
}

Routine AquariumController::ActiveAddedPets(std::vector<Ref<SceneObject>> addedPets) {
    constexpr float Pause = 0.25f, BubbleSeconds = 5;
    // Lives as long as the routine, so the screen is locked until the last pet is shown.
    const ScreenLock lock = ScreenLock::Take();
    // Three pets show up after 0.25, 0.5 and 0.75 seconds; one that is destroyed during the pauses
    // is passed over.
    for (const Ref<SceneObject>& pet : addedPets) {
        co_await Seconds{Pause};
        if (!pet) continue;
        pet->SetActive(true);
        const auto* body = pet->GetInChildren<MeshRenderer>();
        if (!body) continue;
        ResourceManager::SpawnEffect("Prefab/FX/FX_AQ_CreateBubble", body->Owner()->Position(), BubbleSeconds,
                                     body->Owner());
        SoundManager::Instance().PlaySFX("Sound/Facilities/SD_Ui_CreatB_01");
    }
}

void AquariumController::SetProp(const DSAquarium_Prop& prop, const std::function<void(const ActiveProp&)>& callback) {
    constexpr int32_t FullText = 20012;
    if (!m_propAgent) return;
    if (m_fishbowl->GetActiveDecoCount() >= m_fishbowl->GetDecoSlotSize())
        return TellThatItIsFull<UIAquariumDecorating>(FullText);
    // The agent calls this before it returns, or not at all when there is no ground, so the
    // captured references are still valid.
    m_propAgent->SetProp(prop, [&](const ActiveProp& placed) {
        // The record gets a copy with the same m_guid, by which AquariumPropAgent::Remove finds it
        // later.
        m_fishbowl->m_deco.m_datas.Add(prop.Key(), std::make_shared<PropBase>(*placed.m_data));
        Changes::Note(Change::Aquarium);
        if (callback) callback(placed);
    });
}
