/*
 * Shows one worker's name and, where the tables have a scenario for their id, the story with its
 * picture. OnShow fills the screen from the argument, and the player then leaves it in one of two
 * ways. The dimmed background and the back button run m_callback, while the camera button runs
 * m_leave and goes on to the close look at the worker in camera mode.
 */
#include "workers/ui_facilities_worker_story_popup.h"

#include "common/tables/facility_rows.h"
#include "core/island.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "ui/screen_samples.h"
#include "workers/ui_facilities_worker_focusing.h"
#include "workers/worker_base.h"

REGISTER_SCREEN(UIFacilitiesWorkerStoryPopup);

UIFacilitiesWorkerStoryPopup::UIArgument UIFacilitiesWorkerStoryPopup::Sample() { return {.m_workerID = 10001}; }

void UIFacilitiesWorkerStoryPopup::OnCreate() {
    UIBase::OnCreate();
    for (const char* name : {"Dimmed", "Btn_Back"}) AddClickListener<&UIFacilitiesWorkerStoryPopup::OnClose>(name);
    AddClickListener<&UIFacilitiesWorkerStoryPopup::OnCamera>("Btn_Camera");
}

void UIFacilitiesWorkerStoryPopup::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    const int32_t id = opened->m_workerID;
    SetText("WorkerNameText", Localization::GetText<DSFacilities_Worker>(id, "Title_"));
    if (const auto* scenario = TableDataManager::GetData<DSFacilities_Worker_Scenario>(id)) {
        SetText("HashTagText", Localization::GetText(scenario->HashTag_));
        SetText("StoryTitle", Localization::GetText(scenario->Title_));
        SetText("StoryText", Localization::GetText(scenario->Story_));
        SetIcon("Thumbnail", scenario->Thumbnail);
    }
    // Who is only just arriving can't be visited yet.
    const WorkerBase* worker = WorkerBase::Find(id);
    GetButton("Btn_Camera")->Owner()->SetActive(worker && worker->IsActive());
}

void UIFacilitiesWorkerStoryPopup::OnClose() {
    Hide();
    const auto opened = GetArgument<UIArgument>();
    // The callback is taken out of the argument before it runs, so closing again with the same
    // argument finds an empty one.
    if (const auto callback = opened ? std::exchange(opened->m_callback, {}) : nullptr) callback();
}

void UIFacilitiesWorkerStoryPopup::OnCamera() {
    Hide();
    const auto opened = GetArgument<UIArgument>();
    // The worker is looked up after m_leave has run, so the lookup sees whatever that call has
    // changed.
    if (const auto leave = opened->m_leave) leave();
    if (WorkerBase* worker = WorkerBase::Find(opened->m_workerID))
        UIFacilitiesWorkerFocusing::Open(*worker, UIFacilitiesWorkerFocusing::Mode::Camera);
}
