#pragma once

#include <deque>
#include <map>

#include "actors/character_animation_state.h"
#include "core/making_way.h"
#include "core/touchable_object.h"
#include "engine/routine.h"
#include "engine/world/navigation.h"

class CapsuleCollider;
class CharacterAnim;
class DummyModel;

// Who runs a facility: the child "Worker" of one, with the model below its "Controller", which is what moves and turns.
// By itself a worker stands there and goes on with the model's default clip. A class of workers has clips of its own
// for the states, says in PlayAnimation if more of them go on for ever, and lives by a routine:
//
//     co_await OnMove(table, 3.0f);
//     co_await OnAnimation(CharacterAnimationState::Event1);
//
// The routine knows nothing of rests and shows: these only hide the model.
class WorkerBase : public TouchableObject {
public:
    // Who has work in the main scene, and one of them by their id: null when they have none.
    static std::vector<WorkerBase*> All();
    static WorkerBase* Find(int32_t workerID);

    static const std::map<int32_t, int32_t> WorkerPartIDs;  // the hats that they wear at rest

    // What takes them away from their work. They are seen when none of it does, and a show or the counter ends a rest.
    enum class Absence : uint8_t { Show = 1, Rest = 2, Counter = 4 };
    void OnShow(Absence ended = Absence::Show);
    void OnHide(Absence begins = Absence::Show);

    // Walking and turning go on for ever, all else comes once.
    virtual void PlayAnimation(CharacterAnimationState state, bool fade);
    // Plays the state to its end; one that repeats ends when another takes its place.
    Routine OnAnimation(CharacterAnimationState state);
    // Turns that way, and answers how many seconds it takes: none where there is no such way on the ground.
    float OnTurn(const glm::vec3& toward, CharacterAnimationState state = CharacterAnimationState::Turn);
    // Walks there over the ground in so many seconds, with as many steps as that takes. The clip goes on at its end.
    Routine OnMove(glm::vec3 position, CharacterAnimationState state, float duration);
    Routine OnMove(glm::vec3 position, float duration);

    // Somebody like them sits down in their place for ten seconds.
    void SetRelaxing();
    Routine Relaxing(float relaxingTime);  // the end of that

    // Takes the camera to them, or has them play their tune once more.
    void OnTouchEvent(const glm::vec3& screenPoint) override;
    void OnCreate() override;
    void OnLateFrame() override;

    int32_t m_workerID = 0;      // in the table of workers
    Ref<SceneObject> m_handler;  // what the camera looks at
    Ref<SceneObject> m_controller;
    Ref<CharacterAnim> m_animation;
    glm::vec3 m_pivot{0};  // where they are at home
    bool m_relaxing = false;

    FIELDS(m_workerID)

protected:
    // Places of theirs, by name, that only say where something is: one, or all children of it in their order.
    SceneObject* Mark(std::string_view name) const;
    std::vector<glm::vec3> MarksOf(std::string_view name) const;
    // The same by a way that is known, where the island's ground ends.
    Routine WalkAlong(std::vector<glm::vec3> steps, CharacterAnimationState state, float duration);
    // How fast the clip of that walk goes by itself, in units a second.
    virtual float Pace(CharacterAnimationState /*walk*/) const { return 1; }
    // Or else a house or a hedge stands between, and they would have to go around it.
    bool HasStraightWayTo(const glm::vec3& place);
    void FollowWithCollider();               // after the controller has moved
    virtual glm::vec3 RestingPlace() const;  // where somebody like them sits down
    bool IsLookedAt() const;

private:
    void GetUp();
    void EndRest();
    void ShowModel();
    bool Face(const glm::vec3& toward);

    std::deque<glm::vec3> m_navigation;
    NavigationPath m_pathCalculator;
    Ref<CapsuleCollider> m_collider;
    Ref<DummyModel> m_dummy;                 // who rests
    std::vector<Ref<SceneObject>> m_things;  // that stay in the picture, beside whoever is there
    RoutineHandle m_rest;
    uint8_t m_absences = 0;
    MakingWay m_makingWay;
};
