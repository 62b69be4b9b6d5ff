#include <algorithm>

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/character_ui.h"
#include "bubbles/floating_ui.h"
#include "bubbles/gain_value_ui.h"
#include "bubbles/speech_bubble_ui.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/lottery_logic.h"
#include "common/tables/game_setting.h"
#include "common/tables/inhabitant_rows.h"
#include "core/game_util_ground.h"
#include "core/resource_manager.h"
#include "core/sound_manager.h"
#include "data/localization.h"
#include "data/user_prefs.h"
#include "engine/interface/world_anchor.h"
#include "engine/scene_object.h"
#include "engine/tween.h"
#include "hud/massive_collecting_item_ui.h"
#include "net/server_sync_time.h"
#include "player/item_container.h"
#include "player/offline_manager.h"
#include "player/user_data.h"
#include "residents_ui/renaming.h"
#include "residents_ui/ui_character_affection.h"
#include "residents_ui/ui_character_focusing.h"
#include "residents_ui/wardrobe.h"
#include "ui/ui_manager.h"

// What one does for a resident besides dressing them: the part of UICharacterFocusing for their name, their hearts,
// what they wish for, and snacks.

namespace {
constexpr const char* KnowsHearts = "Touch-Affection-Guide";  // the player has looked at what they are good for
constexpr float FillSeconds = 0.5f;

// A place where something can be worn, and what somebody says who wishes for that.
struct Wish {
    Wardrobe::Kind kind;
    bool (ItemContainer::*isOwned)() const;
    const char* glow;
    const char* type;
    int32_t text;  // besides those for all places; 0 is none
};
constexpr Wish Wishes[]{{Wardrobe::Kind::Head, &ItemContainer::HasHeadParts, "HeadPartsGlow", "head", 9005},
                        {Wardrobe::Kind::Back, &ItemContainer::HasBackParts, "BackPartsGlow", "back", 9004},
                        {Wardrobe::Kind::Face, &ItemContainer::HasFaceParts, "FacePartsGlow", "face", 9010},
                        {Wardrobe::Kind::Foot, &ItemContainer::HasFootParts, "FootPartsGlow", "foot", 0}};

// Something for a place that is empty, as long as there is room. Null when the player has nothing for them.
const Wish* WishOf(const CharacterData& resident, bool hasRoom) {
    std::vector<const Wish*> owned, missed;
    for (const Wish& wish : Wishes) {
        if (wish.kind == Wardrobe::Kind::Foot && !UserData::HasCompletedGuide(GuideField::FootParts)) continue;
        if (!(*UserData::UserInventory.*wish.isOwned)()) continue;
        owned.push_back(&wish);
        const bool isWorn = std::ranges::any_of(resident.m_inventory, [&](int32_t id) {
            const auto* prop = TableDataManager::TableOf<DSCharacter_Prop>().Find(id);
            return prop && GameUtil::IsSameWord(prop->Type, Wardrobe::PlaceOf(wish.kind));
        });
        if (!isWorn) missed.push_back(&wish);
    }
    return LotteryLogic::AnyOf(hasRoom && !missed.empty() ? missed : owned);
}

// Runs to where the player sees both: else the resident would turn their back to feed it.
void ComeInSight(CharacterBaseModel& helper, const SceneObject& resident) {
    constexpr glm::vec4 AheadAndAside{1.05f, 0, 0.25f, 1};
    constexpr float Seconds = 0.5f;
    const auto place = GameUtil::GroundAround(resident.ToWorld() * AheadAndAside);
    if (!place) return;
    helper.AI()->ResetDoingNow(true);
    CharacterBehaviorUnit::OnIdle(helper.AI(), Seconds, CharacterAnimationState::Walk, true);
    Tweens::MoveInWorld(helper.Owner(), *place, Seconds);
}

bool WishesForSomething(const CharacterModel& resident) {
    return resident.m_ui && resident.m_ui->m_floatingUI &&
           resident.m_ui->m_floatingUI->m_type == FloatingUI::SimpleBubble;
}
}  // namespace

void UICharacterFocusing::OnChangeNickName() {
    CharacterData& data = *m_model->m_data;
    Renaming::Ask(data.Key, data.m_nickName, *m_group, [self = Ref(this), resident = m_model](const std::string& name) {
        if (!resident) return;
        resident->SetNickName(name);
        if (self) self->ShowName();
        CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Change_Nickname, *resident->m_data);
    });
}

void UICharacterFocusing::OnBookMark() {
    bool& isFavourite = m_model->m_data->m_bookmark;
    isFavourite = !isFavourite;
    SetActive("Bookmark_On", isFavourite);
}

void UICharacterFocusing::AffectionUpdate(CharacterAffectionManager::DoingType type, int32_t /*previous*/,
                                          int32_t /*affection*/, bool isNewLevel) {
    if (!m_model) return;
    if (type != CharacterAffectionManager::Touch_Animation) StartRoutine(m_model->AffectionAnimation());
    const int32_t level = m_model->m_data->GetAffectionLevel();
    const std::string heart = GameUtil::Format("AffectionLevel-{0}", isNewLevel ? level : level + 1);
    if (!m_imageList.HasComponent(heart)) return;  // they can't be fonder
    if (isNewLevel) GetImage(heart)->SetFillAmount(1);
    constexpr int Hearts = 3;
    MassiveCollectingItemUI::Action("UI/Character/Resources/UI_Character_affection_heart", m_affectionTarget->Owner(),
                                    GetImage(heart)->Owner(), Hearts, [self = Ref(this), isNewLevel] {
                                        if (self && self->m_model) self->FillNextHeart(isNewLevel);
                                    });
}

void UICharacterFocusing::FillNextHeart(bool isNewLevel) {
    const CharacterData& data = *m_model->m_data;
    const std::string next = GameUtil::Format("AffectionLevel-{0}", data.GetAffectionLevel() + 1);
    const bool isLast = !m_imageList.HasComponent(next);
    const float from = isNewLevel || isLast ? 0 : GetImage(next)->FillAmount();
    ShowAffection();
    SetActive("Touch-Affection-Guide", !UserPrefs::GetBool(KnowsHearts, false));
    if (isLast) return;
    Image& heart = *GetImage(next);
    Tweens::Value(from, data.NowAffectionPointNormalize(), FillSeconds,
                  [&heart](float share) { heart.SetFillAmount(share); }, {.ease = Ease::OutSine, .of = &heart});
}

// The resident stays in view, and this screen makes way.
void UICharacterFocusing::OnShowAffection() {
    m_coroutine.Stop();
    UserPrefs::SetBool(KnowsHearts, true);
    SetActive("Touch-Affection-Guide", false);
    const auto hearts = std::make_shared<UICharacterAffection::UIArgument>();
    hearts->m_model = m_model.Get();
    hearts->m_callback = [self = Ref(this)] {
        if (!self) return;
        self->Owner()->SetActive(true);
        self->m_coroutine = self->StartRoutine(self->EnergeBarUpdate());
    };
    Owner()->SetActive(false);
    UIManager::Instance().ShowUI<UICharacterAffection>(hearts);
}

// Who has called for the player wishes for something to wear, and the button that leads there glows.
void UICharacterFocusing::SetSpeechBubble(bool on) {
    for (const Wish& wish : Wishes) SetActive(wish.glow, false);
    m_speech->Owner()->SetActive(false);
    if (!on || !WishesForSomething(*m_model)) return;
    const CharacterData& data = *m_model->m_data;
    const auto worn = std::ranges::count_if(data.m_inventory,
                                            [](int32_t id) { return TableDataManager::HasData<DSCharacter_Prop>(id); });
    const bool hasRoom = worn < (UserData::HasCompletedGuide(GuideField::FootParts) ? 4 : 3);
    const Wish* wish = WishOf(data, hasRoom);
    if (!wish) return;
    std::vector<int32_t> texts = hasRoom ? std::vector{9001, 9002, 9003} : std::vector{9001, 9007, 9008, 9009};
    if (hasRoom && wish->text != 0) texts.push_back(wish->text);
    SetActive(wish->glow, true);
    m_speech->Active(m_model->m_uiTarget.Get());
    m_speech->Init(Text(*LotteryLogic::AnyOf(texts)), wish->type);
}

Routine UICharacterFocusing::EnergeBarUpdate() {
    constexpr float Step = 0.25f;
    for (;; co_await Seconds{Step}) ShowEnergy();
}

void UICharacterFocusing::ShowEnergy() {
    const bool isIdle =
        OfflineManager::Instance().ElapsedSeconds(Now()) >= GameSetting::Int("CharacterTouchCallToActionTime");
    SetActive("Touch-PointAnim-Guide", isIdle && m_mode == Mode::Info && m_listType == ListType::None &&
                                           !UserData::PlayingGuide && Wardrobe::CountMoves(*m_model->m_data) > 0 &&
                                           !GetImage(KnowsHearts)->Owner()->IsActiveSelf());
    using enum CharacterPhotosynthesisUpdater::AntenaStatus;
    const auto status = m_model->m_photosynthesisUpdater->m_currentStatus;
    SetActive("Grade_0", status == Charging);
    SetActive("Grade_1", status == Starvation);
    SetActive("Grade_2", status == Satiation);
    SetActive("Grade_3", status == Full);
}

void UICharacterFocusing::OnFeeding() {
    constexpr float PauseSeconds = 5, EffectSeconds = 5, JoyAfter = 0.2f;
    auto* helper = CharacterManager::Instance().Get(m_model->m_friendKey);
    if (!helper) return ShowFeeding();
    CallLater("OnActiveFeeding", PauseSeconds, [this] { OnActiveFeeding(); });
    ShowFeeding();
    auto* ai = m_model->GetAI<CharacterAI>();
    ai->ResetDoingNow(true);
    ComeInSight(*helper, *m_model->Owner());
    const auto eaten = [self = Ref(this), resident = m_model, npc = Ref(helper)] {
        CharacterBehaviorUnit::OnLookAtMainCamera(resident->GetAI<CharacterAI>(), false, false);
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
}

void UICharacterFocusing::OnActiveFeeding() {
    CancelCall("OnActiveFeeding");
    ShowFeeding();
}

// While they have had enough, there is nothing to feed with.
void UICharacterFocusing::ShowFeeding() {
    const bool isFriendHere = CharacterManager::Instance().Get(m_model->m_friendKey) != nullptr;
    GetButton("Btn_Feeding")->Owner()->SetActive(isFriendHere && !IsCalling("OnActiveFeeding"));
}
