/*
 * Lets the player choose among the bookmarked residents and hands the chosen keys to whoever
 * opened the window. OnShow gathers the candidates, the list draws a row for each, and a tap comes
 * back through the row's callback to SetSelect, which changes m_selected and redraws. Without
 * candidates, the way to the album stands in place of the Ok button. Only Ok calls back.
 */
#include "residents_ui/ui_character_favorites_popup.h"

#include <algorithm>

#include "common/game_util.h"
#include "data/localization.h"
#include "engine/interface/recycling_grid.h"
#include "engine/scene_object.h"
#include "player/character_container.h"
#include "residents_ui/ui_character_book_mark_popup.h"
#include "residents_ui/ui_character_book_mark_slot.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UICharacterFavoritesPopup);

void UICharacterFavoritesPopup::OnCreate() {
    UIBase::OnCreate();
    using Self = UICharacterFavoritesPopup;
    AddClickListener<&Self::OnOk>("Btn_Ok");
    AddClickListener<&Self::OnShortCut>("Btn_Shortcut");
    AddClickListener<&Self::Hide>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UICharacterFavoritesPopup::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    if (!opened || !UserData::UserCharacter) return;
    m_callback = opened->m_callback;
    m_selected.clear();
    m_datas.clear();
    // The candidates are gathered once for each opening, as pointers into the container. The
    // resident whom they come to is left out.
    for (CharacterData& each : UserData::UserCharacter->GetAll())
        if (each.m_bookmark && each.Key != opened->m_key) m_datas.push_back(&each);
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
    const bool isEmpty = m_datas.empty();
    m_textList["EmptyText"]->Owner()->SetActive(isEmpty);
    GetButton("Btn_Shortcut")->Owner()->SetActive(isEmpty);
    GetButton("Btn_Ok")->Owner()->SetActive(!isEmpty);
    ShowSelected();
}

void UICharacterFavoritesPopup::OnRefresh() { m_loopListView->Redraw(); }

SceneObject* UICharacterFavoritesPopup::OnGetItemByIndex(int index) {
    if (index < 0 || index >= std::ssize(m_datas)) return nullptr;
    auto* row = m_loopListView->NewItem<UICharacterBookMarkSlot>("UICharacterBookMarkSlot");
    row->Set(
        m_datas[static_cast<size_t>(index)]->Key, m_selected, [this](const std::string& key) { SetSelect(key); }, true);
    // This must follow Set, which was given the chosen keys as marks and so turned the bookmark
    // off for those not chosen. Here everybody has one.
    row->SetMarkOn();
    return row->Owner();
}

void UICharacterFavoritesPopup::SetSelect(const std::string& key) {
    constexpr int32_t AtOnceText = 20167;
    // A tap on somebody chosen takes them out, and those after them move up. With A, B, C and D
    // chosen, E only brings the toast; after a tap on B, the order is A, C, D, and E can become
    // the fourth.
    if (const auto place = std::ranges::find(m_selected, key); place != m_selected.end())
        m_selected.erase(place);
    else if (m_selected.size() < m_maxSelectCount)
        m_selected.push_back(key);
    else
        GameNotificationManager::Toast(GameUtil::Format(Text(AtOnceText), m_maxSelectCount));
    // The key is a reference to the row's own m_id, which a redraw may overwrite, so it must not
    // be used from here on.
    m_loopListView->Redraw();
    ShowSelected();
}

void UICharacterFavoritesPopup::ShowSelected() {
    SetText("CountText", GameUtil::Format("{0} / {1}", m_selected.size(), m_maxSelectCount));
    GetButton("Btn_Ok")->SetInteractable(!m_selected.empty());
    // Goes through all the places, not just the filled ones, so that those left over are hidden.
    // Index 0 is "Chosen1".
    for (size_t i = 0; i < m_maxSelectCount; ++i) {
        const CharacterData* chosen = i < m_selected.size() ? UserData::UserCharacter->Get(m_selected[i]) : nullptr;
        const std::string place = GameUtil::Format("Chosen{0}", i + 1);
        SetActive(place, chosen != nullptr);
        if (chosen) SetIcon(place, chosen->Data->Icon);
    }
}

void UICharacterFavoritesPopup::OnOk() {
    Hide();
    if (m_callback) m_callback(m_selected);
}

void UICharacterFavoritesPopup::OnShortCut() {
    Hide();
    UIManager::Instance().ShowUI<UICharacterBookMarkPopup>({.m_disableTabs = true});
}
