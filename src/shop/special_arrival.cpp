/*
 * Gives the player a bought special visitor and stages its arrival on the island. WelcomeSpecial
 * records the visitor at once and leaves the rest to a scheduler that waits until no system screen
 * is shown. Arrive then builds the show, and FindPlace tries spawn points and directions for the
 * one with the clearest view. The visitor's character is loaded by a callback handed to the show,
 * so ownership never depends on the staging.
 */
#include "shop/special_arrival.h"

#include <algorithm>
#include <limits>
#include <optional>

#include "actors/character_manager.h"
#include "actors/path_finder_manager.h"
#include "actors/special_create.h"
#include "core/changes.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "core/mono_scheduler.h"
#include "engine/text_template.h"
#include "engine/world/physics.h"
#include "hud/island_shows.h"
#include "net/server_sync_time.h"
#include "player/special_container.h"
#include "ui/ui_manager.h"

namespace {
constexpr std::string_view Show = "Model/Other/SpecialCreate";

struct Place {
    Ref<SceneObject> spawnPoint;
    glm::vec3 ground{0};
    glm::quat rotation = glm::identity<glm::quat>();
};

// How much of a seed that stands at the feet something hides from there, or fills the picture before it.
int HiddenParts(const glm::vec3& feet, const glm::vec3& eye) {
    constexpr int InTheWay = 1 | 1 << Layers::Houses | 1 << Layers::Obstacles;
    constexpr float Room = 1.5f, Height = 5;
    // A horizontal step of 1.5 across the line of sight. The eye must not be straight above the
    // feet, or the cross product has no direction.
    const glm::vec3 aside = Room * glm::normalize(glm::cross(glm::vec3(0, 1, 0), eye - feet));
    // Something close around the eye weighs as much as five hidden parts. With the nine rays
    // below, the result runs from 0 for a clear view to 14: a crowded eye and three blocked rays
    // make 8.
    int hidden = Physics::Overlap(eye, Room, InTheWay).empty() ? 0 : 5;
    for (const float up : {0.3f, 1.2f, Height})
        for (const float side : {-1.0f, 0.0f, 1.0f}) {
            const glm::vec3 part = feet + glm::vec3(0, up, 0) + aside * side;
            // The ray goes from the part to the eye and no farther, so what stands behind the
            // viewer doesn't count. However many things it hits, it adds one.
            hidden +=
                !Physics::RaycastAll({part, glm::normalize(eye - part)}, glm::distance(eye, part), InTheWay).empty();
        }
    return hidden;
}

// Where one sees the arrival best, eye being from where it is looked at. None when there is no ground.
std::optional<Place> FindPlace(const glm::vec3& eye) {
    constexpr int Places = 8, Turns = 8;
    std::optional<Place> best;
    int leastHidden = std::numeric_limits<int>::max();
    for (int i = 0; i < Places; ++i) {
        SceneObject* spawnPoint = PathFinderManager::Instance().GetSpawnPoint();
        glm::vec3 ground{0}, normal{0};
        if (!spawnPoint ||
            !GameUtil::RaycastPointAndNormal(spawnPoint->Position(), ground, normal, true, 1 << Layers::Ground))
            continue;
        // Only a strictly better view replaces the best, so the earlier one wins a tie, and a view
        // with nothing hidden ends the turning.
        for (int turn = 0; turn < Turns && leastHidden > 0; ++turn) {
            // Steps of 45 degrees around the vertical: turn 3 looks from 135 degrees. The eye
            // offset is turned with the show, so the tested view is the one it will have.
            const glm::quat rotation = glm::angleAxis(glm::radians(360.0f / Turns * turn), glm::vec3(0, 1, 0));
            const int hidden = HiddenParts(ground, ground + rotation * eye);
            if (hidden < leastHidden) leastHidden = hidden, best = {spawnPoint, ground, rotation};
        }
    }
    return best;
}

void Arrive(Island& island, int32_t specialID) {
    const auto* show = Resources::Exists<Template>(Show) ? Resources::Load<Template>(Show) : nullptr;
    auto* arrival = show ? show->Build(island.Owner())->Get<SpecialCreate>() : nullptr;
    if (!arrival) return;
    // The show has to be built before the search, because the eye's offset is read from its view
    // point. It is destroyed again if no place has ground.
    const auto place = FindPlace(arrival->m_viewPoint->Owner()->LocalPosition());
    if (!place) return arrival->Owner()->Destroy();
    arrival->Owner()->SetPosition(place->ground);
    arrival->Owner()->SetRotation(place->rotation);
    // Looks the visitor up by id when it runs and checks the spawn point, as either may be gone by
    // the time the show gets there.
    const auto settle = [specialID, spawnPoint = place->spawnPoint] {
        const SpecialData* special = UserData::UserSpecial->Get(specialID);
        if (special && spawnPoint) CharacterManager::Instance().Load(spawnPoint.Get(), *special);
    };
    IslandShows::Await(
        {arrival, "Arrival", [=] { return arrival->Intro(specialID, settle); }, [=] { arrival->Finish(settle); }});
}
}  // namespace

void WelcomeSpecial(const std::vector<ServerParameter::Item>& given) {
    // Later special visitors in the same list are not handled here.
    const auto first = std::ranges::find_if(
        given, [](const ServerParameter::Item& item) { return TableDataManager::HasData<DSSpecial>(item.itemID); });
    if (first == given.end()) return;
    auto special = SpecialData::Create(first->itemID);
    // The time counts from now, in minutes: an ExpiredValue of 1440 ends a day later.
    if (special->Data->UseExpired == 1) special->m_expiredDate = Now().AddMinutes(special->Data->ExpiredValue);
    // Read before the move below, after which special can no longer be used.
    const std::string& name = special->Data->Function;
    UserData::UserSpecial->Add(std::move(special));
    Changes::Note(Change::Population);

    Island* island = Island::Instance();
    if (!island) return;  // they are there when the scene begins
    // The object exists only to wait, and destroys itself when the wait is over. The shop is
    // hidden first so that it doesn't cover the arrival.
    auto* scheduler = SceneObject::Create(name, island->Owner())->Add<MonoScheduler>();
    scheduler->RegisterScheduler([] { return !UIManager::Instance().IsShowUI(eCanvasType::System); });
    scheduler->OnStart({}, {}, [island, scheduler, id = first->itemID](AppSchedulerUnitBase*) {
        UIManager::Instance().Hide<class UIShop>();
        scheduler->Owner()->Destroy();
        Arrive(*island, id);
    });
}
