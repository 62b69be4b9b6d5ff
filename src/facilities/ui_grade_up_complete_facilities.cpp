/*
 * Tells the player which facility has reached a new grade, at what level, and what that grade
 * brings. OnCreate only wires the two ways to close it; the content is filled in anew at each
 * OnShow from the argument the screen was opened with.
 */
#include "facilities/ui_grade_up_complete_facilities.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "player/capability_data.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIGradeUpCompleteFacilities);

UIGradeUpCompleteFacilities::UIArgument UIGradeUpCompleteFacilities::Sample() {
    constexpr int32_t FishingHole = 2;
    return {.m_facilitiesId = FishingHole, .m_level = 10};
}

void UIGradeUpCompleteFacilities::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Ok"}) AddClickListener<&UIGradeUpCompleteFacilities::Hide>(name);
}

void UIGradeUpCompleteFacilities::OnShow() {
    UIBase::OnShow();
    const auto grown = GetArgument<UIArgument>();
    const auto* row = grown ? TableDataManager::GetData<DSFacilities>(grown->m_facilitiesId) : nullptr;
    // Without an argument, or with an id that the table doesn't know, the texts stay as they were.
    if (!row) return;
    SetIcon("Icon", row->Icon);
    SetText("NameText", Localization::GetText(row->Title_));
    SetText("LevelText", GameUtil::Format(Text(Words::Level), grown->m_level));
    // An ID of 0 means that the grade has no capability, so none is created and the description
    // stays empty.
    SetText("DescText", row->GradeCapabilityID == 0
                            ? ""
                            : CapabilityData::Create(row->GradeCapabilityID, row->GradeCapabilityValue)->Description());
}
