/*
 * Shows a special visitor near by with their name, tags, line of the day and favourite mark, and a
 * tooltip that depends on whether their stay runs out. Set takes the visitor's id from the
 * argument, and the other methods work from that member. The story popup takes this screen's place
 * and opens it again through a callback, and the arrows lead on to a neighbour in the player's
 * list of visitors.
 */
#include "residents_ui/ui_special_character_focusing.h"

#include "actors/special_base_model.h"
#include "common/tables/item_rows.h"
#include "data/localization.h"
#include "engine/scene_object.h"
#include "net/server_sync_time.h"
#include "player/special_container.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_special_character_story_popup.h"
#include "residents_ui/ui_special_character_tooltip.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UISpecialCharacterFocusing);

namespace {
// Each of these buttons carries a tooltip of its own among its children; SetKind shows one button
// and hides the other.
constexpr const char* KindButtons[] = {"Mortal", "Immortal"};
}  // namespace

UISpecialCharacterFocusing::UIArgument UISpecialCharacterFocusing::Sample() { return {.m_specialID = 6002}; }

void UISpecialCharacterFocusing::OnCreate() {
    UICloseLook::OnCreate();
    using Self = UISpecialCharacterFocusing;
    AddClickListener<&Self::HideTooltips>("Dimmed");
    for (const char* name : KindButtons) AddClickListener(name, "OnTooltip", [this, name] { OnTooltip(name); });
    AddClickListener<&Self::OnFavor>("Btn_Favor");
    AddClickListener<&Self::OnStory>("Btn_Tooltip");
    AddClickListener("Btn_Next", "OnNext", [this] { Visit(1); });
    AddClickListener("Btn_Prev", "OnPrev", [this] { Visit(-1); });
}

void UISpecialCharacterFocusing::OnShow() {
    UICloseLook::OnShow();
    HideTooltips();  // which may still tell of somebody else
}

void UISpecialCharacterFocusing::Set() {
    // The id comes first, since SetKind and ShowLine below read the member.
    m_specialID = GetArgument<UIArgument>()->m_specialID;
    SetText("HashTagText", Localization::GetText<DSSpecial_Scenario>(m_specialID, "HashTag_"));
    SetText("SpecialName", Localization::GetText<DSItem>(m_specialID, "Title_"));
    SetActive("FavorOn", SpecialData::IsFavorite(m_specialID));
    SetKind();
    ShowLine();
}

void UISpecialCharacterFocusing::OnRefresh() {
    UICloseLook::OnRefresh();
    ShowLine();
    // A tooltip that is open is filled again as well, so that it doesn't fall behind the rest of
    // the screen.
    for (UISpecialCharacterTooltip* open : Owner()->GetAllInChildren<UISpecialCharacterTooltip>())
        open->Set(m_specialID);
}

void UISpecialCharacterFocusing::ShowLine() {
    const auto lines = RowsOf<DSSpecial_Feed>(m_specialID);
    // The day of the month on the device's calendar picks the line: with 5 lines, the 12th gives
    // 12 % 5 = 2, the third one. A visitor without lines gets an empty text, which also keeps the
    // remainder from dividing by zero.
    const auto today = static_cast<size_t>(Now().OnDevice().Day());
    SetText("DescText", lines.empty() ? "" : Localization::GetText(lines[today % lines.size()].Desc_));
}

void UISpecialCharacterFocusing::SetKind() {
    const auto* visitor = TableDataManager::GetData<DSSpecial>(m_specialID);
    if (!visitor) return;
    // A UseExpired of 0 marks one who stays. An id without a row leaves both buttons as they were,
    // and an empty sign leaves the icon alone.
    const bool stays = visitor->UseExpired == 0;
    GetButton("Immortal")->Owner()->SetActive(stays);
    GetButton("Mortal")->Owner()->SetActive(!stays);
    if (const std::string sign = UISpecialCharacterTooltip::SignOf(*visitor); !sign.empty())
        SetIcon(stays ? "ImmortalIcon" : "MortalIcon", sign);
}

void UISpecialCharacterFocusing::SetMode(Mode mode) {
    UICloseLook::SetMode(mode);
    SetActive("Info", mode == Mode::Info);
}

void UISpecialCharacterFocusing::OnTooltip(const char* button) {
    // The tooltip is still switched off at this point, so the search has to take in inactive
    // children too.
    const Ref tooltip = GetButton(button)->GetInChildren<UISpecialCharacterTooltip>(true);
    tooltip->Owner()->SetActive(true);
    tooltip->Set(m_specialID);
    // A click on this layer, wired in OnCreate, closes the tooltip again.
    GetButton("Dimmed")->Owner()->SetActive(true);
}

void UISpecialCharacterFocusing::HideTooltips() {
    GetButton("Dimmed")->Owner()->SetActive(false);
    for (const char* name : KindButtons)
        Ref(GetButton(name)->GetInChildren<UISpecialCharacterTooltip>(true))->Owner()->SetActive(false);
}

void UISpecialCharacterFocusing::OnFavor() {
    SpecialData::ToggleFavorite(m_specialID);
    // The mark is read back after the toggle, so it shows what is stored and not a guess.
    SetActive("FavorOn", SpecialData::IsFavorite(m_specialID));
}

void UISpecialCharacterFocusing::OnStory() {
    Hide();
    UIManager::Instance().ShowUI<UISpecialCharacterStoryPopup>({
        .m_specialID = m_specialID,
        .m_callback =
            [id = m_specialID] { UIManager::Instance().ShowUI<UISpecialCharacterFocusing>({.m_specialID = id}); },
    });
}

void UISpecialCharacterFocusing::Visit(int step) {
    std::vector<int32_t> visitors;
    for (const SpecialData& each : UserData::UserSpecial->GetAll()) visitors.push_back(each.Key);
    // The callback reports whether the visitor has a model in the world to look at. One who is in
    // the player's list but has no model gives false, and the view isn't moved.
    VisitNeighbour(visitors, m_specialID, step, [](int32_t id) {
        SpecialBaseModel* visitor = SpecialBaseModel::Find(id);
        if (visitor) CloseLook::At(*visitor, false);
        return visitor != nullptr;
    });
}
