#pragma once

#include <functional>

// The picture of each frame: what every Camera sees, and the overlays on top of it.
namespace Picture {
// Adds something that is drawn after the 3D picture, in rising order (the interface). It finds the shader, textures and
// buffers in any state, the viewport on the whole picture, opacity blending on, and depth test, culling and scissor
// off; it leaves them so.
void AddOverlay(int order, std::function<void()> draw);

// Draws the whole picture now. Does nothing without a device.
void Draw();
}  // namespace Picture
