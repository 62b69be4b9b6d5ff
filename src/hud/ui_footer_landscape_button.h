#pragma once

#include "ui/ui_component.h"

class ClipPlayer;

// The way out to sea, with a small whale that beckons while nobody has seen its new looks.
class UIFooterLandscapeButton : public UIComponent {
public:
    void OnRefresh();

    void OnCreate() override;
    void OnEnable() override { m_playing = {}; }

private:
    Ref<ClipPlayer> m_animation;
    std::string_view m_playing;
};
