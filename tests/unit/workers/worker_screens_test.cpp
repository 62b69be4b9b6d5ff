/*
 * Plays through the screens that belong to workers: the look at one of them, their rest,
 * photographs, their story and a new level. The fixture enters the island and puts three
 * facilities with workers into both the user data and the main controller. The tests then touch a
 * worker, let time pass and drive the screens by short text commands. Camera, music, clock and
 * user data are shared by the whole program, so the order of touches and waits decides what is
 * seen.
 */
#include "../ui/screen_test.h"

#include "actors/character_anim.h"
#include "common/tables/facility_rows.h"
#include "core/camera_manager.h"
#include "core/sound_manager.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/text_template.h"
#include "facilities/statue.h"
#include "player/facilities_container.h"
#include "player/quest_container.h"
#include "scenes/main_controller.h"
#include "scenes/trace_object.h"
#include "workers/ui_facilities_get_worker.h"
#include "workers/ui_facilities_worker_story_popup.h"
#include "workers/worker_base.h"

namespace {
// The main scene with Otto, Hilda and Bruno at work.
class WorkerScreensTest : public ScreenTest {
protected:
    void SetUp() override {
        ScreenTest::SetUp();
        EnterIsland();
        Screens().ShowUI("UIFooter");
        Pass(0.5f);
        // Whatever the island came with is cleared, so that the user data holds just the three
        // facilities added below.
        UserData::UserFacilities->Clear();
        m_main = MainController::Instance();
        for (const int32_t facility : {2, 3, 4}) {
            UserData::UserFacilities->Add(facility, 1, 1, 1, Now());
            const auto name = std::to_string(facility);
            // All three wear the body of 10001, but each has the worker id of their own facility.
            // They stand in a row along z: at 8, 12 and 16 for the facilities 2, 3 and 4.
            SceneObject* place =
                Template::Parse("Facility" + name + " FacilitiesBase facilitiesId=" + name + " position=0,40," +
                                    std::to_string(facility * 4) +
                                    "\n  Lock\n  Unlock\n  Object\n  Worker WorkerBase workerID=" +
                                    std::to_string(UserData::UserFacilities->Get(facility)->Worker->Key) +
                                    "\n    Controller\n      Model use=Prefab/Workers/10001\n",
                                "test")
                    ->Build(m_main->Owner());
            // The user data holds only the record of a facility. Its object in the scene is
            // entered here by hand, under the same key.
            m_main->m_facilities[facility] = place->Get<FacilitiesBase>();
        }
        m_hilda = WorkerBase::Find(10002);
        ASSERT_TRUE(m_hilda);
    }

    // The mode is asked as well as the target, and the target is the worker's controller, not
    // their house.
    bool IsLookedAt(const WorkerBase* worker) const {
        const GameCamera3D& camera = *CameraManager::Instance().m_worldCamera;
        return camera.m_mode == GameCamera3D::Mode::Focus && camera.IsFocusingObject(worker->m_controller->Id());
    }

    MainController* m_main = nullptr;
    WorkerBase* m_hilda = nullptr;
};

TEST_F(WorkerScreensTest, OneVisitsThemAllRoundAndRound) {
    m_hilda->OnTouchEvent({});
    Pass(2.5f);
    EXPECT_TRUE(IsLookedAt(m_hilda));
    // The round goes by 10002, 10003 and 10001: Next wraps from the last worker to the first, and
    // Prev wraps back again.
    Play({"expect no UIHeader", "expect no UIFooter", "expect WorkerName \"Hilda\"", "tap Btn_Next", "wait 0.5",
          "expect WorkerName \"Bruno\"", "tap Btn_Next", "wait 0.5", "expect WorkerName \"Otto\"", "tap Btn_Prev",
          "wait 0.5", "expect WorkerName \"Bruno\""});
    EXPECT_TRUE(IsLookedAt(WorkerBase::Find(10003)));
    Play({"back", "until UIHeader within 1", "until UIFooter within 1", "wait 2.5"});
    EXPECT_EQ(CameraManager::Instance().m_worldCamera->m_mode, GameCamera3D::Mode::Local);
    EXPECT_FALSE(SoundManager::Instance().IsPlayingBGM());
}

TEST_F(WorkerScreensTest, OneLooksAtOneThingAtATime) {
    m_main->OnFocusIn(*m_main->GetInChildren<Statue>());
    Pass(5.5f);
    // The statue is still being looked at, so this touch has no effect, and Hilda needs a second
    // one after the statue's screen has closed.
    m_hilda->OnTouchEvent({});
    Play({"expect UIStatueController", "expect no UIFacilitiesWorkerFocusing", "back", "until UIHeader within 1",
          "wait 2.5"});
    m_hilda->OnTouchEvent({});
    Pass(2.5f);
    // The same the other way round: with Hilda in view, a touch of the object must not open its
    // ride.
    m_main->GetInChildren<TraceObject>()->OnTouchEvent({});
    Play({"wait 0.5", "expect no UIRide"});
    EXPECT_TRUE(IsLookedAt(m_hilda));
}

TEST_F(WorkerScreensTest, EachDayHasItsLine) {
    const auto lines = RowsOf<DSFacilities_Worker_Feed>(10002);
    ASSERT_EQ(lines.size(), 3u);
    // The line is chosen by the day of the month modulo three: 29 gives 2, 30 gives 0 and 31 gives
    // 1, so these three days reach all the lines.
    for (const int day : {29, 30, 31}) {
        ServerSyncTime::Instance().Set(DateTime::FromDate(2027, 1, day, 12));
        m_main->OnFocusIn(*m_hilda, UIFacilitiesWorkerFocusing::Mode::Info);
        const std::string line = Localization::GetText(lines[static_cast<size_t>(day % 3)].Desc_);
        Play({("expect DescText \"" + line + "\"").c_str()});
    }
}

TEST_F(WorkerScreensTest, ARestEndsTheLookAndLeavesNobodyBehind) {
    m_hilda->OnTouchEvent({});
    Pass(2.5f);
    const SceneObject* body = m_hilda->m_animation->Owner();
    // The second tap falls into a rest that is already going on and must not bring a second
    // WorkerFolk.
    Play({"tap Btn_Rest", "wait 2", "tap Btn_Rest", "wait 1", "expect WorkerFolk count 1"});
    EXPECT_FALSE(body->IsActive());
    // During the rest the handler hangs below the WorkerFolk. Once they are gone it has to be back
    // under the controller, which is asked further down.
    EXPECT_TRUE(m_hilda->m_handler->IsBelow(m_hilda->Owner()->Find("WorkerFolk")));
    m_hilda->OnShow();  // the end of a show about them
    EXPECT_FALSE(body->IsActive());
    // The story's button opens nothing during a rest, not even after the rest has ended.
    Play({"tap Btn_Tooltip", "wait 8", "expect no WorkerFolk", "expect no UIFacilitiesWorkerStoryPopup",
          "expect no UIFacilitiesWorkerFocusing", "expect UIHeader"});
    EXPECT_TRUE(body->IsActive());
    EXPECT_EQ(m_hilda->m_handler->Parent(), m_hilda->m_controller.Get());
    Pass(2);
    EXPECT_FALSE(SoundManager::Instance().IsPlayingBGM());
    m_hilda->OnTouchEvent({});
    EXPECT_TRUE(IsLookedAt(m_hilda));
}

TEST_F(WorkerScreensTest, OttoLeavesHisFishAndNotHimself) {
    WorkerBase* otto = WorkerBase::Find(10001);
    const SceneObject& model = *otto->m_animation->Owner();
    const auto isDrawn = [](SceneObject& thing) { return thing.Need<MeshRenderer>().IsActive(); };
    // There are two children called Body in his model: his own, and the one of the fish below
    // FX_FS. Each is taken by its own path, since only the first may vanish.
    SceneObject &himself = *model.FindChild("Body"), &fish = *model.FindChild("FX_FS")->FindChild("Body");
    EXPECT_TRUE(isDrawn(himself));
    otto->SetRelaxing();  // somebody like him sits there meanwhile
    EXPECT_FALSE(isDrawn(himself));
    EXPECT_TRUE(isDrawn(fish));
    // Going to the counter and coming back puts him in sight again, though it was the relaxing
    // that hid him.
    otto->OnHide(WorkerBase::Absence::Counter);
    otto->OnShow(WorkerBase::Absence::Counter);
    EXPECT_TRUE(isDrawn(himself));
}

TEST_F(WorkerScreensTest, ARestLastsAsLongAsThePlayerPhotographsIt) {
    m_hilda->OnTouchEvent({});
    Pass(2.5f);
    // In the test of the rest, the folk are gone eleven seconds after the first tap, so twelve
    // with the camera open show that it keeps them there. The first "back" closes the picture just
    // taken, the second closes the camera, and only then does the rest end.
    Play({"tap Btn_Rest", "wait 0.5", "tap Btn_Camera", "wait 12", "expect WorkerFolk", "tap Btn_TakeShot",
          "until UIScreenShot within 1", "wait 1", "expect WorkerFolk", "back", "until no UIScreenShot within 1",
          "wait 1", "expect WorkerFolk", "back", "until no WorkerFolk within 1", "until UIHeader within 1",
          "expect no UIFacilitiesWorkerFocusing"});
}

TEST_F(WorkerScreensTest, TheirStoryLeadsBackOrToAPicture) {
    // A camera quest has been due for a second, so when it is not shown below, the reason is the
    // mode of the screen and not the time.
    UserData::UserQuest->m_nextCameraQuest = Now().AddSeconds(-1);
    m_hilda->OnTouchEvent({});
    Pass(2.5f);
    // Info and Btn_TakeShot stand for the two modes of the look. "back" from the story leads to
    // the first, the story's own camera button to the second, and only there does the quest
    // appear. The button is tapped by its full path to name the one in the popup.
    Play({"expect no UICameraQuest",
          "tap Btn_Tooltip",
          "wait 0.5",
          "expect WorkerNameText \"Hilda\"",
          "expect no UIFacilitiesWorkerFocusing",
          "back",
          "wait 0.5",
          "expect Info",
          "expect no Btn_TakeShot",
          "tap Btn_Tooltip",
          "wait 0.5",
          "tap UIFacilitiesWorkerStoryPopup/Btn_Camera",
          "wait 0.5",
          "expect Btn_TakeShot",
          "expect no Info",
          "expect UICameraQuest",
          "tap Btn_Info",
          "wait 0.5",
          "expect Info",
          "expect no UICameraQuest"});
    EXPECT_TRUE(IsLookedAt(m_hilda));
}

// Their house is still being shown.
TEST_F(WorkerScreensTest, NobodyIsVisitedWhoIsOnlyArriving) {
    // With her house inactive, Hilda's story can be read but offers no camera, and Next goes from
    // Otto past her to Bruno.
    m_hilda->Owner()->SetActive(false);
    Screens().ShowUI<UIFacilitiesWorkerStoryPopup>({.m_workerID = 10002});
    Pass(0.5f);
    Play({"expect StoryText", "expect no UIFacilitiesWorkerStoryPopup/Btn_Camera", "back", "wait 0.5"});
    WorkerBase::Find(10001)->OnTouchEvent({});
    Pass(2.5f);
    Play({"tap Btn_Next", "wait 0.5", "expect WorkerName \"Bruno\""});
}

TEST_F(WorkerScreensTest, TheNewLevelStandsBesideTheOldOne) {
    // The level handed over is the new one, and the old one beside it is one less: 4 gives 3.
    Screens().ShowUI<UIFacilitiesGetWorker>({.m_workerID = 10002, .m_level = 4});
    Pass(0.5f);
    Play({"expect prev \"3\"", "expect Next \"4\"", "expect UIFacilitiesGetWorker/LevelText \"Lv.4\"",
          "expect NameText \"Hilda\"", "expect DescText ~ \"100 → 110%\"", "tap Btn_Ok",
          "until no UIFacilitiesGetWorker within 1"});
}
}  // namespace
