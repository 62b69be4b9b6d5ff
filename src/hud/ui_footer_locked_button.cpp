/*
 * Closes a button until its guide is completed, and answers taps on the lock with a toast.
 * OnCreate sets the state without animation; Unlock finds the button by its guide, plays the
 * animations and opens it after the longest.
 */
#include "hud/ui_footer_locked_button.h"

#include "data/localization.h"
#include "engine/scene_object.h"
#include "player/user_guides.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIFooterLockedButton);

void UIFooterLockedButton::Unlock(SceneObject& screen, GuideField field) {
    for (UIFooterLockedButton* each : screen.GetAllInChildren<UIFooterLockedButton>(true))
        if (each->m_field == field) return each->OnUnLock();
}

void UIFooterLockedButton::OnCreate() {
    UIComponent::OnCreate();
    if (!m_button) m_button = Get<Button>();
    AddClickListener<&UIFooterLockedButton::OnLocked>("Lock");
    const auto unlocks = [](const EasedAnimation& each) { return each.AnimationId() == "UnLock"; };
    for (EasedAnimation* each : m_tweens.FindAll(unlocks)) m_lockTweens.emplace_back(each);
    Open(UserData::HasCompletedGuide(m_field));
}

void UIFooterLockedButton::OnLocked() {
    const bool opens = IsCalling("UnLocked") || m_button->IsInteractable();  // since the first of two taps
    // A template without a toast stays silent, even if m_later has something to say.
    if (m_toastID == 0 || opens) return;
    const std::string later = m_later ? m_later() : "";
    GameNotificationManager::Toast(later.empty() ? Text(m_toastID) : later);
}

void UIFooterLockedButton::OnUnLock() {
    float longest = 0;
    for (const Ref<EasedAnimation>& each : m_lockTweens) {
        each->Restart();
        // A delay of 0.2 and a duration of 0.5 keep the button closed for 0.7 seconds; without
        // animations the wait is 0.
        longest = std::max(longest, each->Delay() + each->Duration());
    }
    CallLater("UnLocked", longest, [this] { UnLocked(); });
}

void UIFooterLockedButton::UnLocked() {
    // The button opens first, because the footer shows badges only on buttons that can be used.
    Open(true);
    UIManager::Instance().Refresh<class UIFooter>();
}

void UIFooterLockedButton::Open(bool open) {
    m_button->SetInteractable(open);
    m_lock->SetActive(!open);
    for (const Ref<SceneObject>& each : m_unlockObjs) each->SetActive(open);
}
