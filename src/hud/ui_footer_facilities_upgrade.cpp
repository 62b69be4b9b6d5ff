#include "hud/ui_footer_facilities_upgrade.h"

#include "common/tables/facility_rows.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "ui/opens_later.h"

REGISTER_COMPONENT(UIFooterFacilitiesUpgrade);

void UIFooterFacilitiesUpgrade::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener("Btn_More", "OnOpenPopup", &OnOpenPopup);
}

void UIFooterFacilitiesUpgrade::Refresh(int32_t ableFacilitiesLevelUpCount, int32_t ableWorkerLevelUpCount,
                                        int32_t ableStatusLevelUpCount) {
    SetCounts(*this, ableFacilitiesLevelUpCount, ableWorkerLevelUpCount, ableStatusLevelUpCount);
    ShowNext(*this);
}

void UIFooterFacilitiesUpgrade::SetCounts(UIComponent& panel, int32_t facilities, int32_t workers, int32_t skills) {
    if (!UserData::IsInit()) return;
    const auto set = [&panel](const char* badge, const char* text, int32_t count) {
        panel.SetActive(badge, count != 0);
        if (count != 0) panel.SetText(text, std::to_string(count));
    };
    set("FacilitiesLevelUp_Noti", "FacilitiesLevelUpCountText", facilities);
    set("WorkerLevelUp_Noti", "WorkerLevelUpCountText", workers);
    set("WhaleLevelUp_Noti", "WhaleLevelUpCountText", skills);
}

void UIFooterFacilitiesUpgrade::ShowNext(UIComponent& panel) {
    if (!UserData::IsInit()) return;
    const FacilitiesData* next = nullptr;
    for (const FacilitiesData& each : UserData::UserFacilities->GetAll())
        if (each.GetNextRequiredValue() > 0 && (!next || each.GetNextRequiredValue() < next->GetNextRequiredValue()))
            next = &each;
    if (next) panel.SetIcon("Btn_MoreIcon", next->Data->Icon);
}

void UIFooterFacilitiesUpgrade::OnOpenPopup() { OpenScreen("UIFacilitiesUpgradePopup"); }
