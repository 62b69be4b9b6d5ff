/*
 * Offers sunbathing together each time its cycle has passed. OnUpdate puts up a bubble, a tap on
 * it opens the popup, and the popup's callback runs GroupPhotosynthesis, which grants the buff,
 * starts the cycle anew and calls the neighbours. An offer stands for as long as m_floatingUI is
 * set, and m_feast is shown for as long as the buff lasts. The guide walks the player through the
 * same path once.
 */
#include "facilities/photosynthesis_square.h"

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "bubbles/floating_ui.h"
#include "common/tables/game_setting.h"
#include "core/camera_manager.h"
#include "core/island.h"
#include "core/layers.h"
#include "core/resource_manager.h"
#include "data/localization.h"
#include "economy/achievements_manager.h"
#include "economy/buff_manager.h"
#include "economy/quest_manager.h"
#include "engine/scene_object.h"
#include "engine/world/collider.h"
#include "engine/world/physics.h"
#include "facilities/ui_group_photosynthesis_popup.h"
#include "net/server_sync_time.h"
#include "player/buff_container.h"
#include "player/user_duration.h"
#include "player/user_guides.h"
#include "tutorial/guide.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(PhotosynthesisSquare);

namespace {
using State = CharacterAnimationState;

constexpr float Neighbourhood = 10;  // from how far one comes to sit in the sun
constexpr float SunbathSeconds = 5;
constexpr int32_t GuideText = 10038;
}  // namespace

void PhotosynthesisSquare::Play() {
    if (!m_isPlayed) {
        // OnUpdate makes no offer before the place is played, so it doesn't count with a cycle
        // that hasn't been read.
        m_groupPhotosynthesisCycle = GameSetting::Int("GroupPhotosynthesisCycle");
        m_groupPhotosynthesisBuffID = GameSetting::Int("GroupPhotosynthesisBuffID");
        StartGroupPhotosynthesisGuide();
    }
    WorkingFacility::Play();
}

void PhotosynthesisSquare::OnUpdate(float /*dt*/) {
    // Stands before the returns below, so the feast also ends while a bubble is up or the place is
    // locked.
    if (m_feast && !UserData::UserBuff->Has(m_groupPhotosynthesisBuffID)) m_feast->Destroy();
    if (m_floatingUI || !m_isPlayed || !Owner()->IsActive() || IsLock()) return;
    SceneObject* canvas = Island::Instance()->WorldSpaceCanvas();
    if (!canvas || !canvas->IsActive()) return;
    if (!HavePassed(m_groupPhotosynthesisCycle, UserData::UserDuration->m_groupPhotosynthesis)) return;
    m_floatingUI = FloatingUI::Get(FloatingUI::Photosynthesis, canvas);
    // The member stays null then, and the next update tries again.
    if (!m_floatingUI) return;
    m_floatingUI->Active(Owner()->Find("UIFunctionTarget"));
    m_floatingUI->SetCallBack([this] { OnShowGroupPhotosynthesisPopup(); });
}

void PhotosynthesisSquare::OnShowGroupPhotosynthesisPopup() {
    UIManager::Instance().ShowUI<UIGroupPhotosynthesisPopup>(
        {.m_callback = WhileThere(this, &PhotosynthesisSquare::GroupPhotosynthesis)});
}

void PhotosynthesisSquare::GroupPhotosynthesis() {
    if (m_floatingUI) m_floatingUI->Owner()->SetActive(false);
    // Frees the place for the next offer; OnUpdate makes none while this is set.
    m_floatingUI = nullptr;
    CharacterManager::Instance().SetPhotosynthesisMax(Owner()->Position());
    // Comes before the feast is shown and before the refresh: OnUpdate destroys a feast that has
    // no buff.
    UserData::UserBuff->Add(m_groupPhotosynthesisBuffID);
    ShowFeast();
    BuffManager::Instance().Refresh();
    // Has to be set in this same call. The bubble is gone already, and with the old time the next
    // update would put up another.
    UserData::UserDuration->m_groupPhotosynthesis = Now();
    QuestManager::Instance().Event(QuestData::QuestType::GroupPhotosynthesis);
    AchievementsManager::Instance().Event(AchievementsData::AchievementsType::GroupPhotosynthesis);
    CallNeighbours();
}

void PhotosynthesisSquare::ShowFeast() {
    // A feast from before is replaced, so there are never two of them.
    if (m_feast) m_feast->Destroy();
    // Its end isn't set here but comes with the end of the buff, in OnUpdate.
    m_feast = ResourceManager::SpawnEffect("Prefab/FX/FX_EN_Buff", 0, Owner());
}

void PhotosynthesisSquare::CallNeighbours() {
    // The shift makes a mask of the one layer, so houses and the like aren't found. Only the first
    // count entries belong to this search.
    const size_t count = Physics::Overlap(Owner()->Position(), Neighbourhood, m_hitColliders, 1 << Layers::Inhabitants);
    for (size_t i = 0; i < count; ++i) {
        auto* ai = m_hitColliders[i]->Get<CharacterAI>();
        if (!ai || !ai->Interactable()) continue;
        ai->ResetDoingNow(true);
        // Somebody in focus has been taken out of what they were doing, like the others, but isn't
        // sent to sunbathe.
        if (ai->IsFocused()) continue;
        // The sunbath is given first and the idling after it.
        CharacterBehaviorUnit::OnCharging(ai, SunbathSeconds);
        CharacterBehaviorUnit::OnIdle(ai, State::Idle, false);
    }
}

void PhotosynthesisSquare::StartGroupPhotosynthesisGuide() {
    if (UserData::HasCompletedGuide(GuideField::PhotosynthesisSquare)) return;
    Island* island = Island::Instance();
    Guide guide("PhotosynthesisSquare");
    // It may be hours until there is a bubble, and others mustn't wait for this guide until then.
    guide.TakeTurnOnIsland([this] { return bool(m_floatingUI); });
    // The bubble is sure to be there, because the guide only gets its turn once there is one.
    guide.Step(
        [this, island] {
            CameraManager::Instance().Init(&*island->m_cameraPositions["GroupPhotosynthesisGuideCameraPosition"],
                                           GameCamera3D::Mode::Local);
            // Stays locked through the following steps, until Finally releases it.
            CameraManager::Instance().SetLock(true);
            Guide::PointAt(*m_floatingUI->Owner());
            Guide::Say(GuideText);
        },
        &Guide::IsRead);
    guide.Step(
        [this] {
            Guide::Hush();
            // The guide opens the popup itself, so this step doesn't depend on a tap on the
            // bubble.
            OnShowGroupPhotosynthesisPopup();
        },
        [] { return UIManager::Instance().IsShowUI<UIGroupPhotosynthesisPopup>(); });
    // Does nothing but wait until the popup is closed and the island's canvas is back, so that the
    // last pages don't come over the popup.
    guide.Step({}, [island] {
        return !UIManager::Instance().IsShowUI<UIGroupPhotosynthesisPopup>() &&
               Ref(island->WorldSpaceCanvas())->IsActive();
    });
    guide.Finally([] { CameraManager::Instance().SetLock(false); });
    guide.Start([] {
        Guide::Complete(GuideField::PhotosynthesisSquare);
        Guide::EndWithPages("Tutorial_Guide18");
    });
}
