#pragma once

#include "engine/interface/opacity_group.h"
#include "engine/interface/world_anchor.h"
#include "ui/ui_component.h"

// The base of what floats over a thing of the world, on the scene's WorldSpaceCanvas. Its object carries an
// OpacityGroup and a WorldAnchor. Widgets are made once and used again: one that is switched off is free for the next
// who asks, so switch on what you got (Active) before you ask for another.
class WorldWidget : public UIComponent {
public:
    void OnCreate() override;

protected:
    // One of this template that is free, or a new one below the parent.
    static SceneObject* Take(std::string_view path, SceneObject* parent);

    // Shows it over the target, coming up softly.
    void Show(SceneObject* target);
    void FadeIn();

    Ref<OpacityGroup> m_canvas;
    Ref<WorldAnchor> m_uiElement;
};
