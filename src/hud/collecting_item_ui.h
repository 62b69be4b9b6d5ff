#pragma once

#include "bubbles/world_widget.h"

// Flies one icon from one thing of the world to another, on the scene's WorldSpaceCanvas:
//
//     CollectingItemUI* heart = CollectingItemUI::Get(canvas);
//     heart->Active(hole, gauge);
//     heart->Icon("Sprites/Icons/Heart", {100, 100});
//     heart->Set(50, [this] { OnArrived(); });
class CollectingItemUI : public WorldWidget {
public:
    // A free one, or a new one, below the root.
    static CollectingItemUI* Get(SceneObject* root);
    void Active(SceneObject* start, SceneObject* end);
    void Icon(std::string_view path, const glm::vec2& size);
    // Starts the flight, which first strays so far from the straight way. The action comes when it has arrived, and is
    // forgotten when all widgets are hidden meanwhile.
    void Set(float randomValue, std::function<void()> callback = {});

    void OnCreate() override;
    void OnDisable() override;
    FIELDS_AFTER(WorldWidget, m_startElement, m_endElement)

private:
    Routine Fly(float randomValue, std::function<void()> callback);

    Ref<WorldAnchor> m_startElement;
    Ref<WorldAnchor> m_endElement;
};
