#include "shop/ui_shop_randombox_reward_get.h"

#include <limits>

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/game_notification_manager.h"
#include "core/play_sfx.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "economy/quest_manager.h"
#include "engine/clip_player.h"
#include "engine/operation.h"
#include "events/achievements_manager.h"
#include "shop/shop_offer.h"
#include "shop/ui_shop.h"
#include "shop/ui_shop_adornment_purchase_complete_popup.h"
#include "shop/ui_shop_randombox_reward_slot.h"
#include "ui/model_stage.h"
#include "ui/screen_samples.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIShopRandomboxRewardGet);
REGISTER_OPERATION(UIShopRandomboxRewardGet, OpenRewardChest);
REGISTER_OPERATION(UIShopRandomboxRewardGet, OnIdleBox);

namespace {
using Notifications = GameNotificationManager::NotificationType;

constexpr const char* Arrives = "Randombox_RewardGet";
constexpr const char* Waits = "Randombox_Idle";
constexpr const char* OnlyOne = "Randombox_RewardOpen_Normal";
constexpr const char* First = "Randombox_RewardOpen_Special1";
constexpr const char* Next = "Randombox_RewardOpen_Special2";
constexpr const char* All = "Randombox_RewardAll";

constexpr float OpenAt = 1;  // second of the clips, from which the next one goes on
}  // namespace

UIBase::ArgumentPtr UIShopRandomboxRewardGet::Sample() {
    const auto ten = std::make_shared<UIArgument>();
    ten->m_randombox = TableDataManager::GetData<DSProducts_Randombox>(200003);
    for (int32_t hat = 2012015; hat < 2012025; ++hat) {
        ten->m_previous.push_back({hat, hat % 3 == 0 ? "1" : "0"});
        ten->m_given.push_back({hat, "1"});
    }
    return ten;
}

void UIShopRandomboxRewardGet::Open(int32_t productID, const Items& previous, const Items& given) {
    const auto opening = std::make_shared<UIArgument>();
    opening->m_randombox = TableDataManager::GetData<DSProducts_Randombox>(productID);
    opening->m_previous = previous;
    opening->m_given = given;
    UIManager& screens = UIManager::Instance();
    screens.Hide<UIShopRandomboxRewardGet>();  // bought again: it begins anew
    screens.ShowUI<UIShopRandomboxRewardGet>(opening);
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
    UIBase::OnShow();
    GameNotificationManager::Instance().Pause(Notifications::Basic, std::numeric_limits<float>::max());
    m_opened = GetArgument<UIArgument>();
    if (!m_opened || !m_opened->m_randombox) return;
    Count();
    m_index = 0;
    m_isClosed = true;
    CancelCall("OnFinished");
    GetButton("Btn_Skip")->Owner()->SetActive(HoldsAll());
    Play(Arrives);
    ShowBox();
    const auto skip = std::make_shared<UICoroutineSkip::UIArgument>();
    skip->m_finished = [self = Ref(this)] {
        if (!self) return;
        self->Hide();
        self->ShowComplete();
    };
    UIManager::Instance().ShowUI<UICoroutineSkip>(skip);
}

void UIShopRandomboxRewardGet::OnHide() {
    UIBase::OnHide();
    GameNotificationManager::Instance().Resume(Notifications::Basic);
}

bool UIShopRandomboxRewardGet::AndroidFunc_GoBack() {
    UIManager::Instance().AskToQuit();
    return true;
}

bool UIShopRandomboxRewardGet::HoldsAll() const { return m_opened->m_given.size() >= m_givenSlots.size(); }

void UIShopRandomboxRewardGet::Count() const {
    using enum QuestData::QuestType;
    AchievementsManager::Instance().Event(AchievementsData::AchievementsType::OpenShopRamdombox);
    QuestManager::Instance().Event(OpenShopRamdombox);
    const bool feedsHelpers = std::ranges::any_of(m_opened->m_given, [](const ServerParameter::Item& item) {
        const auto* row = TableDataManager::GetData<DSItem>(item.itemID);
        return row && GameUtil::IsSameWord(row->Type, "npc_particle");
    });
    if (feedsHelpers) QuestManager::Instance().Event(OpenShopRamdomboxPets);
}

void UIShopRandomboxRewardGet::ShowBox() {
    m_root->SetGround(false);
    m_model = m_root->Show(m_opened->m_randombox->Model);
    m_chest = m_model ? m_model->GetInChildren<ClipPlayer>() : nullptr;
    if (!m_chest) return;
    m_chest->Stop();
    m_chest->Sample(m_chest->DefaultClip()->Name(), 0);
}

// From how another clip has left things.
void UIShopRandomboxRewardGet::Play(std::string_view clip, std::string_view from) {
    m_animation->Stop();
    m_animation->Sample(from.empty() ? clip : from, from.empty() ? 0 : OpenAt);
    m_animation->Play(clip);
}

void UIShopRandomboxRewardGet::OpenRewardChest() {
    if (!m_isClosed) return;
    m_isClosed = false;
    UIManager::Instance().Hide<UICoroutineSkip>();
    if (m_chest) m_chest->Play();
    if (SceneObject* burst = ResourceManager::SpawnEffect("Prefab/FX/FX_EV_BoxOpen", 5, m_effect.Get()))
        burst->SetLayerOfTree(m_effect->Layer());
}

void UIShopRandomboxRewardGet::OnIdleBox() { Play(Waits); }

void UIShopRandomboxRewardGet::OnNext() {
    if (!m_opened || IsClosing() || m_index >= m_opened->m_given.size()) return;
    OpenRewardChest();  // for whoever taps before it has burst
    if (!HoldsAll()) {
        if (m_index == 0) Reveal(Arrives, OnlyOne);
        return;
    }
    Reveal(m_index == 0 ? Arrives : First, m_index == 0 ? First : Next);
    if (m_index >= m_givenSlots.size())
        CallLater("OnFinished", m_animation->Find(Next)->Length(), [this] { OnFinished(); });
}

void UIShopRandomboxRewardGet::Reveal(std::string_view from, std::string_view clip) {
    Play(clip, from);
    m_sounds->PlaySFX(static_cast<int32_t>(std::min(m_index, m_givenSlots.size() - 1)));
    Fill(*m_directingSlot, m_index++);
}

void UIShopRandomboxRewardGet::Fill(UIShopRandomboxRewardSlot& cell, size_t position) const {
    const Items& given = m_opened->m_given;
    BigInt drawnBefore = 0;
    for (size_t i = 0; i < position; ++i)
        if (given[i].itemID == given[position].itemID) drawnBefore += BigInt::FromText(given[i].count);
    cell.Set(m_opened->m_previous[position], given[position], drawnBefore);
}

void UIShopRandomboxRewardGet::OnSkip() {
    if (m_opened && HoldsAll()) OnFinished();
}

void UIShopRandomboxRewardGet::OnFinished() {
    CancelCall("OnFinished");
    OpenRewardChest();
    m_index = m_opened->m_given.size();
    Play(All);
    for (size_t i = 0; i < m_givenSlots.size(); ++i) Fill(*m_givenSlots[i], i);
}

void UIShopRandomboxRewardGet::OnOk() {
    Hide();
    while (!m_effect->Children().empty()) m_effect->Children().front()->DestroyNow();
    if (m_opened->m_callback) m_opened->m_callback();
    ShowComplete();
}

void UIShopRandomboxRewardGet::ShowComplete() {
    constexpr int32_t OpenedText = 22;
    const auto complete = std::make_shared<UIShopAdornmentPurchaseCompletePopup::UIArgument>();
    complete->m_title = GameUtil::Format(Text(OpenedText), Localization::GetText(m_opened->m_randombox->Title_));
    complete->m_randombox = m_opened->m_randombox;
    complete->m_given = m_opened->m_given;
    complete->m_purchase = [self = Ref(this)] { self->OnPurchase(); };
    complete->m_substitute = [self = Ref(this)] { self->OnSubstitute(); };
    complete->m_shortcut = [] { UIManager::Instance().Hide<UIShop>(); };
    UIManager::Instance().ShowUI<UIShopAdornmentPurchaseCompletePopup>(complete);
}

void UIShopRandomboxRewardGet::OnPurchase() const {
    if (ShopOffer(m_opened->m_randombox->Key()).IsPaidWith("stone")) BuyAgain(PurchasePaymentType::Stone);
}

void UIShopRandomboxRewardGet::OnSubstitute() const { BuyAgain(PurchasePaymentType::Substitute); }

void UIShopRandomboxRewardGet::BuyAgain(PurchasePaymentType payment) const {
    const int32_t box = m_opened->m_randombox->Key();
    ShopOffer(box).Pay(payment, [box](const Items& previous, const Items& given) { Open(box, previous, given); });
}
