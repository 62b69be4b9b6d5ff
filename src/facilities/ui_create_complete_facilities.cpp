/*
 * Presents a finished facility by the ID in its argument: icon, translated name and a row of
 * rewards. OnShow looks up the table row and passes it to SetRewards, which leaves the slots to
 * UIFacilitiesRewardSlot.
 */
#include "facilities/ui_create_complete_facilities.h"

#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UICreateCompleteFacilities);

UICreateCompleteFacilities::UIArgument UICreateCompleteFacilities::Sample() {
    constexpr int32_t Store = 6;
    return {.m_facilitiesId = Store};
}

void UICreateCompleteFacilities::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Ok"}) AddClickListener<&UICreateCompleteFacilities::Hide>(name);
}

void UICreateCompleteFacilities::OnShow() {
    UIBase::OnShow();
    const auto built = GetArgument<UIArgument>();
    // A missing argument and an unknown ID both end as null, and then nothing on the screen is
    // touched.
    const auto* row = built ? TableDataManager::GetData<DSFacilities>(built->m_facilitiesId) : nullptr;
    if (!row) return;
    SetIcon("FacilitiesIcon", row->Icon);
    SetText("NameText", Localization::GetText(row->Title_));
    SetRewards(*row);
}

void UICreateCompleteFacilities::SetRewards(const DSFacilities& row) {
    UIFacilitiesRewardSlot::ShowAll(row, *m_rewardPrefab, m_rewardSlots);
    // The list may have been scrolled at an earlier showing.
    m_scrollRectList["Rewards"]->SetNormalizedPosition({0, 1});
}
