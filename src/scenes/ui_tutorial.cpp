/*
 * Opening the screen with a type switches on the overlays of that type and switches off the
 * others, and lets the chosen ones add their steps to one list. The scheduler then works through
 * that list: each step does its action and lasts until its condition holds, and at the end the
 * screen hides itself. Overlays therefore describe what is to happen and leave the running to the
 * screen.
 */
#include "scenes/ui_tutorial.h"

#include "engine/interface/opacity_group.h"
#include "engine/tween.h"
#include "facilities/ui_create_facilities.h"
#include "tutorial/guide.h"
#include "ui/screen_samples.h"
#include "ui/ui_highlight.h"
#include "ui/ui_manager.h"

REGISTER_SCREEN(UITutorial);
REGISTER_COMPONENT(UITutorialCharacterHighlight);
REGISTER_COMPONENT(UITutorialCreateFacilities);

UITutorial& UITutorial::Open(TutorialType type) {
    return *UIManager::Instance().ShowUI<UITutorial>({.m_tutorialType = type});
}

void UITutorial::OnShow() {
    UIBase::OnShow();
    const auto moment = GetArgument<UIArgument>();
    // Without an argument no overlay is touched and no scheduler started, so nothing here would
    // hide the screen again.
    if (!moment) return;
    AppSchedulerUnits units;
    for (UITutorialOverlay* overlay : Owner()->GetAllInChildren<UITutorialOverlay>(true)) {
        const bool isIt = overlay->m_type == moment->m_tutorialType;
        overlay->Owner()->SetActive(isIt);
        if (isIt) overlay->InitScheduler(units);
    }
    m_scheduler.SetMember(std::move(units));
    m_scheduler.Start(*this, {}, {}, [this](AppSchedulerUnitBase*) { Hide(); });
}

void UITutorialOverlay::AddStep(AppSchedulerUnits& units, std::function<void()> action, std::function<bool()> until) {
    units.push_back(std::make_shared<AppSchedulerUnitCondition>(std::move(action), std::move(until)));
}

bool UITutorialOverlay::IsHighlightOver() { return !UIManager::Instance().IsShowUI<UIHighlight>(); }

// Needs an OpacityGroup among the overlay's children. It starts from 0 on each call, so a new
// target fades in afresh.
void UITutorialOverlay::FadeIn() {
    auto* canvas = &*Ref(GetInChildren<OpacityGroup>(true));
    canvas->SetOpacity(0);
    Tweens::To<&OpacityGroup::Opacity, &OpacityGroup::SetOpacity>(canvas, 1, 0.25f);
}

void UITutorialCharacterHighlight::InitScheduler(AppSchedulerUnits& units) {
    AddStep(units, [this] { Guide::PointAt(*m_spaceUIElement->Owner(), Guide::Hand::None); }, &IsHighlightOver);
}

void UITutorialCreateFacilities::OnCreate() {
    UITutorialOverlay::OnCreate();
    // The tap just closes the dialogue; the building screen is opened by the second step, once
    // Guide::IsRead lets the first one end.
    AddClickListener("Bubble", "OnCreateFacilities", [] { UIManager::Instance().Hide<UITutorialDialogue>(); });
}

void UITutorialCreateFacilities::SetUITarget(SceneObject* target) {
    m_spaceUIElement->SetTarget(target);
    FadeIn();
}

void UITutorialCreateFacilities::InitScheduler(AppSchedulerUnits& units) {
    AddStep(
        units,
        [this] {
            Guide::PointAt(*GetButton("Bubble")->Owner());
            constexpr int32_t BuildText = 10016;
            Guide::Say(BuildText, Guide::Place::Toast_Top, Guide::Until::Hushed);
        },
        &Guide::IsRead);
    // The tutorial stays open along with the building screen and is over when that one is closed.
    AddStep(
        units,
        [this] {
            UIManager::Instance().Hide<UIHighlight>();
            UIManager::Instance().ShowUI<UICreateFacilities>({.m_facilitiesId = m_facilitiesId});
        },
        [] { return !UIManager::Instance().IsShowUI<UICreateFacilities>(); });
}
