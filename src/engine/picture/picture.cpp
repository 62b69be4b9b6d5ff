#include "engine/picture/picture.h"

#include <epoxy/gl.h>

#include "engine/picture/device.h"

namespace {
struct Overlay {
    int order;
    std::function<void()> draw;
};
std::vector<Overlay>& Overlays() {
    static std::vector<Overlay> overlays;
    return overlays;
}
}  // namespace

void Picture::AddOverlay(int order, std::function<void()> draw) {
    auto& overlays = Overlays();
    const auto after = std::find_if(overlays.begin(), overlays.end(), [&](const auto& o) { return o.order > order; });
    overlays.insert(after, {order, std::move(draw)});
}

void Picture::Draw() {
    if (!Device::IsOpen()) return;
    const glm::ivec2 size = Device::Size();
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, size.x, size.y);
    glClearColor(0.66f, 0.87f, 0.93f, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);

    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_BLEND);
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (const Overlay& overlay : Overlays()) overlay.draw();
}
