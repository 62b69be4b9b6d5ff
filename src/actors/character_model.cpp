/*
 * Joins a resident's body, animation, energy and touch reactions. Process runs the base tick and
 * then the energy, while the behaviours ask for states through PlayAnimation, which adds effects
 * and decides what loops. A tap goes to the island's camera first; only if that declines does a
 * move start, through InteractionPoint and Show. Show borrows the state Point for one clip, waits
 * for its end, and returns the resident to Focusing if the player is still there.
 */
#include "actors/character_model.h"

#include "actors/character_affection_manager.h"
#include "actors/character_ai.h"
#include "actors/character_body.h"
#include "actors/character_manager.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/character_ui.h"
#include "common/lottery_logic.h"
#include "common/tables/inhabitant_rows.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

REGISTER_COMPONENT(CharacterModel);

namespace {
using State = CharacterAnimationState;

// The numbers of each state add up to 10000, also in Idle with its four clips: 100 + 1900 + 1000 +
// 7000. Point has no entry, because Show fills it in when a move is due. The second kind of dive
// uses the clips of the first.
const std::map<State, std::vector<CharacterAnim::AnimationData>> Clips{
    {State::Focusing, {{"MN_BS_00_Idle", 10000}}},
    {State::Sit, {{"MN_BS_00_Sit", 10000}}},
    {State::Sit_Idle, {{"MN_BS_00_SitIdle", 10000}}},
    {State::Sit_Drink, {{"NP_HS_00_Drink", 10000}}},
    {State::Stand, {{"MN_BS_00_Stand", 10000}}},
    {State::Drink, {{"MN_BS_00_Drink", 10000}}},
    {State::Idle,
     {{"MN_BS_00_FallDown", 100, "Prefab/FX/FX_CH_Fall"},
      {"MN_BS_00_Drowse", 1900, "Prefab/FX/FX_CH_ZZZ"},
      {"MN_BS_00_Stretching", 1000},
      {"MN_BS_00_Idle", 7000}}},
    {State::Stretching, {{"MN_BS_00_Stretching", 10000}}},
    {State::Jump1, {{"MN_BS_00_Jump01", 10000}}},
    {State::Jump2, {{"MN_BS_00_Jump02", 10000}}},
    {State::Diving01_1, {{"MN_BS_00_Diving01_1", 10000}}},
    {State::Diving01_2, {{"MN_BS_00_Diving01_2", 10000}}},
    {State::Diving01_3, {{"MN_BS_00_Diving01_3", 10000}}},
    {State::Diving02_1, {{"MN_BS_00_Diving01_1", 10000}}},
    {State::Diving02_2, {{"MN_BS_00_Diving01_2", 10000}}},
    {State::Diving02_3, {{"MN_BS_00_Diving01_3", 10000}}},
    {State::Walk, {{"MN_BS_00_Walk", 10000}}},
    {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
    {State::WigWag, {{"MN_BS_00_HandWigWag", 10000}}},
    {State::Swimming, {{"MN_BS_00_Swim", 10000}}},
    {State::Floating, {{"MN_BS_00_Float", 10000}}},
    {State::GroupPhotosynthesis, {{"MN_BS_00_Photosynthesis", 10000}}},
    {State::ChargeStart, {{"MN_BS_00_ChargeStart", 10000}}},
    {State::Charging, {{"MN_BS_00_Charging", 10000}}},
    {State::ChargeEnd, {{"MN_BS_00_ChargeEnd", 10000, "Prefab/FX/FX_CH_ChargeEnd"}}},
    {State::Hold, {{"MN_BS_00_WaterDroplets", 10000}}},
    {State::Clap, {{"MN_BS_00_Clap", 10000}}},
    {State::Throw, {{"MN_BS_00_Throw", 10000}}},
    {State::Event1, {{"MN_BS_00_Feeding", 10000}}},
};

// Of a dive only the middle part goes on without end; start and finish play once. Charging isn't
// listed, since PlayAnimation queues it as endless by itself.
bool IsEndless(State state) {
    constexpr State Endless[]{State::Walk,      State::Hold,     State::Turn,     State::GroupPhotosynthesis,
                              State::Swimming,  State::Floating, State::Sit_Idle, State::Diving01_2,
                              State::Diving02_2};
    return std::ranges::find(Endless, state) != std::end(Endless);
}
}  // namespace

void CharacterModel::OnCreate() {
    CharacterBaseModel::OnCreate();
    SetAI(Owner()->GetOrAdd<CharacterAI>());
    m_photosynthesisUpdater = Get<CharacterPhotosynthesisUpdater>();
    m_ui = CharacterUI::Create();
    m_fxWalk = Owner()->Find("FX_CH_Walk");
    m_uiTarget = Owner()->Find("UITarget");
    m_pivot = Owner()->Find("Pivot");
    // Must be read before LocalMovePivot first shifts the pivot, as ResetPivot goes back to this
    // value.
    if (m_pivot) PivotOrigin = m_pivot->LocalPosition();
    // Each resident gets a copy of the table, so the Point entry that Show writes stays their own.
    m_animation->m_stateNames = Clips;
    m_skin = GetInChildren<CharacterBody>(true);
    m_parts = CharacterPropSlot::AllOn(*Owner());
}

// The UI was created without being given this object, so it is destroyed here by hand.
void CharacterModel::OnDestroy(Farewell) {
    if (m_ui) m_ui->Owner()->Destroy();
}

// The updater is optional: a resident without one never tires.
void CharacterModel::Process(float dt) {
    CharacterBaseModel::Process(dt);
    if (m_photosynthesisUpdater) m_photosynthesisUpdater->Process(dt);
}

// A paused resident starts neither a clip nor an effect. Every accepted call sets the walk effect
// anew, so any state other than Walk switches it off.
void CharacterModel::PlayAnimation(State state, bool fade) {
    if (PauseAnimation) return;
    if (m_fxWalk) m_fxWalk->SetActive(IsShow() && state == State::Walk);
    if (state == State::Event1) TossTreat();
    if (state == State::Diving01_3 || state == State::Diving02_3)
        ResourceManager::SpawnEffect("Prefab/FX/FX_CH_DivingWater", Owner()->Position(), 5,
                                     CharacterManager::Instance().Owner());
    m_animation->Play(state, fade, IsEndless(state));
    // ChargeStart plays once and the endless Charging follows by itself, so callers ask only for
    // the start.
    if (state == State::ChargeStart) m_animation->PlayQueued(State::Charging, fade, true);
}

void CharacterModel::PlayAnimation(const DSCharacter_Animation& move) {
    if (!PauseAnimation) m_animation->Play(State::Point, move.Name, false, false, false, move.FX, move.SFX);
}

void CharacterModel::OnTouchEvent(const glm::vec3&) {
    Island* island = Island::Instance();
    if (island && !island->OnFocusIn(*this) && AI()->IsInteracting()) StartRoutine(InteractionPoint());
}

// Taps while a move is still running end here, before the affection is told, so quick tapping
// counts once per move. A guest shows no move and gains nothing from it either.
Routine CharacterModel::InteractionPoint() {
    if (m_pointAnimations.empty() || m_animation->IsCurrentStateType(State::Point)) co_return;
    if (AI()->m_pairingMode == PairMode::Guest) co_return;
    // Reported before the move plays, so it counts even if the player leaves halfway.
    CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Touch_Animation, *m_data);
    const DSCharacter_Animation* move = LotteryLogic::AnyOf(m_pointAnimations);
    co_await Show({move->Name, 10000, move->FX, move->SFX});
    // Asked again, because the player may have turned away during the move.
    if (AI()->IsInteracting()) CharacterBehaviorUnit::OnLookAtMainCamera(GetAI<CharacterAI>(), false, true);
}

Routine CharacterModel::AffectionAnimation() {
    if (AI()->m_pairingMode != PairMode::Guest) co_await Show({"MN_BS_00_Heart", 10000});
}

// In place of what they do, which they go on to choose when it is over.
Routine CharacterModel::Show(CharacterAnim::AnimationData move) {
    // What they are doing has to stop first, or it could ask for another state and cut the move
    // short.
    AI()->ResetDoingNow(true);
    m_animation->m_stateNames[State::Point] = {std::move(move)};
    PlayAnimation(State::Point, true);
    // Also ends when another state replaces Point, or when PauseAnimation kept it from starting,
    // so the routine doesn't hang.
    co_await Until([this] { return !m_animation->IsPlaying(0, State::Point); });
    if (!AI()->IsInteracting()) co_return;  // the player has left meanwhile
    AI()->ResetDoingNow(false);
    PlayAnimation(State::Focusing, true);
}

void CharacterModel::LocalMovePivot(const glm::vec3& localPosition, float seconds, std::function<void()> callback) {
    // An earlier move of the pivot has to end first, or two tweens would pull at the same
    // position.
    Tweens::Kill(m_pivot.Get());
    Tweens::To<&SceneObject::LocalPosition, &SceneObject::SetLocalPosition>(m_pivot.Get(), localPosition, seconds,
                                                                            {.onEnd = std::move(callback)});
}

void CharacterModel::ResetPivot() {
    // Without this a running tween would carry the pivot off again after the reset.
    Tweens::Kill(m_pivot.Get());
    m_pivot->SetLocalPosition(PivotOrigin);
}

// A body without an EffectPoint feeds without a visible treat.
void CharacterModel::TossTreat() const {
    if (SceneObject* hand = Owner()->Find("EffectPoint"))
        ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Feeding", hand->Position(), hand->Rotation(), 5, hand);
}
