/*
 * Shows a badge for a count and colours it by comparing that count with the one last seen, kept in
 * UserPrefs under m_news. Show takes the count and OnLateFrame compares it each frame, while
 * StandFor paints what it is told.
 */
#include "ui/news_mark.h"

#include "data/user_prefs.h"
#include "engine/interface/rounded_rectangle.h"
#include "ui/palette.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(NewsMark);

void NewsMark::Show(int things) {
    if (std::exchange(m_things, things) == things) return;
    // After 3 were seen, a single new thing would stay pale, as 1 > 3 fails; with 0 stored it is
    // red.
    if (things == 0 && UserPrefs::GetInt(m_news, 0) != 0) UserPrefs::SetInt(m_news, 0);
    Owner()->SetActive(things > 0);
    OnLateFrame();
}

void NewsMark::Show(UIComponent& widget, std::string_view mark, int things, std::string_view number) {
    if (things > 0 && !number.empty()) widget.SetText(number, std::to_string(things));
    widget.GetImage(mark)->Need<NewsMark>().Show(things);
}

void NewsMark::StandFor(int things, bool isNew) {
    Owner()->SetActive(things > 0);
    Paint(isNew);
}

void NewsMark::OnLateFrame() {
    if (m_news.empty()) return;
    int seen = UserPrefs::GetInt(m_news, 0);
    if (seen != m_things && IsLookedAt()) UserPrefs::SetInt(m_news, seen = m_things);
    Paint(m_things > seen);
}

bool NewsMark::IsLookedAt() const {
    // The current tab's button can't be pressed, which is how it is recognised.
    if (m_tab) return !m_tab->IsInteractable();
    return !m_screen.empty() && UIManager::Instance().IsShowUI(m_screen);
}

void NewsMark::Paint(bool isNew) {
    if (std::exchange(m_isNew, isNew) == isNew) return;
    for (auto* ground : Owner()->GetAllInChildren<RoundedRectangle>(true))
        ground->SetColor(isNew ? Palette::Red : Palette::PaleRed);
    for (auto* words : Owner()->GetAllInChildren<Label>(true))
        words->SetColor(isNew ? Palette::OnRed : Palette::OnPaleRed);
}
