/*
 * Lets the player give one dish to the whale and tells the server once the meal has been seen or
 * skipped. A press starts Feed(), which plays the clip, has the whale eat if the sea scene is
 * there, and ends in Send(); the skip screen is handed the same routine, with Send() as its own
 * ending. Derived popups call ShowFood() first, since the later steps work on m_foodID. Hide()
 * puts the clip and the feeding button back for the next dish.
 */
#include "sea/feeding_popup.h"

#include "common/tables/item_rows.h"
#include "common/tables/whale_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/clip_player.h"
#include "engine/scene_object.h"
#include "kitchen/whale_food_logic.h"
#include "player/item_container.h"
#include "sea/landscape_controller.h"
#include "sea/ui_whale_feeding_food.h"
#include "sea/ui_whale_feeding_food_buff_slot.h"
#include "ui/screen_lock.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"
#include "whale/whale_requests.h"

void FeedingPopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&FeedingPopup::OnFeeding>("Btn_Feeding");
    AddClickListener<&FeedingPopup::OnShortcut>("Btn_Shortcut");
    AddClickListener("Btn_Close", "Hide", [this] { Hide(); });
    m_buffSlot = GetInChildren<UIWhaleFeedingFoodBuffSlot>(true);
}

void FeedingPopup::ShowFood(int32_t foodID) {
    m_foodID = foodID;
    const auto* item = TableDataManager::GetData<DSItem>(foodID);
    const auto* food = TableDataManager::GetData<DSWhale_Food>(foodID);
    if (!item || !food) return;
    SetText("NameText", Localization::GetText(item->Title_));
    SetItemIcon("FoodIcon", foodID);
    GetButton("Btn_Close")->SetInteractable(true);
    const bool isRare = WhaleFoodLogic::IsRare(foodID);
    SetActive("Blur_Special", isRare);
    SetActive("Blur", !isRare);
    m_buffSlot->Owner()->SetActive(isRare);
    if (food->BuffID != 0) m_buffSlot->SetBuff(foodID, food->BuffID);
    if (food->statusID != 0) m_buffSlot->SetStatus(foodID, food->statusID);
    ShowHeld();
}

void FeedingPopup::ShowHeld() {
    const bool isHeld = UserData::UserInventory->Has(m_foodID);
    SetText("ItemCountText", UserData::UserInventory->GetCount(m_foodID).ToString());
    GetButton("Btn_Feeding")->Owner()->SetActive(isHeld);
    GetButton("Btn_Shortcut")->Owner()->SetActive(!isHeld);
}

void FeedingPopup::OnFeeding() {
    if (WhaleFoodLogic::TeachesNothing(m_foodID))
        return UIMessagePopup::Tell(
            {.m_titleText = Text(Words::Notice), .m_messageText = Text(Words::CantGrowFurther)});
    ForgetPresses();  // a third quick tap would feed it twice
    // Feeding can't be broken off by closing; ShowFood() gives this button back, not Hide().
    GetButton("Btn_Close")->SetInteractable(false);
    UIManager::Instance().ShowUI<UICoroutineSkip>({
        .m_coroutine = StartRoutine(Feed()),
        .m_finished = WhileThere(this, &FeedingPopup::Send),
        .m_blockScreen = true,
    });
}

Routine FeedingPopup::Feed() {
    constexpr float LastSeconds = 0.5f;  // in which it can't be skipped any more
    GetButton("Btn_Feeding")->SetInteractable(false);
    const ClipState* clip = m_animation->Find("WhaleFeedFood");
    m_animation->Play("WhaleFeedFood");
    // A clip of 3 seconds is waited for 2.5 here and 0.5 below. Without the clip, just the last
    // half second passes.
    co_await Seconds{clip ? clip->Length() - LastSeconds : 0};
    // The whale eats it now. Whoever left would have fed it for nothing.
    UIManager::Instance().Hide<UICoroutineSkip>();
    // Being a local of the routine, the lock lives through both waits below and goes after Send()
    // has been called.
    const ScreenLock lock = ScreenLock::Take();
    co_await Seconds{LastSeconds};
    // Away from the sea nobody is there to eat, and the request follows at once.
    if (LandscapeController* sea = LandscapeController::Instance()) co_await sea->OnFeeding();
    Send();
}

void FeedingPopup::Send() { WebRequestAPI::Feeding(m_foodID, WhileThere(this, &FeedingPopup::OnFed)); }

void FeedingPopup::Hide() {
    UIBase::Hide();
    UIManager::Instance().Hide<UICoroutineSkip>();
    GetButton("Btn_Feeding")->SetInteractable(true);
    m_animation->Stop();
    // Back to the clip's first pose, or the next dish would open on the pose where this one
    // stopped.
    m_animation->Sample("WhaleFeedFood", 0);
    UIWhaleFeedingFood::ComeBack();
}
