/*
 * Turns a scene object into one of five kinds of visitor and runs what each of them does. AddTo
 * picks the class by the Function word, OnCreate gives it clips, habits and an AI, and Set ties it
 * to a record by its id. Three kinds also bring gifts: OfferReward hangs up a bubble and starts
 * Event1, a tap on the bubble runs GetReward, and OnReward shows the gain and calls Set again,
 * which closes the circle. m_floatingUI is the state between these steps: while it is set, no
 * second gift is offered.
 */
#include "actors/special_base_model.h"

#include <algorithm>

#include "actors/character_anim.h"
#include "actors/character_manager.h"
#include "actors/npc_ai.h"
#include "actors/special_requests.h"
#include "bubbles/gain_value_ui.h"
#include "common/game_util.h"
#include "common/special_gift.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "engine/scene_object.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "player/item_container.h"
#include "player/special_container.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(SpecialBlingModel);
REGISTER_COMPONENT(SpecialLovelyModel);
REGISTER_COMPONENT(SpecialLuxuryModel);
REGISTER_COMPONENT(SpecialTimeModel);
REGISTER_COMPONENT(SpecialBusinessModel);

namespace {
using State = CharacterAnimationState;
using Behavior = CharacterBehaviorUnit::BehaviorType;

constexpr float EffectSeconds = 5;

const LotteryLogic::Weights<Behavior> Habits{
    {Behavior::Idle, 3333}, {Behavior::Walk, 3333}, {Behavior::CustomAction1, 3333}};

const std::map<State, std::vector<CharacterAnim::AnimationData>> Clips{
    {State::Idle, {{"MN_BS_00_Idle", 7000}, {"MN_BS_00_Drowse", 7000}, {"MN_BS_00_Yawn", 7000}}},
    {State::Walk, {{"MN_BS_00_Walk", 10000}}},
    {State::Turn, {{"MN_BS_00_TurnStep", 10000}}},
};
}  // namespace

// Only the kind is read from the data here. The id and the guid stay empty until the caller also
// calls Set.
SpecialBaseModel* SpecialBaseModel::AddTo(SceneObject& body, const SpecialData& data) {
    const auto is = [&](std::string_view kind) { return GameUtil::IsSameWord(data.Data->Function, kind); };
    if (is("bling")) return body.Add<SpecialBlingModel>();
    if (is("lovely")) return body.Add<SpecialLovelyModel>();
    if (is("luxury")) return body.Add<SpecialLuxuryModel>();
    if (is("time")) return body.Add<SpecialTimeModel>();
    if (is("business")) return body.Add<SpecialBusinessModel>();
    return nullptr;
}

SpecialBaseModel* SpecialBaseModel::Find(int32_t specialID) {
    const auto here = CharacterManager::Instance().GetAll<SpecialBaseModel>(true);
    // The first match wins. A visitor that has not been through Set still has the id 0.
    const auto found = std::ranges::find(here, specialID, &SpecialBaseModel::m_specialID);
    return found == here.end() ? nullptr : *found;
}

void SpecialBaseModel::OnCreate() {
    CharacterBaseModel::OnCreate();
    m_pivot = Owner()->Find("Pivot");
    m_uiTarget = Owner()->Find("UITarget");
    m_effect = Owner()->Find("Effect");
    PivotOrigin = m_pivot->LocalPosition();
    // Replaces the whole map, so a derived OnCreate must call this one first and add its own clips
    // afterwards. Event1 has none until then.
    m_animation->m_stateNames = Clips;
    SetAI(Owner()->GetOrAdd<SpecialAI>());
    // Needs the AI from the line above; before SetAI there is nothing here to give habits to.
    AI()->m_weightTable = Habits;
}

void SpecialBaseModel::OnDestroy(Farewell) {
    // At the end of a scene the manager may be gone before its visitors, so it is asked for only
    // if it still exists.
    if (CharacterManager::IsInstaniated()) CharacterManager::Instance().m_cached.Remove(m_guid);
}

void SpecialBaseModel::Set(const SpecialData& data) {
    // Keeps the id rather than the record: records are replaced by new ones, and a kept pointer
    // would outlive its own. GetData looks the record up afresh each time.
    m_specialID = data.Key;
    m_guid = data.m_guid;
}

SpecialData* SpecialBaseModel::GetData() const { return UserData::UserSpecial->Get(m_specialID); }

void SpecialBaseModel::OnEventAction() {
    AI()->ResetDoingNow(true);
    OnCustomBehaviorUnit01();
}

void SpecialBaseModel::OnCustomBehaviorUnit01() {
    const auto begin = [this] {
        // The hook runs before the clip, so the delays of its sounds count from the start of
        // Event1.
        OnPrepareEvenAction();
        PlayAnimation(State::Event1, true);
    };
    const auto isOver = [this](float) {
        // The end is read from the animation and not from a timer, so clips of different lengths
        // need no numbers here.
        if (m_animation->IsPlaying(0, State::Event1)) return false;
        OnFinishedEvenAction();
        return true;
    };
    CharacterBehaviorUnit::OnCustomAction(AI(), begin, isOver, false);
}

void SpecialBaseModel::PlayAnimation(State state, bool fade) {
    m_animation->Play(state, fade, state == State::Turn || state == State::Walk, false, [this](const auto& clip) {
        // Asked by clip and not by state: Idle has three clips and only this one has a sound. It
        // is also heard when another state uses the same clip, as Event1 does for the business
        // visitor.
        if (clip == "MN_BS_00_Drowse") PlaySound("Sound/FX/Tutorial/SD_Npc_Normal", {0});
    });
}

void SpecialBaseModel::PlaySound(std::string_view path, std::initializer_list<float> delays) const {
    // Focus is checked once, when the sounds are ordered, and not again when a delayed one is due.
    if (!AI()->IsFocused()) return;
    for (const float delay : delays) SoundManager::Instance().PlaySFX(path, delay);
}

void SpecialBaseModel::OnTouchEvent(const glm::vec3&) {
    Island* island = Island::Instance();
    if (island && !Island::IsCameraTaken()) island->OnFocusIn(*this, UIManager::Instance().IsShowUI<class UICamera>());
}

void SpecialGiftModel::Set(const SpecialData& data) {
    SpecialBaseModel::Set(data);
    // Offers at once instead of waiting for the next Process. For a kind whose Process skips the
    // offer, such as SpecialBlingModel, this is the only way to a bubble.
    OfferReward();
}

void SpecialGiftModel::Process(float dt) {
    SpecialBaseModel::Process(dt);
    OfferReward();
}

void SpecialGiftModel::OfferReward() {
    const SpecialData* data = GetData();
    // The bubble is tested first, which makes the call from each Process cheap while a gift is
    // waiting. A visitor without a record ends here too.
    if (m_floatingUI || !data || !HasSpecialGift(*data->Data, data->m_lastRewardDate, data->m_expiredDate, Now()))
        return;
    const Island* island = Island::Instance();
    m_floatingUI = FloatingUI::Get(BubbleType(), island ? island->WorldSpaceCanvas() : nullptr);
    // Nothing has been changed yet if there is no bubble to be had, so a later call simply tries
    // again.
    if (!m_floatingUI) return;
    m_floatingUI->Active(m_uiTarget.Get());
    m_floatingUI->SetCallBack(WhileThere(this, &SpecialGiftModel::GetReward));
    OnEventAction();
}

void SpecialGiftModel::GetReward() {
    // Only the callback is cleared. The bubble itself stays in m_floatingUI until the answer
    // comes, which keeps OfferReward from hanging up another one meanwhile.
    m_floatingUI->SetCallBack({});  // the server would refuse a second tap
    WebRequestAPI::SpecialRewardGet(m_specialID, WhileThere(this, &SpecialGiftModel::OnReward));
}

void SpecialGiftModel::OnReward(const std::vector<ServerParameter::Item>& given) {
    // Empties m_floatingUI before Set is called below; otherwise OfferReward would return at once
    // and the next gift would get no bubble. If the bubble is already gone, only the flying items
    // are left out.
    if (const Ref<FloatingUI> bubble = std::exchange(m_floatingUI, nullptr)) {
        MassiveCollectingItemUI::Action(CurrencyID(), bubble->Owner()->Position(), 10);
        bubble->Owner()->SetActive(false);
    }
    const SceneObject* canvas = Island::Instance()->WorldSpaceCanvas();
    if (canvas && canvas->IsActive())
        for (const ServerParameter::Item& item : given)
            if (auto* gain = GainValueUI::Get()) {
                gain->Active(m_uiTarget.Get());
                gain->Init(item.itemID, BigInt::FromText(item.count));
            }
    // The request has loaded new records by now, so this reads the fresh one, and a gift that is
    // already due again gets its bubble here. Without a record the visitor stays as it is, with no
    // bubble.
    if (const SpecialData* data = GetData()) Set(*data);
}

void SpecialBlingModel::OnCreate() {
    SpecialGiftModel::OnCreate();
    m_animation->m_stateNames[State::Event1] = {{"MN_BS_00_Throw", 10000}};
}

void SpecialBlingModel::OnPrepareEvenAction() {
    PlaySound("Sound/FX/SD_BG_etc_06", {2.5f});
    ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Gem2", m_effect->Position(), m_effect->Rotation(), EffectSeconds,
                                 CharacterManager::Instance().Owner());
}

int32_t SpecialBlingModel::CurrencyID() const { return UserData::UserInventory->StoneID(); }

void SpecialLovelyModel::OnCreate() {
    SpecialGiftModel::OnCreate();
    m_animation->m_stateNames[State::Event1] = {{"MN_BS_00_Heart", 10000}};
}

void SpecialLovelyModel::OnPrepareEvenAction() {
    // Four beats 0.4 seconds apart, from 0.7 to 1.9, then a last sound at 3.5, within the 5
    // seconds of the effect.
    PlaySound("Sound/FX/Button/SD_Ui_HeartA_01", {0.7f, 1.1f, 1.5f, 1.9f});
    PlaySound("Sound/FX/UI/SD_Ui_HeartB_01", {3.5f});
    ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Heart", m_effect->Position(), EffectSeconds,
                                 CharacterManager::Instance().Owner());
}

int32_t SpecialLovelyModel::CurrencyID() const { return UserData::UserInventory->HeartID(); }

void SpecialLuxuryModel::OnCreate() {
    SpecialGiftModel::OnCreate();
    m_animation->m_stateNames[State::Event1] = {{"MN_BS_00_Throw", 10000}};
}

void SpecialLuxuryModel::OnPrepareEvenAction() {
    PlaySound("Sound/FX/Button/SD_Ui_GoldA_02", {2.5f});
    ResourceManager::SpawnEffect("Prefab/FX/FX_CH_Gold2", m_effect->Position(), m_effect->Rotation(), EffectSeconds,
                                 CharacterManager::Instance().Owner());
}

int32_t SpecialLuxuryModel::CurrencyID() const { return UserData::UserInventory->GoldID(); }

void SpecialTimeModel::OnCreate() {
    SpecialBaseModel::OnCreate();
    m_animation->m_stateNames[State::Event1] = {
        {"MN_BS_00_Look", 2500}, {"MN_BS_00_Jump01", 2500}, {"MN_BS_00_LookSky", 2500}, {"MN_BS_00_Restless", 2500}};
    // Must follow the base OnCreate, which is what sets the AI.
    AI()->m_velocity = 2;
}

void SpecialTimeModel::PlayAnimation(State state, bool fade) {
    SpecialBaseModel::PlayAnimation(state, fade);
    // Spawned once for each call with Walk, so a walk of more than 5 seconds goes on without it.
    if (state == State::Walk) ResourceManager::SpawnEffect("Prefab/FX/TimeSpecial_FX", EffectSeconds, m_pivot.Get());
}

void SpecialBusinessModel::OnCreate() {
    SpecialBaseModel::OnCreate();
    // Overwrites the Walk entry in this visitor's own copy of the clips; the shared table is const
    // and other kinds keep theirs.
    m_animation->m_stateNames[State::Walk] = {{"MN_BS_00_Walk02", 10000}};
    m_animation->m_stateNames[State::Event1] = {{"MN_BS_00_Look", 2500},
                                                {"MN_BS_00_Jump02", 2500},
                                                {"MN_BS_00_Drowse", 2500},
                                                {"MN_BS_00_Photosynthesis", 2500}};
    AI()->m_roll = 2;
}
