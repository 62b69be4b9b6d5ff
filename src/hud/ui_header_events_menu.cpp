/*
 * Gathers timed entries behind one button and decides anew in each late frame what is to be seen.
 * Whether the player sees the row open hangs mainly on m_secondsLeft: Unfold sets it, Fold clears
 * it and OnLateFrame counts it down. The same pass counts the active entries, finds the one that
 * ends first and tells ShowRow the outcome, which starts an animation only when that changes.
 */
#include "hud/ui_header_events_menu.h"

#include <algorithm>
#include <limits>

#include "core/countdown_timer.h"
#include "core/island.h"
#include "data/signed_in.h"
#include "engine/input.h"
#include "engine/interface/interface.h"
#include "engine/interface/opacity_group.h"
#include "engine/time.h"
#include "ui/news_mark.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIHeaderEventsMenu);

void UIHeaderEventsMenu::OnCreate() {
    UIComponent::OnCreate();
    // Fold tells whether the row was open, which makes this a toggle. Infinity less a frame's time
    // stays infinity, so a row opened by hand never runs out.
    SetClickListener("Btn_Events", [this] {
        if (!Fold()) Unfold(std::numeric_limits<float>::infinity());
    });
    SceneObject& row = *m_row->Owner();
    for (SceneObject* each : row.Children())
        m_entries.push_back(
            {each->Get<CountdownTimer>(), each->GetInChildren<NewsMark>(true), each->Need("Icon").Get<Image>()});
    for (Button* each : row.GetAllInChildren<Button>(true)) each->AddListener([this] { Fold(); });
}

void UIHeaderEventsMenu::Unfold(float seconds) { m_secondsLeft = seconds; }
bool UIHeaderEventsMenu::Fold() { return std::exchange(m_secondsLeft, 0.0f) > 0; }

// The entries come and go, and are looked at, by themselves.
void UIHeaderEventsMenu::OnLateFrame() {
    const bool makesWay = UserData::PlayingGuide && UIManager::Instance().HasPopup();
    // While the row makes way for a popup, the countdown rests and taps beside it are ignored, so
    // it comes back with the time it had left.
    if (m_secondsLeft > 0 && !makesWay) {
        m_secondsLeft = std::max(m_secondsLeft - Time::Delta(), 0.0f);
        if (IsTappedBeside()) Fold();
    }
    const Entry* first = nullptr;
    int there = 0, waiting = 0;
    bool isNew = false;
    for (const Entry& each : m_entries) {
        if (!each.timer->Owner()->IsActiveSelf()) continue;
        ++there;
        if (!first || each.timer->Left() < first->timer->Left()) first = &each;
        if (!each.mark->Owner()->IsActiveSelf()) continue;
        ++waiting;
        isNew |= each.mark->IsNew();
    }
    GetButton("Btn_Events")->Owner()->SetActive(there > 1);
    if (first) GetImage("Btn_EventsIcon")->SetSprite(first->icon->ItsSprite());
    SetText("EventsCountText", std::to_string(waiting));
    GetImage("Events_Noti")->Need<NewsMark>().StandFor(waiting, isNew);
    // With one entry the button goes and the row stays, even during a guide's popup; with three
    // the button shows and the row follows isOpen; with none both go.
    const bool isOpen = there > 1 && m_secondsLeft > 0 && !makesWay;
    GetButton("Btn_Events")->SetLeadsBack(isOpen);
    ShowRow(there == 1 || isOpen);
}

bool UIHeaderEventsMenu::IsTappedBeside() const {
    const Island* island = Island::Instance();
    const SceneObject* bubbles = island ? island->WorldSpaceCanvas() : nullptr;
    const SceneObject* sameLayer = UIManager::Instance().GetCanvasTransform(eCanvasType::Main);
    return std::ranges::any_of(Input::Touches(), [&](const Input::Touch& touch) {
        if (touch.phase != Input::Touch::Phase::Began) return false;
        const SceneObject* tapped = Interface::ObjectAt(touch.position);
        // Touching nothing, or something in the world, counts as beside. The menu's own children
        // don't: a touch on its button would fold the row, and the click could then unfold it
        // again.
        if (!tapped || (bubbles && tapped->IsBelow(bubbles))) return true;
        return tapped->IsBelow(sameLayer) && !tapped->IsBelow(Owner());  // a popup may lie over it
    });
}

void UIHeaderEventsMenu::ShowRow(bool shown) {
    constexpr float Seconds = 0.15f;
    // Comes before the early return because the fade takes several frames: the row may be hidden
    // only once its opacity has really reached 0, and must reappear as soon as it rises.
    m_row->SetHidden(m_row->Opacity() == 0);
    if (std::exchange(m_isRowShown, shown) == shown) return;
    m_row->SetInteractable(shown);
    Tweens::Kill(m_row.Get());
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(m_row.Get(), shown ? 1.0f : 0.0f, Seconds);
    if (!shown) return;
    m_row->Owner()->SetLocalScale(glm::vec3(0.9f));
    Tweens::Scale(m_row->Owner(), glm::vec3(1), Seconds, {.ease = Ease::OutBack});
}
