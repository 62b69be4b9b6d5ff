/*
 * Carries out what the player does for one resident and keeps the screen in step with it. Deeds
 * such as renaming and feeding are reported to the affection manager; AffectionUpdate turns a
 * change of affection into flying hearts, and when they land FillNextHeart redraws the gauge.
 * Energy is polled by a routine instead. Feeding hides its button by means of a delayed call,
 * whose name tells whether the pause still lasts. Callbacks can come after the screen or somebody
 * in it has gone, so they hold references and check them.
 */
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "bubbles/gain_value_ui.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "core/game_util_ground.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/signed_in.h"
#include "data/user_prefs.h"
#include "engine/interface/world_anchor.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "residents_ui/affection_hearts.h"
#include "residents_ui/renaming.h"
#include "residents_ui/ui_character_affection.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/wardrobe.h"
#include "ui/ui_manager.h"

// What one does for a resident besides dressing them: the part of UICharacterFocusing for their name, their hearts,
// their energy, and snacks.

namespace {
// Serves both as the key of the stored preference and as the name of the guide's image, so a
// change here would touch both.
constexpr const char* KnowsHearts = "Touch-Affection-Guide";  // the player has looked at what they are good for
constexpr float FillSeconds = 0.5f, RunSeconds = 0.5f;

// Runs to where the player sees both: else the resident would turn their back to feed it.
void ComeInSight(CharacterBaseModel& helper, const SceneObject& resident) {
    // The last component is 1, so the resident's position counts as well as their turn: the point
    // lies 1.05 along their own x axis and 0.25 along their z axis.
    constexpr glm::vec4 AheadAndAside{1.05f, 0, 0.25f, 1};
    const auto place = GameUtil::GroundAround(resident.ToWorld() * AheadAndAside);
    // With no ground there the helper stays where it is, and the feeding goes on all the same.
    if (!place) return;
    helper.AI()->ResetDoingNow(true);
    // Walking and moving are given the same half second, so that the legs stop when the helper
    // arrives.
    CharacterBehaviorUnit::OnIdle(helper.AI(), RunSeconds, CharacterAnimationState::Walk, true);
    Tweens::MoveInWorld(helper.Owner(), *place, RunSeconds);
}
}  // namespace

void UICharacterFocusing::OnChangeNickName() {
    CharacterData& data = *m_model->m_data;
    // The answer can come late. Without the resident nothing happens; without the screen the name
    // is still set and the deed still counts, only nothing is redrawn.
    Renaming::Ask(data.Key, data.m_nickName, *this, [self = Ref(this), resident = m_model](const std::string& name) {
        if (!resident) return;
        resident->SetNickName(name);
        if (self) self->ShowName();
        CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Change_Nickname, *resident->m_data);
    });
}

void UICharacterFocusing::OnBookMark() {
    // A reference into the resident's data, so the flip is kept there and the mark on the screen
    // follows the same value.
    bool& isFavourite = m_model->m_data->m_bookmark;
    isFavourite = !isFavourite;
    SetActive("Bookmark_On", isFavourite);
}

void UICharacterFocusing::ShowAffection() {
    const CharacterData& data = *m_model->m_data;
    ShowAffectionHearts(*this, data);
    // Outlines up to the present level are lit: at level 3, that of key 3 is on and that of key 4
    // is off.
    for (const auto& level : TableDataManager::TableOf<DSCharacter_Affection_Level>())
        SetActive(GameUtil::Format("AffectionLevel-Outline-{0}", level.Key()), level.Key() <= data.GetAffectionLevel());
}

void UICharacterFocusing::AffectionUpdate(CharacterAffectionManager::DoingType type, int32_t /*previous*/,
                                          int32_t /*affection*/, bool isNewLevel) {
    if (!m_model) return;
    if (type != CharacterAffectionManager::Touch_Animation) StartRoutine(m_model->AffectionAnimation());
    const int32_t level = m_model->m_data->GetAffectionLevel();
    // The hearts fly to the gauge that has changed. Whoever has just reached level 3 gets them at
    // AffectionLevel-3; points gained within level 3 go to AffectionLevel-4, which is still
    // filling.
    const std::string heart = GameUtil::Format("AffectionLevel-{0}", isNewLevel ? level : level + 1);
    if (!m_imageList.HasComponent(heart)) return;  // they can't be fonder
    // The points have crossed this level, so its heart is full at once, while the next one waits
    // for the flying hearts to land.
    if (isNewLevel) GetImage(heart)->SetFillAmount(1);
    constexpr int Hearts = 3;
    MassiveCollectingItemUI::Action("UI/Character/Resources/UI_Character_affection_heart", m_affectionTarget->Owner(),
                                    GetImage(heart)->Owner(), Hearts, WhileThere(this, [this, isNewLevel] {
                                        // The resident can leave while the hearts are still
                                        // flying.
                                        if (m_model) FillNextHeart(isNewLevel);
                                    }));
}

void UICharacterFocusing::FillNextHeart(bool isNewLevel) {
    const CharacterData& data = *m_model->m_data;
    const std::string next = GameUtil::Format("AffectionLevel-{0}", data.GetAffectionLevel() + 1);
    const bool isLast = !m_imageList.HasComponent(next);
    // Read before ShowAffection redraws the hearts, so that the tween goes on from what the player
    // saw. After a new level it begins at 0, and at the last level there is no next image to read
    // from.
    const float from = isNewLevel || isLast ? 0 : GetImage(next)->FillAmount();
    ShowAffection();
    SetActive("Touch-Affection-Guide", !UserPrefs::GetBool(KnowsHearts, false));
    if (isLast) return;
    Image& heart = *GetImage(next);
    // The lambda keeps a bare reference to the image, so the image has to live as long as the
    // tween, which is told about it through .of.
    Tweens::Value(from, data.NowAffectionPointNormalize(), FillSeconds,
                  [&heart](float share) { heart.SetFillAmount(share); }, {.ease = Ease::OutSine, .of = &heart});
}

// The resident stays in view, and this screen makes way.
void UICharacterFocusing::OnShowAffection() {
    UserPrefs::SetBool(KnowsHearts, true);
    SetActive("Touch-Affection-Guide", false);
    SetSeen(false);
    UIManager::Instance().ShowUI<UICharacterAffection>({
        .m_model = m_model.Get(),
        .m_callback = WhileThere(this, [this] { SetSeen(true); }),
    });
}

Routine UICharacterFocusing::EnergeBarUpdate() {
    constexpr float Step = 0.25f;
    // The wait is the loop's step, so the energy shows at once and then again each quarter of a
    // second. The loop has no end of its own.
    for (;; co_await Seconds{Step}) ShowEnergy();
}

void UICharacterFocusing::ShowEnergy() {
    const bool isIdle =
        OfflineManager::Instance().ElapsedSeconds(Now()) >= GameSetting::Int("CharacterTouchCallToActionTime");
    // The hint needs all of this together: enough time without the player doing something, the
    // plain info view with no list open, no guide playing, at least one move to show, and no
    // affection guide on the screen that would compete with it.
    SetActive("Touch-PointAnim-Guide", isIdle && CurrentMode() == Mode::Info && m_listType == ListType::None &&
                                           !UserData::PlayingGuide && Wardrobe::CountMoves(*m_model->m_data) > 0 &&
                                           !GetImage(KnowsHearts)->Owner()->IsActiveSelf());
    using enum CharacterPhotosynthesisUpdater::AntenaStatus;
    const auto status = m_model->m_photosynthesisUpdater->m_currentStatus;
    // The status has one value at a time, so at most one of the four grades is lit.
    SetActive("Grade_0", status == Charging);
    SetActive("Grade_1", status == Starvation);
    SetActive("Grade_2", status == Satiation);
    SetActive("Grade_3", status == Full);
    // By a show or the sun: they are free as soon as it is over.
    const bool isFree = status != Charging && m_model->AI()->m_pairingMode != PairMode::Guest;
    // Nobody has to unlock this when a show ends: EnergeBarUpdate comes by again after a quarter
    // of a second.
    GetButton("Btn_Camera")->SetInteractable(isFree);
    SetActive("LockAction", !isFree);
}

void UICharacterFocusing::OnFeeding() {
    constexpr float PauseSeconds = 5, EffectSeconds = 5, JoyAfter = 0.2f;
    auto* helper = CharacterManager::Instance().Get(m_model->m_friendKey);
    // The friend can have left since the button was drawn; then it is only drawn anew, which hides
    // it.
    if (!helper) return ShowFeeding();
    // Has to be scheduled before ShowFeeding, which hides the button while a call of this name is
    // pending. The other way round, it would stay visible during the pause.
    CallLater("OnActiveFeeding", PauseSeconds, [this] { OnActiveFeeding(); });
    ShowFeeding();
    auto* ai = m_model->GetAI<CharacterAI>();
    ai->ResetDoingNow(true);
    // Measured before ComeInSight moves the helper, because the distance from which it started
    // decides at the end whether the resident waits.
    const bool isThere = CharacterBehaviorUnit::CheckStoppingDistance(
        m_model->Owner()->Position(), helper->Owner()->Position(), CharacterBehaviorUnit::FeedingDistance);
    ComeInSight(*helper, *m_model->Owner());
    // Runs when the snack is eaten, perhaps after the screen has closed. The affection counts in
    // any case; the effect and its sound need the helper, and the gained heart needs both helper
    // and screen.
    const auto eaten = [self = Ref(this), resident = m_model, npc = Ref(helper)] {
        auto* fed = resident->GetAI<CharacterAI>();
        if (fed->IsInteracting())
            CharacterBehaviorUnit::OnLookAtMainCamera(fed, false, false);
        else
            fed->ShowFront();  // their wardrobe has been opened
        CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Pet_Feeding, *resident->m_data);
        SceneObject* mouth = npc ? npc->Owner()->Find("UITarget") : nullptr;
        if (!mouth) return;
        if (GainValueUI* gain = self ? GainValueUI::Get(self->Owner()) : nullptr) {
            gain->Active(mouth);
            gain->Init(UserData::UserInventory->HeartID(), 1);
            self->CallLater("Joy", JoyAfter, [] { SoundManager::Instance().PlaySFX("Sound/FX/SD_Npc_Happy02"); });
        }
        ResourceManager::SpawnEffect("Prefab/FX/FX_EN_EAT", mouth->Position(), EffectSeconds, mouth);
        SoundManager::Instance().PlaySFX("Sound/FX/SD_BG_etc1");
    };
    CharacterBehaviorUnit::OnInteractionNPC(ai, helper, true, {}, eaten);
    // The resident spends the helper's run in the focusing state; a helper who was near enough
    // needs no such wait.
    if (!isThere) CharacterBehaviorUnit::OnIdle(ai, RunSeconds, CharacterAnimationState::Focusing, true);
}

void UICharacterFocusing::OnActiveFeeding() {
    // Cancelled before the button is drawn, since ShowFeeding keeps it hidden as long as the call
    // is pending.
    CancelCall("OnActiveFeeding");
    ShowFeeding();
}

// While they have had enough, there is nothing to feed with.
void UICharacterFocusing::ShowFeeding() {
    // Looked up by key each time, as the friend can come or go while the screen is open.
    const bool isFriendHere = CharacterManager::Instance().Get(m_model->m_friendKey) != nullptr;
    GetButton("Btn_Feeding")->Owner()->SetActive(isFriendHere && !IsCalling("OnActiveFeeding"));
}
