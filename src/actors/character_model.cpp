#include "actors/character_model.h"

#include "actors/character_anim.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"

REGISTER_COMPONENT(CharacterModel);

namespace {
using State = CharacterAnimationState;

const std::map<State, std::vector<CharacterAnim::AnimationData>> Clips{
    {State::Focusing, {{"MN_BS_00_Idle", 10000}}},
    {State::Idle,
     {{"MN_BS_00_FallDown", 100, "Prefab/FX/FX_CH_Fall"},
      {"MN_BS_00_Drowse", 1900, "Prefab/FX/FX_CH_ZZZ"},
      {"MN_BS_00_Stretching", 1000},
      {"MN_BS_00_Idle", 7000}}},
    {State::Stretching, {{"MN_BS_00_Stretching", 10000}}},
    {State::Walk, {{"MN_BS_00_Walk", 10000}}},
    {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
    {State::WigWag, {{"MN_BS_00_HandWigWag", 10000}}},
    {State::Event1, {{"MN_BS_00_Feeding", 10000}}},
};

bool IsEndless(State state) { return state == State::Walk || state == State::Turn; }
}  // namespace

void CharacterModel::OnCreate() {
    CharacterBaseModel::OnCreate();
    SetAI(Owner()->GetOrAdd<CharacterAI>());
    m_fxWalk = Owner()->Find("FX_CH_Walk");
    m_animation->m_stateNames = Clips;
}

void CharacterModel::PlayAnimation(State state, bool fade) {
    if (PauseAnimation) return;
    if (m_fxWalk) m_fxWalk->SetActive(IsShow() && state == State::Walk);
    m_animation->Play(state, fade, IsEndless(state));
}
