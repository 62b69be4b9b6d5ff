#include "workers/ui_facilities_worker_focusing.h"

#include "common/tables/facility_rows.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_camera_selector.h"
#include "photographs/ui_screen_shot.h"
#include "player/facilities_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"
#include "workers/ui_facilities_worker_story_popup.h"
#include "workers/worker_base.h"

REGISTER_SCREEN(UIFacilitiesWorkerFocusing);

namespace {
std::shared_ptr<UIFacilitiesWorkerFocusing::UIArgument> About(int32_t workerID) {
    const auto argument = std::make_shared<UIFacilitiesWorkerFocusing::UIArgument>();
    argument->m_workerID = workerID;
    return argument;
}
}  // namespace

UIBase::ArgumentPtr UIFacilitiesWorkerFocusing::Sample() { return About(10001); }

void UIFacilitiesWorkerFocusing::OnCreate() {
    UIBase::OnCreate();
    using Self = UIFacilitiesWorkerFocusing;
    AddClickListener<&Self::OnRest>("Btn_Rest");
    for (const char* name : {"Btn_Close1", "Btn_Close2"}) AddClickListener<&Self::OnClose>(name);
    AddClickListener<&Self::OnStory>("Btn_Tooltip");
    AddClickListener("Btn_Info", "SetMode", [this] { SetMode(Mode::Info); });
    AddClickListener("Btn_Camera", "SetMode", [this] { SetMode(Mode::Camera); });
    AddClickListener("Btn_Next", "Next", [this] { VisitNeighbour(1); });
    AddClickListener("Btn_Prev", "Prev", [this] { VisitNeighbour(-1); });

    for (const FacilitiesData& facility : UserData::UserFacilities->GetAll())
        if (facility.Worker) m_workerList.push_back(facility.Worker->Key);

    m_selector = GetInChildren<UICameraSelector>(true);
    m_selector->m_finishedTakeShotCallback = [this](const std::string&, std::shared_ptr<Texture> picture) {
        CompletedTakeShot(std::move(picture));
    };
    m_selector->HidesForFilms(*this);
}

void UIFacilitiesWorkerFocusing::OnShow() {
    UIBase::OnShow();
    Set();
}

void UIFacilitiesWorkerFocusing::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(argument);
    SetArgument(std::move(argument));
    Set();
}

void UIFacilitiesWorkerFocusing::OnRefresh() {
    if (m_mode == Mode::Camera) UICameraQuest::ShowWhenDue();
}

void UIFacilitiesWorkerFocusing::Set() {
    const auto opened = GetArgument<UIArgument>();
    if (!opened) return;
    m_workerID = opened->m_workerID;
    const WorkerBase* here = WorkerBase::Find(m_workerID);
    GetButton("Btn_Rest")->SetInteractable(here && !here->m_relaxing);
    SetMode(opened->m_mode);
    SetText("HashTagText", Localization::GetText<DSFacilities_Worker_Scenario>(m_workerID, "HashTag_"));
    const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(m_workerID);
    if (!worker) return;
    SetText("WorkerName", Localization::GetText(worker->Title_));
    const auto lines = TableDataManager::TableOf<DSFacilities_Worker_Feed>().Find(m_workerID);
    const auto today = static_cast<size_t>(Now().OnDevice().Day());
    if (!lines.empty()) SetText("DescText", Localization::GetText(lines[today % lines.size()].Desc_));
    PlayTune(*worker);
}

void UIFacilitiesWorkerFocusing::PlayTune(const DSFacilities_Worker& worker) {
    SoundManager::Instance().PlayBGM(
        worker.BGM, {.loop = worker.LoopingBGM == 1, .isFade = false, .fadeInDuration = 1, .mainVolume = 0.2f});
}

void UIFacilitiesWorkerFocusing::SetMode(Mode mode) {
    m_mode = mode;
    for (const char* name : {"Info", "Menu"}) SetActive(name, mode == Mode::Info);
    SetActive("Camera", mode == Mode::Camera);
    if (mode == Mode::Camera)
        m_selector->OnSelector(UICameraSelector::Mode::Photo, false);
    else
        UIManager::Instance().Hide<UICameraQuest>();
}

// Round and round, past those whose house is still to be shown. Whoever came after the screen was made isn't in the
// list: from them it begins.
void UIFacilitiesWorkerFocusing::VisitNeighbour(int step) {
    const auto count = std::ssize(m_workerList);
    auto place = std::ranges::find(m_workerList, m_workerID) - m_workerList.begin();
    if (place == count) place = step > 0 ? -1 : 0;
    for (auto left = count; left > 0; --left) {
        place = (place + step + count) % count;
        WorkerBase* worker = WorkerBase::Find(m_workerList[static_cast<size_t>(place)]);
        if (worker && worker->IsActive()) return MainController::Instance()->OnFocusIn(*worker, Mode::Info);
    }
}

void UIFacilitiesWorkerFocusing::OnRest() {
    if (WorkerBase* worker = WorkerBase::Find(m_workerID)) worker->SetRelaxing();
    GetButton("Btn_Rest")->SetInteractable(false);
}

void UIFacilitiesWorkerFocusing::OnStory() {
    Hide();
    const auto story = std::make_shared<UIFacilitiesWorkerStoryPopup::UIArgument>();
    story->m_workerID = m_workerID;
    story->m_callback = [id = m_workerID] { UIManager::Instance().ShowUI<UIFacilitiesWorkerFocusing>(About(id)); };
    UIManager::Instance().ShowUI<UIFacilitiesWorkerStoryPopup>(story);
}

void UIFacilitiesWorkerFocusing::CompletedTakeShot(std::shared_ptr<Texture> picture) {
    UIScreenShot::Open(std::move(picture));
}

bool UIFacilitiesWorkerFocusing::AndroidFunc_GoBack() {
    OnClose();
    return true;
}

void UIFacilitiesWorkerFocusing::OnClose() {
    Hide();
    if (MainController* main = MainController::Instance()) main->OnResetCamera();
    SoundManager::Instance().StopBGM(true, 0, 1);
}
