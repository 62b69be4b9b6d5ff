/*
 * Draws the heart gauge and the fountain bubble over the blowhole and turns taps on them into
 * rewards. The gauge keeps no points itself: it shows how many of the facility's item lie in the
 * inventory. OnUpdate decides what is seen, and hides the heart while a fountain is ready or
 * during the pause after a burst or fountain, in which OnGainEvent pays nothing. A paid gain also
 * sends a heart flying to the gauge, with the camera locked until the gauge has pulsed.
 */
#include "whale/blowhole_ui.h"

#include "bubbles/gain_value_ui.h"
#include "common/tables/facility_rows.h"
#include "common/tables/game_define.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/user_prefs.h"
#include "economy/facilities_logic.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "engine/sequence.h"
#include "hud/collecting_item_ui.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "photographs/ui_camera.h"
#include "player/blow_hole_interaction_reward_contoller.h"
#include "player/item_container.h"
#include "player/user_duration.h"
#include "player/whale_emotion.h"
#include "tutorial/ui_tutorial_guide_popup.h"
#include "ui/ui_manager.h"
#include "whale/blowhole.h"
#include "whale/ui_blowhole_show_popup.h"

REGISTER_COMPONENT(BlowholeUI);

namespace {
constexpr float PauseSeconds = 1;

// The camera stands still as long as anybody keeps one of these. It goes with the flight that has it, however that
// ends.
using CameraLock = std::shared_ptr<void>;
// The first caller locks the camera, later ones share that lock through the weak pointer, and the
// last owner to let go unlocks it. With two hearts in flight the camera is locked once and freed
// when the second is done.
CameraLock LockCamera() {
    static std::weak_ptr<void> shared;
    CameraLock lock = shared.lock();
    if (lock) return lock;
    CameraManager::Instance().SetLock(true);
    // The address of shared only serves as a non-null pointer: with a null one, the test of lock
    // above would fail although the lock is held. The deleter frees no memory, it unlocks.
    lock = CameraLock(&shared, [](void*) {
        if (CameraManager::IsInstaniated()) CameraManager::Instance().SetLock(false);
    });
    shared = lock;
    return lock;
}
}  // namespace

void BlowholeUI::OnCreate() {
    FacilitiesManufacturingUI::OnCreate();
    m_maxHeartGaugePoint = GameSetting::Amount("MaxHeartGaugePoint");
    m_heartGaugeLevel1 = GameSetting::Amount("HeartGaugeLevel1");
    m_heartGaugeLevel2 = GameSetting::Amount("HeartGaugeLevel2");
    m_heartGaugeLevel3 = GameSetting::Amount("HeartGaugeLevel3");
    m_heartGaugeDecreaseTime = GameSetting::Int("HeartGaugeDecreaseTime");
    m_maxFountainGaugePoint = GameSetting::Int("MaxFountainGaugePoint");
    AddClickListener("MaxHeartGauge", "OnManufactured", [this] { OnManufactured(); });
    AddClickListener("MaxFountainGauge", "OnFountainShow", [this] { OnFountainShow(); });
}

BigInt BlowholeUI::Points() const { return UserData::UserInventory->GetCount(Row().ManufacturingItemID); }

void BlowholeUI::OnUpdate(float dt) {
    const bool isReady = OnFountainUpdate(dt);
    // Read before the subtraction, so the update in which the pause runs out still counts as
    // resting.
    const bool isResting = m_pauseDt > 0;
    if (isResting) m_pauseDt -= dt;
    if (isReady || isResting) return ShowGauge({});
    BigInt points = Points();
    // At 0 there is nothing to drain, and the base class isn't updated either. A full heart
    // doesn't drain: it waits for the tap that bursts it.
    if (points > 0) {
        if (points < m_maxHeartGaugePoint && HavePassed(m_heartGaugeDecreaseTime, m_userFacilities->m_receptionDt)) {
            FacilitiesLogic::DecreaseHeartGauge(m_facilitiesId);
            points = Points();
        }
        FacilitiesManufacturingUI::OnUpdate(dt);
    }
    ShowGauge(points);
}

bool BlowholeUI::OnFountainUpdate(float /*dt*/) {
    const bool isReady = HavePassed(m_maxFountainGaugePoint, UserData::UserDuration->m_fountain);
    GetButton("MaxFountainGauge")->Owner()->SetActive(isReady);
    return isReady;
}

float BlowholeUI::Fullness(const BigInt& points) const {
    return static_cast<float>(points.ToDouble() / m_maxHeartGaugePoint.ToDouble());
}

int BlowholeUI::LevelOf(const BigInt& points) const {
    // The first two bounds belong to the lower level, the third doesn't. With bounds of 10, 20 and
    // 30, 10 points give 1, 11 give 2, 29 give 3 and 30 give 0, for no heart.
    return points <= m_heartGaugeLevel1 ? 1 : points <= m_heartGaugeLevel2 ? 2 : points < m_heartGaugeLevel3 ? 3 : 0;
}

void BlowholeUI::ShowGauge(const std::optional<BigInt>& points) {
    const int level = points ? LevelOf(*points) : 0;
    SetActive("HeartBg", points.has_value());
    GetButton("MaxHeartGauge")->Owner()->SetActive(points && *points >= m_maxHeartGaugePoint);
    int each = 0;
    for (const Ref<Image>& picture : {m_level1, m_level2, m_level3}) {
        picture->Owner()->SetActive(++each == level);
        // Where in the picture the heart begins, so that the first tap shows, and how high it is.
        constexpr float Tip = 0.2f, Height = 0.61f;
        // Half full fills 0.2 + 0.61 * 0.5 = 0.505 of the picture. Zero points need a case of
        // their own, or Tip alone would still show.
        if (each == level) picture->SetFillAmount(*points > 0 ? Tip + Height * Fullness(*points) : 0);
    }
}

void BlowholeUI::OnManufactured() {
    if (Island::Instance() && UIManager::Instance().IsShowUI<UICamera>())
        return UICamera::LookAt(*Hole().m_pivot, GameDefine::WhaleDecoratingRange);
    constexpr const char* FirstTouch = "Tutorial_Guide29";
    if (!UserPrefs::GetBool(FirstTouch, false)) {
        // Stored before the guide opens, so the tap that opens it, which pays nothing, happens
        // once.
        UserPrefs::SetBool(FirstTouch, true);
        return UITutorialGuidePopup::Open(FirstTouch);
    }
    if (Points() >= m_maxHeartGaugePoint) return BurstHeart();
    FacilitiesManufacturingUI::OnManufactured();
}

void BlowholeUI::BurstHeart() {
    BigInt gain;
    FacilitiesLogic::HitInfo info;
    // On a refusal nothing is shown or counted, since effects, emotion points and the quest event
    // all come after this.
    if (!FacilitiesLogic::OnHeartMaximumReward(m_facilitiesId, gain, info)) return;
    UserData::UserWhaleEmotion->IncreaseEmotionPoint(GameSetting::Int("BlowTabIncreaseEmotionPoint"));
    m_pauseDt = PauseSeconds;
    m_facilitiesModel->OnAction();
    ResourceManager::SpawnEffect("Prefab/FX/HeartBurst", 2, Owner());
    MassiveCollectingItemUI::Action(UserData::UserInventory->HeartID(), Owner()->Position(), 10);
    QuestManager::Instance().Event(QuestData::QuestType::Harvesting);
}

void BlowholeUI::OnGainEvent(const BigInt& /*gain*/) {
    if (m_pauseDt > 0) return;
    // The gain passed in plays no part: the gold comes from the controller, and is 0 when that has
    // none to give.
    const BigInt gold = BlowHoleInteractionRewardContoller::Instance().Get().value_or(0);
    const int32_t goldID = UserData::UserInventory->GoldID();
    ItemLogic::Increase(goldID, gold, false);
    SceneObject* canvas = SceneCanvas();
    if (canvas && canvas->IsActive())
        if (GainValueUI* label = GainValueUI::Get()) {
            label->Active(&*Hole().m_interactionRewardPointTarget);
            label->Init(goldID, gold);
        }
    SendHeart(canvas);
}

// Up from the lips into the gauge, which welcomes it.
void BlowholeUI::SendHeart(SceneObject* canvas) {
    CollectingItemUI* heart = CollectingItemUI::Get(canvas);
    if (!heart) return;
    // LevelOf gives 0 from m_heartGaugeLevel3 on, and the icon's name is built from the level, so
    // 0 becomes 1.
    const int level = std::max(LevelOf(Points()), 1);
    const float pitch = 1 + 0.6f * Fullness(Points());  // it can hardly bear it any more
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Blowholea_03_07", 0, 0, pitch);
    heart->Active(&*Hole().m_effectTarget, m_uiElement->Target());
    heart->Icon("UI/Common/Resources/UI_Blowhole_heart_" + std::to_string(level), {100, 100});
    heart->Set(50, [this, lock = LockCamera()] {
        SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Ui_HeartA_01");
        constexpr float Seconds = 0.125f;
        const auto scale = [this](float size) {
            return Tweens::Scale(m_canvasGroup.Get(), glm::vec3(size), Seconds, {.ease = Ease::InOutQuad});
        };
        m_tweenSequence.Kill();
        // Two steps of 0.125 seconds make a quarter second, and onEnd keeps its copy of the lock
        // until they are over.
        m_tweenSequence = Sequence()
                              .Then([scale] { return scale(1.25f); })
                              .Then([scale] { return scale(1); })
                              .Play({.of = this, .onEnd = [lock]() mutable { lock.reset(); }});
    });
}

void BlowholeUI::OnFountainShow() {
    if (!FacilitiesLogic::HasPossibleFountainShow()) return;
    UIManager::Instance().ShowUI<UIBlowholeShowPopup>({.m_callback = WhileThere(this, &BlowholeUI::BeginFountain)});
}

void BlowholeUI::BeginFountain() {
    // Asked again, since HasPossibleFountainShow answered before the popup opened and things may
    // have changed meanwhile.
    if (!FacilitiesLogic::OnFountainShow()) return;
    Hole().OnFountain();
    m_pauseDt = PauseSeconds;
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Ui_Watershow_01");
    SoundManager::Instance().PlaySFX("Sound/FX/Button/SD_Ui_HeartB_02");
    const ItemContainer& items = *UserData::UserInventory;
    MassiveCollectingItemUI::Action({items.GoldID(), items.HeartID()}, Owner()->Position(), 20);
}

// The cast isn't checked at run time, so this widget may only be attached to a Blowhole.
Blowhole& BlowholeUI::Hole() const { return static_cast<Blowhole&>(*m_facilitiesModel); }
