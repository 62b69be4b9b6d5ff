#pragma once

#include <deque>

#include "actors/character_behavior_unit.h"
#include "actors/pairing.h"
#include "actors/path_point.h"
#include "common/lottery_logic.h"
#include "engine/world/navigation.h"

// What everybody who walks does by themselves: one thing after another, from a queue that others may fill, too. When
// it is empty, they choose by the weights of their table; guests leave that to their host.
class CharacterBaseAI : public Pairing {
public:
    using BehaviorType = CharacterBehaviorUnit::BehaviorType;

    void OnCreate() override;
    void OnDestroy(Farewell farewell) override;

    // A tick of the world. Between two things passes one in which nothing happens.
    virtual void Process(float dt);
    virtual void AddFirstDoing(Doing* doing);
    virtual void AddLastDoing(Doing* doing);
    // Drops what they do now, wherever it stands; with all, also what they were going to do.
    void ResetDoingNow(bool all);
    bool DoNothing() const { return !m_doingNow && m_doingList.empty(); }
    // Whether the next tick begins something. Until then they stay as the last thing has left them.
    bool IsAboutToBegin() const { return !m_pause && !m_doingNow && !m_doingList.empty(); }

    // While it lasts, nothing goes on. Afterwards they stand for a moment.
    virtual void SetPause(bool toggle);
    bool IsPause() const { return m_pause; }
    // Whether somebody has their attention.
    void SetInteracting(bool interacting) { m_interacting = interacting; }
    bool IsInteracting() const { return m_interacting; }
    // Whether they are free for something else.
    virtual bool Interactable() const;
    bool IsFocused() const;  // whether the camera looks closely at them

    // Where their way ends; where they are without one.
    glm::vec3 Goal() const;

    bool WalkOn();  // to a neighbour of their waypoint; false without any

    // The choice, when there is nothing left to do.
    virtual void BehaviorSetting();
    void HostSetting(CharacterBaseModel& target) override;

    BehaviorType BehaviorStatus = BehaviorType::Idle;  // what they do, or did last
    Ref<CharacterBaseModel> m_owner;
    NavigationPath m_pathCalculator;
    glm::vec3 m_spawnPoint{0};           // where they appeared
    std::deque<glm::vec3> m_navigation;  // the rest of their way
    Doing* m_doingNow = nullptr;
    std::deque<Doing*> m_doingList;  // the next one first
    bool m_pause = false;
    bool m_interacting = false;
    float m_velocity = 1;  // units a second
    float m_roll = 1;      // how quickly they turn
    LotteryLogic::Weights<BehaviorType> m_weightTable;

protected:
    virtual void Begin(BehaviorType behavior);

    PathPoint::PathType m_pathType = PathPoint::PathType::All;  // the waypoints that they use …
    bool m_ignoreLock = false;                                  // … and whether locked ones, too
};
