#include "ui/ui_basic_notification.h"

#include "engine/interface/rect.h"
#include "engine/time.h"
#include "ui/game_doors.h"
#include "ui/game_notification_manager.h"
#include "ui/screen_samples.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UIBasicNotification);

UIBase::ArgumentPtr UIBasicNotification::Sample() {
    return std::make_shared<BasicNotificationArgument>("", [] {});
}

void UIBasicNotification::OnCreate() {
    UIGameNotificationBase::OnCreate();
    m_size = Owner()->Need("Btn_Skip").Need<Rect>().OwnSize();
    m_fontSize = m_textList["ToastMsg"]->FontSize();
    AddClickListener<&UIBasicNotification::Hide>("Btn_Skip");
    AddClickListener<&UIBasicNotification::OnShortCut>("Btn_Shortcut");
}

void UIBasicNotification::OnShow() {
    UIGameNotificationBase::OnShow();
    SetActive("Dimmed", false);
    LeaveHeadingFree(0);
    const auto toast = GetArgument<BasicNotificationArgument>();
    GetButton("Btn_Shortcut")->Owner()->SetActive(toast && toast->m_shortcut);
}

void UIBasicNotification::OnShowFinished() { HideLater(m_delay); }

// Not from under a finger: whoever taps at the last moment is led there, too.
void UIBasicNotification::HideLater(float seconds) {
    CallLater("Hide", seconds, [this] { HasPresses() ? HideLater(0) : Hide(); });
}

bool UIBasicNotification::StaysWith(const std::string& nextText) {
    constexpr double LeastSeconds = 1;
    const auto toast = GetArgument<BasicNotificationArgument>();
    const bool isSame = toast && toast->m_toastMsg == nextText;
    const double seen = Time::Running() - ShownSince();
    if (IsClosing()) return false;
    CancelCall("Hide");
    HideLater(isSame ? m_delay : float(std::max(LeastSeconds - seen, 0.0)));
    return isSame;
}

// It lies over the strip below the counters, which steps back meanwhile.
void UIBasicNotification::OnLateFrame() {
    const UIManager& screens = UIManager::Instance();
    LeaveHeadingFree(0.2f);
    if (m_isAside || screens.IsShowUI("UIHeader"))
        SetActive("Dimmed", !m_isAside && !m_glides.IsRunning() && GameDoors::Instance().IsTrackerOpen());
}

// Sheets reach up to the counters, and begin with their heading; so does the question for a name, wherever that is
// asked. Over them it keeps its foot where it is, and what it says makes it grow upwards.
void UIBasicNotification::LeaveHeadingFree(float seconds) {
    const UIManager& screens = UIManager::Instance();
    const bool isAside =
        (screens.IsShowUI("UIHeader") && screens.HasPopup()) || screens.IsShowUI<class UITextEditorPopup>();
    if (std::exchange(m_isAside, isAside) == isAside) return;
    Rect &place = Owner()->Need("Place").Need<Rect>(), &toast = Owner()->Need("Btn_Skip").Need<Rect>();
    const float height = toast.Size().y;
    toast.SetPivot({0.5f, isAside ? 0 : 1});
    toast.SetSize(isAside ? glm::vec2(m_asideWidth, 0) : m_size);
    m_textList["ToastMsg"]->SetFontSize(isAside ? m_asideFontSize : m_fontSize);
    m_glides.Kill();
    place.SetAnchoredPosition(place.AnchoredPosition() + glm::vec2(0, isAside ? -height : height));
    m_glides = Tweens::To<&Rect::AnchoredPosition, &Rect::SetAnchoredPosition>(&place, isAside ? m_aside : glm::vec2(0),
                                                                               seconds);
}

void UIBasicNotification::Hide() { HideAndTell(); }

void UIBasicNotification::OnShortCut() {
    if (const auto toast = GetArgument<BasicNotificationArgument>(); toast && toast->m_shortcut) toast->m_shortcut();
    Hide();
}
