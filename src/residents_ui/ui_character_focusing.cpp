#include "residents_ui/ui_character_focusing.h"

#include <algorithm>

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/npc_base_model.h"
#include "bubbles/speech_bubble_ui.h"
#include "common/account/guide_field.h"
#include "common/game_util.h"
#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "data/localization.h"
#include "engine/interface/opacity_group.h"
#include "engine/interface/recycling_grid.h"
#include "engine/interface/world_anchor.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "photographs/ui_camera_quest.h"
#include "photographs/ui_camera_selector.h"
#include "photographs/ui_screen_shot.h"
#include "player/item_container.h"
#include "player/user_data.h"
#include "residents_ui/ui_character_equipped_slot.h"
#include "residents_ui/wardrobe.h"
#include "scenes/main_controller.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICharacterFocusing);

namespace {
constexpr float PivotSeconds = 0.25f;

void TakePivotHome(CharacterModel& resident) { resident.LocalMovePivot(resident.PivotOrigin, PivotSeconds, {}); }

bool IsCharging(const CharacterModel& resident) {
    using enum CharacterPhotosynthesisUpdater::AntenaStatus;
    const auto& energy = resident.m_photosynthesisUpdater;
    return energy && energy->m_currentStatus == Charging;
}

// The one that comes so many places behind the present one, round and round. Null when there is no other.
template<class T> T* Neighbour(const std::vector<T*>& all, const T* present, int step) {
    if (all.size() < 2) return nullptr;
    const auto count = static_cast<int>(all.size());
    const auto found = std::ranges::find(all, present);
    const int index = found == all.end() ? (step > 0 ? -1 : 0) : static_cast<int>(found - all.begin());
    return all[static_cast<size_t>((index + step + count) % count)];
}
}  // namespace

void UICharacterFocusing::OnCreate() {
    UIBase::OnCreate();
    using Self = UICharacterFocusing;
    using enum CharacterData::PartsField;
    for (const char* name : {"Btn_Close1", "Btn_Close2", "Btn_Back"}) AddClickListener<&Self::OnClose>(name);
    AddClickListener<&Self::OnNext>("Btn_Next");
    AddClickListener<&Self::OnPrev>("Btn_Prev");
    AddClickListener("Btn_Info", "SetMode", [this] { m_mode = Mode::Info, SetMode(false); });
    AddClickListener("Btn_Camera", "SetMode", [this] { m_mode = Mode::Camera, SetMode(false); });
    AddClickListener("EnergeBar", "ShowHelp", [this] { ShowHelp(!m_imageList["GuidePopup"]->Owner()->IsActive()); });
    AddClickListener("Dimmed", "ShowHelp", [this] { ShowHelp(false); });

    AddClickListener<&Self::OnChangeNickName>("Btn_Modify");
    AddClickListener<&Self::OnBookMark>("Btn_Bookmark");
    AddClickListener<&Self::OnShowAffection>("Affection");
    AddClickListener<&Self::OnFeeding>("Btn_Feeding");
    AddClickListener<&Self::OpenFavorites>("Btn_Call");
    AddClickListener<&Self::OnPresetChange>("Btn_PresetChange");
    AddClickListener<&Self::OnCancelPreset>("Btn_CancelPreset");

    AddClickListener<&Self::OnShowMoreList>("Btn_More");
    AddClickListener<&Self::OnShowAnimations>("Btn_Animation");
    AddClickListener<&Self::OnShowFriends>("Btn_Friends");
    for (const char* name : {"Btn_Color", "Tab_Color"}) AddClickListener<&Self::OnShowColor>(name);
    AddClickListener<&Self::OnShowSkin>("Tab_Skin");
    for (const char* name : {"Btn_HeadParts", "Tab_HeadParts"}) AddClickListener<&Self::OnShowHeadParts>(name);
    for (const char* name : {"Btn_FaceParts", "Tab_FaceParts"}) AddClickListener<&Self::OnShowFaceParts>(name);
    for (const char* name : {"Btn_BackParts", "Tab_BackParts"}) AddClickListener<&Self::OnShowBackParts>(name);
    for (const char* name : {"Btn_FootParts", "Tab_FootParts"}) AddClickListener<&Self::OnShowFootParts>(name);

    AddClickListener("LockHeadParts", "UnlockParts", [this] { UnlockParts(Head); });
    AddClickListener("LockFaceParts", "UnlockParts", [this] { UnlockParts(Face); });
    AddClickListener("LockBackParts", "UnlockParts", [this] { UnlockParts(Back); });
    AddClickListener("LockFootParts", "ExplainBarrier", [] { Wardrobe::ExplainBarrier(Wardrobe::Kind::Foot); });
    AddClickListener<&Self::UnlockList>("Btn_CostUnlockParts");
    AddClickListener<&Self::ExplainList>("Btn_ContentUnlockParts");

    m_loopGridView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
    for (UICharacterEquippedSlot* slot : Owner()->GetAllInChildren<UICharacterEquippedSlot>(true))
        m_equippedSlots.emplace_back(slot);
    m_group = Owner()->GetOrAdd<OpacityGroup>();
    m_speech = GetInChildren<SpeechBubbleUI>(true);
    m_words = m_speech->Owner()->Find("Words")->GetOrAdd<OpacityGroup>();
    m_selector = GetInChildren<UICameraSelector>(true);
    m_selector->m_finishedTakeShotCallback = [this](const std::string& path, std::shared_ptr<Texture> picture) {
        CompletedTakeShot(path, std::move(picture));
    };
    m_selector->HidesForFilms(*this);
}

// Words make way for a move: whoever jumps would hide behind them.
void UICharacterFocusing::OnLateFrame() {
    constexpr float FadeSeconds = 0.2f;
    const bool isMoving = m_model && m_model->m_animation->IsCurrentStateType(CharacterAnimationState::Point);
    m_words->SetOpacity(m_words->Opacity() + (isMoving ? -1.0f : 1.0f) * Time::Delta() / FadeSeconds);
}

void UICharacterFocusing::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_model) return;
    OnSet(Mode::Info, *opened->m_model, true);
    if (opened->m_mode == Mode::Camera) {
        m_mode = Mode::Camera;
        ShowPanels();
    }
    if (opened->m_mode == Mode::Info && !UserData::HasCompletedGuide(GuideField::CharacterFocusing))
        StartCharacterFocusingGuide();
}

void UICharacterFocusing::OnRefresh(ArgumentPtr argument) {
    UIBase::OnRefresh(std::move(argument));
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_model) return;
    if (m_model) {
        DismissFavorites();
        m_model->AI()->SetInteracting(false);
        TakePivotHome(*m_model);
    }
    OnSet(opened->m_mode, *opened->m_model, false);
}

void UICharacterFocusing::OnRefresh() {
    if (!m_model) return;
    OnPartsLockState(*m_model);
    if (m_listType == ListType::Animation) SetText("AnimationBarText", Wardrobe::MovesText(*m_model->m_data));
    if (m_listType == ListType::HeadParts) OnShowHeadParts();
    if (m_listType == ListType::FaceParts) OnShowFaceParts();
    if (m_listType == ListType::BackParts) OnShowBackParts();
    if (m_listType == ListType::FootParts) OnShowFootParts();
    if (m_mode == Mode::Camera) UICameraQuest::ShowWhenDue();
    SetEquippedSlots();
    OnPropOwnedIndicator();
}

void UICharacterFocusing::OnSet(Mode mode, CharacterModel& model, bool first) {
    m_mode = mode;
    m_model = &model;
    m_focusType = FocusType::Character;
    m_listType = ListType::None;
    ShowAffection();
    SetSpeechBubble(true);
    m_affectionTarget->SetTarget(model.Owner()->Find("Bone043"));

    const ItemContainer& items = *UserData::UserInventory;
    SetActive("AnimationNew_Noti", items.IsNew("character_animation"));
    SetActive("ColorNew_Noti", items.IsNew("character_color"));
    SetActive("HeadPartsNew_Noti", items.IsNewHeadParts());
    SetActive("BackPartsNew_Noti", items.IsNewBackParts());
    SetActive("FootPartsNew_Noti", items.IsNewFootParts());
    SetActive("FacePartsNew_Noti", items.IsNewFaceParts());
    Wardrobe::MarkNew(*this);
    OnPropOwnedIndicator();

    const bool isFree = model.AI()->Interactable();
    GetButton("Btn_Camera")->SetInteractable(isFree);
    SetActive("LockAction", !isFree);
    ShowHelp(false);
    ShowName();
    SetActive("Bookmark_On", model.m_data->m_bookmark);
    SetActive("Touch-Affection-Guide", false);
    m_coroutine.Stop();
    m_coroutine = StartRoutine(EnergeBarUpdate());
    OnActiveFeeding();
    SetMode(first);
    OnPartsLockState(model);
    SetEquippedSlots();  // of the places that are open now
}

void UICharacterFocusing::SetMode(bool first) {
    if (m_model->AI()->Interactable()) m_model->GetAI<CharacterAI>()->TurnToPlayer(first);
    ShowPanels();
    m_model->IgnoreShowFlag = m_mode == Mode::Camera;
    if (m_mode == Mode::Info) UIManager::Instance().Hide<UICameraQuest>();
}

void UICharacterFocusing::ShowPanels() {
    const bool isInfo = m_mode == Mode::Info;
    const bool isListOpen = m_listType != ListType::None;
    SetActive("Panel", isInfo);
    SetActive("ScrollRect", isInfo && isListOpen);
    SetActive("Menu", isInfo && !isListOpen);
    if (!isListOpen) SetActive("MysticAbilityInfo", false);
    m_info->SetActive(isInfo && !isListOpen);
    SetActive("Camera", !isInfo);
    const bool isGroup = !m_callFavoritesCharacters.empty();
    SetActive("PresetChanger", isGroup);
    for (const char* name : {"Btn_Info", "Btn_Call"}) GetButton(name)->Owner()->SetActive(!isGroup);
    if (!isInfo) m_selector->OnSelector(UICameraSelector::Mode::Photo, false);
}

void UICharacterFocusing::ShowName() {
    SetText("Nickname", m_model->m_data->m_nickName);
    m_characterInfo->SetActive(true);
}

// The hearts of all levels reached are full, and the next one as far as they have come.
void UICharacterFocusing::ShowAffection() {
    const CharacterData& data = *m_model->m_data;
    const int32_t reached = data.GetAffectionLevel();
    for (const DSCharacter_Affection_Level& level : TableDataManager::TableOf<DSCharacter_Affection_Level>().Rows()) {
        const int32_t n = level.Key();
        const std::string heart = GameUtil::Format("AffectionLevel-{0}", n);
        SetActive(GameUtil::Format("AffectionLevel-Outline-{0}", n), reached >= n);
        SetActive(heart, reached + 1 >= n);
        if (const auto image = GetImage(heart))
            image->SetFillAmount(n == reached + 1 ? data.NowAffectionPointNormalize() : 1);
    }
}

// The cover behind the help closes it.
void UICharacterFocusing::ShowHelp(bool shown) {
    SetActive("GuidePopup", shown);
    GetButton("Dimmed")->Owner()->SetActive(shown);
}

void UICharacterFocusing::CompletedTakeShot(const std::string& /*path*/, std::shared_ptr<Texture> picture) {
    if (!picture) return;
    UIScreenShot::Open(std::move(picture));
    if (m_model) CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Take_Photo, *m_model->m_data);
}

void UICharacterFocusing::OnNext() { Step(1); }
void UICharacterFocusing::OnPrev() { Step(-1); }

void UICharacterFocusing::Step(int step) {
    if (m_focusType == FocusType::Npc) return StepToHelper(step);
    std::vector<CharacterModel*> free = CharacterManager::Instance().GetAll<CharacterModel>(false);
    std::erase_if(free, [&](const CharacterModel* each) { return m_model != each && !each->AI()->Interactable(); });
    CharacterModel* next = Neighbour(free, m_model.Get(), step);
    if (!next) return;
    m_model->IgnoreShowFlag = false;
    m_model->AI()->SetInteracting(false);
    m_model->ResetPivot();
    m_model->InitProp();
    MainController::Instance()->ShowResident(*next, Mode::Info);
}

void UICharacterFocusing::StepToHelper(int step) {
    const CharacterManager& everybody = CharacterManager::Instance();
    const std::string* key = std::get_if<std::string>(&m_selectableID);
    const auto* present = key ? dynamic_cast<NpcBaseModel*>(everybody.Get(*key)) : nullptr;
    if (NpcBaseModel* next = Neighbour(everybody.GetAll<NpcBaseModel>(true), present, step)) LookAtHelper(*next);
}

bool UICharacterFocusing::AndroidFunc_GoBack() {
    OnClose();
    return true;
}

void UICharacterFocusing::OnClose() {
    if (!m_model) return Leave();
    DismissFavorites();
    m_model->InitProp();
    m_model->IgnoreShowFlag = false;
    if (!IsCharging(*m_model)) m_model->AI()->ResetDoingNow(true);
    m_model->AI()->SetPause(false);
    if (m_listType == ListType::None) {
        m_model->ResetPivot();
        return Leave();
    }
    if (m_focusType == FocusType::Npc) LookAtResident();
    m_listType = ListType::None;
    m_selectableID = 0;
    if (!IsCharging(*m_model)) m_model->GetAI<CharacterAI>()->TurnToPlayer(false);
    ShowPanels();
    SetEquippedSlots();  // which keep what they show while the menu is hidden
    TakePivotHome(*m_model);
}

void UICharacterFocusing::Leave() {
    SetSpeechBubble(false);
    if (m_model) m_model->AI()->SetInteracting(false);
    Hide();
    if (MainController* main = MainController::Instance()) main->OnResetCamera();
}

void UICharacterFocusing::Hide() {
    DismissFavorites();  // also when something else needs the camera
    UIBase::Hide();
    if (!UserData::UserInventory) return;
    for (const char* kind : {"character_prop", "character_color", "character_animation"})
        UserData::UserInventory->Check(kind);
}

void UICharacterFocusing::LookAtResident() {
    m_focusType = FocusType::Character;
    ShowName();
    MainController::Instance()->TakeCameraTo(*m_model);
}

void UICharacterFocusing::LookAtHelper(NpcBaseModel& helper) {
    m_focusType = FocusType::Npc;
    m_characterInfo->SetActive(false);
    SetText("Nickname", Localization::GetText(helper.GetData()->Data->Title_));
    m_selectableID = helper.m_key;
    MainController::Instance()->TakeCameraTo(helper);
    m_loopGridView->Redraw();
}
