/*
 * Offers a facility that isn't built yet and sends the request to build it. OnShow looks up the
 * row, keeps it in m_facilities and fills the screen from it; the button handlers work on that
 * same row later. The player's level chooses between the Create and Locked buttons, and ShowCost
 * then decides how Create behaves: by price, by unlock conditions, or freely in the tutorial.
 */
#include "facilities/ui_create_facilities.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "player/user_guides.h"
#include "shop/ui_not_enough_item_popup.h"
#include "ui/game_notification_manager.h"
#include "ui/price_tag.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICreateFacilities);

namespace {
constexpr int32_t LockedText = 609;
}

UICreateFacilities::UIArgument UICreateFacilities::Sample() {
    constexpr int32_t Hatchery = 3;
    return {.m_facilitiesId = Hatchery};
}

bool UICreateFacilities::OpenIfMissing(std::string_view type) {
    for (const DSFacilities& facility : TableDataManager::TableOf<DSFacilities>()) {
        // Several rows may share a type, so built ones are passed over and the first still locked
        // is opened.
        if (!GameUtil::IsSameWord(facility.Type, type) || !UserData::UserFacilities->IsLock(facility.Key())) continue;
        UIManager::Instance().ShowUI<UICreateFacilities>({.m_facilitiesId = facility.Key()});
        return true;
    }
    return false;
}

void UICreateFacilities::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UICreateFacilities::OnCreateFacilities>("Create");
    AddClickListener<&UICreateFacilities::OnLocked>("Locked");
    AddClickListener<&UICreateFacilities::OnNotEnough>("Btn_NotEnough");
    AddClickListener<&UICreateFacilities::Hide>("Btn_Close");
}

// In the tutorial nothing leads out of it.
bool UICreateFacilities::AndroidFunc_GoBack() {
    // Returns true in any case, so the key counts as handled even when the base class did nothing
    // with it.
    if (!UIBase::AndroidFunc_GoBack()) UIManager::Instance().AskToQuit();
    return true;
}

void UICreateFacilities::OnShow() {
    UIBase::OnShow();
    const auto place = GetArgument<UIArgument>();
    // Set to null without a valid argument, so that the handlers don't act on the facility shown
    // before.
    m_facilities = place ? TableDataManager::GetData<DSFacilities>(place->m_facilitiesId) : nullptr;
    if (!m_facilities) return;
    const DSFacilities& row = *m_facilities;
    ShowCost();
    SetItemIcon("ManufacturedIcon", row.ManufacturingItemID);
    SetActive("ManufacturedIcon", row.ManufacturingItemID != 0);
    const auto settings = RowsOf<DSFacilities_Setting>(row.Type);
    // Left empty if the facility makes nothing or its type has no settings; otherwise the amount
    // comes from this row and the time from the first setting.
    SetText("RegenPerText",
            row.ManufacturingItemID == 0 || settings.empty()
                ? ""
                : GameUtil::Format(Text(Words::AmountEvery),
                                   GameUtil::BigInteger::GetUnit(BigInt::FromText(row.ManufacturingCount)),
                                   settings.front().ManufacturingTime));
    SetIcon("FacilitiesIcon", row.Icon);
    SetText("FacilitiesNameText", Localization::GetText(row.Title_));
    SetRewards();

    // With UnlockLevel 5, a player at level 4 sees Locked and one at level 5 sees Create.
    const bool isOpen = UserData::Level >= row.UnlockLevel;
    GetButton("Create")->Owner()->SetActive(isOpen);
    GetButton("Locked")->Owner()->SetActive(!isOpen);
    SetText("LockedText", GameUtil::Format(Text(LockedText), row.UnlockLevel));
    GetButton("Btn_Close")->Owner()->SetActive(UserData::CompetedTutorial);
}

// In the tutorial it can always be built. What has to wait for something else says so, whatever is in the purse.
void UICreateFacilities::ShowCost() {
    const int32_t item = m_facilities->InitRequiredItemID;
    // It costs something only if both an item and an amount other than zero are given; either one
    // missing makes it free.
    const bool costs = item != 0 && BigInt::FromText(m_facilities->InitRequiredValue) != 0;
    const auto create = GetButton("Create");
    auto& price = create->Need<PriceTag>();
    price.Set(costs ? item : 0, costs ? FacilitiesLogic::GetCreateCost(*m_facilities) : BigInt());
    if (!costs) SetText("InitRequiredValueText", Text(Words::Free));
    // At most one of these is true. In the tutorial both are false; afterwards an unmet condition
    // gives waits, and otherwise the price alone rules the button.
    const bool waits = UserData::CompetedTutorial && !IsPossible();
    const bool follows = UserData::CompetedTutorial && !waits;
    price.SetEnabled(follows);
    create->SetWaits(waits);
    if (follows) return;
    // Overrides what the price tag has just set, so it must come after it. A waiting button stays
    // pressable because the press is what tells the player, by a toast, what is still needed.
    create->SetInteractable(true);
    GetButton("Btn_NotEnough")->Owner()->SetActive(false);
}

void UICreateFacilities::SetRewards() {
    UIFacilitiesRewardSlot::ShowAll(*m_facilities, *m_rewardPrefab, m_rewardSlots);
    m_scrollRectList["Rewards"]->SetNormalizedPosition({0, 1});
}

bool UICreateFacilities::IsPossible() const {
    // Needs m_facilities; OnShow and OnCreateFacilities check it for null before they get here.
    return UserData::UserFacilities->UnlockConditionsCheck(m_facilities->Key());
}

// The tutorial sends a request of its own.
void UICreateFacilities::OnCreateFacilities() {
    if (!UserData::CompetedTutorial) return Hide();
    if (!m_facilities) return;
    if (!IsPossible()) return GameNotificationManager::Toast(Localization::GetText(m_facilities->UnlockDesc_));
    GetButton("Create")->Need<PriceTag>().SetEnabled(false);  // with what is left it may be too dear
    // By then the player may look at another site.
    WebRequestAPI::CreateFacilities(m_facilities->Key(), WhileThere(this, [this, built = m_facilities] {
                                        if (m_facilities == built) Hide();
                                    }));
}

void UICreateFacilities::OnLocked() {
    Hide();
    UIFooterFacilitiesUpgrade::OnOpenWhale();
}

void UICreateFacilities::OnNotEnough() {
    // The screen hides only when the popup calls back, not when it opens.
    if (m_facilities) UINotEnoughItemPopup::Open(m_facilities->InitRequiredItemID, [this] { Hide(); });
}
