/*
 * Plays what is seen at a facility when it is built, gains a part with a new grade, or its worker
 * learns something. For each of these IslandShows gets a routine that plays the show and a Finish
 * function that brings about the end state without waiting, so the two have to leave the facility
 * alike. The routines take an IslandStage at their start and leave it near their end, and share
 * the clip helpers and Reveal. Create fetches the record the shows depend on, so a lesson that
 * comes earlier is kept in m_hasWorkerLearned until then.
 */
#include <algorithm>

#include "actors/character_manager.h"
#include "actors/island_stage.h"
#include "actors/path_finder_manager.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "core/changes.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "economy/achievements_manager.h"
#include "economy/quest_manager.h"
#include "engine/clip_player.h"
#include "engine/text_template.h"
#include "facilities/facilities_base.h"
#include "facilities/facilities_manufacturing_ui.h"
#include "facilities/level_up_show.h"
#include "facilities/ui_create_complete_facilities.h"
#include "hud/island_shows.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/ui_content_unlock.h"
#include "player/facilities_container.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/screen_lock.h"
#include "ui/ui_coroutine_skip.h"
#include "ui/ui_manager.h"
#include "workers/ui_facilities_get_worker.h"
#include "workers/ui_facilities_worker_story_popup.h"
#include "workers/worker_base.h"
#include "workers/worker_create.h"
#include "workers/worker_level_up.h"

namespace {
// The screen has to be shown before this is awaited; otherwise the condition holds at once and the
// routine runs on.
template<class T> Until Closing() {
    return Until([] { return !UIManager::Instance().IsShowUI<T>(); });
}

// A crowd before a new house is part of the picture. A nest is small, so that the eye stands as low as the residents,
// and a single one would hide it.
IslandStage::Setting StageOf(SceneObject& facility) {
    constexpr float Near = 10;
    SceneObject* view = facility.Find("ViewPoint");
    // A ViewPoint 6 units from the facility empties the stage, one at 10 or more doesn't. Without
    // a ViewPoint the view is null and the people stay.
    return {.view = view, .isEmpty = view && glm::distance(view->Position(), facility.Position()) < Near};
}
}  // namespace

bool FacilitiesBase::IsAwaitingShow() const { return IslandShows::IsAwaitedBy(*this); }

// What they have in common.

ClipPlayer* FacilitiesBase::PlayerOf(std::string_view clip) const {
    for (ClipPlayer* each : Owner()->GetAllInChildren<ClipPlayer>(true))
        if (each->Find(clip)) return each;
    return nullptr;
}

// Returns how long the clip lasts, for the caller to wait. Where no player has the clip this is 0,
// and the show goes on without it.
float FacilitiesBase::BeginClip(std::string_view name) {
    ClipPlayer* player = PlayerOf(name);
    if (!player) return 0;
    player->Sample(name, 0);
    player->Play(name);
    return player->LengthOf(name);
}

void FacilitiesBase::RewindClip(std::string_view name) {
    ClipPlayer* player = PlayerOf(name);
    if (!player) return;
    player->Stop();
    player->Sample(name, 0);
}

// Puts on the last frame without playing, which is how the Finish functions reach the look a
// played clip ends in. The player is stopped first, so that it doesn't move on from the sampled
// pose.
void FacilitiesBase::EndClip(std::string_view name) {
    ClipPlayer* player = PlayerOf(name);
    if (!player) return;
    player->Stop();
    player->Sample(name, player->LengthOf(name));
}

// The piece is built under the facility, which lets the Finish functions find it again among the
// children. Null if the template or the IntroPoint is missing; callers then pass over that part of
// the show.
SceneObject* FacilitiesBase::BuildStage(std::string_view path) {
    const auto* made = ResourceManager::LoadAssetResource<Template>(path);
    const SceneObject* place = m_workerTf->Find("IntroPoint");
    return made && place ? made->BuildAt({place->Position(), place->Rotation()}, Owner()) : nullptr;
}

void FacilitiesBase::Reveal() {
    m_unlockedBlock->SetActive(true);
    RefreshBlock();
    RefreshProp();
}

// The order counts: the mesh is built once the site has changed, and the residents respawn once
// the mesh is there.
void FacilitiesBase::MakeWay() {
    RefreshSite();
    Island::Instance()->BuildNavMesh();
    CharacterManager::Instance().RespawnAll();
}

// It is built.

void FacilitiesBase::Create() {
    // Where a house already stands, or the facility is still locked, no show is asked for.
    if (HasHouse() || IsLock()) return RefreshSite();
    m_userFacilities = UserData::UserFacilities->Get(m_facilitiesId);
    if (m_ui) m_ui->Owner()->SetActive(false);
    IslandShows::Await({this, "Creation", [this] { return ShowCreation(); }, [this] { FinishCreation(); }});
    // Asked for after the creation, so that the house is seen first. The flag is cleared as it is
    // read, so a kept lesson is shown once.
    if (std::exchange(m_hasWorkerLearned, false)) WorkerLevelUp();
}

Routine FacilitiesBase::ShowCreation() {
    UIManager& screens = UIManager::Instance();
    const int32_t worker = m_userFacilities->Data->InitWorkerID;
    IslandStage stage(StageOf(*Owner()));
    // Hidden until Open turns it on again, so that the worker isn't seen before being introduced.
    if (m_workerTf) m_workerTf->SetActive(false);
    Reveal();
    const float building = BeginClip("create");
    PathFinderManager::Instance().Init();
    co_await Seconds{building};

    screens.Hide<UICoroutineSkip>();
    MakeWay();
    screens.ShowUI<UICreateCompleteFacilities>({.m_facilitiesId = m_facilitiesId});
    co_await Closing<UICreateCompleteFacilities>();

    // An InitWorkerID of 0 means that nobody comes with the house, and the show goes straight to
    // its end.
    if (worker) {
        ScreenLock lock = ScreenLock::Take();
        co_await NextFrame{};
        if (SceneObject* arrival = BuildStage("Model/Other/WorkerCreate"))
            co_await arrival->Need<WorkerCreate>().Intro(worker);
        // Let go before the popup opens, because the routine then waits for the player to close
        // it.
        lock = {};
        screens.ShowUI<UIFacilitiesWorkerStoryPopup>({.m_workerID = worker});
        co_await Closing<UIFacilitiesWorkerStoryPopup>();
    }
    // Awaited before Open, which turns a world position into a screen point and so depends on
    // where the camera stands.
    co_await stage.Leave();
    Open();
}

// Reaches the end of ShowCreation without its waits and its introductions. A lasting change added
// to one belongs in the other too.
void FacilitiesBase::FinishCreation() {
    if (auto* arrival = GetInChildren<WorkerCreate>(true)) arrival->Owner()->DestroyNow();  // it has failed
    EndClip("create");
    Reveal();
    PathFinderManager::Instance().Init();
    MakeWay();
    Open();
}

void FacilitiesBase::Open() {
    const DSFacilities& row = *m_userFacilities->Data;
    m_ui->Owner()->SetActive(true);
    // Init fetches the record anew; without it the widget would go on treating the place as a
    // site.
    m_ui->Init(m_facilitiesId, GetFloatingUITarget(), this);
    Island::Instance()->Refresh();
    if (m_workerTf) m_workerTf->SetActive(true);
    Play();
    AchievementsManager::Instance().Refresh();
    QuestManager::Instance().Refresh();

    glm::vec3 place = CameraManager::Instance().WorldToScreenPoint(GetFloatingUITarget()->Position());
    // The presents fly across the screen, so the depth of the projected point is dropped.
    place.z = 0;
    MassiveCollectingItemUI::FlyPackage(row.InitRewardPackageID, place);
    Changes::Note(Change::Facilities);

    // Lower case on both sides, so a row with "MagicSchool" matches too. The guide opens from the
    // callback of the unlock screen, not together with it.
    if (GameUtil::ToLower(row.Type) != "magicschool") return;
    UIManager::Instance().ShowUI<UIContentUnlock>(
        {.m_contentType = UIContentUnlock::ContentType::MysticAbility,
         .m_callback = [] { UITutorialGuidePopup::Open("Tutorial_Guide30"); }});
}

// It has a new grade. The clip shows what that has brought.

void FacilitiesBase::ChangeGrade() {
    if (!m_userFacilities->HasNewPart()) {  // it sparks as with a level
        ShowLevelUp(*m_userFacilities);
        // If a show is awaited, the new look is left to it.
        if (!IsAwaitingShow()) Reveal();
        return;
    }
    IslandShows::Await({this, "Grade", [this] { return ShowGrade(); }, [this] { FinishGrade(); }});
}

Routine FacilitiesBase::ShowGrade() {
    IslandStage stage(StageOf(*Owner()));
    Reveal();
    // The name of the object group in the setting is also the name of its clip. If no player has
    // it, the wait is 0 seconds.
    co_await Seconds{BeginClip(m_userFacilities->m_setting->UnloadkedObjectGroup)};

    const ScreenLock lock = ScreenLock::Take();
    UIManager::Instance().Hide<UICoroutineSkip>();
    Island::Instance()->BuildNavMesh();
    co_await Seconds{1};
    co_await stage.Leave();
    Island::Instance()->Refresh();
}

// The clip is put at its end before Reveal, then mesh and island follow as in ShowGrade, only
// without the pauses.
void FacilitiesBase::FinishGrade() {
    EndClip(m_userFacilities->m_setting->UnloadkedObjectGroup);
    Reveal();
    Island::Instance()->BuildNavMesh();
    Island::Instance()->Refresh();
}

// Who works here has learned something.

void FacilitiesBase::WorkerLevelUp() {
    if (!m_userFacilities) {  // the server has yet to confirm the house, which is seen first
        m_hasWorkerLearned = true;
        return;
    }
    IslandShows::Await({this, "WorkerLevel", [this] { return ShowWorkerLevel(); }, [this] { FinishWorkerLevel(); }});
}

Routine FacilitiesBase::ShowWorkerLevel() {
    UIManager& screens = UIManager::Instance();
    IslandStage stage({});
    // The worker makes room for the figure that BuildStage puts up. Both this routine and
    // FinishWorkerLevel have to end with OnShow, or the worker would stay hidden.
    Worker()->OnHide();
    const Ref joy = BuildStage("Model/Other/WorkerLevelUp");
    if (joy) {
        // The word class is needed: inside FacilitiesBase the plain name WorkerLevelUp finds the
        // method and hides the type.
        auto& show = joy->Need<class WorkerLevelUp>();
        co_await show.StartRoutine(show.LevelUp(Worker()->m_workerID));
    }

    screens.Hide<UICoroutineSkip>();
    screens.ShowUI<UIFacilitiesGetWorker>(
        {.m_workerID = Worker()->m_workerID, .m_level = m_userFacilities->Worker->Level});
    co_await Closing<UIFacilitiesGetWorker>();

    if (joy) joy->DestroyNow();
    co_await stage.Leave();
    Worker()->OnShow();
}

void FacilitiesBase::FinishWorkerLevel() {
    if (auto* show = GetInChildren<class WorkerLevelUp>(true)) {
        show->OnHide();
        show->m_autoDestroy = true;  // its fanfare still sounds
    }
    Worker()->OnShow();
}
