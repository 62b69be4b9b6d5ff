#pragma once

#include <optional>

class SceneObject;

// What one sees of somebody in the picture of the main camera, as it is drawn.
struct Sight {
    float body = 0;        // the share, from hat to shoes, that neither the edge nor anything else hides
    bool hasFace = false;  // that is seen, and looks this way
    float wall = 0;        // the share of the free picture that a wall, a roof or a tree before them fills

    // None of somebody who isn't there, or wholly below water. The world stays as it is. Needs an open Device. Whoever
    // has no use for the wall saves a third of the time.
    static std::optional<Sight> Of(const SceneObject& body, bool withWall = true);
};
