/*
 * Plans, delivers and hands out the presents of one place. OnCreate restores the stored plan or
 * draws a new one, and OnUpdate waits for its time, sending a diver shortly before so that he can
 * walk out and back. OnSpawn then lays down the model and raises a bubble, whose tap runs
 * GetRewards; that plans the next present at once and opens the popup, and OnReward clears the
 * doorstep. While a model or a diver is there, no other delivery starts. A guide can take the
 * player through the first present.
 */
#include "events/play_gift_model.h"

#include <algorithm>
#include <limits>

#include "actors/character_manager.h"
#include "actors/dummy_model.h"
#include "actors/passer_by.h"
#include "bubbles/floating_ui.h"
#include "bubbles/gain_values_ui.h"
#include "common/tables/event_rows.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/camera_manager.h"
#include "core/game_util_ground.h"
#include "core/island.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "data/signed_in.h"
#include "economy/quest_manager.h"
#include "engine/clip_player.h"
#include "engine/path.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "engine/tween.h"
#include "events/ui_play_gift_reward_get.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/ui_cost_director.h"
#include "net/server_sync_time.h"
#include "player/play_gift_container.h"
#include "player/user_guides.h"
#include "tutorial/guide.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(PlayGiftModel);

namespace {
constexpr const char* GuideName = "PlayGift";
constexpr const char* GuidePages = "Tutorial_Guide10";
constexpr int32_t GuideText = 10030;
constexpr float GoneSeconds = 5;

// And has yet to hear more of them.
bool HasFoundOne() { return Guide::IsToExplain(GuideField::PlayGift); }

// The lock is off while the view is set, and gets its wanted state afterwards even if the island
// has no such view.
void LookFrom(std::string_view point, bool locked) {
    CameraManager& camera = CameraManager::Instance();
    camera.SetLock(false);
    if (SceneObject* view = Island::Instance()->View(point)) camera.Init(view, GameCamera3D::Mode::Local);
    camera.SetLock(locked);
}

void Splash(const glm::vec3& place) { ResourceManager::SpawnEffect("Prefab/FX/FX_CH_DivingWater", place, 3, nullptr); }

// With both arms, over the head. What residents hold in one hand would get lost there.
SceneObject* LiftShell(const DummyModel& diver) {
    constexpr glm::vec3 Place{0, 0.16f, 0};
    constexpr float Size = 2.6f;
    const auto* prop = TableDataManager::GetData<DSCharacter_Prop>(GameSetting::Int("ShellfishPropID"));
    const CharacterPropSlot* head = diver.GetParts(CharacterPropSlot::Head);
    // Without the prop's row or a head slot there is no shell, and Fetch goes on without one.
    SceneObject* shell = prop && head ? CreateFrom(prop->Model, head->Owner()) : nullptr;
    if (!shell) return nullptr;
    shell->SetLocalPosition(Place);
    shell->SetLocalScale(glm::vec3(Size));
    return shell;
}

// The parameters are values, so the routine owns them while it is suspended. Linear easing keeps
// the walk at an even pace.
Routine Move(Ref<DummyModel> diver, std::vector<glm::vec3> points, float seconds) {
    co_await Tweens::Value(0, 1, seconds,
                           [way = Path(points), diver](float share) { diver->Owner()->SetPosition(way.At(share)); },
                           {.ease = Ease::Linear, .of = diver.Get()});
}
}  // namespace

void PlayGiftModel::OnCreate() {
    if (!UserData::IsInit()) return;
    for (const DSPlaygift& gift : TableDataManager::TableOf<DSPlaygift>())
        m_weightTable.emplace_back(&gift, gift.ActiveWitght);
    const PlayGiftData* planned = UserData::UserPlayGift->Get(m_index);
    // A stored present whose row is no longer in the table gives null, and a new one is planned.
    m_origin = planned ? RowOf<DSPlaygift>(planned->m_playGiftID) : nullptr;
    if (m_origin)
        m_nextSpawnTime = planned->m_nextSpawnTime;
    else
        PlanNext();
    // What lies there and what comes next differ between PlanNext in GetRewards and the end of the
    // popup, hence two fields.
    m_playGiftID = m_origin ? m_origin->Key() : 0;
}

// Queues behind the latest plan of all the places. If that is 12:30 and the drawn row has a
// SpawnTime of 600 seconds, the present comes at 12:40; if it is 13:00 by now, 12:40 has passed
// and it comes at 13:10. When nothing can be drawn, the old plan stays.
void PlayGiftModel::PlanNext() {
    if (!LotteryLogic::Choice(m_weightTable, m_origin)) return;
    DateTime latest = DateTime::Min();
    for (const PlayGiftData& gift : UserData::UserPlayGift->GetAll()) latest = std::max(latest, gift.m_nextSpawnTime);
    const DateTime next = latest.AddSeconds(m_origin->SpawnTime);
    m_nextSpawnTime = next < Now() ? Now().AddSeconds(m_origin->SpawnTime) : next;
    Remember();
}

// OnCreate finds the plan again by m_index, so each place needs its own.
void PlayGiftModel::Remember() {
    UserData::UserPlayGift->Add(PlayGiftData::Create(m_index, m_origin->Key(), m_nextSpawnTime));
}

void PlayGiftModel::BringForward() {
    PlayGiftModel* next = nullptr;
    // Places without a present are skipped, since Remember dereferences m_origin.
    for (PlayGiftModel* each : Island::Instance()->Owner()->GetAllInChildren<PlayGiftModel>())
        if (each->m_origin && (!next || each->m_nextSpawnTime < next->m_nextSpawnTime)) next = each;
    // If the earliest present is already due, no other is moved up in its stead.
    if (!next || next->m_nextSpawnTime <= Now()) return;
    next->m_nextSpawnTime = Now();
    next->Remember();
}

void PlayGiftModel::OnUpdate(float /*dt*/) {
    if (!m_origin || !UserData::HasCompletedGuide(GuideField::CreateChild)) return;
    if (m_model || m_diver) {
        // Catches up on a bubble that OnSpawn couldn't raise, for instance because the canvas was
        // switched off.
        if (m_model && !m_floatingUI && Ref(Island::Instance()->WorldSpaceCanvas())->IsActive()) {
            RaiseBubble();
            StartPlayGiftGuide();
        }
        return;
    }
    const double remaining = m_nextSpawnTime.SecondsSince(Now());
    // With m_duration at 10 the diver sets off when less than 20 seconds are left: 10 out and 10
    // back. If only 5 are left when this is first checked, he still takes 20, and the present
    // comes late. If no diver can be made, it simply appears when the time is up.
    if (remaining >= 2 * m_duration) return;
    if (remaining <= 0)
        OnSpawn();
    else
        SetDiver();
}

void PlayGiftModel::SetDiver() {
    const auto* body = TableDataManager::GetData<DSCharacter>(GameSetting::Int("FrogmanBaseCharacterID"));
    m_diver = body ? CharacterManager::Instance().GetTempCharacter(*body) : nullptr;
    if (!m_diver) return;
    if (const auto* mask = TableDataManager::GetData<DSCharacter_Prop>(GameSetting::Int("FrogmanHeadPropID")))
        m_diver->SetParts(*mask);
    m_diver->Owner()->SetName("ShellDiver");
    m_diver->Owner()->SetPosition(Owner()->Position());
    m_diver->Owner()->SetRotation(Owner()->Rotation());
    StartRoutine(Fetch());
}

std::vector<glm::vec3> PlayGiftModel::FindPath() const {
    constexpr int Mask = 1 << Layers::Ground | 1 << Layers::Standing;
    const glm::vec3 step = Owner()->Forward() * m_cellSize;
    std::vector<glm::vec3> path{Owner()->Position()};
    // With a length of 5 and cells of 0.5 this makes 9 tries, so at most 10 points with the start.
    // A try that finds no ground adds nothing, and the next repeats it from the same point.
    // m_cellSize must be above zero, or the loop never ends.
    for (float left = m_length; left > m_cellSize; left -= m_cellSize) {
        glm::vec3 ground, normal;
        if (GameUtil::RaycastPointAndNormal(path.back() + step, ground, normal, false, Mask)) path.push_back(ground);
    }
    return path;
}

// Out to the pool, whose floor falls off so that he goes under, back with a shell, and home into the water.
Routine PlayGiftModel::Fetch() {
    using enum CharacterAnimationState;
    const glm::vec3 ahead = Owner()->Forward();
    const std::vector<glm::vec3> there = FindPath(), back(there.rbegin(), there.rend());
    glm::vec3 pool = there.back();
    // Seeks the height for the splash: the first point on the way back that is more than 1 above
    // the pool's floor. With a floor at -2 and points at -2, -1.5 and -0.8, that is -0.8. If none
    // is that high, the splash stays at the floor.
    const auto shore = std::ranges::find_if(back, [&](const glm::vec3& point) { return point.y > pool.y + 1; });
    if (shore != back.end()) pool.y = shore->y;

    m_diver->PlayAnimation(Walk, true);
    co_await Move(m_diver, there, m_duration);
    const Ref<SceneObject> shell = LiftShell(*m_diver);
    m_diver->PlayAnimation(Hold, true);
    PasserBy::TurnTowards(*m_diver->Owner(), -ahead);
    Splash(pool);
    co_await Move(m_diver, back, m_duration);
    if (shell) shell->Destroy();
    // The present appears as he is back at the door. m_diver stays set until he has gone, which
    // keeps OnUpdate from starting another delivery.
    OnSpawn();
    m_diver->PlayAnimation(Walk, true);
    PasserBy::TurnTowards(*m_diver->Owner(), ahead);
    co_await Move(m_diver, there, m_duration);
    Splash(pool);
    m_diver->Owner()->Destroy();
    m_diver = nullptr;
}

void PlayGiftModel::OnSpawn() {
    m_model = CreateFrom(m_origin->Model, m_doorstep.Get());
    // Holds the clip at its first frame.
    if (auto* lid = m_model ? m_model->GetInChildren<ClipPlayer>() : nullptr) {
        lid->Stop();
        lid->Sample(0);
    }
    if (!Ref(Island::Instance()->WorldSpaceCanvas())->IsActive()) return;
    RaiseBubble();
    if (m_index == 0) StartPlayGiftGuide();
}

void PlayGiftModel::RaiseBubble() {
    m_floatingUI = FloatingUI::Get(FloatingUI::PlayGift, Island::Instance()->WorldSpaceCanvas());
    if (!m_floatingUI) return;
    m_floatingUI->Active(m_uiTarget.Get());
    // Taken from m_origin, which is still the present lying here, as PlanNext runs only after the
    // tap.
    m_floatingUI->SetIcon(m_origin->Icon);
    m_floatingUI->SetCallBack([this] { GetRewards(); });
}

void PlayGiftModel::GetRewards() {
    if (UIManager::Instance().IsShowUI<UIPlayGiftRewardGet>()) return;  // a second tap
    // The next present is planned and stored before the popup opens. m_playGiftID still names the
    // one being opened, and the model on the doorstep holds back the next delivery until OnReward.
    PlanNext();
    // Paused without a practical limit; OnReward resumes it.
    GameNotificationManager::Instance().Pause(NotificationType::Basic, std::numeric_limits<float>::max());
    UIManager::Instance().ShowUI<UIPlayGiftRewardGet>({
        .m_playGiftID = m_playGiftID,
        .m_callback = WhileThere(this, &PlayGiftModel::OnReward),
    });
}

void PlayGiftModel::OnReward(const Items& given) {
    m_playGiftID = m_origin->Key();
    QuestManager::Instance().Event(QuestData::QuestType::PlayGift);
    if (m_model) m_model->DestroyNow();
    ResourceManager::SpawnEffect("Prefab/FX/FX_EN_ClamAfter", m_doorstep->Position(), GoneSeconds, Owner());
    GameNotificationManager::Instance().Resume(NotificationType::Basic);
    // Before the bubble is dropped, because the items fly from its position.
    GainRewardUI(given);
    if (m_floatingUI) m_floatingUI->Owner()->SetActive(false);
    m_floatingUI = nullptr;
    Guide::Explain(GuideName, GuideField::PlayGift, GuidePages);
}

void PlayGiftModel::GainRewardUI(const Items& given) const {
    SceneObject* canvas = Island::Instance()->WorldSpaceCanvas();
    GainValuesUI* gains = canvas->IsActive() ? GainValuesUI::Get(canvas) : nullptr;
    if (!gains) return;
    gains->Active(m_uiTarget.Get());
    gains->Init(given);
    if (m_floatingUI) MassiveCollectingItemUI::FlyItems(given, m_floatingUI->Owner()->Position());
}

void PlayGiftModel::StartPlayGiftGuide() {
    if (UserData::HasCompletedGuide(GuideField::PlayGift) || Guide::IsUnderWay(GuideName)) return;
    // Shared by the steps: whether the guide leads the player to the bubble by hand. The first
    // step decides it; if false, the next does nothing and the guide goes on to its pages.
    const auto leads = std::make_shared<bool>(false);
    Guide guide(GuideName);
    guide.TakeTurnOnIsland([this] { return m_floatingUI || HasFoundOne(); });
    guide.Step(
        [this, leads] {
            *leads = !HasFoundOne();
            if (!*leads) return;
            LookFrom("PlayGiftGuideCameraPosition", true);
            // That the bubble exists rests on the condition for the turn: while HasFoundOne is
            // false, only a bubble lets the guide begin.
            Guide::PointAt(*m_floatingUI->Owner());
            Guide::Say(GuideText, Guide::Place::Toast_Bottom);
        },
        &Guide::IsRead);
    guide.Step(
        [this, leads] {
            if (!*leads) return;
            Guide::Hush();
            // Opens the present in the player's place, just as a tap on the bubble would.
            GetRewards();
        },
        [] { return !UIManager::Instance().HasPopup(); });
    guide.Step([] { CameraManager::Instance().SetLock(false); },
               [leads] {
                   const UIManager& screens = UIManager::Instance();
                   if (screens.IsInAnotherMode()) *leads = false;  // the player has gone elsewhere, and stays there
                   return screens.IsViewFree() && !UICostDirector::Pause;  // all has landed
               });
    guide.Finally([] { CameraManager::Instance().SetLock(false); });
    guide.Start([leads] {
        // Brings the camera back only if the guide moved it and the player hasn't gone elsewhere
        // since.
        if (*leads) LookFrom("InitCameraPosition", false);
        Guide::Complete(GuideField::PlayGift);
        Guide::EndWithPages(GuidePages);
    });
}
