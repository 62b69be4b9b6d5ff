/*
 * Draws the canvases over the picture with OpenGL. Hidden refreshes and redraws them and answers
 * the largest opaque rectangle; DrawAll then goes from the lowest to the topmost, without
 * refreshing anything itself. A draw list is uploaded when its version differs from the one in the
 * buffers, and is shown part by part or, after it has rested for some frames, as a CanvasPicture.
 * Particles whose stage is a canvas follow right after it, so higher canvases cover them. Both
 * entry points obey s_only.
 */
#include <epoxy/gl.h>

#include "engine/interface/atlas.h"
#include "engine/interface/canvas.h"
#include "engine/interface/canvas_picture.h"
#include "engine/picture/device.h"
#include "engine/picture/particle_painter.h"
#include "engine/picture/picture.h"
#include "engine/picture/shader.h"
#include "engine/picture/texture.h"
#include "engine/scene_object.h"

// The buffers of a canvas on the graphics card, or its picture where there is none.
struct CanvasOnDevice {
    uint32_t layout = 0;
    uint32_t buffers[2] = {0, 0};  // vertices, indices
    // Of the draw list in the buffers. Clear raises a list's version above 0, so one filled after
    // it differs from this and gets uploaded.
    uint32_t version = 0;
    int rest = 0;  // how many frames it has looked the same for
    std::unique_ptr<CanvasPicture> picture;
    float vainWork = 0;  // what its parts cost when a picture of them would have cost no less

    // The vertex array remembers the attributes, the buffer they read from and the index buffer,
    // so binding it is enough to draw. It has to be bound before the others for that.
    CanvasOnDevice() {
        glGenVertexArrays(1, &layout);
        glGenBuffers(2, buffers);
        glBindVertexArray(layout);
        glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
        // With toOne, bytes from 0 to 255 reach the shader as 0 to 1. The offset counts bytes
        // within a DrawVertex.
        const auto attribute = [](int place, int count, GLenum type, bool toOne, size_t offset) {
            glVertexAttribPointer(place, count, type, toOne, sizeof(DrawVertex), reinterpret_cast<void*>(offset));
            glEnableVertexAttribArray(place);
        };
        attribute(0, 2, GL_FLOAT, false, offsetof(DrawVertex, position));
        attribute(1, 2, GL_FLOAT, false, offsetof(DrawVertex, texture));
        attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(DrawVertex, colour));
        // Four floats take in two fields at once, so local and half must stay neighbours in
        // DrawVertex, as must radius, softness and ring.
        attribute(3, 4, GL_FLOAT, false, offsetof(DrawVertex, local));   // with the half size
        attribute(4, 4, GL_FLOAT, false, offsetof(DrawVertex, radius));  // with softness and ring
    }
    ~CanvasOnDevice() {
        // A canvas may outlive the device, and without that there is no context in which to delete
        // anything.
        if (!Device::IsOpen()) return;
        glDeleteVertexArrays(1, &layout);
        glDeleteBuffers(2, buffers);
    }
    CanvasOnDevice(const CanvasOnDevice&) = delete;
    CanvasOnDevice& operator=(const CanvasOnDevice&) = delete;
};

namespace {
// Colours leave here multiplied by their opacity, as the blending in DrawParts expects. Positions
// go from canvas units to -1 to 1: on a canvas 1080 wide, x = 270 becomes 0.25 * 2 - 1 = -0.5.
constexpr const char* Vertex = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 localAndHalf;
layout(location = 4) in vec4 shape;
uniform vec2 canvasSize;
out vec4 vColour;
#ifdef TEXTURED
out vec2 vTexture;
#endif
#ifdef SHAPED
out vec2 vLocal;
flat out vec2 vHalf;
flat out vec4 vShape;
#endif
void main() {
    vColour = vec4(colour.rgb * colour.a, colour.a);
#ifdef TEXTURED
    vTexture = texturePlace;
#endif
#ifdef SHAPED
    vLocal = localAndHalf.xy;
    vHalf = localAndHalf.zw;
    vShape = shape;
#endif
    gl_Position = vec4(position / canvasSize * 2.0 - 1.0, 0.0, 1.0);
}
)";

// Coverage takes the distance to the rounded outline, negative inside, and then the distance to
// the ring around it. With a half size of (50, 20) and radius 10, the point (45, 0) gives 5 - 10 =
// -5; a ring of (0, 2) makes that 5 - 2 = 3, which is outside and draws nothing at softness 1.
// Softness is a divisor and has to be above 0.
constexpr const char* Fragment = R"(
in vec4 vColour;
out vec4 result;
#ifdef TEXTURED
in vec2 vTexture;
uniform sampler2D picture;
uniform float isMultiplied;
#endif
#ifdef SHAPED
in vec2 vLocal;
flat in vec2 vHalf;
flat in vec4 vShape;
float Coverage() {
    vec2 beyond = abs(vLocal) - vHalf + vShape.x;
    float distance = length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - vShape.x;
    distance = abs(distance - vShape.z) - vShape.w;
    return smoothstep(0.0, 1.0, 0.5 - distance / vShape.y);
}
#endif
void main() {
    result = vColour;
#ifdef TEXTURED
    vec4 texel = texture(picture, vTexture);
    texel.rgb *= mix(texel.a, 1.0, isMultiplied);
    result *= texel;
#endif
#ifdef SHAPED
    result *= Coverage();
#endif
}
)";

// Most of a screen is plain colour. A machine without a card draws that in bytes, several times as fast as the rest.
Shader Make(const std::string& defines) { return Shader(defines + Vertex, defines + Fragment); }
// The flag isShaped serves as index, so the shader without SHAPED has to come first in both
// arrays. They are made at the first call.
Shader& ShaderFor(const DrawList::Part& part) {
    static Shader plain[] = {Make(""), Make("#define SHAPED\n")};
    static Shader textured[] = {Make("#define TEXTURED\n"), Make("#define TEXTURED\n#define SHAPED\n")};
    return (part.texture ? textured : plain)[part.isShaped];
}

// Exists only for its initialiser, which registers the two functions before main runs; the comma
// makes it true whatever the call gives back.
[[maybe_unused]] const bool isOverlay = (Picture::AddOverlay(100, &CanvasKeeper::DrawAll, &CanvasKeeper::Hidden), true);

void Fill(CanvasOnDevice& device, const DrawList& drawn) {
    const auto fill = [](GLenum target, uint32_t buffer, const auto& content) {
        glBindBuffer(target, buffer);
        glBufferData(target, static_cast<GLsizeiptr>(content.size() * sizeof content[0]), content.data(),
                     GL_DYNAMIC_DRAW);
    };
    // Comes first, as the index buffer is bound to whichever vertex array is current.
    glBindVertexArray(device.layout);
    fill(GL_ARRAY_BUFFER, device.buffers[0], drawn.Vertices());
    fill(GL_ELEMENT_ARRAY_BUFFER, device.buffers[1], drawn.Indices());
    device.version = drawn.Version();
    device.rest = 0;
    // It shows the former content. The field vainWork stays, for IsWorthPicture to compare the new
    // content with.
    device.picture.reset();
}

void DrawParts(const CanvasOnDevice& device, const DrawList& drawn) {
    glBindVertexArray(device.layout);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (const DrawList::Part& part : drawn.Parts()) {
        Shader& shader = ShaderFor(part);
        shader.Use();
        // The size of the window in canvas units: 540 pixels at 0.5 pixels per unit are 1080.
        shader.Set("canvasSize", glm::vec2(Device::Size()) / CanvasKeeper::PixelsPerUnit());
        if (part.texture) {
            part.texture->Bind(0);
            shader.Set("picture", 0);
            // With 1 the shader takes the texture's colours as already multiplied by their
            // opacity; with 0 it multiplies them itself.
            shader.Set("isMultiplied", Atlas::Owns(part.texture) ? 1.0f : 0.0f);
        }
        // OpenGL wants the start in bytes: a part whose first index is 6 begins at byte 24.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(part.count), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(part.first * sizeof(uint32_t)));
    }
}

// In the measure of CanvasPicture::Work.
float WorkOf(const DrawList& drawn) {
    // An area in square units takes the factor twice to become one in pixels: 4000 at 0.5 pixels
    // per unit is 1000.
    return drawn.Work() * CanvasKeeper::PixelsPerUnit() * CanvasKeeper::PixelsPerUnit();
}

// Not while something moves on it, nor of what others draw anew each time, like a model on a screen. Nor each time that
// a clock on it goes on, if it was in vain before.
bool IsWorthPicture(const CanvasOnDevice& device, const DrawList& drawn) {
    constexpr int Rest = 10;
    // Fill sets rest to 0 and DrawControls counts up right after it, so 10 is reached in the tenth
    // frame with the same content.
    const float work = WorkOf(drawn);
    // After a vain try at 1000, work of 1050 is too close to try again (50 against 105), while
    // 1200 is far enough (200 against 120). Before the first vain try vainWork is 0, which lets
    // through whatever costs something.
    return device.rest >= Rest && !device.picture && !Device::HasGraphicsCard() &&
           std::abs(work - device.vainWork) > work / 10 && std::ranges::all_of(drawn.Parts(), [](const auto& part) {
               return !part.texture || Atlas::Owns(part.texture);
           });
}

void TakePicture(CanvasOnDevice& device, const DrawList& drawn) {
    // The constructor calls the function at once, so it may hold references to the arguments.
    auto picture = std::make_unique<CanvasPicture>([&] { DrawParts(device, drawn); });
    if (!Shader::IsComplete())
        device.rest = 0;  // it may lack something, and is taken again
    else if (picture->Work() < WorkOf(drawn))
        device.picture = std::move(picture);
    else
        device.vainWork = WorkOf(drawn);
}

void DrawControls(const DrawList& drawn, std::shared_ptr<CanvasOnDevice>& onDevice, bool& mayTakePicture) {
    // An empty canvas gives up its buffers and its picture; they are made anew when it has
    // something to show.
    if (drawn.Parts().empty()) return onDevice.reset();
    if (!onDevice) onDevice = std::make_shared<CanvasOnDevice>();
    CanvasOnDevice& device = *onDevice;
    if (device.version != drawn.Version()) Fill(device, drawn);
    ++device.rest;
    if (mayTakePicture && IsWorthPicture(device, drawn)) {
        TakePicture(device, drawn);
        // Also after a vain try, since the time has been spent by then.
        mayTakePicture = false;
    }
    device.picture ? device.picture->Show() : DrawParts(device, drawn);
    // Both ways of drawing leave the blending for multiplied colours behind. What comes next finds
    // the one for colours whose opacity is still separate.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// As opaque as the objects that they come from.
void DrawParticles(const std::vector<Canvas::Node>& nodes, const ParticleSystem& system) {
    const auto from = std::ranges::find(nodes, system.Owner(), &Canvas::Node::object);
    // No node means that the owner was not laid out on this canvas, so there is no opacity to
    // take.
    if (from == nodes.end() || from->context.opacity <= 0) return;
    // Static to keep their memory between calls, hence the clearing.
    static std::vector<ParticleSystem::Particle> particles;
    static std::vector<ParticlePainter::Sprite> sprites;
    particles.clear();
    sprites.clear();
    system.Collect(particles);
    // The length of the first column is the scale along x, and is used for the whole size: a
    // column of (0, 2, 0) doubles it.
    const float scale = glm::length(glm::vec3(system.Owner()->ToWorld()[0]));
    for (const ParticleSystem::Particle& each : particles)
        sprites.push_back({{each.position, each.size * scale},
                           {glm::vec3(each.colour), each.colour.a * from->context.opacity},
                           each.turn});
    if (!sprites.empty()) ParticlePainter::DrawOverPicture(system.ItsShape(), sprites);
}

// Has three states: empty lets every canvas be drawn, a null pointer none, and any other pointer
// that canvas alone.
std::optional<const Canvas*> s_only;
}  // namespace

CanvasKeeper::Only::Only(const Canvas* canvas) { s_only = canvas; }
// Goes back to all canvases, not to an earlier choice, so two of these must not overlap in time.
CanvasKeeper::Only::~Only() { s_only.reset(); }

glm::ivec4 CanvasKeeper::Hidden() {
    const auto drawn = [] {
        std::vector<Canvas*> canvases = All();
        if (s_only) std::erase_if(canvases, [](const Canvas* each) { return each != *s_only; });
        return canvases;
    };
    Refresh();
    // Redrawing comes before the question to the atlas, so that it knows by then what the canvases
    // need. If it made room, the loop below redraws what Refresh laid out anew.
    for (Canvas* canvas : drawn()) canvas->Redraw();
    if (Atlas::MakeRoom()) Refresh();  // or a frame would lack what had no room

    glm::ivec4 largest{0};
    for (Canvas* canvas : drawn()) {
        const Area& opaque = canvas->Redraw().Opaque();
        // Rounds inwards, so that only pixels covered entirely count: from 10.2 to 20.7 gives 11
        // to 20, a size of 9.
        const glm::ivec2 low = glm::max(glm::ivec2(glm::ceil(opaque.min * PixelsPerUnit())), glm::ivec2(0));
        const glm::ivec2 size = glm::min(glm::ivec2(opaque.max * PixelsPerUnit()), Device::Size()) - low;
        // Both sides must be positive, because two negative ones would have a positive product: -2
        // * -3 = 6.
        if (glm::min(size.x, size.y) > 0 && size.x * size.y > largest.z * largest.w) largest = {low, size};
    }
    return largest;
}

void CanvasKeeper::DrawAll() {
    // Gathered once, so that each canvas has only to compare pointers. Systems without a stage are
    // left out.
    std::vector<std::pair<const ParticleStage*, const ParticleSystem*>> inTheAir;
    for (const ParticleSystem* system : ParticleSystem::All())
        if (const ParticleStage* stage = system->Stage()) inTheAir.emplace_back(stage, system);
    bool mayTakePicture = true;  // one in a frame: each takes a good part of it
    for (Canvas* canvas : All()) {
        if (s_only && canvas != *s_only) continue;
        DrawControls(canvas->Redraw(), canvas->m_onDevice, mayTakePicture);
        for (const auto& [stage, system] : inTheAir)
            if (stage == canvas) DrawParticles(canvas->m_nodes, *system);
    }
    // Otherwise an index buffer bound later elsewhere would replace that of the last canvas.
    glBindVertexArray(0);
}
