#include "shop/special_arrival.h"

#include <algorithm>

#include "actors/character_manager.h"
#include "actors/path_finder_manager.h"
#include "actors/special_create.h"
#include "core/game_util_ground.h"
#include "core/layers.h"
#include "core/mono_scheduler.h"
#include "engine/text_template.h"
#include "facilities/island_shows.h"
#include "net/server_sync_time.h"
#include "player/special_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "ui/ui_manager.h"

namespace {
constexpr std::string_view Show = "Model/Other/SpecialCreate";

void Arrive(MainController& main, int32_t specialID) {
    const SceneObject* spawnPoint = PathFinderManager::Instance().GetSpawnPoint();
    const auto* show = Resources::Exists<Template>(Show) ? Resources::Load<Template>(Show) : nullptr;
    glm::vec3 ground{0}, normal{0};
    if (!spawnPoint || !show ||
        !GameUtil::RaycastPointAndNormal(spawnPoint->Position(), ground, normal, true, 1 << Layers::Ground))
        return;
    auto* arrival = show->BuildAt({ground, glm::identity<glm::quat>()}, main.Owner())->Get<SpecialCreate>();
    if (!arrival) return;
    const auto settle = [specialID, place = Ref(spawnPoint)] {
        const SpecialData* special = UserData::UserSpecial->Get(specialID);
        if (special && place) CharacterManager::Instance().Load(place.Get(), *special);
    };
    IslandShows::Await(
        {arrival, "Arrival", [=] { return arrival->Intro(specialID, settle); }, [=] { arrival->Finish(settle); }});
}
}  // namespace

void WelcomeSpecial(const std::vector<ServerParameter::Item>& given) {
    const auto first = std::ranges::find_if(
        given, [](const ServerParameter::Item& item) { return TableDataManager::HasData<DSSpecial>(item.itemID); });
    if (first == given.end()) return;
    auto special = SpecialData::Create(first->itemID);
    if (special->Data->UseExpired == 1) special->m_expiredDate = Now().AddMinutes(special->Data->ExpiredValue);
    const std::string& name = special->Data->Function;
    UserData::UserSpecial->Add(std::move(special));
    UserData::RefreshCapability = true;

    MainController* main = MainController::Instance();
    if (!main) return;  // they are there when the scene begins
    auto* scheduler = SceneObject::Create(name, main->Owner())->Add<MonoScheduler>();
    scheduler->RegisterScheduler([] { return !UIManager::Instance().IsShowUI(eCanvasType::System); });
    scheduler->OnStart({}, {}, [main, scheduler, id = first->itemID](AppSchedulerUnitBase*) {
        UIManager::Instance().Hide<class UIShop>();
        scheduler->Owner()->Destroy();
        Arrive(*main, id);
    });
}
