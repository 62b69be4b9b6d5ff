/*
 * Runs the tutorial as nine coroutines, which InitScheduler registers in their order, each with a
 * flag in m_tutorialCompleted that tells the scheduler it is done. A step sets its flag through
 * Complete, as a rule in its last line. Inside a step the small routines for bubbles, gestures,
 * camera clips and overlays are awaited one by one, so the order of the lines is the order on the
 * screen. The camera hangs on m_viewPoint, and FixCamera puts it back there after something else
 * has used it. When the scheduler has finished, the server is told.
 */
#include "scenes/tutorial_controller.h"

#include "actors/character_anim.h"
#include "actors/dummy_model.h"
#include "bubbles/speech_bubble_ui.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/item_rows.h"
#include "core/camera_manager.h"
#include "core/clip_behaviours.h"
#include "core/resource_manager.h"
#include "core/scene_controller.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "economy/facilities_logic.h"
#include "economy/facility_requests.h"
#include "engine/clip_player.h"
#include "engine/random.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "facilities/fishing_hole.h"
#include "facilities/ui_create_complete_facilities.h"
#include "facilities/ui_facilities_upgrade_popup.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/ui_footer.h"
#include "hud/ui_footer_facilities_upgrade.h"
#include "hud/ui_tutorial_header.h"
#include "player/capability_rebuild.h"
#include "player/facilities_container.h"
#include "scenes/ui_opening.h"
#include "scenes/ui_tutorial.h"
#include "scenes/ui_tutorial_blow_hole.h"
#include "scenes/ui_tutorial_friends.h"
#include "scenes/ui_tutorial_npc_preview_popup.h"
#include "scenes/ui_tutorial_parts.h"
#include "tutorial/guide.h"
#include "tutorial/tutorial_requests.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/loading_indicator.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"
#include "ui/ui_touchable_screen.h"
#include "workers/ui_facilities_get_worker.h"
#include "workers/ui_facilities_worker_story_popup.h"
#include "workers/worker_create.h"
#include "workers/worker_level_up.h"

REGISTER_COMPONENT(TutorialController);

namespace {
using Moment = UITutorial::TutorialType;
constexpr float FadeSeconds = 0.25f;

// What is said, in that order.
enum : int32_t {
    // An entry without a number is the one before it plus one: ResidentText is 10001, ColdHeadText
    // 10004, TicklesText 10008. A new entry in the middle shifts those behind it, up to the next
    // one with a number.
    HelloText = 10000,
    ResidentText,
    LikesYouText,
    GiantWhaleText,
    ColdHeadText,
    ItFitsText = 10007,
    TicklesText,
    SplashesFriendsText = 10013,
    HowBigText,
    HungryText,
    KeepGoingText = 10017,
    RaiseText,
    LevelTenText,
    PraisedText,
    OpenListText,
    SomebodyElseText,
    FollowingUsText,
    AllYoursText = 10025,
};

UIManager& Screens() { return UIManager::Instance(); }
void PlaySound(std::string_view path, float pitch = 1) { SoundManager::Instance().PlaySFX(path, 0, 0, pitch); }

// Only asks whether the screen is shown now, so it has nothing to wait for if the screen isn't up
// yet. Show the screen first, then await this.
template<class T> Until Closing() {
    return Until([] { return !Screens().IsShowUI<T>(); });
}
Until OverlayIsOver() { return Closing<UITutorial>(); }

// What a guide would say with the highlight on: here a step waits for the answer itself.
Routine Tell(int32_t text, Guide::Place place) {
    Guide::Say(text, place);
    co_await Until(&Guide::IsRead);
}
Routine TurnPages(std::string group) {
    UITutorialGuidePopup::Open(std::move(group));
    co_await Closing<UITutorialGuidePopup>();
}
}  // namespace

void TutorialController::OnCreate() {
    // Loads the tables only where nothing has begun to do so. Row() reads them, and so do the
    // steps built on it.
    if (TableDataManager::Instance().Status() == TableDataManager::eStatus::UnLoaded)
        TableDataManager::Instance().Load();
    AppController::OnCreate();
    m_animation = Get<ClipPlayer>();
    m_fishingHoleID = GameSetting::Int("TutorialFishingHoleID");
    m_fishingHole = GetInChildren<FishingHole>();
    // The common states get clips of the blowhole's own here. HearWhale relies on two of them:
    // Event3 while the whale speaks, Idle before and after.
    m_blowHoleAnim->m_stateNames = {{State::Idle, {{"BK_BH_00_Idle", 10000}}},
                                    {State::Event1, {{"BK_BH_00_Touch", 10000}}},
                                    {State::Event2, {{"BK_BH_00_out", 10000}}},
                                    {State::Event3, {{"BK_BH_00_kikiki", 10000}}}};
    m_blowHoleAnim->Play(State::Idle, false, true);
}

void TutorialController::InitScheduler() {
    AppController::InitScheduler();
    m_mood = ResourceManager::SpawnEffect("VolumeProfile/Main/Default_aos", 0, Owner());
    // FixCamera dereferences it, so it has to be found first. Later steps look at it, or hand it
    // on.
    m_viewPoint = Owner()->Find("ViewPoint");
    FixCamera();
    constexpr Routine (TutorialController::* Steps[])(){
        &TutorialController::Tutorial_Step1, &TutorialController::Tutorial_Step2, &TutorialController::Tutorial_Step3,
        &TutorialController::Tutorial_Step4, &TutorialController::Tutorial_Step5, &TutorialController::Tutorial_Step6,
        &TutorialController::Tutorial_Step7, &TutorialController::Tutorial_Step8, &TutorialController::Tutorial_Step9};
    // Both i and step are captured by value, since the lambdas are called after the loop is over.
    // i counts from 0, but names and Complete count from 1: Tutorial_Step3 has i = 2, is called
    // "tutorial 3", and its Complete(3) sets m_tutorialCompleted[2].
    for (size_t i = 0; i < std::size(Steps); ++i)
        RegisterScheduler(std::make_shared<AppSchedulerUnitCoroutine>(
            this, [this, step = Steps[i]] { return (this->*step)(); }, [this, i] { return m_tutorialCompleted[i]; },
            0.0f, "tutorial " + std::to_string(i + 1)));
}

// The whale answers in all steps, and whoever fishes goes on fishing.
void TutorialController::OnFrame() {
    m_blowHoleAnim->Process(Time::Delta());
    m_fishingHole->OnUpdate(Time::Delta());
}

// Needed again after the stages of the worker in steps 7 and 8, and after the friends in step 9.
void TutorialController::FixCamera() { CameraManager::Instance().m_worldCamera->OnFixedCamera(&*m_viewPoint); }

// The beats.

Ref<SceneObject> TutorialController::OpenBubble(int32_t text) {
    // The bubble hangs above the guide, while a screen of its own catches the tap and hides it.
    // The bubble may be gone by the time of the tap, so the callback tests its Ref. Callers watch
    // the object returned here: gone or inactive means that the text has been read.
    const Ref bubble = SpeechBubbleUI::Get(WorldSpaceCanvas());
    bubble->Active(&*m_model->m_uiTarget);
    bubble->Init(Text(text));
    const UIBase* screen = Screens().ShowUI<UITouchableScreen>({.m_callback = [bubble] {
        PlaySound("Sound/FX/Button/SD_Ui_etc_01");
        if (bubble) bubble->OnHide();
    }});
    bubble->AskForTap(screen->Owner()->Find("Btn_Touch"));
    PlaySound("Sound/FX/Tutorial/SD_Npc_Happy", Random::Between(0.9f, 1.2f));
    return bubble->Owner();
}

// Waits for the reader only: a tap goes on to the next beat even in the middle of the gesture.
// Where the gesture has to end as well, steps 3 and 4 combine OpenBubble with PlayGesture instead.
Routine TutorialController::Speak(int32_t text, State gesture) {
    const Ref bubble = OpenBubble(text);
    m_model->PlayAnimation(gesture, true);
    co_await Until([bubble] { return !bubble || !bubble->IsActiveSelf(); });
}

Routine TutorialController::PlayGesture(State gesture) {
    m_model->PlayAnimation(gesture, true);
    // The new state may not be playing yet in the frame that asked for it. Without this frame the
    // test below could take the gesture for finished before it began.
    co_await NextFrame{};
    co_await Until([this, gesture] { return !m_model->m_animation->IsPlaying(0, gesture); });
}

// Takes the name by value, so that the coroutine has its own copy however late it runs. The clip
// must be one that m_animation has, as its state is used without a test.
Routine TutorialController::PlayClip(std::string clip) {
    m_animation->Play(clip);
    const ClipState* const view = m_animation->Find(clip);
    co_await Until([view] { return view->IsOver(); });
    m_animation->Stop();  // others move the camera, too
}

// Turns from wherever the guide faces at the moment of the call, about the vertical axis: 180 is
// about face, and -45 followed by 45 cancels out. It returns at once, so a step that needs the
// turn finished has to wait by itself.
void TutorialController::TurnGuide(float degrees, float seconds) {
    SceneObject* const guide = m_model->Owner();
    const glm::quat turn = glm::angleAxis(glm::radians(degrees), glm::vec3(0, 1, 0));
    Tweens::Turn(guide, guide->LocalRotation() * turn, seconds, {.ease = Ease::InOutSine});
}

// The steps.

Routine TutorialController::Tutorial_Step1() {
    m_model->SetLookAt(nullptr);
    m_model->PlayAnimation(State::Idle, true);
    // Started beside the step and not awaited, so that the camera's arrival begins at the same
    // time.
    if (SceneController::AppFirst) StartRoutine(LoadingIndicator::Instance().ShowTitleSceneLoadIndicator(false));
    co_await PlayClip("Tutorial_CameraMoving_01");
    constexpr float TurnSeconds = 2;
    m_model->PlayAnimation(State::Turn, true);
    TurnGuide(180, TurnSeconds);
    // The same constant as for the turn: the step is complete only when the guide has come round.
    co_await Seconds{TurnSeconds};
    Complete(1);
}

Routine TutorialController::Tutorial_Step2() {
    m_model->SetLookAt(m_viewPoint.Get());
    m_model->PlayAnimation(State::Idle, true);
    co_await PlayClip("Tutorial_CameraMoving_02");
    Complete(2);
}

Routine TutorialController::ShowGuide(int32_t text) {
    UITutorial::Open(Moment::CharacterHighlight)
        .GetTutorial<UITutorialCharacterHighlight>()
        ->SetUITarget(&*m_model->m_pivot);
    co_await Tell(text, Guide::Place::Toast_Bottom);
    // Tell returns when the text is read, and the highlight goes then. The overlay is waited for
    // separately, so that the next gesture doesn't begin beneath it.
    Screens().Hide<UIHighlight>();
    co_await OverlayIsOver();
}

Routine TutorialController::Tutorial_Step3() {
    m_model->SetLookAt(nullptr);
    // Bubble and gesture begin together, and the step goes on when both are over, whichever takes
    // longer. If the player taps first, the wait behind the gesture ends at once.
    const Ref bubble = OpenBubble(HelloText);
    co_await PlayGesture(State::WigWag);
    co_await Until([bubble] { return !bubble || !bubble->IsActiveSelf(); });
    co_await ShowGuide(ResidentText);
    PlaySound("Sound/FX/Tutorial/SD_Npc_Happy");
    co_await PlayGesture(State::Hug);
    co_await ShowGuide(LikesYouText);
    co_await PlayGesture(State::Event5);
    co_await Speak(GiantWhaleText, State::Smile);
    co_await Speak(ColdHeadText, State::Smile);
    Complete(3);
}

Routine TutorialController::Tutorial_Step4() {
    auto* const wardrobe = UITutorial::Open(Moment::Parts).GetTutorial<UITutorialParts>();
    wardrobe->m_cameraBody = m_viewPoint;
    wardrobe->m_model = m_model;
    co_await OverlayIsOver();
    // The overlay has closed by now, yet its component is still used: closing has to leave it in
    // existence.
    wardrobe->MoveCamera(1);
    const Ref bubble = OpenBubble(ItFitsText);
    co_await PlayGesture(State::Jump2);
    co_await Until([bubble] { return !bubble || !bubble->IsActiveSelf(); });
    co_await TurnPages("Tutorial_Guide1");
    Complete(4);
}

Routine TutorialController::Tutorial_Step5() {
    co_await Speak(TicklesText, State::Smile);
    co_await PlayClip("Tutorial_CameraMoving_03");
    auto* const blowhole = UITutorial::Open(Moment::BlowHole).GetTutorial<UITutorialBlowHole>();
    blowhole->SetBlowHoleAnim(*m_blowHoleAnim);
    blowhole->SetUITarget(m_blowHoleAnim->Owner()->Find("UITarget"));
    co_await OverlayIsOver();
    co_await PlayClip("Tutorial_CameraMoving_04");
    co_await TurnPages("Tutorial_Guide2");
    co_await Speak(SplashesFriendsText, State::Smile);
    co_await Speak(HowBigText, State::Smile);

    Screens().FadeOn(FadeSeconds, [] { Screens().ShowUI<UIOpening>(); });
    // The film's screen is opened by the fade's callback, not by the line above. Awaiting only its
    // closing would find no film yet and end the step too early, so its appearance is awaited
    // first.
    co_await Until([] { return Screens().IsShowUI<UIOpening>(); });
    co_await Seconds{1};
    Screens().FadeOff(FadeSeconds);
    // At its end the film covers and uncovers the picture itself, so there is no second fade here.
    co_await Closing<UIOpening>();
    Complete(5);
}

Routine TutorialController::Tutorial_Step6() {
    // The locked look of the place, which Build exchanges for the unlocked one in the next step.
    m_fishingHole->Owner()->Need("Lock").SetActive(true);
    co_await Speak(HungryText, State::Smile);
    UITutorial::Open(Moment::CreateFacilities)
        .GetTutorial<UITutorialCreateFacilities>()
        ->SetUITarget(m_fishingHole->Owner()->Need("FloatingFishingHoleUI").Find("UITarget"));
    co_await OverlayIsOver();
    Complete(6);
}

// The fishing hole. The player has it only once its worker has come; until then the stage shows its parts by itself.

const DSFacilities& TutorialController::Row() const {
    return *TableDataManager::GetData<DSFacilities>(m_fishingHoleID);
}

// Exchanges Lock for Unlock, switches on one part beneath Object and begins its clip. It switches
// no earlier part off: the call from RaiseToTen finds the exchange done and adds its part to the
// one from step 7.
void TutorialController::Build(std::string_view part, std::string_view clip) {
    SceneObject* const house = m_fishingHole->Owner();
    house->Need("Lock").SetActive(false);
    house->Need("Unlock").SetActive(true);
    house->Need("Object").Need(part).SetActive(true);
    m_fishingHole->BeginClip(clip);
}

Routine TutorialController::Tutorial_Step7() {
    constexpr float UntilInView = 0.7f;
    PlaySound("Sound/Facilities/SD_Ui_CreatA_01");
    // Runs beside the camera clip started below, so the building begins 0.7 seconds into the
    // flight. The part is named by the first setting row of the facility's type, so there has to
    // be at least one.
    CallLater("Build", UntilInView,
              [this] { Build(RowsOf<DSFacilities_Setting>(Row().Type).front().BaseBlockObject, "create"); });
    co_await PlayClip("Tutorial_Create_FishingHole");
    Screens().ShowUI<UICreateCompleteFacilities>({.m_facilitiesId = m_fishingHoleID});
    co_await Closing<UICreateCompleteFacilities>();

    co_await NextFrame{};
    co_await m_fishingHole->BuildStage("Model/Other/WorkerCreate")->Need<WorkerCreate>().Intro(Row().InitWorkerID);
    // The worker at the hole appears only after the intro on the stage is over.
    m_fishingHole->m_workerTf->SetActive(true);
    m_fishingHole->Play();
    Screens().ShowUI<UIFacilitiesWorkerStoryPopup>({.m_workerID = Row().InitWorkerID});
    co_await Closing<UIFacilitiesWorkerStoryPopup>();
    FixCamera();
    co_await PlayClip("Tutorial_CameraMoving_05");

    CollectGifts();
    // RaiseToTen looks the facility up in the player's data and uses it straight away, so it has
    // to have arrived there before step 8.
    WebRequestAPI::CreateFacilitiesTutorial(m_fishingHoleID);  // refused to whoever has it from last time
    co_await Seconds{1.5f};
    co_await HearWhale();
    co_await TurnPages("Tutorial_Guide3");
    Complete(7);
}

void TutorialController::CollectGifts() {
    Screens().ShowUI<UITutorialHeader>();
    // The callback takes the header away again, so step 7 can go on without minding it.
    MassiveCollectingItemUI::FlyPackage(Row().InitRewardPackageID, glm::vec3(0),
                                        [] { Screens().Hide<UITutorialHeader>(); });
}

// The clip leads the camera away from its place, so position and rotation are noted before it
// starts and restored by two tweens afterwards. Both take one second and run together, so awaiting
// the move covers the turn as well.
Routine TutorialController::HearWhale() {
    SceneObject* const view = &*m_viewPoint;
    const glm::vec3 place = view->LocalPosition();
    const glm::quat rotation = view->LocalRotation();
    m_animation->Play("Tutorial_WhaleMessage");
    m_blowHoleAnim->Play(State::Event3, true);
    co_await Tell(KeepGoingText, Guide::Place::Whale);
    // Has to come before the tweens: a clip still playing would go on setting the view point
    // against them.
    m_animation->Stop();
    m_blowHoleAnim->Play(State::Idle, true, true);
    Tweens::Turn(view, rotation, 1);
    co_await Tweens::Move(view, place, 1);
}

Routine TutorialController::Tutorial_Step8() {
    co_await RaiseToTen();
    // RaiseToTen ends on the view of its own clip and RaiseWorker on that of FixCamera. The same
    // clip follows both, and leads to the place for what is said next.
    co_await PlayClip("Tutorial_CameraMoving_05");
    co_await Speak(PraisedText, State::Clap);
    co_await RaiseWorker();
    co_await PlayClip("Tutorial_CameraMoving_05");
    co_await TurnPages("Tutorial_Guide4");
    Complete(8);
}

Routine TutorialController::RaiseToTen() {
    constexpr int32_t Goal = 10;
    const Ref hole = UserData::UserFacilities->Get(m_fishingHoleID);
    auto* const footer = Screens().ShowUI<UIFooter>();
    Guide::PointAt(*footer->m_facilitiesUpgrade->GetButton("LevelUp")->Owner(), Guide::Hand::Holds);
    // Each round tells the level and waits until it is a different one, not just one higher: if it
    // goes from 4 to 6 between two looks, the next text says 6 of 10 and the sparks fly once.
    // Whoever returns with level 7 starts at 7 of 10, and with level 10 the loop is skipped. Only
    // the first text is given Until::Hushed, the later ones CountsOn.
    for (auto until = Guide::Until::Hushed; hole->Level < Goal; until = Guide::Until::CountsOn) {
        const int32_t level = hole->Level;
        Guide::Say(GameUtil::Format(Text(RaiseText), level, Goal), Guide::Place::Toast_Top, until);
        co_await Until([hole, level] { return hole->Level != level; });
        UserData::BuildCapability();
        SceneObject& sparks = m_fishingHole->Owner()->Need("LevelUpEffectPoint");
        ResourceManager::SpawnEffect("Prefab/FX/FX_BG_level up", sparks.Position(), 5, &sparks);
    }
    co_await Tell(LevelTenText, Guide::Place::Toast_Top);
    Guide::Hush();
    Screens().Hide<UIFooter>();

    // Whoever has come back may have this grade already. The clip and the new part are shown all
    // the same.
    if (hole->IsGradeDue()) FacilitiesLogic::OnUpgradeFacilities(m_fishingHoleID);
    constexpr float UntilInView = 0.7f;
    // One name serves for both, the part to switch on and the clip to begin. It is copied into the
    // lambda now, as the call comes later.
    CallLater("Build", UntilInView, [this, part = hole->m_setting->UnloadkedObjectGroup] { Build(part, part); });
    co_await PlayClip("Tutorial_GradeUp_FishingHole");
    co_await Seconds{2};
}

Routine TutorialController::RaiseWorker() {
    auto* const footer = Screens().ShowUI<UIFooter>();
    Guide::Say(OpenListText, Guide::Place::Toast_Top, Guide::Until::Hushed);
    // The way is passed as a function and not as a fixed button, so it can be asked for again
    // while the player is still on it.
    co_await Until(Guide::PointingUntil([footer] { return footer->WayToUpgrades(); },
                                        [] { return Screens().IsShowUI<UIFacilitiesUpgradePopup>(); }));
    Screens().Hide<class UITutorialDialogue>();
    co_await EndOfFrame{};  // its rows are there
    auto* const list = Screens().GetUI<UIFacilitiesUpgradePopup>();
    const UIComponent* row = list->SetTutorial(true);
    // Who has come back may be short of hearts: then the way on is the way out.
    const auto raise = row->GetButton("Btn_WorkerLevelUp");
    Guide::PointAt(*(raise->IsInteractable() ? raise : list->GetButton("Btn_Close"))->Owner());
    // Raised or not, the story goes on when the list closes. The worker's level isn't looked at,
    // and what follows shows level 2 either way.
    co_await Closing<UIFacilitiesUpgradePopup>();
    Guide::Hush();
    Screens().Hide<UIFooter>();

    SceneObject* const worker = m_fishingHole->m_workerTf.Get();
    const int32_t id = Row().InitWorkerID;
    // Makes room for the scene on the stage. The worker returns only after the stage is destroyed,
    // so the two aren't seen together.
    worker->SetActive(false);
    const Ref stage = m_fishingHole->BuildStage("Model/Other/WorkerLevelUp");
    co_await NextFrame{};
    co_await stage->Need<WorkerLevelUp>().LevelUp(id);
    Screens().SetScreenUnlock();
    Screens().ShowUI<UIFacilitiesGetWorker>({.m_workerID = id, .m_level = 2});
    co_await Closing<UIFacilitiesGetWorker>();
    stage->DestroyNow();
    worker->SetActive(true);
    FixCamera();
}

Routine TutorialController::Tutorial_Step9() {
    SceneObject* const chick = &Owner()->Need("TutorialLinkNpc");
    // Both change in the same frame, so one takes the place of the other without a gap.
    Owner()->Need("Peeping").SetActive(false);
    chick->SetActive(true);
    m_model->SetLookAt(chick);
    m_model->PlayAnimation(State::Turn, true);
    // Undone by the 45 degrees after the clip. The clip has to last at least this one second,
    // because the second turn starts from the rotation it finds.
    TurnGuide(-45, 1);
    co_await PlayClip("Tutorial_CameraMoving_06");
    m_model->PlayAnimation(State::Idle, true);
    m_model->SetLookAt(m_viewPoint.Get());
    TurnGuide(45, 1);
    co_await Speak(SomebodyElseText, State::Clap);
    co_await Speak(FollowingUsText, State::Smile);

    auto* const friends = UITutorial::Open(Moment::Friends).GetTutorial<UITutorialFriends>();
    friends->m_model = m_model;
    friends->SetUITarget(&*m_model->m_pivot);
    co_await OverlayIsOver();
    Screens().Hide<class UITutorialDialogue>();
    PlaySound("Sound/FX/SD_Npc_Happy02");
    chick->Need<AnimationEvent>().PlayAnimation("Chick_Eat");
    co_await Seconds{1.6f};
    chick->Need<AnimationEvent>().PlayAnimation("Chick_Idle01");
    co_await Seconds{1};
    Screens().ShowUI<UITutorialNpcPreviewPopup>();
    co_await Seconds{0.5f};
    FixCamera();  // back from their face, while nobody looks
    CameraManager::Instance().SetDepthOfField(false);
    co_await Closing<UITutorialNpcPreviewPopup>();
    co_await Speak(AllYoursText, State::Smile);
    co_await TurnPages("Tutorial_Guide5");
    // The routine ends before the fade does, but the step counts as done only in this callback. So
    // the scheduler can't finish, and OnSchedulerFinished can't move the camera, until the picture
    // is covered.
    Screens().FadeOn(FadeSeconds, [this] {
        CameraManager::Instance().m_worldCamera->OnFocusing(nullptr, 0, 0, nullptr, false, true);
        Complete(9);
    });
}

// The island takes over from here. Whatever the reply takes, the picture stays covered.
void TutorialController::OnSchedulerFinished() {
    SceneController::AppFirst = true;
    CameraManager::Instance().Init(&Owner()->Need("InitCameraPosition"), GameCamera3D::Mode::Local);
    // Locked before the request goes out. Neither this lock nor the cover from step 9 is taken
    // away here.
    Screens().SetScreenLock();
    WebRequestAPI::CompeteTutorial();
}
