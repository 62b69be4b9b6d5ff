#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/interface/draw_list.h"
#include "engine/interface/part.h"
#include "engine/picture/particle_system.h"

class Rect;

// The ground that a part of the interface is drawn on, over the 3D picture: canvases of a higher order lie above, those
// of the same order as they stand in the tree. Its units are those of a phone of 1080 × 1920, scaled so that this much
// always fits; a wider or higher window has more room. A canvas below another one covers its parent's rectangle.
//
// Positions of the objects on it are pixels of the picture, as Camera::WorldToScreen gives them. Widgets that float
// over things of the world stand on a canvas of their own with a WorldAnchor each.
//
// Particles below it fly over all that the canvas shows, and their lengths are its units.
class Canvas : public InterfacePart, public ParticleStage {
public:
    static constexpr glm::vec2 Reference{1080, 1920};

    int Order() const { return m_order; }
    // Of the canvas that draws it: what has more lies over what has less, wherever they stand in the tree.
    static int OrderOf(const SceneObject& object);
    void SetOrder(int order) { m_order = order; }

    // One thing on the canvas, as it was laid out last.
    struct Node {
        SceneObject* object;
        Brush::Context context;
        Area own;
        bool stopsTouch;
        Area reach;  // where a finger still means this button; nothing for what is no button
    };

    void OnEnable() override;
    void OnDisable() override;
    LOOKS_FOLLOW_FIELDS()
    FIELDS(m_order)

private:
    friend class CanvasKeeper;

    void FitPicture();  // one that stands on no other
    // Lays it out anew if anything looks different.
    void Refresh();
    // Draws it if it was laid out since the last time, and answers how it looks. Most of the time that a new screen
    // takes goes here, so it waits for somebody to see it.
    const DrawList& Redraw();
    uint64_t Look() const;

    int m_order = 0;
    uint64_t m_look = 0;
    std::vector<Node> m_nodes;  // in drawing order
    DrawList m_drawn;
    bool m_isDrawn = false;  // since it was laid out
    std::shared_ptr<struct CanvasOnDevice> m_onDevice;
};

// What the engine and the interface itself do with all canvases.
class CanvasKeeper {
public:
    // From the lowest to the topmost.
    static std::vector<Canvas*> All();
    // Brings every canvas up to date. Cheap when nothing has changed.
    static void Refresh();
    static void DrawAll();  // as they were refreshed last; needs an open device
    // The largest part of the picture that a canvas hides: its lower left corner and size, in pixels.
    static glm::ivec4 Hidden();

    // As long as it lives, that canvas alone is drawn, or none.
    class Only {
    public:
        explicit Only(const Canvas* canvas);
        ~Only();
        Only(const Only&) = delete;
        Only& operator=(const Only&) = delete;
    };

    static const std::vector<Canvas::Node>& NodesOf(const Canvas& canvas) { return canvas.m_nodes; }
    static float PixelsPerUnit();

    // How often a canvas was laid out since the start: a still interface leaves it as it is.
    static uint64_t LayoutCount();
};
