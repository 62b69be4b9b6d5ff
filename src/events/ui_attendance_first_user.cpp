/*
 * Shows the calendar with two rows of presents: a free one each day and extra ones that a purchase
 * unlocks. The screen finds the record by the id in its argument and hands each day to a slot,
 * which works out its own state from the same record. From here the player can claim, pay to have
 * the next day early, or open the offer for the extra presents. The free and the extra presents
 * have separate day counters, so one may be ahead of the other.
 */
#include "events/ui_attendance_first_user.h"

#include <algorithm>

#include "common/game_util.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/countdown_timer.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "events/attendance_requests.h"
#include "events/claiming.h"
#include "events/event_end.h"
#include "events/ui_attendance_first_user_reward_popup.h"
#include "hud/next_day.h"
#include "net/server_sync_time.h"
#include "player/attendance_container.h"
#include "player/item_container.h"
#include "shop/store_gate.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIAttendanceExtraDaySlot);
REGISTER_SCREEN(UIAttendanceFirstUser);

namespace {
int32_t PassItem() { return GameSetting::Int("AttendanceDayPassItemID"); }
BigInt PassPrice() { return GameSetting::Amount("AttendanceDayPassItemCount"); }
}  // namespace

void UIAttendanceExtraDaySlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIAttendanceExtraDaySlot::OnDayPass>("Btn_DayPass");
}

// Say m_day is 4. Days 1 to 3 are completed, and days from 5 on are wrapped and locked. Day 4 is
// never locked: it is open if today's present is there, otherwise it is wrapped and offers the day
// pass, provided the calendar has days left.
void UIAttendanceExtraDaySlot::Set(const DSAttendance_Setting& day) {
    const AttendanceData* calendar = UserData::UserAttendance->Get(day.Key());
    if (!calendar) return;
    // Kept for the day pass button, whose listener gets no day of its own.
    m_attendanceID = day.Key();
    const bool isTaken = day.Day < calendar->m_day;
    const bool isNext = day.Day == calendar->m_day;
    const bool isNow = isNext && calendar->HasToday();
    SetText("Day", std::to_string(day.Day));
    if (const auto* package = TableDataManager::GetData<DSPackage>(day.PackageID)) {
        m_free->SetIcon("RewardItemIcon", package->Icon);
        m_free->SetText("RewardItemText", Localization::GetText(package->Title_));
    }
    m_free->SetActive("Completed", isTaken);
    ShowExtra(day);

    SetActive("Now", isNow);
    SetActive("Wrapped", !isNow && !isTaken);
    SetActive("LockSlot", !isTaken && !isNext);
    GetButton("Btn_DayPass")->Owner()->SetActive(isNext && !isNow && calendar->HasDaysLeft());
    GetButton("Btn_DayPass")->Need<PriceTag>().Set(PassItem(), PassPrice());
}

// Fills the extra presents of a day, one for each row of its extra package. Places beyond the
// package are hidden, and rows beyond the places are not shown. The caller has already made sure
// that the record exists.
void UIAttendanceExtraDaySlot::ShowExtra(const DSAttendance_Setting& day) {
    const AttendanceData& calendar = *UserData::UserAttendance->Get(day.Key());
    const auto items = RowsOf<DSPackage_Setting>(day.ExtraPackageID);
    for (size_t i = 0; i < m_extra.size(); ++i) {
        UIComponent& present = *m_extra[i];
        present.Owner()->SetActive(i < items.size());
        if (i >= items.size()) continue;
        present.SetItemIcon("RewardItemIcon", items[i].ItemID);
        present.SetText("RewardItemText", GameUtil::CountText(BigInt::FromText(items[i].Count)));
        // The lock depends on the purchase alone, the tick on the counter of the extra presents.
        // If m_extra is still 1 while m_day is 4, days 1 to 3 show their free present as taken and
        // the extra ones as open.
        present.SetActive("Lock", !calendar.HasExtra());
        present.SetActive("Completed", day.Day < calendar.m_extra);
    }
}

// Since midnight there is nothing to wait for.
void UIAttendanceExtraDaySlot::OnDayPass() {
    // Everything is looked up again, because the slot may have been drawn before midnight or
    // before another claim. If the pass no longer applies, the screen is redrawn and nothing is
    // spent.
    const AttendanceData* calendar = UserData::UserAttendance->Get(m_attendanceID);
    if (!calendar || calendar->IsNewDay() || !calendar->HasDaysLeft())
        return UIManager::Instance().Refresh<UIAttendanceFirstUser>();
    // The request goes out only if the inventory covers the price. Otherwise the popup gets a
    // callback that closes this calendar.
    if (UserData::UserInventory->Have(PassItem(), PassPrice()))
        WebRequestAPI::AttendanceDayPass(m_attendanceID);
    else
        UINotEnoughItemPopup::Open(UINotEnoughItemPopup::Type::Stone,
                                   [] { UIManager::Instance().Hide<UIAttendanceFirstUser>(); });
}

UIAttendanceFirstUser::UIArgument UIAttendanceFirstUser::Sample() {
    UserData::UserAttendance->Add(AttendanceData::Create(2, 4, 1, Now()));
    return {.m_attendanceID = 2};
}

void UIAttendanceFirstUser::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAttendanceFirstUser::Hide>("Btn_Ok");
    AddClickListener<&UIAttendanceFirstUser::Claim>("Btn_Attendance");
    AddClickListener<&UIAttendanceFirstUser::OnUnlock>("Btn_UnlockExtraRewards");
    m_timer = Owner()->GetOrAdd<CountdownTimer>();
}

void UIAttendanceFirstUser::OnShow() {
    UIBase::OnShow();
    OnRefresh();
    SoundManager::Instance().PlaySFX("Sound/FX/Emotion/SD_Whale_Happy");
}

void UIAttendanceFirstUser::OnRefresh() {
    UIBase::OnRefresh();
    const auto argument = GetArgument<UIArgument>();
    const AttendanceData* calendar = argument ? UserData::UserAttendance->Get(argument->m_attendanceID) : nullptr;
    if (!calendar) return;
    SetText("TitleText", Localization::GetText(calendar->Data->Title_));
    // Only a calendar that doesn't repeat has an end to show. For the others the text is cleared,
    // as the screen may have shown another calendar before.
    SetText("Expired", calendar->Data->Repeat == 0 ? CalendarEndText(*calendar->Data, Words::Until) : "");
    // Slots beyond the calendar's days are hidden, so with 7 slots and 5 days the last two
    // disappear.
    for (size_t i = 0; i < m_slots.size(); ++i) {
        m_slots[i]->Owner()->SetActive(i < calendar->m_settings.size());
        if (i < calendar->m_settings.size()) m_slots[i]->Set(calendar->m_settings[i]);
    }

    const int32_t productID = calendar->Data->ExtraRewardUnlockProductID;
    const bool isOver = AttendanceContainer::IsOver(*calendar->Data, Now());
    // The offer needs a product, extra presents that are not yet unlocked, and a calendar that is
    // still running. A product id of 0 means that there is nothing to sell.
    GetButton("Btn_UnlockExtraRewards")->Owner()->SetActive(productID != 0 && !calendar->HasExtra() && !isOver);
    if (const auto* product = RowOf<DSPackage>(productID)) {
        SetText("PassNameText", Localization::GetText(product->Title_));
        SetText("PassDescText", Localization::GetText(product->Desc_));
    }
    // Claiming and leaving by Btn_Ok exclude each other, while the unlock offer above is
    // independent of both.
    GetButton("Btn_Ok")->Owner()->SetActive(!calendar->IsDue());
    GetButton("Btn_Attendance")->Owner()->SetActive(calendar->IsDue());
    SetActive("NextReward", calendar->HasTomorrow());
    CountToNextDay(*m_timer, *this, {});
}

void UIAttendanceFirstUser::Claim() {
    if (const auto argument = GetArgument<UIArgument>()) ClaimPresents(*this, argument->m_attendanceID);
}

void UIAttendanceFirstUser::OnUnlock() {
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    // The id is copied into the callback, so that it needs nothing from this screen when it runs,
    // and the offer is put together only then.
    PassStoreGate(*this, "Btn_UnlockExtraRewards", [attendanceID = argument->m_attendanceID] {
        UIManager::Instance().ShowUI<UIAttendanceFirstUserRewardPopup>(
            UIAttendanceFirstUserRewardPopup::OfferOf(attendanceID));
    });
}

bool UIAttendanceFirstUser::GivesWay() {
    Hide();
    return true;
}
