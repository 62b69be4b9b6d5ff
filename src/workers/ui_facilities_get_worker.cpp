/*
 * Fills a small window with a worker's name, new level and what that level brings, and closes it
 * by either of two buttons. Without an argument or a known worker, OnShow returns early and leaves
 * the texts alone.
 */
#include "workers/ui_facilities_get_worker.h"

#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "data/words.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIFacilitiesGetWorker);

UIFacilitiesGetWorker::UIArgument UIFacilitiesGetWorker::Sample() { return {.m_workerID = 10001, .m_level = 10}; }

void UIFacilitiesGetWorker::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Ok"}) AddClickListener<&UIFacilitiesGetWorker::Hide>(name);
}

void UIFacilitiesGetWorker::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(opened->m_workerID);
    if (!worker) return;
    const int32_t level = opened->m_level;
    SetText("NameText", Localization::GetText(worker->Title_));
    // The rows cover the levels of this type of worker; only one with the new level gives its
    // first value to the description. If none matches, the old text stays.
    for (const DSFacilities_Worker_Setting& setting : RowsOf<DSFacilities_Worker_Setting>(worker->Type))
        if (setting.Level == level)
            SetText("DescText", GameUtil::Format(Localization::GetText(worker->Desc_), setting.CapabilityValue[0]));
    SetText("LevelText", GameUtil::Format(Text(Words::Level), level));
    SetText("prev", std::to_string(level - 1));
    SetText("Next", std::to_string(level));
}
