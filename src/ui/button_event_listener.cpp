#include "ui/button_event_listener.h"

#include "engine/interface/button.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "ui/button_scale.h"
#include "ui/ui_base.h"
#include "ui/ui_button_sfx.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(ButtonEventListener);

namespace {
Ref<const UIBase> s_answers;
}  // namespace

void ButtonEventListener::OnCreate() {
    m_button = Get<Button>();
    m_sfx = Get<UIButtonSFX>();
    m_buttonScale = Get<ButtonScale>();
}

bool ButtonEventListener::IsExist(std::string_view name) const {
    return std::ranges::any_of(m_actions, [&](const ClickAction& each) { return each.name == name; });
}

void ButtonEventListener::AddAction(ClickAction action) {
    if (!IsExist(action.name)) m_actions.push_back(std::move(action));
}

void ButtonEventListener::RemoveAction(const ClickAction& action) {
    std::erase_if(m_actions,
                  [&](const ClickAction& each) { return each.name == action.name && each.owner == action.owner; });
}

// One that was off and on again within a frame was there all the time, for whoever has a finger on it.
void ButtonEventListener::OnEnable() {
    if (m_wentIn != Time::Frame()) Rest(0);
}
void ButtonEventListener::OnDisable() { m_wentIn = Time::Frame(); }

void ButtonEventListener::Rest(float seconds) { m_came = Time::Running() + seconds; }

// What a screen showed may be gone while it still fades.
bool ButtonEventListener::TakesTaps() const {
    const auto* screen = Owner()->GetInParents<UIBase>();
    return (!m_button || m_button->IsInteractable()) && !(screen && screen->IsClosing());
}

void ButtonEventListener::Press() {
    if (!TakesTaps() || !onClick || Time::Running() < m_came) return;
    if (m_sfx) m_sfx->OnPlaySFX();
    Run(std::vector(m_actions), Owner()->GetInParents<UIBase>());
}

void ButtonEventListener::OnPointerClick(const PointerEvent& event) {
    constexpr double DoubleTap = 0.5;
    if (!TakesTaps() || event.aimed <= m_came) return;  // that meant what was here before
    const double since = Time::Running() - std::exchange(m_clickTime, Time::Running());
    m_clickCount = since < DoubleTap && m_clickCount != 2 ? 2 : 1;
    if (!onClick || m_clickCount == 2) return;
    if (m_sfx) m_sfx->OnPlaySFX();
    // What was tapped counts: an action may change the list, and a row may show something else when it has bounced.
    const Ref screen = Owner()->GetInParents<UIBase>();
    if (!m_buttonScale) return Run(std::vector(m_actions), screen.Get());
    m_buttonScale->DoTouchScale([actions = m_actions, screen, tapped = Time::Running()] {
        if (!screen) return Run(actions, nullptr);
        const std::vector<Ref<UIBase>> opened = UIManager::Instance().PopupsFrom(*screen, tapped);
        Run(actions, screen.Get());
        // Whoever leaves a screen has left what another tap there has just opened, too.
        if (!screen || !screen->IsShow() || screen->IsClosing()) UIManager::Leave(opened);
    });
}

const UIBase* ButtonEventListener::Answers() { return s_answers.Get(); }

void ButtonEventListener::Run(const std::vector<ClickAction>& actions, const UIBase* screen) {
    struct Answer {
        explicit Answer(const UIBase* on) { s_answers = on; }
        ~Answer() { s_answers = nullptr; }
    } const answer(screen);
    for (const ClickAction& each : actions)
        if (each.owner) each.call();
}
