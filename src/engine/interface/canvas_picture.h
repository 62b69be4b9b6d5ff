#pragma once

#include <cstdint>
#include <functional>
#include <span>

#include <glm/glm.hpp>

// What a canvas shows, drawn once and laid over the world for as long as it stays the same. A machine without a
// graphics card does that in a small part of the time that all the shapes and letters take.
class CanvasPicture {
public:
    // The function draws the canvas, which happens off the screen.
    explicit CanvasPicture(const std::function<void()>& draw);
    ~CanvasPicture();
    CanvasPicture(const CanvasPicture&) = delete;
    CanvasPicture& operator=(const CanvasPicture&) = delete;

    void Show() const;
    // What that costs, in the measure of DrawList::Work.
    float Work() const { return m_work; }

private:
    void Cover(std::span<const uint32_t> pixels, glm::ivec2 size);

    uint32_t m_texture = 0;
    uint32_t m_layout = 0;
    uint32_t m_buffer = 0;
    int m_opaqueCorners = 0;  // come first; nothing below them can be seen
    int m_corners = 0;
    float m_work = 0;
};
