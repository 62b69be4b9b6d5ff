#pragma once

#include <string>
#include <vector>

#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/scene_object.h"
#include "ui/ui_base.h"

// Buttons that take away a part of others: "Btn_Shop covers Btn_Close". One may lie wholly within another, as on a card
// that can be tapped itself.
inline std::vector<std::string> CoveredButtons() {
    struct Placed {
        const SceneObject* object;
        const UIBase* screen;
        Area area;  // in units of the canvas
    };
    Interface::Refresh();
    std::vector<std::string> found;
    for (const Canvas* canvas : CanvasKeeper::All()) {
        std::vector<Placed> buttons;
        for (const Canvas::Node& node : CanvasKeeper::NodesOf(*canvas)) {
            if (node.reach.IsEmpty() || node.context.opacity < 0.5f) continue;
            const Placed button{node.object, node.object->GetInParents<UIBase>(),
                                Around(node.context.placement, node.own).Common(node.context.clip)};
            for (const Placed& other : buttons) {
                const glm::vec2 common = button.area.Common(other.area).Size();
                if (other.screen == button.screen && std::min(common.x, common.y) > 2 &&
                    !other.area.Grown(2).Contains(button.area))
                    found.push_back(button.object->Name() + " covers " + other.object->Name());
            }
            buttons.push_back(button);
        }
    }
    return found;
}
