/*
 * Moves and dresses bodies that act only on orders. OnCreate gathers animation, skin, slots and
 * head; afterwards PlayAnimation, SetLookAt, SetParts and SetColor work on those directly, with no
 * list or stock behind them. OnLateFrame advances the animation and updates m_makingWay, which
 * decides whether the puppet can be touched. The child has clips of its own and only idles,
 * starting over from OnUpdate when the idle has ended.
 */
#include "actors/dummy_model.h"

#include "actors/character_anim.h"
#include "actors/character_body.h"
#include "actors/head_look_controller.h"
#include "common/tables/inhabitant_rows.h"
#include "core/resource_manager.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/tween.h"

REGISTER_COMPONENT(DummyModel);
REGISTER_COMPONENT(DummyChildModel);

namespace {
using State = CharacterAnimationState;

const std::map<State, std::vector<CharacterAnim::AnimationData>> Clips{
    {State::Idle, {{"MN_BS_00_Idle", 10000}}},
    {State::Hold, {{"MN_BS_00_WaterDroplets", 10000}}},
    {State::Jump2, {{"MN_BS_00_Jump02", 10000}}},
    {State::Walk, {{"MN_BS_00_Walk", 10000}}},
    {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
    {State::WigWag, {{"MN_BS_00_HandWigWag", 10000}}},
    {State::Clap, {{"MN_BS_00_Clap", 10000}}},
    {State::Swimming, {{"MN_BS_00_Swim", 10000}}},
    {State::Diving02_1, {{"MN_BS_00_Diving02_1", 10000}}},
    {State::Diving02_2, {{"MN_BS_00_Diving02_2", 10000}}},
    {State::Diving02_3, {{"MN_BS_00_Diving02_3", 10000}}},
    {State::Hug, {{"MN_BS_00_Givemehug", 10000}}},
    {State::Floating, {{"MN_BS_00_Float", 10000}}},
    {State::EyeClose, {{"MN_BS_00_EyeClose", 10000}}},
    {State::Smile, {{"MN_BS_00_Smile", 10000}}},
    {State::Run, {{"NP_NA_00_Move", 10000}}},
    {State::Drink, {{"MN_BS_00_Drink", 10000}}},
    {State::Eat, {{"MN_BS_00_Eat", 10000}}},
    {State::Event5, {{"MN_BS_00_Event5", 10000}}},
    {State::Drowse, {{"MN_BS_00_Drowse", 10000, "Prefab/FX/FX_CH_ZZZ"}}},
    {State::RestStart, {{"MN_BS_RestDown", 10000}}},
    {State::Resting, {{"MN_BS_Rest", 10000}}},
    {State::RestEnd, {{"MN_BS_RestUp", 10000}}},
};

const std::map<State, std::vector<CharacterAnim::AnimationData>> ChildClips{
    {State::Idle, {{"MN_BB_00_Idle", 8000}, {"MN_BB_00_Look", 2000}}},
};

// States that aren't listed here are played once, and After says what follows them, if anything.
bool IsEndless(State state) {
    constexpr State Endless[]{State::Idle,     State::Walk,       State::Hold, State::Turn,  State::Swimming,
                              State::Floating, State::Diving02_2, State::Run,  State::Drowse};
    return std::ranges::find(Endless, state) != std::end(Endless);
}

// What goes on for ever once the state is over.
State After(State state) {
    switch (state) {
    case State::Diving02_3:
        return State::Swimming;
    case State::RestStart:
        return State::Resting;
    case State::ChildRunStart:
        return State::ChildRunning;
    case State::ChildRunEnd:
        return State::Idle;
    default:
        return State::None;
    }
}
}  // namespace

void DummyModel::OnCreate() {
    TouchableObject::OnCreate();
    // What is already set is kept; only the null ones are looked up.
    if (!m_animation) m_animation = GetInChildren<CharacterAnim>(true);
    if (!m_pivot) m_pivot = Owner()->Find("Pivot");
    if (!m_uiTarget) m_uiTarget = Owner()->Find("UITarget");
    m_skin = GetInChildren<CharacterBody>(true);
    m_parts = CharacterPropSlot::AllOn(*Owner());
    m_animation->m_stateNames = Clips;
    m_lookAt = Owner()->Find("LookAt");
    // Without a LookAt in the body there is no head controller, and SetLookAt does nothing.
    if (m_lookAt) m_headController = HeadLookController::FitTo(*Owner(), m_lookAt.Get());
}

void DummyModel::OnLateFrame() {
    m_animation->Process(Time::Delta());
    m_makingWay.Update(*Owner(), Time::Delta());
    // Set anew in each frame, so touches work again as soon as the puppet is no longer aside.
    SetInReach(!m_makingWay.IsAside());
}

void DummyModel::PlayAnimation(State state, bool fade) {
    if (state == State::EyeClose) {
        // Closed eyes are blended in without a call to Play, and nothing is queued behind them.
        m_animation->Blend(state);
        return;
    }
    m_animation->Play(state, fade, IsEndless(state));
    // RestStart, for example, is played once with Resting queued behind it, so one call brings
    // both.
    if (const State next = After(state); next != State::None) m_animation->PlayQueued(next, true, true);
}

void DummyModel::SetLookAt(SceneObject* target) {
    HeadLookController* const head = m_headController.Get();
    if (!head) return;
    // The last turn must stop first, or two tweens would write effect at once. The new one starts
    // from where effect stands: a turn broken off at 0.4 goes back from 0.4 to 0 without a jump.
    Tweens::Kill(head);
    head->SetEnabled(true);
    head->LookAtTarget = target ? target : m_lookAt.Get();
    // Only a head that has come back to 0 switches its controller off; with a target, effect ends
    // at 1 and the controller stays on to follow it.
    Tweens::Value(head->effect, target ? 1.0f : 0.0f, 1, [head](float now) { head->effect = now; },
                  {.of = head, .onEnd = [head] { head->SetEnabled(head->effect > 0); }});
}

void DummyModel::SetParts(const DSCharacter_Prop& prop) {
    CharacterPropSlot* slot = GetParts(prop.Type);
    if (!slot) return;
    slot->Equip(prop);
    slot->Finished();
    if (!prop.FX.empty()) m_propFX = ResourceManager::SpawnEffect(prop.FX, Owner()->Position(), 0, Owner());
}

void DummyModel::ResetParts() {
    if (m_propFX) m_propFX->DestroyNow();
    for (const auto& [type, slot] : m_parts) {
        slot->UnEquip();
        slot->Finished();
    }
}

void DummyModel::SetColor(const DSCharacter_Color& color) {
    if (m_skin) m_skin->SetColor(color);
}

void DummyModel::ResetColor() {
    if (m_skin) m_skin->ResetColor();
}

void DummyModel::OnTouchEvent(const glm::vec3& /*screenPoint*/) {
    // A copy is called, so that the callback may set another through SetTouchCallBack without
    // destroying itself while it runs.
    if (const auto callback = m_callback) callback();
}

void DummyChildModel::OnCreate() {
    m_animation = GetInChildren<CharacterAnim>(true);
    m_animation->m_stateNames = ChildClips;
    PlayAnimation(State::Idle, true);
}

void DummyChildModel::PlayAnimation(State state, bool fade) {
    // ChildClips has only Idle, so other states are ignored and the idle goes on.
    if (state == State::Idle) m_animation->Play(state, fade);
}

void DummyChildModel::OnUpdate(float /*dt*/) {
    if (!m_animation->IsPlaying(0, State::Idle)) PlayAnimation(State::Idle, true);
}
