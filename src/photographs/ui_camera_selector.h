#pragma once

#include "ui/ui_base.h"
#include "ui/ui_component.h"

// The panel that takes pictures and films: the shutter, the switch between both, and whether the inhabitants are seen.
// It covers the screen that embeds it, and whoever does says what happens next:
//
//     Selector      use=UI/Camera/UICameraSelector
//
//     m_selector = Owner()->GetInChildren<UICameraSelector>();
//     m_selector->m_finishedTakeShotCallback = [this](const std::string& path, std::shared_ptr<Texture> picture) { … };
class UICameraSelector : public UIComponent {
public:
    enum class Mode { Photo, Rec };

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    // Shows the panel in that mode, with the switch for the inhabitants or without.
    void OnSelector(Mode mode, bool hideToggle);
    // Whoever wants a portrait says so as soon as it is due, unless something else is taken or looked at.
    void AskForPortrait() const;
    void HideToggle() { OnSelector(m_mode, true); }

    // While a film is taken, that screen makes room for it.
    void HidesForFilms(UIBase& screen) { m_screen = &screen; }

    // A picture was taken; none if that has failed. The file goes after the call.
    std::function<void(const std::string& path, std::shared_ptr<Texture> picture)> m_finishedTakeShotCallback;

    FIELDS_AFTER(UIComponent, m_flash, m_waits)

private:
    void OnToggle();
    void ShowToggle();
    // Once the camera has come to whoever it looks at, unless the player goes elsewhere first.
    void OnTakeShot();
    Routine TakeShot();
    bool IsLeft() const;  // its screen closes, or something has opened over it
    void OnRecording();
    // A picture is taken, or a film: whoever is hidden stays so, although the panel may go meanwhile.
    void EndShot();

    Mode m_mode = Mode::Photo;
    bool m_takeShot = false;
    bool m_hideToggle = false;
    Ref<UIBase> m_screen;
    Ref<EasedAnimation> m_flash;
    Ref<SceneObject> m_waits;  // shows that the shutter was heard
    RoutineHandle m_shot;
};
