#pragma once

#include <deque>
#include <functional>

#include <glm/vec3.hpp>

#include "actors/character_animation_state.h"
#include "actors/doing.h"

class CharacterAI;
class CharacterBaseAI;
class CharacterBaseModel;
class SceneObject;

// The things that somebody can be told to do. Each is put behind what waits already, or with priority before it; what
// they do now always comes to its end first, unless it is dropped:
//
//     ai->ResetDoingNow(true);
//     CharacterBehaviorUnit::OnWalk(ai, bench, false);
//     CharacterBehaviorUnit::OnIdle(ai, CharacterAnimationState::Sit, false);
class CharacterBehaviorUnit {
public:
    enum class BehaviorType {
        Idle,
        Walk,
        LookAt,
        LookAtMainCamera,
        Charging,
        CustomAction1,
        CustomAction2,
        InteractionNPC,
    };

    // For as long as one clip of the state, or so many seconds.
    static void OnIdle(CharacterBaseAI* ai, CharacterAnimationState state, bool priority);
    static void OnIdle(CharacterBaseAI* ai, float duration, CharacterAnimationState state, bool priority);
    // For the start of a scene, before anything else: stands in the middle of a quiet clip, each elsewhere in it, and
    // goes on when that ends. So nobody moves in step with the others.
    static void OnStanding(CharacterBaseAI* ai);
    static void OnPlayAnimation(CharacterBaseAI* ai, CharacterAnimationState state);

    // The way is looked for at once, and there is one for each AI: only one walk at a time may wait. Where there is no
    // way, nobody walks.
    static void OnWalk(CharacterBaseAI* ai, const glm::vec3& target, bool priority);
    // Shows something for so many seconds before setting off.
    static void OnWalk(CharacterBaseAI* ai, CharacterAnimationState state, const glm::vec3& target, float delay,
                       std::function<void()> prepared, std::function<void()> finished, bool priority);
    static void OnHold(CharacterBaseAI* ai, const glm::vec3& target, bool priority);  // with something in both hands
    static void OnWandering(CharacterBaseAI* ai, bool priority);                      // near where they appeared
    // Until that one, who may come to meet them, is near enough to be fed. False when there is no way there.
    static bool OnMeeting(CharacterBaseAI* ai, CharacterBaseModel& target);

    // Whatever the caller wants; done when update answers true.
    static void OnCustomAction(CharacterBaseAI* ai, std::function<void()> prepare, std::function<bool(float)> update,
                               bool priority);

    // In place of what they do now: sits in the sun, under a bubble that a tap ends it with.
    static void OnCharging(CharacterAI* ai, float duration);
    // Feeds a helper, who drops everything for it. The callback comes as the feeding begins.
    static void OnInteractionNPC(CharacterAI* ai, CharacterBaseModel* target, bool priority,
                                 std::function<void()> callback, std::function<void()> finished);
    // Until nobody has their attention any more. With wigwag they wave.
    static void OnLookAtMainCamera(CharacterAI* ai, bool wigwag, bool priority);
    static void OnLookAt(CharacterAI* ai, SceneObject* target, bool priority);
    static void OnTurningToMainCamera(CharacterBaseAI* ai);

    // A guest keeps a step aside of the resident who is the host. Other hosts lead their guests themselves.
    static void OnHostDecides(CharacterBaseAI* ai);

    // Whether somebody has arrived, seen from above.
    static bool CheckStoppingDistance(const glm::vec3& source, const glm::vec3& destination,
                                      float stoppingDistance = StoppingDistance);

    static Doing* GetDoing();

    static constexpr float StoppingDistance = 0.1f;
    static constexpr float FeedingDistance = 1.5f;  // from a friend who is at their side
    static std::deque<Doing> CachedPool;            // every one that was ever made
};
