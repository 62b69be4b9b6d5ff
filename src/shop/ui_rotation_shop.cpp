/*
 * Shows the day's offers in a recycled grid, counts down to the next day and lets the player pay
 * for other offers. The offers live in the shared RotationShop::Data, and the grid reads them
 * there by index, so the data has to be fetched before the screen is shown. When the countdown
 * ends, OnNextDay waits for open questions, fetches anew, refills the grid and starts the next
 * countdown.
 */
#include "shop/ui_rotation_shop.h"

#include "common/game_util.h"
#include "common/rotation_offer.h"
#include "common/tables/game_setting.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "engine/interface/button.h"
#include "engine/interface/recycling_grid.h"
#include "hud/next_day.h"
#include "net/server_sync_time.h"
#include "player/item_container.h"
#include "player/rotation_shop.h"
#include "shop/rotation_shop_requests.h"
#include "shop/ui_not_enough_item_popup.h"
#include "shop/ui_rotation_shop_slot.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "ui/ui_message_popup.h"

REGISTER_SCREEN(UIRotationShop);

namespace {
constexpr int32_t NewOffers = 2202, AskForOthers = 2203, Ask = 2204;

int32_t PriceItem() { return GameSetting::Int("RotationShopRefreshRequiredItemID"); }
int32_t Price() { return GameSetting::Int("RotationShopRefreshRequiredCount"); }
bool CanAskForOthers() { return UserData::UserInventory->Have(PriceItem(), Price()); }
}  // namespace

UIRotationShop::UIArgument UIRotationShop::Sample() {
    constexpr int32_t SoldOut = 99;
    if (RotationShop::Data.m_display.empty())
        RotationShop::Load(Now(), {{0, 0}, {2, 0}, {5, SoldOut}, {7, 0}, {0, 0}, {1, 0}});
    return {};
}

void UIRotationShop::Fetch(std::function<void()> then) {
    UIManager::Instance().ShowProgress();
    // The cover is taken away before then runs, so whatever it opens isn't hidden. It is called
    // without a test and so mustn't be empty.
    WebRequestAPI::RotationShopGet([then = std::move(then)] {
        UIManager::Instance().HideProgress();
        then();
    });
}

void UIRotationShop::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIRotationShop::OnRotation>("Btn_Rotation");
    AddClickListener<&UIRotationShop::Close>("Btn_Close");
    m_timer = GetInChildren<CountdownTimer>(true);
    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIRotationShop::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    // Replaced at each showing, even by nothing, so that a callback from an earlier opening can't
    // run when this one closes.
    m_callback = opened ? opened->m_callback : nullptr;
    GetButton("Btn_Rotation")->Need<PriceTag>().Set(PriceItem(), Price());
    m_timer->StopTimer();  // what lies there now was fetched a moment ago
    StartCountdown();
    Fill(RecyclingView::Scroll::ToStart);
}

void UIRotationShop::OnRefresh() { Fill(RecyclingView::Scroll::Keep); }

void UIRotationShop::Fill(RecyclingView::Scroll scroll) {
    const ItemContainer& items = *UserData::UserInventory;
    SetText("StoneText", GameUtil::BigInteger::GetUnit(items.Stone()));
    SetText("ShellFishText", GameUtil::BigInteger::GetUnit(items.ShellFish()));
    m_loopGridView->SetCount(static_cast<int>(RotationShop::Data.m_display.size()), scroll);
}

SceneObject* UIRotationShop::OnGetItemByIndex(int index) {
    // The grid's count includes every entry on display, so an entry for which no offer is found
    // ends here without a row.
    const auto* offer = RotationOffer(RotationShop::Data.m_display, index);
    if (!offer) return nullptr;
    auto* slot = m_loopGridView->NewItem<UIRotationShopSlot>("UIRotationShopSlot");
    slot->Set(index, *offer);
    return slot->Owner();
}

void UIRotationShop::StartCountdown() {
    // The end of the count starts a routine, since the change of offers may have to wait for the
    // player.
    CountToNextDay(*m_timer, *this, [this] { StartRoutine(OnNextDay()); }, "RotationTime");
}

// Whoever is just paying gets what they saw.
Routine UIRotationShop::OnNextDay() {
    // A message popup holds the change back because both the question below and the one a slot may
    // ask before a purchase are shown in it.
    co_await Until([] {
        const UIManager& screens = UIManager::Instance();
        return !screens.IsScreenLock() && !screens.IsShowUI<UIMessagePopup>();
    });
    Fetch(WhileThere(this, [this] {
        OnRefresh();
        StartCountdown();
    }));
}

// Whoever answers after midnight gets the new day's offers, and for nothing.
void UIRotationShop::OnRotation() {
    // Tested before asking, so a player who can't pay is never asked. Going to the shop from that
    // popup closes this screen.
    if (!CanAskForOthers())
        return UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone, WhileThere(this, &UIRotationShop::Close));
    UIMessagePopup::Ask({.m_titleText = Text(NewOffers),
                         .m_messageText = Text(AskForOthers),
                         .m_positiveBtnText = Text(Ask),
                         .m_positive =
                             [] {
                                 // Tested when the player answers, since the question can stay
                                 // open past the end of the day. OnNextDay has been waiting for it
                                 // to go and then fetches the new offers.
                                 if (!RotationShop::Expired()) WebRequestAPI::RotationShopRefresh({});
                             },
                         .m_requiredItemID = PriceItem(),
                         .m_requiredItemValue = Price()});
}

void UIRotationShop::Close() {
    // Taken out before the call, so a callback that leads back to Close can't run twice.
    if (const auto callback = std::exchange(m_callback, {})) callback();
    Hide();
}
