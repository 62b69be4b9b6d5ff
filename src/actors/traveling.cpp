#include "actors/traveling.h"

#include "actors/character_base_model.h"
#include "actors/character_behavior_unit.h"
#include "actors/path_finder_manager.h"
#include "core/mono_scheduler.h"

void GameUtil::SetTraveling(MonoScheduler& scheduler, CharacterBaseModel& character,
                            std::span<const int32_t> navigation) {
    for (const int32_t id : navigation)
        scheduler.RegisterScheduler(
            [id, walker = Ref(&character)] {
                if (!walker) return;
                const PathPoint* point = PathFinderManager::Instance().GetPathPoint(id);
                if (!point) return;
                walker->m_pathPointID = id;
                walker->AI()->ResetDoingNow(true);
                CharacterBehaviorUnit::OnWalk(walker->AI(), point->PlaceFor(*walker->AI()), false);
            },
            [walker = Ref(&character)] { return !walker || walker->AI()->DoNothing(); });
}
