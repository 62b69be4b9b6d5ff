/*
 * Gives the helpers their clips, their AI and a scene in two parts. The OnCreate of a derived
 * class calls the base first, which attaches the AI and fills the clips, and then sets its weights
 * on that AI. Npc02Model and Npc03Model add the clips for Event2 and Event3, which PlayTwoParts
 * needs.
 */
#include "actors/npc_base_model.h"

#include "actors/character_anim.h"
#include "actors/npc_ai.h"
#include "core/island.h"
#include "engine/random.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(Npc01Model);
REGISTER_COMPONENT(Npc02Model);
REGISTER_COMPONENT(Npc03Model);

namespace {
using State = CharacterAnimationState;
using Behavior = CharacterBehaviorUnit::BehaviorType;

constexpr int32_t Always = 10000;
constexpr int LeastPause = 5, LongestPause = 9;  // seconds between the two parts of a scene

const LotteryLogic::Weights<Behavior> Restful{{Behavior::Idle, 9000}, {Behavior::Walk, 1000}};
// Of 10000 in all, walking has half, idling four tenths and CustomAction2 one tenth.
const LotteryLogic::Weights<Behavior> Busy{
    {Behavior::Idle, 4000}, {Behavior::Walk, 5000}, {Behavior::CustomAction2, 1000}};
}  // namespace

void NpcBaseModel::OnCreate() {
    CharacterBaseModel::OnCreate();
    auto* ai = Owner()->GetOrAdd<NpcAI>();
    SetAI(ai);
    // This reaches the override of the derived class, since the object is fully built by now. It
    // writes to m_animation, which must exist before.
    SetAnimationState();
    // Without an island the AI keeps the roll and speed it had, while the clips are set all the
    // same.
    if (!Island::Instance()) return;
    ai->m_roll = m_roll;
    ai->m_velocity = m_velocity;
}

void NpcBaseModel::SetAnimationState() {
    const auto clip = [this](const char* name) { return CharacterAnim::AnimationData{m_prefix + name, Always}; };
    m_animation->m_stateNames = {{State::Idle, {clip("_Idle01"), clip("_Idle02"), clip("_Happy")}},
                                 {State::Focusing, {clip("_Look")}},
                                 {State::Walk, {clip("_Move")}},
                                 {State::Event1, {clip("_Eat")}},
                                 {State::Point, {clip("_Happy")}}};
}

void NpcBaseModel::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Idle || state == State::Walk);
}

void NpcBaseModel::OnTouchEvent(const glm::vec3&) {
    if (Island* island = Island::Instance()) island->OnFocusIn(*this);
}

void NpcBaseModel::Set(std::string key, NpcData* data) {
    m_key = std::move(key);
    m_data = data;
}

void NpcBaseModel::PlayTwoParts() {
    const auto begin = [this] { PlayAnimation(State::Event2, true); };
    // Drawn once for each scene, from 5 to 9 whole seconds: the upper bound is left out, hence the
    // 1 on top.
    const auto go = [this, pause = static_cast<float>(Random::Between(LeastPause, LongestPause + 1)),
                     ends = false](float dt) mutable {
        // True ends the scene, and that comes only when the second clip has stopped. The pause
        // counts down only while the first clip is not playing, and the tick that starts the
        // second still returns false, so its end is looked for from the next tick on.
        if (ends) return !m_animation->IsPlaying(0, State::Event3);
        if (m_animation->IsPlaying(0, State::Event2)) return false;
        pause -= dt;
        if (pause > 0) return false;
        PlayAnimation(State::Event3, true);
        ends = true;
        return false;
    };
    CharacterBehaviorUnit::OnCustomAction(AI(), begin, go, false);
}

void Npc01Model::OnCreate() {
    NpcBaseModel::OnCreate();
    AI()->m_weightTable = Restful;
}

void Npc02Model::OnCreate() {
    NpcBaseModel::OnCreate();
    AI()->m_weightTable = Busy;
}

void Npc02Model::SetAnimationState() {
    // The base assigns the whole map, so entries added before this call would be lost.
    NpcBaseModel::SetAnimationState();
    m_animation->m_stateNames[State::Event2] = {{m_prefix + "_Bump", Always}};
    m_animation->m_stateNames[State::Event3] = {{m_prefix + "_Getup", Always}};
}

void Npc03Model::OnCreate() {
    NpcBaseModel::OnCreate();
    AI()->m_weightTable = Busy;
}

void Npc03Model::SetAnimationState() {
    NpcBaseModel::SetAnimationState();
    m_animation->m_stateNames[State::Event2] = {{m_prefix + "_FootUp", Always}};
    m_animation->m_stateNames[State::Event3] = {{m_prefix + "_FootDown", Always}};
}
