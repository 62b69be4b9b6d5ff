#pragma once

#include "engine/interface/opacity_group.h"
#include "engine/interface/rect.h"
#include "engine/interface/world_anchor.h"
#include "ui/ui_component.h"

// The base of what floats over a thing of the world, on the scene's WorldSpaceCanvas. Its object carries an
// OpacityGroup and a WorldAnchor. Widgets are made once and used again: one that is switched off is free for the next
// who asks, so switch on what you got (Active) before you ask for another.
class WorldWidget : public UIComponent {
public:
    // Has what is nearer to the camera drawn over what is farther away, and over all of it what stands in front. Cheap
    // while they stand in that order.
    static void Sort(SceneObject& canvas);

    void OnCreate() override;

protected:
    // One of this template that is free, or a new one below the parent. Null without a parent.
    template<class T> static T* Take(std::string_view path, SceneObject* parent) {
        SceneObject* widget = TakeObject(path, parent);
        return widget ? widget->Get<T>() : nullptr;
    }
    // The same, but a free one that stands elsewhere comes there, too.
    template<class T> static T* TakeTo(std::string_view path, SceneObject* parent) {
        T* widget = Take<T>(path, parent);
        if (widget && widget->Owner()->Parent() != parent) widget->Owner()->SetParent(parent, Keep::LocalPose);
        return widget;
    }

    static SceneObject* TakeObject(std::string_view path, SceneObject* parent);

    // The canvas of the scene that is played. Null where nothing can float.
    static SceneObject* SceneCanvas();

    void Show(SceneObject* target);  // over a thing of the world
    void FadeIn();
    // Lets a part of it rise from its place, and is free again when that is over, after a last action.
    void Rise(Rect* part, float height, float seconds, Ease ease, std::function<void()> onEnd = {});

    // How widgets shrink with the distance, unless they have reasons of their own.
    static constexpr WorldAnchor::Proximity UsualProximity{
        .farthest = 100, .nearest = 50, .smallest = 0.5f, .largest = 1};

    Ref<OpacityGroup> m_canvas;
    Ref<WorldAnchor> m_uiElement;
    bool m_standsInFront = false;  // nothing else that floats may cover it
};
