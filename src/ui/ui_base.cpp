/*
 * Runs a screen through its life: Init once, then Show, OnShow, OnShowFinished, Hide and OnHide.
 * Both animations go through PlayAndThen, which books the next step as a named call; the pending
 * call OnHide is itself the sign that the screen is closing. Presses are dropped when it begins to
 * show or hide, so that a tap meant for the old state doesn't act in the new one. Init has to come
 * before Show, or else OnShow is left out.
 */
#include "ui/ui_base.h"

#include "engine/interface/interface.h"
#include "engine/interface/opacity_group.h"
#include "engine/operation.h"
#include "engine/time.h"
#include "ui/button_event_listener.h"
#include "ui/button_scale.h"
#include "ui/ui_manager.h"
#include "ui/ui_show_and_hide_sfx.h"
#include "ui/ui_tween_manager.h"

REGISTER_COMPONENT(UIBase);
REGISTER_OPERATION(UIBase, OnScreenLock);
REGISTER_OPERATION(UIBase, OnScreenUnLock);

void UIBase::Init(ArgumentPtr argument) {
    m_argument = std::move(argument);
    m_init = true;
    m_sfx = Get<UIShowAndHideSFX>();
    // Filed under m_uiName, so the name has to be set before Init and stay the same until
    // OnDestroy removes them.
    for (const Ref<EasedAnimation>& each : m_tweens.GetList())
        UITweenManager::Instance().AddTween(m_uiName, each->AnimationId(), each.Get());
}

void UIBase::OnRefresh(ArgumentPtr argument) {
    if (argument) m_argument = std::move(argument);
}

void UIBase::PlayAndThen(std::string_view tween, std::string_view name, std::function<void()> then) {
    CancelCall(name);
    for (const Ref<EasedAnimation>& each : m_tweens.GetList())  // it may still be coming, or going
        if (each->AnimationId() == "Show" || each->AnimationId() == "Hide") each->Stop();
    UITweenManager& tweens = UITweenManager::Instance();
    // PlayTween gives the delay after which then() is due. Without such a tween, then() runs
    // before this returns, so OnShowFinished may come inside OnShow.
    if (tweens.Contains(m_uiName, tween))
        CallLater(name, tweens.PlayTween(m_uiName, tween), std::move(then));
    else
        then();
}

void UIBase::ForgetPresses() {
    Interface::ForgetPresses(*Owner());
    for (ButtonScale* each : Owner()->GetAllInChildren<ButtonScale>(true)) each->ForgetCallbacks();
}

bool UIBase::HasPresses() const {
    return Interface::HasPresses(*Owner()) ||
           std::ranges::any_of(Owner()->GetAllInChildren<ButtonScale>(), &ButtonScale::HasToAnswer);
}

void UIBase::BeginAnew() {
    ForgetPresses();
    m_shownSince = Time::Running();
    m_openedFrom = ButtonEventListener::Answers();
}

void UIBase::Show() {
    // Also returns while the hide animation runs, as m_show falls only in OnHide.
    if (m_show) return;
    BeginAnew();
    m_show = true;
    m_firstArgument = m_argument;
    if (!IsSeen()) SetSeen(true);
    Owner()->SetActive(true);
    if (m_init) OnShow();
}

void UIBase::OnShow() {
    if (m_sfx) m_sfx->OnPlayShowSFX();
    PlayAndThen("Show", "OnShowFinished", [this] { OnShowFinished(); });
}

// Whatever is open on a sheet has come later than the sheet. What a clip has yet to bring isn't there.
ButtonEventListener* UIBase::WayBack() const {
    ButtonEventListener* front = nullptr;
    for (ButtonEventListener* each : Owner()->GetAllInChildren<ButtonEventListener>()) {
        const auto* button = each->Get<Button>();
        if (!button || !button->LeadsBack() || each->Owner()->LocalScale().x <= 0) continue;
        // Of two that came at the same time, the later one in the list wins.
        if (!front || each->Came() >= front->Came()) front = each;
    }
    return front;
}

bool UIBase::AndroidFunc_GoBack() {
    ButtonEventListener* back = WayBack();
    if (back) back->Press();
    return back != nullptr;
}

void UIBase::Hide() {
    if (!m_show || IsClosing()) return;
    ForgetPresses();
    // A screen hidden before it has fully appeared must not get OnShowFinished any more.
    CancelCall("OnShowFinished");
    if (m_sfx) m_sfx->OnPlayHideSFX();
    PlayAndThen("Hide", "OnHide", [this] { OnHide(); });
}

void UIBase::SetSeen(bool seen) {
    if (!seen) ForgetPresses();
    Owner()->GetOrAdd<OpacityGroup>()->SetHidden(!seen);
}

bool UIBase::IsSeen() const {
    const auto* look = Get<OpacityGroup>();
    return !look || !look->IsHidden();
}

void UIBase::FinishHiding() {
    if (IsClosing()) HideAtOnce();
}

void UIBase::HideAtOnce() {
    ForgetPresses();
    // Otherwise the booked call would run OnHide a second time.
    CancelCall("OnHide");
    OnHide();
}

void UIBase::OnHide() {
    Owner()->SetActive(false);
    m_show = false;
    m_firstArgument = nullptr;
    // Has to stay last: nothing of this screen may be touched after it.
    if (m_instant) Owner()->DestroyNow();
}

void UIBase::OnDestroy(Farewell) {
    // Asks first whether the manager exists, as it may be gone before the screens are.
    if (UITweenManager::IsInstaniated()) UITweenManager::Instance().RemoveTween(m_uiName);
}

void UIBase::OnScreenLock() { UIManager::Instance().SetScreenLock(); }
void UIBase::OnScreenUnLock() { UIManager::Instance().SetScreenUnlock(); }
