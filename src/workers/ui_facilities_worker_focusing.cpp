/*
 * Shows a worker from close by, with the camera on them and a tune playing, and lets the player go
 * on to the next, send them to rest or read their story. Open is the way in from the world: it
 * moves the camera first and then shows the screen. Set fills it from the argument, OnRefresh
 * renews what changes with the day, and OnClose ends the music.
 */
#include "workers/ui_facilities_worker_focusing.h"

#include "common/tables/facility_rows.h"
#include "common/tables/game_define.h"
#include "core/island.h"
#include "core/keep_in_sight.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "player/facilities_container.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "workers/ui_facilities_worker_story_popup.h"
#include "workers/worker_base.h"

REGISTER_SCREEN(UIFacilitiesWorkerFocusing);

UIFacilitiesWorkerFocusing::UIArgument UIFacilitiesWorkerFocusing::Sample() { return {.m_workerID = 10001}; }

// They look at their work, and not at the camera.
void UIFacilitiesWorkerFocusing::Open(WorkerBase& worker, Mode mode) {
    SceneObject& body = *worker.m_controller;
    // The camera goes to the handler, while the body is passed along separately, as it is to
    // KeepInSight.
    Island::Here().TakeCameraTo(&*worker.m_handler, GameDefine::CharacterFocusRange, &body);
    KeepInSight(body, *worker.m_handler);
    UIManager::Instance().Hide<class UICamera>();
    // The mode belongs to the base part of the argument, hence the inner braces; the worker's
    // number follows it.
    UIManager::Instance().ShowUI<UIFacilitiesWorkerFocusing>({{.m_mode = mode}, worker.m_workerID});
}

void UIFacilitiesWorkerFocusing::OnCreate() {
    UICloseLook::OnCreate();
    AddClickListener<&UIFacilitiesWorkerFocusing::OnRest>("Btn_Rest");
    AddClickListener<&UIFacilitiesWorkerFocusing::OnStory>("Btn_Tooltip");
    AddWayOn("Btn_Next", {"Next", this, [this] { Visit(1); }});
    AddWayOn("Btn_Prev", {"Prev", this, [this] { Visit(-1); }});
}

void UIFacilitiesWorkerFocusing::Set() {
    m_workerID = GetArgument<UIArgument>()->m_workerID;
    // Built anew each time, since the screen can be set again for another worker. Facilities
    // without a worker are left out, so Visit has only workers to step through.
    m_workerList.clear();
    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll())
        if (facility.Worker) m_workerList.push_back(facility.Worker->Key);
    // Comes before the worker is looked up, so the button and the line of the day are set even if
    // the table has no such row.
    ShowDay();
    SetText("HashTagText", Localization::GetText<DSFacilities_Worker_Scenario>(m_workerID, "HashTag_"));
    const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(m_workerID);
    if (!worker) return;
    SetText("WorkerName", Localization::GetText(worker->Title_));
    PlayTune(*worker);
}

void UIFacilitiesWorkerFocusing::OnRefresh() {
    UICloseLook::OnRefresh();
    ShowDay();
}

void UIFacilitiesWorkerFocusing::ShowDay() {
    const WorkerBase* here = WorkerBase::Find(m_workerID);
    // Off both for a worker who isn't found and for one who is resting already.
    GetButton("Btn_Rest")->SetInteractable(here && !here->m_relaxing);
    const auto lines = RowsOf<DSFacilities_Worker_Feed>(m_workerID);
    const auto today = static_cast<size_t>(Now().OnDevice().Day());
    // The day picks the line in turn: with five lines, day 17 gives 17 % 5 = 2, the third. The
    // test for an empty list also keeps the remainder from dividing by zero.
    if (!lines.empty()) SetText("DescText", Localization::GetText(lines[today % lines.size()].Desc_));
}

void UIFacilitiesWorkerFocusing::PlayTune(const DSFacilities_Worker& worker) {
    SoundManager::Instance().PlayBGM(
        worker.BGM, {.loop = worker.LoopingBGM == 1, .isFade = false, .fadeInDuration = 1, .mainVolume = 0.2f});
}

void UIFacilitiesWorkerFocusing::SetMode(Mode mode) {
    UICloseLook::SetMode(mode);
    SetActive("Info", mode == Mode::Info);
}

// Past those whose house is still to be shown.
void UIFacilitiesWorkerFocusing::Visit(int step) {
    // The callback tells whether the neighbour could be shown. One who isn't found or isn't active
    // gives false, and Open is not called for them.
    VisitNeighbour(m_workerList, m_workerID, step, [](int32_t id) {
        WorkerBase* worker = WorkerBase::Find(id);
        const bool isHere = worker && worker->IsActive();
        if (isHere) Open(*worker, Mode::Info);
        return isHere;
    });
}

void UIFacilitiesWorkerFocusing::OnRest() {
    if (WorkerBase* worker = WorkerBase::Find(m_workerID)) worker->SetRelaxing();
    // Switched off at once, without waiting for the next ShowDay.
    GetButton("Btn_Rest")->SetInteractable(false);
}

void UIFacilitiesWorkerFocusing::OnStory() {
    Hide();
    UIManager::Instance().ShowUI<UIFacilitiesWorkerStoryPopup>({
        .m_workerID = m_workerID,
        .m_callback =
            [id = m_workerID] { UIManager::Instance().ShowUI<UIFacilitiesWorkerFocusing>({.m_workerID = id}); },
    });
}

void UIFacilitiesWorkerFocusing::OnClose() {
    UICloseLook::OnClose();
    SoundManager::Instance().StopBGM(true, 0, 1);
}
