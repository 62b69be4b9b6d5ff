/*
 * Plays the opening of a box. OnShow sets the closed chest on its stage and starts the arrival
 * clip, and OpenRewardChest bursts it. From then on OnNext reveals one thing for each tap, with
 * m_index as the place reached, until OnFinished lays them out in their cells. OnOk closes the
 * screen and goes on to the popup with the whole list.
 */
#include "shop/ui_shop_randombox_reward_get.h"

#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/play_sfx.h"
#include "core/resource_manager.h"
#include "engine/clip_player.h"
#include "engine/operation.h"
#include "shop/ui_shop.h"
#include "shop/ui_shop_randombox_reward_slot.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIShopRandomboxRewardGet);
REGISTER_OPERATION(UIShopRandomboxRewardGet, OpenRewardChest);
REGISTER_OPERATION(UIShopRandomboxRewardGet, OnIdleBox);

namespace {
constexpr const char* Arrives = "Randombox_RewardGet";
constexpr const char* Waits = "Randombox_Idle";
constexpr const char* OnlyOne = "Randombox_RewardOpen_Normal";
constexpr const char* First = "Randombox_RewardOpen_Special1";
constexpr const char* Next = "Randombox_RewardOpen_Special2";
constexpr const char* All = "Randombox_RewardAll";
}  // namespace

UIShopRandomboxRewardGet::UIArgument UIShopRandomboxRewardGet::Sample() {
    UIArgument ten{.m_randombox = TableDataManager::GetData<DSProducts_Randombox>(200003)};
    for (int32_t hat = 2012015; hat < 2012025; ++hat) {
        // The two lists run side by side, with an entry in each for every hat. One whose ID can be
        // divided by 3, such as 2012016, counts as owned before, so the sample has both cases.
        ten.m_previous.push_back({hat, hat % 3 == 0 ? "1" : "0"});
        ten.m_given.push_back({hat, "1"});
    }
    return ten;
}

void UIShopRandomboxRewardGet::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIShopRandomboxRewardGet::OnSkip>("Btn_Skip");
    AddClickListener<&UIShopRandomboxRewardGet::OnOk>("Btn_Close");
    GetButton("Btn_Next")->AddListener([this] { OnNext(); });  // as quickly as anybody taps, with no double taps
    m_effect = Owner()->Find("Effect");
    m_root = Owner()->Need("Root").Get<ModelStage>();
}

void UIShopRandomboxRewardGet::OnShow() {
    UIBoxOpening::OnShow();
    if (!m_opened) return;
    // The screen may have been shown before, so its state starts over. A pending OnFinished from
    // the last box would otherwise lay out the new things at once.
    m_index = 0;
    m_isClosed = true;
    CancelCall("OnFinished");
    GetButton("Btn_Skip")->Owner()->SetActive(HoldsAll());
    Play(Arrives);
    ShowBox();
    const auto skip = WhileThere(this, [this] {
        Hide();
        ShowComplete();
    });
    UIManager::Instance().ShowUI<UICoroutineSkip>({.m_finished = skip});
}

bool UIShopRandomboxRewardGet::HoldsAll() const { return m_opened->m_given.size() >= m_givenSlots.size(); }

void UIShopRandomboxRewardGet::ShowBox() {
    m_root->SetGround(false);
    m_model = m_root->Show(m_opened->m_randombox->Model);
    m_chest = m_model ? m_model->GetInChildren<ClipPlayer>() : nullptr;
    if (!m_chest) return;
    // Held at the start of its clip, so that the chest stays shut until OpenRewardChest plays it.
    // A model without a ClipPlayer skips this, and the rest goes on without its motion.
    m_chest->Stop();
    m_chest->Sample(0);
}

void UIShopRandomboxRewardGet::OpenRewardChest() {
    // A clip, a quick tap and OnFinished all lead here. Only the first of them in a showing does
    // anything, so there is one burst.
    if (!m_isClosed) return;
    m_isClosed = false;
    UIManager::Instance().Hide<UICoroutineSkip>();
    if (m_chest) m_chest->Play();
    if (SceneObject* burst = ResourceManager::SpawnEffect("Prefab/FX/FX_EV_BoxOpen", 5, m_effect.Get()))
        burst->SetLayerOfTree(m_effect->Layer());
}

void UIShopRandomboxRewardGet::OnIdleBox() { Play(Waits); }

void UIShopRandomboxRewardGet::OnNext() {
    // m_index reaches the number of things once all are out, and from then on taps do nothing.
    if (!m_opened || IsClosing() || m_index >= m_opened->m_given.size()) return;
    OpenRewardChest();  // for whoever taps before it has burst
    if (!HoldsAll()) {
        // Later taps find m_index at 1 and reveal nothing more.
        if (m_index == 0) Reveal(Arrives, OnlyOne);
        return;
    }
    // The first tap goes from Arrives to First. Each one after it goes from First to Next, so the
    // same clip serves for all the later things.
    Reveal(m_index == 0 ? Arrives : First, m_index == 0 ? First : Next);
    // Reveal has already counted up: with 10 cells the tenth tap makes m_index 10. The layout then
    // waits for the length of the last clip.
    if (m_index >= m_givenSlots.size()) CallLater("OnFinished", m_animation->LengthOf(Next), [this] { OnFinished(); });
}

void UIShopRandomboxRewardGet::Reveal(std::string_view from, std::string_view clip) {
    Play(clip, from);
    // Has to come before Fill, which counts m_index up. The sound is held to the last cell's: with
    // 10 cells, an eleventh thing sounds like the tenth.
    m_sounds->PlaySFX(static_cast<int32_t>(std::min(m_index, m_givenSlots.size() - 1)));
    Fill(*m_directingSlot, m_index++);
}

void UIShopRandomboxRewardGet::OnSkip() {
    if (m_opened && HoldsAll()) OnFinished();
}

void UIShopRandomboxRewardGet::OnFinished() {
    // A skip can come while the call from the last tap is still pending, and the layout would then
    // play twice. It can also come before the burst, so the chest is opened next.
    CancelCall("OnFinished");
    OpenRewardChest();
    m_index = m_opened->m_given.size();
    Play(All);
    // Goes by the cells, so there must be a thing for each. Both ways here have made sure of that
    // with HoldsAll.
    for (size_t i = 0; i < m_givenSlots.size(); ++i) Fill(*m_givenSlots[i], i);
}

void UIShopRandomboxRewardGet::OnOk() {
    Hide();
    while (!m_effect->Children().empty()) m_effect->Children().front()->DestroyNow();
    if (m_opened->m_callback) m_opened->m_callback();
    ShowComplete();
}

void UIShopRandomboxRewardGet::CloseShop() const { UIManager::Instance().Hide<UIShop>(); }
