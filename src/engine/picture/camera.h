#pragma once

#include <memory>

#include <glm/glm.hpp>

#include "engine/component.h"
#include "engine/reflect.h"

class Texture;
struct Ray;

// An eye in the world. What it sees fills the window, or a texture that something else shows (a model on a screen).
class Camera : public Component {
public:
    // The active one that fills the window and was enabled last, or null.
    static Camera* Main();
    static std::span<Camera* const> All();

    // Places in the picture: pixels from its bottom left corner, and how far in front of the eye (negative: behind it).
    glm::vec3 WorldToScreen(const glm::vec3& point) const;
    glm::vec3 ScreenToWorld(const glm::vec3& pixels) const;
    Ray ScreenToRay(const glm::vec2& pixels) const;

    // The same as WorldToScreen for many points of one picture.
    struct Lens {
        glm::vec3 place{0};  // of its object
        glm::mat4 toEye{1};
        glm::mat4 projection{1};
        glm::vec2 size{0};
        glm::vec3 ToScreen(const glm::vec3& point) const;
    };
    Lens ItsLens() const;

    // Where it looks from: its object's place, but never below the sea.
    glm::vec3 Eye() const;
    glm::mat4 ToEye() const;
    glm::mat4 Projection() const;
    glm::ivec2 PictureSize() const;

    // What is nearer isn't shown.
    float Nearest() const { return m_nearest; }
    void SetNearest(float distance) { m_nearest = distance; }

    // Draws into a texture instead of the window. Without a sky the texture is transparent where there is nothing.
    void SetTarget(std::shared_ptr<Texture> target) { m_target = std::move(target); }
    const std::shared_ptr<Texture>& Target() const { return m_target; }

    // How much higher its picture stands, as a share of the height: what it looks at is then in the middle of what a
    // sheet below it leaves free, and nothing is seen from another side.
    float Shift() const { return m_shift; }
    void SetShift(float share) { m_shift = share; }

    // The layers it sees: bit n for layer n.
    int Layers() const { return m_layers; }
    void SetLayers(int mask) { m_layers = mask; }

    // Whether there are lines around what has some.
    bool ShowsOutlines() const { return m_showsOutlines; }
    void SetShowsOutlines(bool shown) { m_showsOutlines = shown; }

    // Depth of field: things at the focus distance are sharp; blur is how fast they soften before and behind it (0: not
    // at all).
    struct Focus {
        float distance = 10;
        float blur = 0;
        // Of what is so far away, from 0, when nothing but its soft colours is left, to 1. The shaders reckon the same.
        float Sharpness(float from) const;
        FIELDS(distance, blur)
    };
    const Focus& DepthOfField() const { return m_focus; }
    void SetDepthOfField(const Focus& focus) { m_focus = focus; }

    // Keeps the view of something free: what stands before it isn't drawn, within a soft round part of the picture
    // that ends at its feet. When that is wide, only what is lower than its floor stays.
    struct Clearing {
        const SceneObject* of = nullptr;  // which is whole itself
        glm::vec3 feet{0};
        float height = 0;
        float floor = 0;
        float depth = 0;     // what is nearer to it than that stays: somebody holds it, or works at it
        int whole = 0;       // layers that are so as well: bit n for layer n
        float strength = 0;  // from 0, not at all, to 1
        float width = 0;     // from 0, around them, to 1, most of the picture
        float reach = 1.6f;  // how far that is, in halves of the picture's height; the outer quarter is its edge

        bool LeavesWhole(const SceneObject& thing) const;
        // Whether some of a ball may lie in it, as seen by that eye.
        bool Touches(const glm::vec3& eye, const glm::vec3& middle, float radius) const;
        glm::vec3 Middle() const { return feet + glm::vec3(0, height / 2, 0); }
        float HalfSize() const { return height / 2 + 0.25f; }  // with some air around it
        // The same with its middle so far above that of the picture.
        float ReachFrom(float above) const { return reach + std::abs(above); }
    };
    const Clearing& ItsClearing() const { return m_clearing; }
    void SetClearing(const Clearing& clearing) { m_clearing = clearing; }
    // Whether it has a thing not drawn in that place.
    bool LeavesOut(const SceneObject& thing, const glm::vec3& place) const;

    void OnEnable() override;
    void OnDisable() override;

    FIELDS(m_fieldOfView, m_nearest, m_farthest, m_shift, m_layers, m_showsSky, m_background, m_focus)

private:
    friend class Painter;

    float m_fieldOfView = 40;  // from bottom to top, in degrees; more on screens narrower than 9:16
    float m_nearest = 0.3f;
    float m_farthest = 1600;
    float m_shift = 0;
    int m_layers = ~0;
    bool m_showsSky = true;
    bool m_showsOutlines = true;
    glm::vec4 m_background{0};  // without a sky
    Focus m_focus;
    Clearing m_clearing;
    std::shared_ptr<Texture> m_target;
};
