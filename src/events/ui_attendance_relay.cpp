/*
 * Shows a calendar that has to be bought first, as pages to swipe through with a dot for each day.
 * The screen decides which buttons and texts apply, the scroll component owns the pages and dots,
 * and each page draws one day. Sale, claim and waiting are told apart by the purchase record, the
 * end of the calendar and the unlocked attendance record. After opening, the screen waits a moment
 * and then turns to the day that matters.
 */
#include "events/ui_attendance_relay.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "data/localization.h"
#include "events/claiming.h"
#include "events/event_end.h"
#include "hud/next_day.h"
#include "hud/ui_item_slot.h"
#include "net/server_sync_time.h"
#include "player/purchase_record.h"
#include "shop/in_app_purchase_manager.h"
#include "shop/shop_offer.h"
#include "ui/look_again.h"
#include "ui/screen_samples.h"
#include "ui/ui_dot_indicator.h"

REGISTER_COMPONENT(UIAttendanceRelaySlot);
REGISTER_COMPONENT(UIAttendanceRelayScroll);
REGISTER_SCREEN(UIAttendanceRelay);

namespace {
constexpr int32_t OpenUntilText = 2302, YoursUntilText = 2303;
constexpr float LooksBeforeMoving = 1;
}  // namespace

// The presents come from the day's package, and places without a row are hidden. The state needs
// an unlocked record: with m_day at 3, days 1 and 2 are completed and day 3 is marked if it is
// due. Before the purchase neither mark appears, so the pages serve as a preview.
void UIAttendanceRelaySlot::Set(const DSAttendance_Setting& day) {
    if (const auto* package = TableDataManager::GetData<DSPackage>(day.PackageID))
        SetIcon("Thumbnail", package->Thumbnail);
    const auto items = RowsOf<DSPackage_Setting>(day.PackageID);
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i]->Owner()->SetActive(i < items.size());
        if (i < items.size()) m_slots[i]->Set(items[i].ItemID, BigInt::FromText(items[i].Count));
    }
    SetIcon("Day", fmt::format("UI/Attendance/Resources/UI_AttendanceRelay_Day{}", day.Day));
    const AttendanceData* bottle = AttendanceContainer::Unlocked(day.Key());
    SetActive("Now", bottle && day.Day == bottle->m_day && bottle->IsDue());
    SetActive("Completed", bottle && day.Day < bottle->m_day);
}

void UIAttendanceRelayScroll::OnCreate() {
    UIComponent::OnCreate();
    // The dots are part of the layout and are collected once. OnEnable then shows as many of them
    // as there are days.
    for (UIDotIndicator* dot : Owner()->GetAllInChildren<UIDotIndicator>(true)) m_dots.emplace_back(dot);
    m_view->SetOnNearestChanged([this](int) { UpdateDots(); });
}

// The days are read first, because the pages index into m_datas as soon as the view begins. A
// calendar without days switches the whole component off.
void UIAttendanceRelayScroll::OnEnable() {
    m_datas = RowsOf<DSAttendance_Setting>(m_attendanceID);
    if (m_datas.empty()) return Owner()->SetActive(false);
    for (size_t i = 0; i < m_dots.size(); ++i) {
        m_dots[i]->Owner()->SetActive(i < m_datas.size());
        m_dots[i]->Set(static_cast<int>(i), [this](int index) { OnDotNavigation(index); });
    }
    // The view is begun only once. Later calls redraw it, so that the pages can pick up a changed
    // state.
    if (m_view->HasBegun())
        m_view->Redraw();
    else
        m_view->Begin(static_cast<int>(m_datas.size()), [this](int index) { return OnGetItemByIndex(index); });
    UpdateDots();
}

SceneObject* UIAttendanceRelayScroll::OnGetItemByIndex(int index) {
    auto* page = m_view->NewItem<UIAttendanceRelaySlot>("UIAttendanceRelaySlot");
    page->Set(m_datas[static_cast<size_t>(index)]);
    return page->Owner();
}

void UIAttendanceRelayScroll::OnDotNavigation(int index) { m_view->SnapTo(index); }

// Each dot is handed the nearest page, so the previously selected one is updated along with the
// new one.
void UIAttendanceRelayScroll::UpdateDots() {
    for (const Ref<UIDotIndicator>& dot : m_dots) dot->Select(m_view->NearestIndex());
}

UIAttendanceRelay::UIArgument UIAttendanceRelay::Sample() { return {.m_attendanceID = 3}; }

void UIAttendanceRelay::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAttendanceRelay::OnPurchase>("Btn_Purchase");
    AddClickListener<&UIAttendanceRelay::Hide>("Btn_Close");
    AddClickListener<&UIAttendanceRelay::Hide>("Btn_Ok");
    AddClickListener<&UIAttendanceRelay::Claim>("Btn_Attendance");
    m_timer = Owner()->GetOrAdd<CountdownTimer>();
}

const DSAttendance* UIAttendanceRelay::Calendar() const {
    const auto argument = GetArgument<UIArgument>();
    return argument ? RowOf<DSAttendance>(argument->m_attendanceID) : nullptr;
}

// The plain record, where Fill and the pages ask for the unlocked one.
const AttendanceData* UIAttendanceRelay::Record() const {
    const auto argument = GetArgument<UIArgument>();
    return argument ? UserData::UserAttendance->Get(argument->m_attendanceID) : nullptr;
}

void UIAttendanceRelay::OnShow() {
    UIBase::OnShow();
    const DSAttendance* calendar = Calendar();
    if (!calendar) return;
    SetText("TitleText", Localization::GetText(calendar->Title_));
    Fill();
    // The delay lets the player see the pages before they move.
    CallLater("MoveToCurrent", LooksBeforeMoving, [this] { MoveToCurrent(); });
}

void UIAttendanceRelay::OnRefresh() {
    UIBase::OnRefresh();
    Fill();
    LookAgain<UIAttendanceRelayScroll>(*Owner());
}

void UIAttendanceRelay::Fill() {
    const DSAttendance* calendar = Calendar();
    if (!calendar) return;
    const AttendanceData* bottle = AttendanceContainer::Unlocked(calendar->Key());
    // On sale only while there is a product, it has not been bought and the calendar is not over.
    // This also picks the text for the remaining time: how long the offer stands, or how long the
    // bought calendar lasts.
    const bool isForSale = calendar->UnlockProductID != 0 && !PurchaseRecord::Has(calendar->UnlockProductID) &&
                           !AttendanceContainer::IsOver(*calendar, Now());
    const bool isDue = bottle && bottle->IsDue();
    SetText("RemainTimeText", CalendarEndText(*calendar, isForSale ? OpenUntilText : YoursUntilText));
    GetButton("Btn_Attendance")->Owner()->SetActive(isDue);
    GetButton("Btn_Purchase")->Owner()->SetActive(isForSale);
    // Left for the case when there is nothing to claim or buy, for example when the calendar is
    // bought and today's present already taken.
    GetButton("Btn_Ok")->Owner()->SetActive(!isDue && !isForSale);
    SetText("PriceText", InAppPurchaseManager::Instance().GetPrice(calendar->UnlockProductID));
    SetActive("NextReward", bottle && bottle->HasTomorrow());
    CountToNextDay(*m_timer, *this, {});
}

// To the day that can be opened, or else to the last one that was.
void UIAttendanceRelay::MoveToCurrent() {
    // Pages count from 0 and days from 1. With m_day at 3, a due present leads to page 2, which is
    // day 3, and otherwise to page 1, the last day taken. With m_day at 1 and nothing due the
    // result would be -1, so it is held at 0. Without a record the pages stay where they are.
    if (const AttendanceData* bottle = Record())
        m_scrollRect->OnDotNavigation(std::max(bottle->m_day - (bottle->IsDue() ? 1 : 2), 0));
}

// Closing also turns the pages back to the current day, whatever the player had swiped to.
void UIAttendanceRelay::Hide() {
    UIBase::Hide();
    MoveToCurrent();
}

// The offer is copied into the callback because the local one is gone when the payment ends.
// Unlike closing, buying leaves the screen open.
void UIAttendanceRelay::OnPurchase() {
    const DSAttendance* calendar = Calendar();
    if (!calendar) return;
    const ShopOffer offer(calendar->UnlockProductID);
    offer.Pay([offer](const auto&, const WebRequestAPI::Items& given) { offer.ShowGiven(given); });
}

void UIAttendanceRelay::Claim() {
    if (const DSAttendance* calendar = Calendar()) ClaimPresents(*this, calendar->Key());
}
