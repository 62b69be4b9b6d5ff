#pragma once

#include <functional>

#include <glm/glm.hpp>

struct Pixels;

// The picture of each frame: what every Camera sees, and the overlays on top of it.
namespace Picture {
// Adds something that is drawn after the 3D picture, in rising order (the interface). It finds the shader, textures and
// buffers in any state, the viewport on the whole picture, opacity blending on, and depth test, culling and scissor
// off; it leaves them so. Before each picture it is asked how much of the world it hides (a lower left corner and a
// size in pixels), which then needn't be drawn.
void AddOverlay(int order, std::function<void()> draw, std::function<glm::ivec4()> hides = {});

// For an overlay that keeps what was drawn: from here on, glReadPixels reads the 3D picture alone, which may have fewer
// pixels than the window. Answers its size. The overlay binds the window again.
glm::ivec2 BindWorld();
// As long as somebody does that, the world is drawn even where overlays hide it.
void SetWhole(bool whole);

// How finely the 3D picture is drawn, from 0.1 to 1 of the window's pixels. The overlays stay sharp.
void SetRenderScale(float scale);
float RenderScale();
// The share of that which the time allows, from a half to 1: see sharpness.h.
void SetSharpness(float share);
// What is drawn of a scene. Middle has no foam along the shores, nothing out of focus, and plainer shadows and edges;
// low has no shadows at all.
enum class Quality { Low, Middle, High };
void SetQuality(Quality quality);
Quality ItsQuality();
// Called before and after each frame is drawn, for whoever changes the scale only while it is being recorded. Empty
// functions end it.
void SetFrameHooks(std::function<void()> before, std::function<void()> after);

// Draws the whole picture now. Does nothing without a device.
void Draw();
// The same as finely as it can be, whatever the render scale, for a picture to keep.
void DrawFinest();
// What the main camera sees, without the overlays, at so many of the window's pixels: for whoever measures the picture.
Pixels OfWorld(float scale);

// What the last picture cost.
struct Statistics {
    int drawCalls = 0;
    size_t triangles = 0;
    int shownParts = 0;
    int meshes = 0;           // that the device holds, shown or not
    double milliseconds = 0;  // of this program; a graphics card may take longer
};
const Statistics& LastFrame();
}  // namespace Picture
