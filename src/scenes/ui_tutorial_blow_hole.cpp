/*
 * Three steps follow one another: tapping the whale until both gauge levels are full, taking the
 * hearts, and taking the fountain. The steps show the buttons and watch m_touchCount, m_hasHearts
 * and m_hasFountain; the button handlers change these and so move the tutorial on. Rewards are
 * credited in the handlers at once, while the two flags wait for the collecting to end.
 * SetBlowHoleAnim and SetUITarget have to be called before the first tap, because the handlers
 * rely on both.
 */
#include "scenes/ui_tutorial_blow_hole.h"

#include "actors/character_anim.h"
#include "common/tables/game_setting.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "economy/item_logic.h"
#include "economy/quest_manager.h"
#include "engine/sequence.h"
#include "hud/collecting_item_ui.h"
#include "hud/massive_collecting_item_ui.h"
#include "hud/ui_tutorial_header.h"
#include "player/item_container.h"
#include "tutorial/guide.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UITutorialBlowHole);

namespace {
using State = CharacterAnimationState;

const ItemContainer& Items() { return *UserData::UserInventory; }

// Leaves the header open: each caller hides it again in what follows from onEnd.
void Collect(const std::vector<int32_t>& items, const SceneObject& from, std::function<void()> onEnd) {
    UIManager::Instance().ShowUI<UITutorialHeader>();
    MassiveCollectingItemUI::Action(items, from.Position(), 10, std::move(onEnd));
}
}  // namespace

// Every tap counts, however fast they come.
void UITutorialBlowHole::OnCreate() {
    UITutorialOverlay::OnCreate();
    GetButton("Btn_Touch")->AddListener([this] { OnTouch(); });
    AddClickListener<&UITutorialBlowHole::OnHeartReward>("MaxHeartGauge");
    AddClickListener<&UITutorialBlowHole::OnFountainReward>("MaxFountainGauge");
}

void UITutorialBlowHole::SetBlowHoleAnim(CharacterAnim& blowHoleAnim) {
    m_blowHoleAnim = &blowHoleAnim;
    m_effectTarget = blowHoleAnim.Owner()->Find("EffectPoint");
}

void UITutorialBlowHole::SetUITarget(SceneObject* target) {
    m_spaceUIElement->SetTarget(target);
    FadeIn();
}

void UITutorialBlowHole::InitScheduler(AppSchedulerUnits& units) {
    constexpr int32_t TapItText = 10009, GigglingText = 10010, FountainText = 10012;
    const auto say = [](int32_t text) { Guide::Say(text, Guide::Place::Toast_Bottom, Guide::Until::Hushed); };
    // The comparison is strict: with 10 and 15 taps for the two levels the gauges are full at 25,
    // and the 26th tap ends the step.
    AddStep(
        units,
        [this, say] {
            say(TapItText);
            ShowButton("MaxHeartGauge", false);
            ShowButton("MaxFountainGauge", false);
            FillGauge(0.24f, 0.44f);  // not quite empty, so that one sees what is to be filled
        },
        [this] { return m_touchCount > m_level2MaxCount + m_level3MaxCount; });
    // Btn_Touch goes first, so that no more taps are counted while the hearts wait to be taken.
    AddStep(
        units,
        [this, say] {
            ShowButton("Btn_Touch", false);
            SetActive("HeartBg", false);
            ShowButton("MaxHeartGauge", true);
            Guide::PointAt(*GetButton("MaxHeartGauge")->Owner());
            say(GigglingText);
        },
        [this] { return m_hasHearts; });
    AddStep(
        units,
        [this, say] {
            ShowButton("MaxFountainGauge", true);
            Guide::PointAt(*GetButton("MaxFountainGauge")->Owner());
            say(FountainText);
        },
        [this] { return m_hasFountain; });
}

// Level by level, redder each time: from the first share of the picture on, and so much higher.
void UITutorialBlowHole::FillGauge(float low, float height) {
    // The share is clamped to 0 to 1, so each level stops at its own ends. With counts of 10 and
    // 15, a low of 0.175 and a height of 0.58, 16 taps fill level 2 to 0.755 and level 3, at 6 of
    // 15, to 0.407. Up to the tenth tap level 3 stays at its low end. Both counts have to be above
    // zero, as they divide.
    const auto fill = [&](const char* level, int taps, int most) {
        const float share = std::clamp(static_cast<float>(taps) / static_cast<float>(most), 0.0f, 1.0f);
        GetImage(level)->SetFillAmount(low + height * share);
    };
    fill("HeartGaugeLevel2", m_touchCount, m_level2MaxCount);
    fill("HeartGaugeLevel3", m_touchCount - m_level2MaxCount, m_level3MaxCount);
}

void UITutorialBlowHole::OnTouch() {
    // Worked out before the count goes up: the first tap sounds at pitch 1 and, with 25 taps to
    // fill both levels, the 26th at 1.6.
    const float pitch =
        1 + 0.6f * static_cast<float>(m_touchCount) / static_cast<float>(m_level2MaxCount + m_level3MaxCount);
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Blowholea_03_07", 0, 0, pitch);
    ++m_touchCount;
    m_blowHoleAnim->Play(State::Event1, false);
    m_blowHoleAnim->PlayQueued(State::Idle, true, true);
    OnGainEvent();
    ResourceManager::SpawnEffect("Prefab/FX/BowHole_Touch_Particle", 5, m_effectTarget.Get());
    FillGauge(0.175f, 0.58f);
}

void UITutorialBlowHole::OnGainEvent() {
    CollectingItemUI* heart = CollectingItemUI::Get(Owner());
    // With no heart to show the tap still counts, as OnTouch has added it already.
    if (!heart) return;
    heart->Active(m_effectTarget.Get(), m_spaceUIElement->Target());
    heart->Icon("UI/Common/Resources/UI_Blowhole_heart_2", {200, 200});
    heart->Set(50, [this] {
        constexpr float Seconds = 0.125f;
        SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Ui_HeartA_01");
        SceneObject* const gauge = GetImage("HeartBg")->Owner();
        const auto scale = [gauge](float size) {
            return Tweens::Scale(gauge, glm::vec3(size), Seconds, {.ease = Ease::InOutQuad});
        };
        // The next heart may come while the gauge still swells for the last one. Without the Kill
        // two sequences would pull at the same scale; a whole pulse lasts 0.25 seconds, half up
        // and half down.
        m_tweenSequence.Kill();
        m_tweenSequence =
            Sequence().Then([scale] { return scale(1.25f); }).Then([scale] { return scale(1); }).Play({.of = gauge});
    });
}

void UITutorialBlowHole::OnHeartReward() {
    constexpr int32_t LovelyText = 10011;
    // The button goes before anything else, so that a second tap can't credit the hearts again.
    ShowButton("MaxHeartGauge", false);
    Guide::Hush();
    Collect({Items().HeartID()}, *m_spaceUIElement->Owner(), [this] {
        m_blowHoleAnim->Play(State::Event3, true);
        m_blowHoleAnim->PlayQueued(State::Idle, true, true);
        UIManager::Instance().ShowUI<UITutorialDialogue>({
            .m_text = Text(LovelyText),
            .m_callback =
                [this] {
                    UIManager::Instance().Hide<UITutorialHeader>();
                    m_hasHearts = true;
                },
        });
    });
    // Credited now and not in the callbacks above, so the hearts don't depend on the dialogue
    // being read to its end.
    ItemLogic::Increase(Items().HeartID(), GameSetting::Amount("TutorialBlowHoleMaxHeartRewardValue"), false);
}

void UITutorialBlowHole::OnFountainReward() {
    ShowButton("MaxFountainGauge", false);
    m_blowHoleAnim->Play(State::Event2, false);
    m_blowHoleAnim->PlayQueued(State::Idle, true, true);
    ResourceManager::SpawnEffect("Prefab/FX/BowHole Particle System", 10, m_effectTarget.Get());
    SoundManager::Instance().PlaySFX("Sound/FX/Tutorial/SD_Ui_Watershow_01");
    Guide::Hush();
    // No dialogue follows here, so the end of the collecting itself hides the header and completes
    // the last step.
    Collect({Items().HeartID(), Items().GoldID()}, *m_spaceUIElement->Owner(), [this] {
        UIManager::Instance().Hide<UITutorialHeader>();
        m_hasFountain = true;
    });
    ItemLogic::Increase(Items().HeartID(), GameSetting::Amount("TutorialBlowHoleFountainHeartRewardValue"), false);
    ItemLogic::Increase(Items().GoldID(), GameSetting::Amount("TutorialBlowHoleFountainGoldRewardValue"), false);
    QuestManager::Instance().Event(QuestData::QuestType::FountainShow);
}
