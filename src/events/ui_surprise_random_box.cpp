/*
 * Pays for a random box with a substitute item and fits the chest's clips to the time that the
 * answer takes. OnPurchase pays and starts the key; the answer arrives in Burst, which schedules
 * the bursting and then the reward screen. A screen lock covers the time between. The chest is
 * optional: without it both steps are scheduled with no wait.
 */
#include "events/ui_surprise_random_box.h"

#include "common/game_util.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "events/ui_surprise_randombox_reward_get.h"
#include "player/item_container.h"
#include "shop/shop_offer.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISurpriseRandomBox);

namespace {
constexpr const char *Rattles = "Rattles", *KeyTurns = "KeyTurns", *HoldsBreath = "HoldsBreath", *Bursts = "Bursts";
constexpr float LeastBreath = 0.5f;  // seconds
}  // namespace

void UISurpriseRandomBox::OnCreate() {
    UISeaFloor::OnCreate();
    AddClickListener<&UISurpriseRandomBox::Hide>("Btn_Close");
    AddClickListener<&UISurpriseRandomBox::OnShop>("Btn_Shop");
    AddClickListener<&UISurpriseRandomBox::OnInfo>("Btn_Info");
    AddClickListener<&UISurpriseRandomBox::OnPurchase>("Btn_Get");
    AddClickListener<&UISurpriseRandomBox::OnNotEnough>("Btn_NotEnough");
    // Without a floor or a chest both players stay empty. They are set together, so the code below
    // tests only m_chest before it uses either.
    if (SceneObject* chest = Floor() ? Floor()->Find("Chest") : nullptr) {
        m_chest = chest->Get<ClipPlayer>();
        m_lid = chest->Need("Box").Get<ClipPlayer>();
    }
}

void UISurpriseRandomBox::OnShow() {
    UISeaFloor::OnShow();
    Set();
}

void UISurpriseRandomBox::OnRefresh() {
    UISeaFloor::OnRefresh();
    Set();
}

void UISurpriseRandomBox::Set() {
    const auto* product = TableDataManager::GetData<DSProducts>(BoxID());
    // Without a row for the box, the labels keep what they showed.
    if (!product) return;
    const int32_t key = product->SubstituteItemID;
    SetItemIcon("PaymentItemIcon", key);
    SetText("PaymentItemCountText", GameUtil::BigInteger::GetUnit(UserData::UserInventory->GetCount(key)));
    GetButton("Btn_Get")->Need<PriceTag>().Set(key, product->SubstituteItemValue);
}

void UISurpriseRandomBox::OnPurchase() {
    ShopOffer(BoxID()).Pay(PurchasePaymentType::Substitute, WhileThere(this, &UISurpriseRandomBox::Burst));
    // Whether a payment is under way is read from the screen lock. Without one no key may turn, as
    // no Burst would follow it.
    if (!UIManager::Instance().IsScreenLock() || !m_chest) return;  // nothing was paid
    m_chest->Play(KeyTurns);
    m_chest->PlayQueued(HoldsBreath);
}

// The key has to have turned, however quickly the server has answered.
void UISurpriseRandomBox::Burst(const Items& previous, const Items& given) {
    // Seconds until the key has turned, plus the least breath: a clip of 2 s that stands at 1.2
    // gives 0.8 + 0.5 = 1.3. Once the key clip is over the answer is 0, as the breath is already
    // being held.
    const auto rest = [this] {
        const auto* turn = m_chest->Find(KeyTurns);
        return m_chest->IsPlaying(KeyTurns) ? turn->Length() - turn->time + LeastBreath : 0;
    };
    const float wait = m_chest ? rest() : 0;
    const float show = m_chest ? m_chest->LengthOf(Bursts) : 0;
    // A little longer than both steps, so that the lock lasts until "Opens" lifts it: with a wait
    // of 1.3 and a burst of 2 seconds it is set for 3.4, and lifted at 3.3.
    UIManager::Instance().SetScreenLock(wait + show + 0.1f);
    CallLater("Bursts", wait, [this] {
        if (!m_chest) return;
        m_chest->Play(Bursts);
        m_lid->Play();
        SceneObject& place = Owner()->Need("Burst");
        if (SceneObject* burst = ResourceManager::SpawnEffect("Prefab/FX/SeaChestBursts", 3, &place))
            burst->SetLayerOfTree(place.Layer());
    });
    // The items are copied, since the references needn't outlive this call.
    CallLater("Opens", wait + show, [this, previous, given] {
        // Comes before the test below, so that a screen closed in the meantime doesn't leave the
        // lock behind.
        UIManager::Instance().SetScreenUnlock();
        if (!IsShow() || IsClosing()) return;
        Hide();
        UISurpriseRandomboxRewardGet::Open(BoxID(), previous, given);
        if (!m_chest) return;
        // Puts the chest back for the next box: the lid returns to the first pose of its clip, and
        // the rattling replaces the burst.
        m_lid->Stop();
        m_lid->Sample(0);
        m_chest->Play(Rattles);
    });
}

void UISurpriseRandomBox::OnNotEnough() { GameNotificationManager::Toast(Text(Words::NotEnoughOfIt)); }
