/*
 * Moves characters along waypoints and bodies along curves. SetTraveling adds a start and an end
 * condition for each waypoint to a scheduler; StartTraveling makes an object to hold such a
 * scheduler and starts it; SwimAlong is a single tween on its own.
 */
#include "actors/traveling.h"

#include <cmath>

#include "actors/character_base_model.h"
#include "actors/character_behavior_unit.h"
#include "actors/path_finder_manager.h"
#include "core/mono_scheduler.h"
#include "engine/path.h"
#include "engine/scene_object.h"

void GameUtil::SetTraveling(MonoScheduler& scheduler, CharacterBaseModel& character,
                            std::span<const int32_t> navigation) {
    // The host is remembered as it is now. Any later change, or the loss of the walker, makes the
    // remaining steps do nothing and end at once, so the sequence still runs out and its end is
    // still told.
    const auto isElsewhere = [walker = Ref(&character), host = character.AI()->m_pairingHost.m_transform] {
        return !walker || walker->AI()->m_pairingHost.m_transform != host;
    };
    for (const int32_t id : navigation)
        scheduler.RegisterScheduler(
            [id, isElsewhere, walker = Ref(&character)] {
                if (isElsewhere()) return;
                const PathPoint* point = PathFinderManager::Instance().GetPathPoint(id);
                if (!point) return;
                walker->m_pathPointID = id;
                // Ends what the character was doing, so the walk does not have to wait behind it.
                walker->AI()->ResetDoingNow(true);
                CharacterBehaviorUnit::OnWalk(walker->AI(), point->PlaceFor(*walker->AI()), false);
            },
            [isElsewhere, walker = Ref(&character)] {
                // Someone who is interacting is not done yet, even with nothing else to do, and
                // the next waypoint waits.
                return isElsewhere() || (walker->AI()->DoNothing() && !walker->AI()->IsInteracting());
            });
}

Ref<SceneObject> GameUtil::StartTraveling(SceneObject& parent, CharacterBaseModel& character,
                                          std::span<const int32_t> navigation, std::function<void()> onEnd) {
    const Ref way = SceneObject::Create(character.Owner()->Name(), &parent);
    auto* steps = way->Add<MonoScheduler>();
    SetTraveling(*steps, character, navigation);
    steps->OnStart({}, {}, [way, onEnd = std::move(onEnd)](AppSchedulerUnitBase*) {
        // The object goes first, so onEnd can start another journey without this one still
        // standing there.
        way->Destroy();
        if (onEnd) onEnd();
    });
    return way;
}

Tween GameUtil::SwimAlong(SceneObject& body, std::span<const glm::vec3> way, float seconds) {
    // The path is the tween's own, so the caller's points may go once this returns. The body is
    // only referred to.
    const auto swim = [&body, path = Path(way)](float share) {
        body.SetPosition(path.At(share));
        const glm::vec3 ahead = path.DirectionAt(share);
        // A direction straight up or down has no heading, and atan2(0, 0) would turn the body to
        // face +z. Otherwise (1, 0, 0) gives 90 degrees about y, which faces +x.
        if (ahead.x != 0 || ahead.z != 0)
            body.SetRotation(glm::angleAxis(std::atan2(ahead.x, ahead.z), glm::vec3(0, 1, 0)));
    };
    return Tweens::Value(0, 1, seconds, swim, {.ease = Ease::Linear, .of = &body});
}
