/*
 * Shows a group of guide pages that the player turns by button or by swipe. Show collects the rows
 * of the group, and each way of turning goes through Select, which keeps the index in range and
 * fills in the page. Closing starts the pause of Guide::LeaveAlone and then calls the callback,
 * through which further groups queue up behind the open one.
 */
#include "tutorial/ui_tutorial_guide_popup.h"

#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "data/localization.h"
#include "engine/interface/interface.h"
#include "tutorial/guide.h"
#include "tutorial/ui_tutorial_guide_slot.h"
#include "ui/late_image.h"
#include "ui/screen_samples.h"
#include "ui/ui_dot_indicator.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITutorialGuidePopup);

UITutorialGuidePopup::UIArgument UITutorialGuidePopup::Sample() { return {.m_guideGroup = "Tutorial_Guide6"}; }

void UITutorialGuidePopup::Open(std::string guideGroup, std::function<void()> onClose) {
    if (auto* open = UIManager::Instance().GetUI<UITutorialGuidePopup>();
        open && open->IsShow() && !open->IsClosing()) {
        // The new group hangs on behind the callback that is already there. If B waits behind A
        // and C is asked for, C wraps the callback that opens B, so B is asked for before C.
        open->m_callback = [before = open->m_callback, guideGroup, onClose] {
            if (before) before();
            Open(guideGroup, onClose);
        };
        return;
    }
    UIManager::Instance().ShowUI<UITutorialGuidePopup>(
        {.m_guideGroup = std::move(guideGroup), .m_callback = std::move(onClose)});
}

void UITutorialGuidePopup::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UITutorialGuidePopup::OnNext>("Btn_Next");
    AddClickListener<&UITutorialGuidePopup::Hide>("Btn_Ok");
    for (UIDotIndicator* dot : Owner()->GetAllInChildren<UIDotIndicator>(true)) m_dots.emplace_back(dot);
    for (UITutorialGuideSlot* slot : Owner()->GetAllInChildren<UITutorialGuideSlot>(true)) m_slots.emplace_back(slot);
}

void UITutorialGuidePopup::Show() {
    UIBase::Show();
    const auto argument = GetArgument<UIArgument>();
    if (!argument) return;
    m_callback = argument->m_callback;
    m_guide.clear();
    // Only pointers to the rows are kept, so the rows must outlive their use here.
    for (const DSGuide& page : RowsOf<DSGuide>(argument->m_guideGroup)) m_guide.push_back(&page);
    for (size_t i = 0; i < m_dots.size(); ++i) {
        // A single page needs no dots. With 3 pages and 5 dots, the first three show.
        m_dots[i]->Owner()->SetActive(m_guide.size() > 1 && i < m_guide.size());
        m_dots[i]->Set(static_cast<int>(i), {});
    }
    Select(m_index);
}

void UITutorialGuidePopup::Select(int index) {
    const int last = static_cast<int>(m_guide.size()) - 1;
    // Callers may pass an index beyond either end: with 3 pages, 3 becomes 2 and -1 becomes 0.
    // With no pages last is -1 and so is the index, which leaves only the Ok button and fills in
    // nothing.
    m_index = std::min(std::max(index, 0), last);
    GetButton("Btn_Next")->Owner()->SetActive(m_index < last);
    GetButton("Btn_Ok")->Owner()->SetActive(m_index >= last);
    for (const Ref<UIDotIndicator>& dot : m_dots) dot->Select(m_index);
    if (m_index >= 0) Set(*m_guide[static_cast<size_t>(m_index)]);
}

void UITutorialGuidePopup::Set(const DSGuide& page) {
    GetImage("Thumbnail")->Owner()->GetOrAdd<LateImage>()->Show(page.Thumbnail);
    SetText("TitleText", Localization::GetText(page.Title_));
    const auto rows = RowsOf<DSGuide_Setting>(page.GuideID);
    for (size_t i = 0; i < m_slots.size(); ++i) {
        // Slots without a row are switched off, so nothing of a fuller page before stays visible.
        m_slots[i]->Owner()->SetActive(i < rows.size());
        if (i < rows.size()) m_slots[i]->Set(rows[i]);
    }
}

// Once, however often it is closed.
void UITutorialGuidePopup::Hide() {
    // The popup must be on its way out before the callback runs, or an Open from there would queue
    // behind the very popup that is closing. The pause is set first as well, so it already holds
    // when the callback ends the guide.
    UIBase::Hide();
    Guide::LeaveAlone();
    if (const auto callback = std::exchange(m_callback, {})) callback();
}

bool UITutorialGuidePopup::AndroidFunc_GoBack() {
    Hide();
    return true;
}

void UITutorialGuidePopup::OnBeginDrag(const PointerEvent& event) {
    // Despite the names, m_fingerUpPosition keeps where the drag began, and m_fingerDownPosition
    // follows the finger.
    m_fingerUpPosition = m_fingerDownPosition = Interface::ToLocal(*Owner(), event.position);
}

void UITutorialGuidePopup::OnDrag(const PointerEvent& event) {
    m_fingerDownPosition = Interface::ToLocal(*Owner(), event.position);
    DetectSwipe();
}

void UITutorialGuidePopup::OnEndDrag(const PointerEvent& event) {
    // A finger that moved to the right, say from 100 to 300, turns back a page, and one to the
    // left turns forward. Select stops at the first and last page.
    if (m_swipe == Direction::Horizontal)
        Select(m_fingerDownPosition.x > m_fingerUpPosition.x ? m_index - 1 : m_index + 1);
    m_swipe = Direction::None;
    m_fingerDownPosition = Interface::ToLocal(*Owner(), event.position);
}
