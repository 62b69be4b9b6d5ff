/*
 * Gives a child its body in the world: a small set of clips, a widget for its heart and a touch
 * that moves the camera. OnCreate must come before Set, which may pause the AI that OnCreate adds.
 * Set must come before a touch, a new name or SetUnseen, which all use m_data. OnDestroy takes the
 * widget along and clears the child's name from the manager's cache.
 */
#include "actors/child_model.h"

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/character_ui.h"
#include "actors/npc_ai.h"
#include "common/tables/game_define.h"
#include "core/island.h"
#include "engine/scene_object.h"
#include "player/child_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(ChildModel);

namespace {
using State = CharacterAnimationState;

// The numbers of each state add up to 10000, hence 3334 for the last idle clip.
const std::map<State, std::vector<CharacterAnim::AnimationData>> Clips{
    {State::Idle, {{"MN_BB_00_Look", 3333}, {"MN_BB_00_Rollover", 3333}, {"MN_BB_00_Idle", 3334}}},
    {State::Walk, {{"MN_BB_00_Crawl", 10000}}},
    {State::Event1, {{"MN_BB_00_Cry", 10000}}},
};
}  // namespace

void ChildModel::OnCreate() {
    CharacterBaseModel::OnCreate();
    SetAI(Owner()->GetOrAdd<ChildAI>());
    m_fx_tears = Owner()->Find("FX_CH_BabyTears");
    if (m_fx_tears) m_fx_tears->SetActive(false);
    m_pivot = Owner()->Find("Pivot");
    m_uiTarget = Owner()->Find("UITarget");
    m_animation->m_stateNames = Clips;
}

void ChildModel::OnDestroy(Farewell) {
    if (m_ui) m_ui->Owner()->Destroy();
    if (!m_data) return;
    if (CharacterManager::IsInstaniated()) {
        CharacterManager& everybody = CharacterManager::Instance();
        const CharacterBaseModel* known = everybody.Get(Owner()->Name());  // perhaps already another body
        // If a new body has taken the name already, its entry must stay, or the manager would lose
        // the living one.
        if (!known || known == this) everybody.m_cached.Remove(Owner()->Name());
    }
    if (Island* island = Island::Instance()) island->Refresh();
}

void ChildModel::Set(ChildData* data) {
    m_data = data;
    if (data->m_isUnseen) SetUnseen(true);
    // Being unseen applies to dummies too, so it is dealt with before this exit.
    if (data->m_dummy) return;
    m_ui = CharacterUI::Create();
    if (m_ui) m_ui->Init(m_uiTarget.Get(), data);
}

void ChildModel::SetNickName(std::string name) { m_data->m_nickName = std::move(name); }

void ChildModel::SetUnseen(bool unseen) {
    m_data->m_isUnseen = unseen;
    AI()->SetPause(unseen);
    Owner()->SetActive(!unseen);
}

void ChildModel::PlayAnimation(State state, bool fade) {
    // Clips has no other states: Hug, for one, ends up as Idle. The tears are set in each call, so
    // the next state that isn't Event1 stops them.
    if (state != State::Walk && state != State::Event1) state = State::Idle;
    if (m_fx_tears) m_fx_tears->SetActive(state == State::Event1);
    m_animation->Play(state, fade, true);
}

void ChildModel::OnTouchEvent(const glm::vec3&) {
    Island* island = Island::Instance();
    if (!island) return;
    if (m_data->m_dummy)
        island->OnFocusIn(*Owner(), *m_pivot, UIManager::Instance().IsShowUI<class UICamera>(), "BabyFolk");
    else
        island->OnFocusIn(*this, GameDefine::CharacterFocusRange);
}
