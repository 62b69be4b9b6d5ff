/*
 * Makes a frame in a fixed order: the hook before it, the cameras' 3D picture, the window with its
 * overlays, the hook after it, and the count of what it cost. The setters only store values here,
 * which the next frame reads. Draw follows them, while DrawFinest puts the scale at 1 and lets
 * nothing be hidden. OfWorld uses the same painter but runs no hooks or overlays and leaves the
 * statistics alone.
 */
#include "engine/picture/picture.h"

#include <chrono>

#include <epoxy/gl.h>

#include "engine/log.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/painter.h"
#include "engine/picture/pixels.h"
#include "engine/picture/shader.h"

namespace {
struct Overlay {
    int order;
    std::function<void()> draw;
    std::function<glm::ivec4()> hides;
};
// A local static exists from its first use, so overlays can be added even while the globals of
// other files are being set up.
std::vector<Overlay>& Overlays() {
    static std::vector<Overlay> overlays;
    return overlays;
}

float s_renderScale = 1;
float s_sharpness = 1;
bool s_isWhole = false;
Picture::Quality s_quality = Picture::Quality::High;
std::function<void()> s_before;
std::function<void()> s_after;
Picture::Statistics s_lastFrame;

Painter& ThePainter() {
    static Painter painter;
    return painter;
}

void DrawAll(bool finest) {
    if (!Device::IsOpen()) return;
    const auto begin = std::chrono::steady_clock::now();
    Shader::BeginPicture(!finest && Device::IsVisible() && !Device::HasGraphicsCard());
    // Has to come before the scale and quality are read below, so that what this hook sets counts
    // for this frame.
    if (s_before) s_before();

    // Only the largest single rectangle is used, they are not joined: 300 by 200 wins over 500 by
    // 100. Of two equal ones the first stays.
    glm::ivec4 hidden{0};
    for (const Overlay& overlay : Overlays())
        if (const glm::ivec4 its = overlay.hides ? overlay.hides() : glm::ivec4(0); its.z * its.w > hidden.z * hidden.w)
            hidden = its;
    if (finest || s_isWhole) hidden = glm::ivec4(0);

    Painter& painter = ThePainter();
    painter.DrawCameras(finest ? 1 : s_renderScale * s_sharpness, finest, s_quality, hidden);

    Device::BeginPicture();
    if (!Camera::Main()) {  // nothing has covered the window
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    // Opacity has factors of its own: 0.5 over an opaque pixel gives 0.5 + 1 * 0.5 = 1. With the
    // colour's factors it would give 0.75 and leave the window partly transparent.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (const Overlay& overlay : Overlays()) overlay.draw();

    if (s_after) s_after();
    // This replaces the whole structure, so the time must be filled in after it. It includes both
    // hooks.
    s_lastFrame = painter.Counted();
    s_lastFrame.milliseconds =
        std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}
}  // namespace

void Picture::AddOverlay(int order, std::function<void()> draw, std::function<glm::ivec4()> hides) {
    auto& overlays = Overlays();
    // Goes before the first of a higher order, so equal ones are drawn as they were added. Don't
    // add one from within an overlay's own functions: the insertion would upset the loops in
    // DrawAll.
    const auto after = std::find_if(overlays.begin(), overlays.end(), [&](const auto& o) { return o.order > order; });
    overlays.insert(after, {order, std::move(draw), std::move(hides)});
}

glm::ivec2 Picture::BindWorld() { return ThePainter().BindWorld(); }

void Picture::SetWhole(bool whole) { s_isWhole = whole; }

void Picture::SetRenderScale(float scale) { s_renderScale = std::clamp(scale, 0.1f, 1.0f); }
float Picture::RenderScale() { return s_renderScale; }
void Picture::SetSharpness(float share) {
    if (std::exchange(s_sharpness, share) != share) Log::Info("the time allows {:.0f} % of that", share * 100);
}
void Picture::SetQuality(Quality quality) { s_quality = quality; }
Picture::Quality Picture::ItsQuality() { return s_quality; }

void Picture::SetFrameHooks(std::function<void()> before, std::function<void()> after) {
    s_before = std::move(before);
    s_after = std::move(after);
}

void Picture::Draw() { DrawAll(false); }
void Picture::DrawFinest() { DrawAll(true); }

Pixels Picture::OfWorld(float scale) {
    if (!Device::IsOpen() || !Camera::Main()) return {};
    Shader::BeginPicture(false);
    // Takes the scale as given, neither clamped nor multiplied by the render scale and sharpness.
    ThePainter().DrawCameras(scale, false, s_quality, glm::ivec4(0));
    return Device::Read(BindWorld());
}

const Picture::Statistics& Picture::LastFrame() { return s_lastFrame; }
