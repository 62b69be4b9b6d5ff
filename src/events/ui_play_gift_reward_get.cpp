/*
 * Requests what is in a present and plays its opening once the answer is there. OnShow resets the
 * screen to the first frame and sends the request; OnRewardGet starts the clip, fills in the drawn
 * and the guaranteed items and puts the model on the stage. The clip calls back to open the model
 * and to hide the skip screen. What is to be handed on gathers in m_given, which OnOk passes to
 * the caller's callback.
 */
#include "events/ui_play_gift_reward_get.h"

#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "common/tables/event_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "engine/clip_player.h"
#include "engine/operation.h"
#include "events/play_gift_requests.h"
#include "hud/growth_gauge.h"
#include "player/capability_container.h"
#include "player/capability_rebuild.h"
#include "player/item_container.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIPlayGiftRewardGet);
REGISTER_OPERATION(UIPlayGiftRewardGet, OpenShellFish);
REGISTER_OPERATION(UIPlayGiftRewardGet, OnHideSkip);

namespace {
// What the player makes of a currency in a second, as presents see it.
BigInt IncomeOf(int32_t currencyID, BigInt rate) {
    using Capabilities = CapabilityContainer;
    // Capabilities of this currency are applied one after another, each to the result of the one
    // before. Without a match the rate comes back unchanged.
    for (const CapabilityData* each :
         UserData::UserCapability->GetCapability(Capabilities::Group::System, Capabilities::Coverage::PlayGift))
        if (each->Data->Value == currencyID) rate = each->Apply(rate);
    return rate;
}
}  // namespace

void UIPlayGiftRewardGet::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIPlayGiftRewardGet::OnOk>("Btn_Ok");
    m_effect = Owner()->Find("Effect");
    m_root = Owner()->Need("Root").Get<ModelStage>();
    m_root->SetGround(false);
}

void UIPlayGiftRewardGet::OnShow() {
    UIBase::OnShow();
    const auto present = GetArgument<UIArgument>();
    // Without an argument the ID is 0, and the screen stays at its first frame without a request.
    m_playGiftID = present ? present->m_playGiftID : 0;
    m_callback = present ? present->m_callback : nullptr;
    m_given.clear();
    m_root->Clear();
    // Holds the clip at its start while the request is under way; OnRewardGet plays it.
    m_animation->Stop();
    m_animation->Sample(0);
    if (m_playGiftID == 0) return;
    const ItemContainer& items = *UserData::UserInventory;
    WebRequestAPI::PlayGiftRewardGet(m_playGiftID,
                                     IncomeOf(items.GoldID(), UserData::NormalizedRegenPerGoldNotContainBuff()),
                                     IncomeOf(items.HeartID(), UserData::NormalizedRegenPerHeartNotContainBuff()),
                                     WhileThere(this, &UIPlayGiftRewardGet::OnRewardGet));
}

void UIPlayGiftRewardGet::OnRewardGet(const Items& previous, const Items& drawn, const Items& guaranteed) {
    m_animation->Play();
    if (SceneObject* burst = ResourceManager::SpawnEffect("Prefab/FX/FX_EV_ClamOpen01", 0, m_effect.Get()))
        burst->SetLayerOfTree(m_effect->Layer());
    // Must come before ShowGuaranteed: this one may assign m_given as a whole, the other appends
    // to it.
    ShowDrawn(previous, drawn);
    ShowGuaranteed(guaranteed);
    ShowModel();
    UIManager::Instance().ShowUI<UICoroutineSkip>({
        .m_finished = WhileThere(this, &UIPlayGiftRewardGet::OnOk),
        .m_blockScreen = true,
    });
}

// The first thing is shown, all are given.
void UIPlayGiftRewardGet::ShowDrawn(const Items& previous, const Items& drawn) {
    for (const char* part : {"Present", "Found"}) Owner()->Need(part).SetActive(!drawn.empty());
    if (drawn.empty()) return;
    const ServerParameter::Item& first = drawn.front();
    // Relies on previous having an entry whenever something was drawn.
    const BigInt held = BigInt::FromText(previous.front().count), count = BigInt::FromText(first.count);
    const BigInt left = ShowPresent(*this, first.itemID, held, count);
    // ShowPresent answers how much is left of the count. If 10 were drawn and 10 are left, the
    // drawn items go into m_given; if fewer are left, they stay out, though guaranteed ones are
    // still added.
    if (left == count) m_given = drawn;  // what was exchanged isn't there to be shown
    SetText("CountText", GameUtil::CountText(left));
}

void UIPlayGiftRewardGet::ShowGuaranteed(const Items& guaranteed) {
    SetActive("Guaranteed", !guaranteed.empty());
    if (guaranteed.empty()) return;
    m_given.insert(m_given.end(), guaranteed.begin(), guaranteed.end());
    SetItemIcon("RewardIcon", guaranteed.front().itemID);
    SetText("RewardCount", GameUtil::CountText(BigInt::FromText(guaranteed.front().count)));
}

void UIPlayGiftRewardGet::ShowModel() {
    const auto* present = TableDataManager::GetData<DSPlaygift>(m_playGiftID);
    SceneObject* model = present ? m_root->Show(present->Model) : nullptr;
    m_model = model ? model->GetInChildren<ClipPlayer>() : nullptr;
    if (!m_model) return;
    // The model waits at its first frame until the clip calls OpenShellFish.
    m_model->Stop();
    m_model->Sample(0);
}

void UIPlayGiftRewardGet::OpenShellFish() {
    if (m_model) m_model->Play();
}

void UIPlayGiftRewardGet::OnHideSkip() { UIManager::Instance().Hide<UICoroutineSkip>(); }

// Reached from the button and from the end of the skip screen. The callback is moved out of the
// member before it is called, so a second call finds none, and the callback may show this screen
// again with another one.
void UIPlayGiftRewardGet::OnOk() {
    Hide();
    while (!m_effect->Children().empty()) m_effect->Children().front()->DestroyNow();
    if (const auto callback = std::exchange(m_callback, nullptr)) callback(m_given);
}
