#pragma once

#include "actors/pairing.h"
#include "actors/path_point.h"
#include "core/i_update.h"
#include "engine/routine.h"

class CharacterModel;
enum class CharacterAnimationState;

// A place of the island where residents are up to something: now and then it calls some who are free, leads them there,
// and sends them home after its show. Each kind says how they come (SetPreparation) and what they do (OnUpdate):
//
//     Routine WellSpot::SetPreparation(Guest guest, std::vector<int32_t> route) {
//         co_await Travel(guest, route);
//         co_await WalkTo(guest, Owner()->Position());
//     }
//
// A guest may be called away in the middle of all that, so whoever has waited asks IsHere. The helpers below do, and
// end at once when the guest has gone.
class ActivitySpot : public Pairing, public IUpdate {
public:
    enum class Status { None, Preparation, Performing };
    using Guest = Ref<CharacterModel>;

    void OnCreate() override;
    void OnUpdate(float dt) override;
    void HostSetting(CharacterBaseModel& target) override;
    // Tries to. Where too few are free, or no way leads here, the next try comes after another pause.
    void StartOfTheShow();
    // Ends the show for somebody who is needed elsewhere: they stand on the ground as everybody knows them, and are
    // free.
    void CallAway(CharacterModel& guest);

    Status m_status = Status::None;
    float m_duration = 0;        // since the last try
    int m_preparationCount = 0;  // how many of those called are there by now, or have been called away
    glm::vec2 m_range{0, 600};   // the shortest and the longest pause between two shows
    float m_cooltime = 0;        // the present one

    FIELDS(m_range)

protected:
    ActivitySpot(HostType hostType, PathPoint::GateType gateType) : m_hostType(hostType), m_gateType(gateType) {}

    virtual Routine SetPreparation(Guest guest, std::vector<int32_t> route) = 0;
    virtual Routine OnUpdate() = 0;  // the show
    virtual bool IsOpen() const { return true; }
    // Who may come, the first one first, and how many of them do.
    virtual std::vector<CharacterModel*> Candidates() const;
    virtual int Places(size_t /*candidates*/) const { return 1; }
    // Where guests come in, and go out again. Null without any.
    virtual PathPoint* Gate() const;

    bool IsHere(const Guest& guest) const;
    std::vector<Guest> Guests() const;
    Until Arrival() const;  // of all who were called
    Routine Finish();       // once all have left
    Routine GoHome(Guest guest);

    Routine Travel(Guest guest, std::vector<int32_t> route);  // from waypoint to waypoint
    Routine WalkTo(Guest guest, glm::vec3 place);
    // The same straight on, where the island's ground ends: over stairs and boards.
    Routine Stride(Guest guest, glm::vec3 place);
    Routine Turn(Guest guest, glm::vec3 toward);
    // One clip of the state, with another state to follow, if it goes on for ever.
    Routine Show(Guest guest, CharacterAnimationState state);
    Routine Show(Guest guest, CharacterAnimationState state, CharacterAnimationState next);
    static void Put(CharacterModel& guest, const SceneObject& mark);  // there, looking where it looks

private:
    std::vector<int32_t> RouteOf(const CharacterModel& candidate) const;
    Routine Arrive(Guest guest, std::vector<int32_t> route);

    HostType m_hostType;
    PathPoint::GateType m_gateType;
    int m_called = 0;
};
