#include "actors/hatchery_spot.h"

#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "actors/path_finder_manager.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/random.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "facilities/hatchery.h"
#include "hud/island_shows.h"
#include "player/child_container.h"

ChildModel* HatcherySpot::PutOnAnyOf(std::string_view group, ChildData& child) {
    const std::vector<PathPoint*> points = PathFinderManager::Instance().GetPoints(group);
    if (points.empty()) return nullptr;
    return CharacterManager::Instance().Load(points[Random::Between(0, static_cast<int>(points.size()))]->Owner(),
                                             child);
}

void HatcherySpot::Init(const std::string& spawnGroup) {
    for (ChildData& child : UserData::UserChildren->GetAll())
        if (!child.m_dummy) PutOnAnyOf(spawnGroup, child);
}

// Out of the seed bed in a high arc, and down with a plop that is seen from the start view, where the player looks
// from.
ChildModel* HatcherySpot::NewOne(ChildData& data) {
    ChildModel* child = PutOnAnyOf("Hatchery-Child", data);
    const Island* island = Island::Instance();
    const auto* hatchery = child && island ? island->GetFacilities<Hatchery>() : nullptr;
    if (!hatchery || !hatchery->m_seed) return child;
    constexpr float Seconds = 1.1f, High = 5, SeenSeconds = 3;
    const glm::vec3 from = hatchery->m_seed->Position(), to = child->Owner()->Position();
    child->AI()->SetPause(true);
    const auto fly = [child, from, to](float share) {
        child->Owner()->SetPosition(glm::mix(from, to, share) + glm::vec3(0, 4 * High * share * (1 - share), 0));
    };
    const auto land = [child] {
        child->AI()->SetPause(false);
        const glm::vec3 place = child->Owner()->Position();
        ResourceManager::SpawnEffect("Prefab/FX/Plop", place, 4, CharacterManager::Instance().Owner());
        SoundManager::Instance().PlaySFX("Sound/Plop");
    };
    IslandShows::LetSee(Seconds + SeenSeconds);
    fly(0);
    Tweens::Value(0, 1, Seconds, fly, {.ease = Ease::Linear, .of = child, .onEnd = land});
    return child;
}
