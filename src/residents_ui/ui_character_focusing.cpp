/*
 * Runs the close look at one resident, with their wardrobe, their wish, the favourites called to
 * their side and the way to their neighbours. Open takes the model, Set puts the state back to a
 * closed list, and SetMode chooses the mode. ShowPanels works out what is visible from the mode,
 * m_listType and m_group, so it has to follow a change of any of them. While a helper is in view,
 * m_focusType says so, but m_model is still the resident. OnClose first leaves an open list, and
 * only the next time the window.
 */
#include "residents_ui/ui_character_focusing.h"

#include <algorithm>

#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "actors/character_photosynthesis_updater.h"
#include "actors/npc_base_model.h"
#include "common/account/guide_field.h"
#include "core/camera_manager.h"
#include "data/localization.h"
#include "engine/interface/world_anchor.h"
#include "engine/scene_object.h"
#include "player/item_container.h"
#include "player/user_guides.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_character_favorites_popup.h"
#include "residents_ui/ui_character_resources_popup.h"
#include "residents_ui/wardrobe_list.h"
#include "residents_ui/wardrobe_menu.h"
#include "ui/button_scale.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICharacterFocusing);

namespace {
constexpr float PivotSeconds = 0.25f;

using Wardrobe::Kind;
using ListType = UICharacterFocusing::ListType;
using Cupboard = UICharacterResourcesPopup::ListType;

struct ListKind {
    ListType list;
    Kind kind;
    Cupboard cupboard;
};
// Ties each list of this window to its kind in the wardrobe and its page in the cupboard. A new
// list needs a row here, as the lookups take it for granted that they find one.
constexpr ListKind Lists[] = {
    {ListType::Color, Kind::Color, Cupboard::Color},
    {ListType::SpecialSkin, Kind::SpecialSkin, Cupboard::SpecialSkin},
    {ListType::HeadParts, Kind::Head, Cupboard::HeadParts},
    {ListType::FaceParts, Kind::Face, Cupboard::FaceParts},
    {ListType::BackParts, Kind::Back, Cupboard::BackParts},
    {ListType::FootParts, Kind::Foot, Cupboard::FootParts},
    {ListType::Animation, Kind::Moves, Cupboard::Animation},
    {ListType::Friends, Kind::Friends, Cupboard::Friends},
};

// Needs a list that has a row. None has none, and the search would then give the end of the table,
// which must not be read; so m_listType has to be a real list before it is passed here.
const ListKind& Of(ListType list) { return *std::ranges::find(Lists, list, &ListKind::list); }

// The buttons open a list from the menu, the tabs change between lists; both end in OpenList. The
// special skins have only a tab, the moves and friends only a button.
constexpr std::pair<const char*, ListType> ListButtons[] = {
    {"Btn_Animation", ListType::Animation}, {"Btn_Friends", ListType::Friends},
    {"Btn_Color", ListType::Color},         {"Btn_HeadParts", ListType::HeadParts},
    {"Btn_FaceParts", ListType::FaceParts}, {"Btn_BackParts", ListType::BackParts},
    {"Btn_FootParts", ListType::FootParts}, {"Tab_Color", ListType::Color},
    {"Tab_Skin", ListType::SpecialSkin},    {"Tab_HeadParts", ListType::HeadParts},
    {"Tab_FaceParts", ListType::FaceParts}, {"Tab_BackParts", ListType::BackParts},
    {"Tab_FootParts", ListType::FootParts}};

void TakePivotHome(CharacterModel& resident) { resident.LocalMovePivot(resident.PivotOrigin, PivotSeconds, {}); }

bool IsCharging(const CharacterModel& resident) {
    using enum CharacterPhotosynthesisUpdater::AntenaStatus;
    const auto& energy = resident.m_photosynthesisUpdater;
    return energy && energy->m_currentStatus == Charging;
}
}  // namespace

void UICharacterFocusing::OnCreate() {
    UICloseLook::OnCreate();
    using Self = UICharacterFocusing;
    using enum CharacterData::PartsField;
    AddClickListener<&Self::OnClose>("Btn_Back");
    AddWayOn("Btn_Next", {"OnNext", this, [this] { Step(1); }});
    AddWayOn("Btn_Prev", {"OnPrev", this, [this] { Step(-1); }});
    AddClickListener("EnergeBar", "ShowHelp", [this] { ShowHelp(!m_imageList["GuidePopup"]->Owner()->IsActive()); });
    AddClickListener("Dimmed", "ShowHelp", [this] { ShowHelp(false); });

    AddClickListener<&Self::OnChangeNickName>("Btn_Modify");
    AddClickListener<&Self::OnBookMark>("Btn_Bookmark");
    AddClickListener<&Self::OnShowAffection>("Affection");
    AddClickListener<&Self::OnFeeding>("Btn_Feeding");
    AddClickListener<&Self::OpenFavorites>("Btn_Call");
    AddClickListener<&Self::OnPresetChange>("Btn_PresetChange");
    AddClickListener<&Self::OnCancelPreset>("Btn_CancelPreset");

    for (const auto& [button, list] : ListButtons)
        AddClickListener(button, "OpenList", [this, list] { OpenList(list); });
    AddClickListener<&Self::OnShowMoreList>("Btn_More");
    AddClickListener("LockHeadParts", "UnlockParts", [this] { UnlockParts(Head); });
    AddClickListener("LockFaceParts", "UnlockParts", [this] { UnlockParts(Face); });
    AddClickListener("LockBackParts", "UnlockParts", [this] { UnlockParts(Back); });
    AddClickListener("LockFootParts", "ExplainBarrier", [] { Wardrobe::ExplainBarrier(Kind::Foot); });
    AddClickListener("Btn_CostUnlockParts", "UnlockParts",
                     [this] { UnlockParts(Wardrobe::PartsOf(Of(m_listType).kind)); });
    AddClickListener("Btn_ContentUnlockParts", "ExplainBarrier",
                     [this] { Wardrobe::ExplainBarrier(Of(m_listType).kind); });

    m_list->Begin(*this);
    m_wish.Begin(*this);
}

void UICharacterFocusing::OnLateFrame() {
    // Asked anew in each late frame, since the pointing begins and ends without a call to this
    // window. There may be no model before the first Open.
    const bool isMoving = m_model && m_model->m_animation->IsCurrentStateType(CharacterAnimationState::Point);
    m_wish.MakeWay(isMoving || CurrentMode() == Mode::Camera);
}

bool UICharacterFocusing::IsAbout(const CharacterData& resident) const {
    return m_model && m_model->m_data == &resident;
}

void UICharacterFocusing::Open(bool first) {
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !opened->m_model) return;
    // The former resident must be let go while m_model still points to them: their guests leave,
    // the flag is cleared, they are free to act again and their pivot goes home.
    if (!first && m_model) {
        m_group.Dismiss();
        m_model->IgnoreShowFlag = false;
        m_model->AI()->SetInteracting(false);
        TakePivotHome(*m_model);
    }
    m_model = opened->m_model;
    Set();
    // The first opening starts in Info, even if the camera was asked for; the switch to it comes
    // further down.
    SetMode(first ? Mode::Info : opened->m_mode, first);
    WardrobeMenu::Show(*this, *m_model->m_data);  // its places show nothing before it is there
    // Without the stop, the routine of the former opening would go on beside the new one.
    m_coroutine.Stop();
    m_coroutine = StartRoutine(EnergeBarUpdate());
    if (first && opened->m_mode == Mode::Camera) {
        // Calls the base directly, so the resident isn't told to turn to the player a second time.
        // The guide is left for an opening without the camera.
        UICloseLook::SetMode(Mode::Camera);
        ShowPanels();
    } else if (first && !UserData::HasCompletedGuide(GuideField::CharacterFocusing)) {
        StartCharacterFocusingGuide();
    }
}

void UICharacterFocusing::Set() {
    // Both are put back before anything is shown, so that a helper in view or a list left open
    // doesn't carry over to the next resident. m_model must be set by now.
    m_focusType = FocusType::Character;
    m_listType = ListType::None;
    ShowName();
    ShowAffection();
    m_affectionTarget->SetTarget(m_model->Owner()->Find("Bone043"));
    SetActive("Touch-Affection-Guide", false);
    SetActive("Bookmark_On", m_model->m_data->m_bookmark);
    WardrobeMenu::MarkNew(*this);
    m_wish.Show(*m_model);
    OnActiveFeeding();
}

void UICharacterFocusing::OnRefresh() {
    if (!m_model) return;
    UICloseLook::OnRefresh();
    const CharacterData& data = *m_model->m_data;
    // While a helper is in view, this text bears the helper's title, which a refresh must not
    // overwrite.
    if (m_focusType == FocusType::Character) SetText("Nickname", data.m_nickName);
    SetActive("Bookmark_On", data.m_bookmark);
    if (m_listType != ListType::None) {
        HushBehindList();
        m_list->Refresh();
    }
    WardrobeMenu::Show(*this, data);
    WardrobeMenu::MarkNew(*this);
    ShowFeeding();
}

void UICharacterFocusing::SetMode(Mode mode, bool waves) {
    // Somebody who can't be interacted with isn't made to turn.
    if (m_model->AI()->Interactable()) m_model->GetAI<CharacterAI>()->TurnToPlayer(waves);
    m_model->IgnoreShowFlag = mode == Mode::Camera;
    // The base has to take the mode before ShowPanels, which reads it back through CurrentMode.
    UICloseLook::SetMode(mode);
    ShowHelp(false);
    ShowPanels();
}

void UICharacterFocusing::ShowPanels() {
    // In Info without a list, the menu and m_info show; with a list open, the scroll area takes
    // their place; in any other mode, the whole panel is hidden. While favourites are there, the
    // preset changer stands in for the info and call buttons.
    const bool isInfo = CurrentMode() == Mode::Info;
    const bool isListOpen = m_listType != ListType::None;
    SetActive("Panel", isInfo);
    SetActive("ScrollRect", isInfo && isListOpen);
    SetActive("Menu", isInfo && !isListOpen);
    if (!isListOpen) SetActive("MysticAbilityInfo", false);
    m_info->SetActive(isInfo && !isListOpen);
    SetActive("PresetChanger", !m_group.IsEmpty());
    for (const char* name : {"Btn_Info", "Btn_Call"}) GetButton(name)->Owner()->SetActive(m_group.IsEmpty());
}

void UICharacterFocusing::ShowName() {
    SetText("Nickname", m_model->m_data->m_nickName);
    m_characterInfo->SetActive(true);
}

// The cover behind the help closes it.
void UICharacterFocusing::ShowHelp(bool shown) {
    SetActive("GuidePopup", shown);
    GetButton("Dimmed")->Owner()->SetActive(shown);
}

void UICharacterFocusing::CompletedTakeShot(std::shared_ptr<Texture> picture) {
    // Must be noted before the picture is moved away. A shot that gave no picture earns no
    // affection.
    const bool isTaken = picture != nullptr;
    UICloseLook::CompletedTakeShot(std::move(picture));
    if (isTaken && m_model)
        CharacterAffectionManager::Instance().Doing(CharacterAffectionManager::Take_Photo, *m_model->m_data);
}

// To the next one who has time.
void UICharacterFocusing::Step(int step) {
    if (m_focusType == FocusType::Npc) return StepToHelper(step);
    const auto everybody = CharacterManager::Instance().GetAll<CharacterModel>(false);
    // False passes over somebody who is busy, true ends the search. Coming round to the present
    // resident also ends it, with nothing changed. The present one is let go before the next is
    // taken, and the new close look begins in Info.
    VisitNeighbour(everybody, m_model.Get(), step, [this](CharacterModel* next) {
        if (next == m_model.Get()) return true;
        if (!next->AI()->Interactable()) return false;
        m_model->AI()->SetInteracting(false);
        m_model->ResetPivot();
        m_model->InitProp();
        CloseLook::GoOnTo(*next, Mode::Info);
        return true;
    });
}

void UICharacterFocusing::StepToHelper(int step) {
    const CharacterManager& everybody = CharacterManager::Instance();
    // Null when no helper is chosen or the key belongs to no helper. Helpers aren't asked whether
    // they are busy; the first neighbour is taken.
    auto* present = dynamic_cast<NpcBaseModel*>(everybody.Get(m_list->ChosenHelper()));
    VisitNeighbour(everybody.GetAll<NpcBaseModel>(true), present, step, [&](NpcBaseModel* next) {
        if (next != present) LookAtHelper(*next);
        return true;
    });
}

void UICharacterFocusing::OnClose() {
    if (!m_model) return Leave();
    m_group.Dismiss();
    m_model->InitProp();
    m_model->IgnoreShowFlag = false;
    // Whoever is charging is left at it: they are neither reset here nor turned to the player
    // below.
    if (!IsCharging(*m_model)) m_model->AI()->ResetDoingNow(true);
    m_model->AI()->SetPause(false);
    // With no list open, this leaves the window. Otherwise it only goes back from the list to the
    // menu, and from a helper to the resident, and the resident stays in the close look.
    if (m_listType == ListType::None) {
        m_model->ResetPivot();
        return Leave();
    }
    if (m_focusType == FocusType::Npc) LookAtResident();
    m_listType = ListType::None;
    if (!IsCharging(*m_model)) m_model->GetAI<CharacterAI>()->TurnToPlayer(false);
    ShowPanels();
    WardrobeMenu::Show(*this, *m_model->m_data);  // which keeps what it shows while it is hidden
    TakePivotHome(*m_model);
}

void UICharacterFocusing::Leave() {
    m_wish.Hide();
    if (m_model) m_model->AI()->SetInteracting(false);
    UICloseLook::OnClose();
}

void UICharacterFocusing::Hide() {
    // The guests are dismissed here as well as in OnClose, because the window can be hidden
    // without its back button.
    m_group.Dismiss();                                        // also when something else needs the camera
    UIManager::Instance().Hide<UICharacterFavoritesPopup>();  // nobody can be called any more
    UICloseLook::Hide();
    if (!UserData::UserInventory) return;
    for (const char* kind : {"character_prop", "character_color", "character_animation"})
        UserData::UserInventory->Check(kind);
}

void UICharacterFocusing::LookAtResident() {
    m_focusType = FocusType::Character;
    ShowName();
    CloseLook::TakeCameraTo(*m_model);
}

// Only the camera, the name and the chosen entry move to the helper. The resident's own info is
// hidden, and LookAtResident brings it back.
void UICharacterFocusing::LookAtHelper(NpcBaseModel& helper) {
    m_focusType = FocusType::Npc;
    m_characterInfo->SetActive(false);
    SetText("Nickname", Localization::GetText(helper.GetData()->Data->Title_));
    CloseLook::TakeCameraTo(helper);
    m_list->Choose(helper.m_key);
}

// Whoever has a friend is asked about them first. One who is in the record, but left for somebody else before the game
// began anew, stands in nobody's way.
void UICharacterFocusing::OpenList(ListType list) {
    const CharacterData& data = *m_model->m_data;
    // Both the record and the model must know of a friend. With only the record, the list opens as
    // it does for somebody without one.
    if (list == ListType::Friends && data.m_friendID != 0 && !m_model->m_friendKey.empty()) return ShowFriend(false);
    const auto kind = Of(list).kind;
    const bool isClosed = Wardrobe::IsClosed(data, kind);
    // The menu's padlocks answer for closed places.
    if (isClosed && !Wardrobe::PlaceOf(kind).empty() && m_listType == ListType::None) return;

    constexpr float PivotDrop = 0.15f;
    // Stores the new list and compares the former one in one step. From Color to HeadParts, the
    // exchange gives Color, so isOpen is false; a second tap on HeadParts gives true. The calls
    // below read m_listType, so it has to be set before them.
    const bool isOpen = std::exchange(m_listType, list) == list;
    if (!isOpen) ButtonScale::ForgetAllCallbacks();  // of two quick taps, the first counts
    m_model->AI()->SetInteracting(false);
    m_model->GetAI<CharacterAI>()->ShowFront();
    // The drop is measured from PivotOrigin, not from where the pivot is now. Going from list to
    // list therefore keeps it at 0.15 below, instead of sinking further each time.
    m_model->LocalMovePivot(m_model->PivotOrigin - glm::vec3(0, PivotDrop, 0), PivotSeconds, {});
    HushBehindList();
    ShowPanels();
    m_list->Show(*m_model, kind, isOpen);
    if (kind != Kind::Friends && !UserData::HasCompletedGuide(GuideField::CharacterInventory))
        StartCharacterInventoryGuide();
}

// Whoever is being dressed wishes for nothing.
void UICharacterFocusing::HushBehindList() {
    const auto kind = Of(m_listType).kind;
    // A closed place with a parts field can't be dressed yet, so the wish may stay beside it, as
    // it may beside the moves and the friends. Needs an open list, because Of has no row for None.
    const bool isBarred = Wardrobe::IsClosed(*m_model->m_data, kind) && Wardrobe::PartsOf(kind) != 0;
    if (kind != Kind::Moves && kind != Kind::Friends && !isBarred) m_wish.Hide();
}

void UICharacterFocusing::OnShowMoreList() {
    if (m_listType == ListType::None) return;
    if (m_focusType == FocusType::Npc) LookAtResident();
    m_list->Choose({});  // the list of friends is still open afterwards
    // Turns the cupboard's page back into a list of this window by the same table, so each page
    // that it reports, apart from the friends, needs a row there. OpenList then shows that list,
    // even if it is another than the one the player came from.
    const auto follow = WhileThere(this, [this](Cupboard list) {
        if (list != Cupboard::Friends) OpenList(std::ranges::find(Lists, list, &ListKind::cupboard)->list);
    });
    UIManager::Instance().ShowUI<UICharacterResourcesPopup>({
        .m_listType = Of(m_listType).cupboard,
        .m_model = m_model.Get(),
        .m_onChangedValue = follow,
    });
}

void UICharacterFocusing::UnlockParts(CharacterData::PartsField partsID) {
    constexpr int32_t UnlockText = 59;
    if (m_model) Wardrobe::UnlockParts(*m_model->m_data, partsID, UnlockText);
}

void UICharacterFocusing::OpenFavorites() {
    UIManager::Instance().ShowUI<UICharacterFavoritesPopup>({
        .m_key = m_model->m_data->Key,
        .m_callback = WhileThere(this, &UICharacterFocusing::OnCallFavoritesCharacter),
    });
}

void UICharacterFocusing::OnCallFavoritesCharacter(const std::vector<std::string>& callFavor) {
    // The group must be filled first: its icon is read next, and ShowPanels asks whether it is
    // empty to change the call button for the preset changer.
    m_group.Call(*m_model, callFavor);
    SetIcon("Btn_PresetChange", m_group.Icon());
    ShowPanels();
}

void UICharacterFocusing::OnPresetChange() {
    m_group.Rearrange();
    // Read again after the rearrangement, so that the button shows the icon the group has now.
    SetIcon("Btn_PresetChange", m_group.Icon());
}

void UICharacterFocusing::OnCancelPreset() {
    // Has to come before ShowPanels, which brings back the info and call buttons only once the
    // group is empty. The resident then turns to the player again.
    m_group.Dismiss();
    ShowPanels();
    m_model->GetAI<CharacterAI>()->TurnToPlayer(false);
}
