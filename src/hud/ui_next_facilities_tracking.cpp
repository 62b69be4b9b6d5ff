/*
 * Finds the first locked facility whose unlock conditions are met and shows how much of its price
 * the player's gold covers. Creation collects the ids worth tracking and restores the folded
 * state; later calls of TrackingUpdate compare the gold with the amount last drawn and run Setting
 * again when they differ. Setting hides the whole object when nothing qualifies. Otherwise it
 * computes the price, which ShowNeed and ShowProgress both read from the member, so it has to be
 * set before they run.
 */
#include "hud/ui_next_facilities_tracking.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "engine/preferences.h"
#include "engine/tween.h"
#include "hud/ui_cost_director.h"
#include "player/facilities_container.h"
#include "player/user_data.h"

REGISTER_COMPONENT(UINextFacilitiesTracking);

namespace {
using GameUtil::BigInteger;
constexpr const char* Unfolded = "UINextFacilitiesTracking";
}  // namespace

void UINextFacilitiesTracking::OnCreate() {
    UIComponent::OnCreate();
    // Setting reads the inventory and the facilities of the user, so nothing is wired or drawn
    // before they exist.
    if (!UserData::IsInit()) return;
    SetClickListener("OpenTracker", [this] { Unfold(true); });
    SetClickListener("CloseTracker", [this] { Unfold(false); });
    for (const DSFacilities& each : TableDataManager::TableOf<DSFacilities>())
        if (each.NextLevelRequiredItemID != 0) m_keys.push_back(each.Key());
    Unfold(Preferences::GetInt(Unfolded, 0) == 1);
    Setting();
}

void UINextFacilitiesTracking::Unfold(bool unfolded) {
    Preferences::SetInt(Unfolded, unfolded);
    GetButton("OpenTracker")->Owner()->SetActive(!unfolded);
    m_tracker->SetActive(unfolded);
}

bool UINextFacilitiesTracking::IsActive() const { return m_tracker->IsActive(); }

void UINextFacilitiesTracking::TrackingUpdate() {
    // ShowProgress is what updates m_goldValue. While no facility qualifies it isn't reached, so
    // the search can run again on later calls.
    if (UserData::UserInventory->Gold() != m_goldValue) Setting();
}

void UINextFacilitiesTracking::Setting() {
    const FacilitiesContainer& facilities = *UserData::UserFacilities;
    // The ids stand in the order of the table, so the earliest row that qualifies wins, not the
    // cheapest.
    const auto next = std::ranges::find_if(
        m_keys, [&](int32_t id) { return facilities.IsLock(id) && facilities.UnlockConditionsCheck(id); });
    Owner()->SetActive(next != m_keys.end());
    if (next == m_keys.end()) return;
    const DSFacilities& facility = *TableDataManager::GetData<DSFacilities>(*next);
    if (m_facilitiesID != *next) Track(facility);
    m_currentInitRequiredValue = FacilitiesLogic::GetCreateCost(facility);  // the whale may have learned to save
    ShowNeed(facility);
    ShowProgress();
}

// The way to it begins at the price of the dearest one that stands.
void UINextFacilitiesTracking::Track(const DSFacilities& facility) {
    m_facilitiesID = facility.Key();
    m_prevInitRequiredValue = 0;
    // With no facility yet the maximum stays 0, and the gauge covers the whole price.
    for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
        m_prevInitRequiredValue = std::max(m_prevInitRequiredValue, BigInt::FromText(each.Data->InitRequiredValue));
    SetIcon("FacilitiesIcon", facility.Icon);
    // The second of two taps still means this one.
    SetClickListener("Completed", [this, id = m_facilitiesID] {
        // By the time of another tap the next one may stand there.
        const auto goOn = [this] { GetButton("Completed")->SetInteractable(true); };
        const WebTask order = WebRequestAPI::CreateFacilities(id, WhileThere(this, goOn));
        // An order that is already over leaves the button usable; otherwise goOn turns it back on.
        GetButton("Completed")->SetInteractable(order.IsOver());
    });
}

void UINextFacilitiesTracking::ShowNeed(const DSFacilities& facility) {
    constexpr int32_t GoldText = 92, ReadyText = 93, WhaleLevelText = 94;
    const std::string title = Localization::GetText(facility.Title_);
    SetText("FacilitiesText", title);
    SetText("CompletedText", GameUtil::Format(Text(ReadyText), title));
    SetText("WhaleLevelTrackingText", GameUtil::Format(Text(WhaleLevelText), facility.UnlockLevel));
    SetText("NeedGoldTrackingText", GameUtil::Format(Text(GoldText), BigInteger::GetUnit(m_currentInitRequiredValue)));
    const bool isOpen = UserData::Level >= facility.UnlockLevel;
    const bool canPay = UserData::UserInventory->Have(facility.InitRequiredItemID, m_currentInitRequiredValue);
    // One of the three shows at a time: the level while it is too low, then the gold that is
    // needed, then the button to build.
    SetActive("WhaleLevelTracking", !isOpen);
    SetActive("NeedGoldTracking", isOpen && !canPay);
    SetActive("Completed", isOpen && canPay);
}

void UINextFacilitiesTracking::ShowProgress() {
    const BigInt gold = UserData::UserInventory->Gold(), &price = m_currentInitRequiredValue;
    // Needs the old amount beside the new one, so m_goldValue may change only after this.
    UICostDirector::UpdateCost(m_textList["ProgressText"], BigInteger::GetUnit(m_goldValue), BigInteger::GetUnit(gold),
                               " / " + BigInteger::GetUnit(price));
    m_goldValue = gold;

    // Where the dearest one costs as much or more, all of the price is the way.
    const BigInt start = price > m_prevInitRequiredValue ? m_prevInitRequiredValue : BigInt(0);
    // With a price of 1000, a start of 400 and 550 gold: 150 * 10000 / 600 = 2500, so 0.25.
    // Multiplying first saves the decimals that whole division drops. Less gold than the start
    // would give a negative share, held at 0. Enough gold gives 1 without dividing, which also
    // covers a price of 0.
    const float progress =
        gold >= price
            ? 1
            : std::max(0.0f, static_cast<float>(((gold - start) * 10000 / (price - start)).ToDouble()) / 10000);
    const Ref gauge = GetImage("NeedGoldProgress");
    Tweens::Kill(gauge.Get());
    // The tween just killed may have stopped halfway, so the value is set even though the target
    // is the same.
    if (progress == m_progressValue) return gauge->SetFillAmount(progress);
    // Only a gain of more than 0.01 makes the bar pulse: from 0.25 to 0.27 it does, to 0.255 it
    // doesn't.
    if (SceneObject* bar = GetImage("Bar")->Owner(); progress > m_progressValue + 0.01f) {
        // Ends a running pulse at its final scale; a new one begun in the middle would take that
        // size for its start.
        Tweens::Kill(bar, Finish::Complete);
        Tweens::Scale(bar, glm::vec3(1.1f), 0.1f, {.rounds = 2, .yoyo = true});
    }
    Tweens::To<&Image::FillAmount, &Image::SetFillAmount>(gauge.Get(), progress, 0.2f);
    m_progressValue = progress;
}
