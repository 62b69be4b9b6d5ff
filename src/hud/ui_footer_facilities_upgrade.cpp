/*
 * Offers one facility at a time and raises it by a tap or a held button. The footer calls Refresh
 * every round: it chooses a facility if there is none, shows the chosen one again, or raises it if
 * the button is held. OnUpgrade gives up the choice, so the following Refresh looks for the next
 * one. The badge counts and the two ways into the list are static, because the small panel uses
 * them as well.
 */
#include "hud/ui_footer_facilities_upgrade.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "data/signed_in.h"
#include "data/words.h"
#include "economy/facilities_logic.h"
#include "facilities/level_up_show.h"
#include "hud/ui_footer.h"
#include "hud/ui_footer_pressed_button.h"
#include "player/facilities_container.h"
#include "player/user_guides.h"
#include "ui/button_scale.h"
#include "ui/news_mark.h"
#include "ui/price_tag.h"
#include "ui/ui_button_sfx.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIFooterFacilitiesUpgrade);

namespace {
std::string Level(const FacilitiesData& facility) { return GameUtil::Format(Text(Words::Level), facility.Level); }
}  // namespace

void UIFooterFacilitiesUpgrade::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Btn_More", "OnOpenPopup", &OnOpenPopup);
    AddClickListener("WhaleLevelUp_Noti", "OnOpenWhale", &OnOpenWhale);
    // Both buttons take the same path; the flag only decides whether the level-up show may play.
    SetClickListener("LevelUp", [this] { OnUpgrade(true); });
    SetClickListener("GradeUp", [this] { OnUpgrade(false); });
    m_pressedBtn = GetButton("LevelUp")->Owner()->GetOrAdd<UIFooterPressedButton>();
}

void UIFooterFacilitiesUpgrade::Refresh(int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount,
                                        int32_t ableStatusLevelUpCount) {
    if (!UserData::IsInit() || !Owner()->IsActive()) return;  // the footer may have made room just before
    SetCounts(*this, ableFacilitiesLevelUpCount, ableWorkerLevelUpCount, ableStatusLevelUpCount);
    // After an upgrade or a Reset this round only chooses. A held button raises the new choice in
    // the next round at the earliest, when its name and price are already on display.
    if (!m_userFacilities) return Choose();
    if (!m_pressedBtn->m_buttonPressed) return Set(*m_userFacilities);  // what it brings may have changed
    // A held button gets no further taps, so the bounce and the sound of one are played here.
    m_pressedBtn->Need<ButtonScale>().DoTouchScale([] {});
    m_pressedBtn->Need<UIButtonSFX>().OnPlaySFX();
    OnUpgrade(true);
}

void UIFooterFacilitiesUpgrade::Choose() {
    FacilitiesData* next = nullptr;
    for (FacilitiesData& each : UserData::UserFacilities->GetAll()) {
        // The first facility with a grade due wins at once, whatever the others cost.
        if (each.IsGradeDue()) {
            next = &each;
            break;
        }
        // The cheapest that the player can pay for wins, and the earlier one if two cost the same.
        // With 40 in hand and prices of 50, 30 and 30, the 50 fails at Have, the first 30 is
        // taken, and the second is not lower.
        if ((!next || each.GetNextRequiredValue() < next->GetNextRequiredValue()) &&
            UserData::UserInventory->Have(each.Data->NextLevelRequiredItemID, each.GetNextRequiredValue()))
            next = &each;
    }
    // A finger still resting there must not go on raising when something can be paid for again.
    if (!next) m_pressedBtn->m_buttonPressed = false;
    Owner()->SetActive(next);
    if (next) Set(*next);
}

void UIFooterFacilitiesUpgrade::Set(FacilitiesData& facility) {
    m_userFacilities = &facility;
    const DSFacilities& row = *facility.Data;
    const bool isGradeDue = facility.IsGradeDue();
    SetIcon("OfferIcon", row.Icon);
    SetText("FacilitiesText", Localization::GetText(row.Title_));
    SetText("LevelText", Level(facility));
    SetItemIcon("ManufacturingIcon", row.ManufacturingItemID);
    // Hiding this button also releases it, through OnDisable of its UIFooterPressedButton, so a
    // long press does not run on into a grade.
    GetButton("LevelUp")->Owner()->SetActive(!isGradeDue);
    GetButton("GradeUp")->Owner()->SetActive(isGradeDue);
    SetActive("UpgradeCostIcon", !isGradeDue);

    const int32_t capability = isGradeDue ? row.GradeCapabilityID : row.LevelCapabilityID;
    const int32_t value = isGradeDue ? row.GradeCapabilityValue : row.LevelCapabilityValue;
    // The icon of the product belongs to a gain in it, so it goes when the facility makes nothing
    // or the step adds nothing.
    SetActive("ManufacturingIcon", row.ManufacturingItemID != 0 && facility.GetNextGain(capability, value) != 0);
    SetText("NextManufacturingAbilityText", facility.NextGainText(capability, value));
    // The price is on the LevelUp button, which is hidden for a grade.
    if (isGradeDue) return;
    GetButton("LevelUp")->Need<PriceTag>().Set(row.NextLevelRequiredItemID, facility.GetNextRequiredValue());
}

// Once it is done, another one may be the next.
void UIFooterFacilitiesUpgrade::OnUpgrade(bool levelUp) {
    // The choice is emptied before anything else. A second tap before the next Refresh finds
    // nothing to raise, and a failed upgrade leads to a new choice, too.
    const Ref facility = std::exchange(m_userFacilities, {});
    if (!facility || !FacilitiesLogic::OnUpgradeFacilities(facility->Key)) return;
    if (levelUp && UserData::CompetedTutorial) ShowLevelUp(*facility);
    // Only the level is renewed at once; the other labels wait for the next Refresh.
    SetText("LevelText", Level(*facility));
    // The effect is handed the footer's object rather than the panel's, which Choose may switch
    // off a moment later.
    ResourceManager::SpawnEffect("Prefab/LevelUpText", Owner()->Need("LevelUpPoint").Position(), 5,
                                 Ref(Owner()->GetInParents<UIFooter>())->Owner());
}

void UIFooterFacilitiesUpgrade::SetCounts(UIComponent& panel, int32_t facilities, int32_t workers, int32_t skills) {
    if (!UserData::IsInit()) return;
    NewsMark::Show(panel, "FacilitiesLevelUp_Noti", facilities, "FacilitiesLevelUpCountText");
    NewsMark::Show(panel, "WorkerLevelUp_Noti", workers, "WorkerLevelUpCountText");
    NewsMark::Show(panel, "WhaleLevelUp_Noti", skills, "WhaleLevelUpCountText");
}

void UIFooterFacilitiesUpgrade::OnOpenPopup() { UIManager::Instance().ShowUI("UIFacilitiesUpgradePopup"); }
// The tutorial goes on in the list of facilities, whatever was tapped.
void UIFooterFacilitiesUpgrade::OnOpenWhale() {
    UIManager::Instance().ShowUI("UIFacilitiesUpgradePopup",
                                 UpgradeListArgument{.m_isWhaleFirst = UserData::CompetedTutorial});
}
