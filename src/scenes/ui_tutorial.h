#pragma once

#include "core/app_scheduler.h"
#include "engine/interface/world_anchor.h"
#include "ui/ui_base.h"

class UITutorialOverlay;

// What the player does by hand in the tutorial. It has an overlay for each such moment, and goes by itself when that is
// over:
//
//     UITutorial::Open(UITutorial::TutorialType::Friends).GetTutorial<UITutorialFriends>()->SetUITarget(somebody);
class UITutorial : public UIBase {
public:
    enum class TutorialType { Parts, BlowHole, CreateFacilities, Friends, CharacterHighlight };
    struct UIArgument : Argument {
        TutorialType m_tutorialType = TutorialType::CharacterHighlight;
    };
    static UITutorial& Open(TutorialType type);

    template<class T> T* GetTutorial() const { return &*Ref(GetInChildren<T>(true)); }

    void OnShow() override;

private:
    AppScheduler m_scheduler;
};

// One of its moments: a few steps, one after the other.
class UITutorialOverlay : public UIComponent {
public:
    virtual void InitScheduler(AppSchedulerUnits& units) = 0;

    UITutorial::TutorialType m_type = UITutorial::TutorialType::CharacterHighlight;
    Ref<WorldAnchor> m_spaceUIElement;  // over a thing of the world, where the overlay has one
    FIELDS_AFTER(UIComponent, m_type, m_spaceUIElement)

protected:
    static void AddStep(AppSchedulerUnits& units, std::function<void()> action, std::function<bool()> until);
    static bool IsHighlightOver();
    void FadeIn();
};

// Somebody, while all else is dimmed. Whoever opens it hides the highlight.
class UITutorialCharacterHighlight : public UITutorialOverlay {
public:
    void InitScheduler(AppSchedulerUnits& units) override;
    void SetUITarget(SceneObject* target) { m_spaceUIElement->SetTarget(target); }
};

// The bubble over a site, and the screen that it opens.
class UITutorialCreateFacilities : public UITutorialOverlay {
public:
    void InitScheduler(AppSchedulerUnits& units) override;
    void SetUITarget(SceneObject* target);
    void OnCreate() override;
    FIELDS_AFTER(UITutorialOverlay, m_facilitiesId)

private:
    int32_t m_facilitiesId = 2;
};
