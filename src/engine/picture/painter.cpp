/*
 * Draws a picture for each camera with a target and for the main one. DrawCameras first settles
 * what is to be drawn: which maps to renew, the candidates in m_crowd, the lamps, a View for each
 * camera, and the passes for shadow and shore, fitted to the last view. Only then does
 * m_crowd.Upload run, and the drawing follows it. A camera with a target goes through
 * m_modelOnScreen onto its texture, the main one through m_scene onto the window. All views share
 * one shadow map, one shore and one map of lamplight, and the drawing methods put back the depth,
 * blending and culling state they change.
 */
#include "engine/picture/painter.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/background.h"
#include "engine/picture/camera.h"
#include "engine/picture/device.h"
#include "engine/picture/material.h"
#include "engine/picture/mesh.h"
#include "engine/picture/mesh_renderer.h"
#include "engine/picture/painter_shaders.h"
#include "engine/picture/sea.h"
#include "engine/picture/sky.h"
#include "engine/picture/sun.h"
#include "engine/picture/texture.h"
#include "engine/scene_object.h"
#include "engine/time.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {
using PainterShaders::Form;

constexpr glm::vec3 LampColour{1, 0.77f, 0.46f};
constexpr float LampReach = 3.4f;  // over the ground

// The six sides of what a camera or the sun sees, looking inwards.
class Frustum {
public:
    explicit Frustum(const glm::mat4& toClip) {
        // A point is in the picture while -w <= x <= w, and likewise for y and z. So the last row
        // plus or minus another one gives a plane whose product with the point is positive inside.
        // glm stores columns, hence the transposing.
        const glm::mat4 rows = glm::transpose(toClip);
        for (int i = 0; i < 3; ++i) {
            m_sides[i * 2] = rows[3] + rows[i];
            m_sides[i * 2 + 1] = rows[3] - rows[i];
        }
        // With normals of length 1 the product with a point is its distance from the side, which
        // can be compared with a radius.
        for (glm::vec4& side : m_sides) side /= glm::length(glm::vec3(side));
    }
    bool Touches(const glm::vec3& middle, float radius) const {
        // A ball is turned away only when it lies wholly beyond a single side. One just outside a
        // corner can pass, which costs some drawing but loses nothing that is seen.
        for (const glm::vec4& side : m_sides)
            if (glm::dot(glm::vec3(side), middle) + side.w < -radius) return false;
        return true;
    }
    // The ball on its way from one place to another.
    bool Touches(const glm::vec3& from, const glm::vec3& to, float radius) const {
        // The distance from a side changes evenly along the way, so its largest value is at one of
        // the two ends. The way is turned away only if both ends lie too far beyond the same side.
        for (const glm::vec4& side : m_sides)
            if (std::max(glm::dot(glm::vec3(side), from), glm::dot(glm::vec3(side), to)) + side.w < -radius)
                return false;
        return true;
    }

private:
    glm::vec4 m_sides[6];
};

// Not when the water fills the picture: it does when it lies in all four corners.
bool LeavesRoomForSky(const Sea& sea, const glm::mat4& toClip, const glm::vec3& eye) {
    const glm::vec3 middle = sea.Owner()->Position();
    const glm::mat4 toWorld = glm::inverse(toClip);
    for (int corner = 0; corner < 4; ++corner) {
        // The two bits of the number choose the corner: 0 is (-1, -1), 1 is (1, -1), 2 is (-1, 1)
        // and 3 is (1, 1), all at the far end of the picture.
        const glm::vec4 far = toWorld * glm::vec4(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, 1, 1);
        const glm::vec3 ray = glm::vec3(far) / far.w - eye;
        // With the eye 10 above the water and a ray that falls by 40 until the far end, this is
        // -10 / -40 = 0.25: the ray meets the water after a quarter of its way.
        const float part = (middle.y - eye.y) / ray.y;  // of the way to where the picture ends
        // Written as a negation so that it also holds when a level ray makes the division infinite
        // or not a number: such a corner never meets the water and shows sky.
        if (!(part > 0 && part < 1)) return true;
        const glm::vec3 away = glm::abs(eye + ray * part - middle);
        // The larger of the two distances is compared, not the length, because the reach is that
        // of a square.
        if (std::max(away.x, away.z) > SeaCarpet::Reach * sea.Scale()) return true;
    }
    return false;
}

// Without a graphics card each picture takes many megabytes and gives them back. Fetching them from the system every
// time would cost a tenth of it.
constexpr int MostKept = 128 << 20, LargestKept = 32 << 20;
void KeepFreedMemory() {
#ifdef __GLIBC__
    // Up to this much freed memory stays at the end of the heap instead of going back to the
    // system. Blocks from LargestKept on are still mapped one by one and given back when freed.
    // Setting these also stops glibc from adjusting the two limits by itself.
    mallopt(M_TRIM_THRESHOLD, MostKept);
    mallopt(M_MMAP_THRESHOLD, LargestKept);
#endif
}

// Whatever was drawn before.
void BeginDrawing() {
    glEnable(GL_DEPTH_TEST);
    // What is just as far away as what is there already still passes, so something drawn at depth
    // 1 shows wherever the depth is as it was cleared.
    glDepthFunc(GL_LEQUAL);
    glDepthMask(GL_TRUE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glEnable(GL_CULL_FACE);
    glFrontFace(GL_CCW);
    glCullFace(GL_BACK);
    glDisable(GL_BLEND);
}

void SetBlending(bool blends, bool keepsSharpness) {
    if (!blends) {
        glDisable(GL_BLEND);
        return;
    }
    glEnable(GL_BLEND);
    // The first two factors mix the colours, the last two the alpha. With keepsSharpness the
    // surface's own alpha stays as it is, 0 * new + 1 * old. Otherwise it grows with what covers
    // it: 0.5 over 0.5 gives 0.5 + 0.5 * 0.5 = 0.75.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, keepsSharpness ? GL_ZERO : GL_ONE,
                        keepsSharpness ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}
}  // namespace

Painter::Painter() : m_crowd(m_counted) {
    m_isSoftware = !Device::HasGraphicsCard();
    if (m_isSoftware) KeepFreedMemory();

    // An empty vertex array for DrawWhole, which reads no attributes: core OpenGL draws nothing
    // unless some array is bound. This needs a current context, so the device has to exist before
    // the painter does.
    glGenVertexArrays(1, &m_nothing);
}

Painter::~Painter() = default;

void Painter::FetchMemory() {
    // Each piece has 30 MB, just below the limit from which blocks are mapped by themselves, so it
    // comes from the heap. (128 - 32) / 30 makes 3 pieces, and 90 MB freed together stay below the
    // amount that KeepFreedMemory lets the process keep.
    constexpr size_t Page = 4096, Piece = LargestKept - (2 << 20), Pieces = (MostKept - LargestKept) / Piece;
    const auto pieces = std::make_shared<std::vector<std::unique_ptr<char[]>>>();
    for (size_t i = 0; i < Pieces; ++i) pieces->emplace_back(new char[Piece]);
    Background::Run(
        [pieces] {
            // The system hands out a page only when it is first written to, so one byte in each is
            // enough. The write is volatile because the compiler could otherwise drop it, as
            // nobody reads the value.
            for (const auto& piece : *pieces)
                for (size_t at = 0; at < Piece; at += Page) const_cast<volatile char&>(piece[at]) = 0;
            return pieces;
        },
        [](const auto&) {});  // and they are given back
}

void Painter::DrawCameras(float renderScale, bool finest, Picture::Quality quality, const glm::ivec4& hidden) {
    m_counted = {};
    // From position and size in points to two corners as shares of the window: x 480, y 0, width
    // 960 and height 1080 in a window of 1920 by 1080 become 0.25, 0, 0.75 and 1. HideHidden can
    // then apply them to a surface of another size.
    m_hidden = glm::vec4(hidden.x, hidden.y, hidden.x + hidden.z, hidden.y + hidden.w) /
               glm::vec4(Device::Size(), Device::Size());
    // This runs before the return below, so that the count of pictures, the time of the last one
    // and its camera are kept up even when there is no camera.
    const Maps maps = Plan(quality, finest);
    glDisable(GL_SCISSOR_TEST);
    if (Camera::All().empty()) return;

    const Camera* main = Camera::Main();
    const SceneObject* looksAt = main ? main->ItsClearing().of : nullptr;
    m_crowd.Gather(static_cast<float>(Device::Size().y) * renderScale / 2, m_fine, quality == Picture::Quality::High,
                   SceneLight::Now().lamps, looksAt);
    // FindLamps goes through the candidates that Gather has collected, and OwnLight through the
    // lamps that FindLamps has found, so the three have to stay in this order.
    m_lamps.clear();
    if (main) FindLamps(*main);
    if (looksAt) m_crowd.SetOwnLight(OwnLight(*main));
    std::vector<View> views;
    for (const Camera* camera : Camera::All())
        if (camera->Target()) views.push_back(LookThrough(*camera, camera->PictureSize()));
    // The main camera comes last, so views.back() is its view below. Shadow and shore are
    // therefore fitted to what the window shows, not to a model on a screen.
    if (main) views.push_back(LookThrough(*main, glm::vec2(Device::Size()) * renderScale));
    if (maps.renewShadow) FitShadow(views.back());
    if (maps.renewShore) FitShore(*views.back().camera);
    // All passes have been chosen by now. The drawing below works with what is uploaded here, so
    // nothing more may be chosen after it.
    m_crowd.Upload();

    BeginDrawing();
    // Maps for this very picture have to be there before any view reads them. Those for the next
    // one are drawn further down, once the scene has been drawn with the old ones.
    if (!maps.areForNext) Draw(maps);
    // As long as the lamps are the same as in the map that was drawn last, that map is used again.
    if (!m_lamps.empty() && m_lamps != m_mappedLamps) DrawLamplight();
    for (const View& view : views) {
        if (view.camera->Target()) {
            m_modelOnScreen.Prepare(view.size, Surface::Kind::Colour, m_samples);
            Draw(view, m_modelOnScreen);
            ShowOnTexture(*view.camera);
            continue;
        }
        m_scene.Prepare(view.size, Surface::Kind::Colour, m_samples);
        Draw(view, m_scene);
        if (maps.areForNext) {
            // Starts the work on the scene, so that it goes on while the maps are being prepared.
            // DrawShadow replaces m_cast, so it may only run now that the scene has been given its
            // old values.
            glFlush();
            Draw(maps);
        }
        ShowOnWindow(view);
    }
}

// In the dark nobody could tell the colours of whom they look at closely, or choose some for them. So these have some
// light of their own: what the sky and the lamps leave wanting.
float Painter::OwnLight(const Camera& camera) const {
    constexpr float Most = 0.4f, Dark = 0.25f, Bright = 0.5f, FromLamp = 0.5f, Height = 8;
    const SceneLight light = LightFor(camera);
    // The weights add up to 1, so a grey sky of 0.2 counts as 0.2. The limits stand in falling
    // order: from 0.5 upwards nothing is wanting, at 0.25 and below everything is, and in between
    // it changes smoothly.
    float wanting = glm::smoothstep(Bright, Dark, glm::dot(light.skylight, glm::vec3(0.3f, 0.6f, 0.1f)));
    for (const glm::vec4& lamp : m_lamps) {
        const glm::vec3 way = (glm::vec3(lamp) - camera.ItsClearing().feet) / LampReach;
        // The height is left out, so a lamp straight above the feet counts fully. At half its
        // reach to the side this is 1 - 0.25 = 0.75, and squared and halved below it takes about
        // 0.28 off, if the lamps are fully lit.
        const float near = std::max(1 - way.x * way.x - way.z * way.z, 0.0f);
        // Multiplying by LampReach undoes the division above and gives the height over the feet in
        // metres again.
        if (way.y * LampReach < Height) wanting -= FromLamp * near * near * light.lamps;
    }
    return Most * std::max(wanting, 0.0f) * camera.ItsClearing().strength;
}

// Without a graphics card it saves where one sees it least: edges are smoothed afterwards, and shadow and shore take
// turns, the shore every second time, since it hardly moves. Both are made for the next picture, while this one is
// still being filled in, since who reads a surface waits for it. A picture to keep gets everything at once, and so does
// each one behind other programs: by the next, the whale has swum out of its own shadow.
Painter::Maps Painter::Plan(Picture::Quality quality, bool finest) {
    const bool saves = m_isSoftware && !finest;
    const bool isPlain = saves || (quality != Picture::Quality::High && !finest);
    m_quality = quality;
    m_samples = isPlain ? 1 : 4;
    m_fine = isPlain ? 0 : Form::Fine;
    m_shadowSize = isPlain ? 1024 : 2048;
    ++m_frame;
    const Camera* main = Camera::Main();
    const double now = Time::Now();
    // The exchange hands over the time of the last picture and stores the present one in the same
    // step, so this has to run for each picture, whatever comes of it.
    const bool comesSoon = now - std::exchange(m_lastTime, now) < 2 * Time::FrameLimit;
    const bool hasAny = quality != Picture::Quality::Low;  // or else the last ones would still show
    // A map made during the last picture only suits this one if that was drawn a moment ago, by
    // the same camera. After a pause or a change of camera everything is therefore made at once,
    // before the scene.
    const bool areForNext = saves && comesSoon && hasAny && main && main == m_lastMain;
    m_lastMain = main;
    const bool hasShore = main && Sea::Current() && quality == Picture::Quality::High;
    // While the maps are for the next picture, the count decides: picture 1 renews the shore, 2
    // the shadow, 3 neither, 4 the shadow, 5 the shore again. So no picture pays for both.
    return {.areForNext = areForNext,
            .renewShadow = !areForNext || m_frame % 2 == 0,
            .renewShore = hasShore && (!areForNext || m_frame % 4 == 1)};
}

Painter::View Painter::LookThrough(const Camera& camera, glm::vec2 size) {
    View view{.camera = &camera,
              .toClip = camera.Projection() * camera.ToEye(),
              .size = glm::max(glm::ivec2(size), glm::ivec2(1)),
              .eye = camera.Eye(),
              .light = LightFor(camera)};
    const Frustum frustum(view.toClip);
    const Camera::Clearing& clearing = camera.ItsClearing();
    // The w of a point in clip space is its distance ahead of the eye. There is nothing to clear
    // unless the middle is further ahead than the depth of the clearing.
    view.clears =
        clearing.strength > 0 && (view.toClip * glm::vec4(clearing.Middle(), 1)).w > clearing.depth;  // how far ahead
    const auto isSeen = [&](const Crowd::Candidate& candidate) {
        // Layers has one bit for each layer. The shift binds more tightly than the &, so this
        // reads the bit of the candidate's own layer.
        return (camera.Layers() >> candidate.layer & 1) && frustum.Touches(candidate.middle, candidate.radius);
    };
    const auto isCleared = [&](const Crowd::Candidate& candidate) {
        return view.clears && clearing.Touches(view.eye, candidate.middle, candidate.radius) &&
               !clearing.LeavesWhole(*candidate.renderer->Owner());
    };
    // The two calls ask for opposite answers of isCleared, so nothing that is seen gets into both
    // passes. Without a clearing isCleared is false for everything, and the first pass takes it
    // all.
    const auto choose = [&](bool cleared) {
        return m_crowd.Choose([&, cleared](const auto& each) { return isSeen(each) && isCleared(each) == cleared; });
    };
    view.pass = choose(false);
    if (view.clears) view.cleared = choose(true);
    view.fading = m_crowd.ChooseFading(isSeen);
    // From small to large: what is large mostly lies behind the rest, and its hidden points fail
    // the depth test if the small things were drawn first.
    for (Crowd::Pass* pass : {&view.pass, &view.cleared}) std::ranges::sort(pass->batches, {}, &Crowd::Batch::radius);
    if (camera.ShowsOutlines()) view.outlined = m_crowd.ChooseOutlined(camera.Layers());
    return view;
}

// ---- Shadow and shore ---------------------------------------------------------------------------------------------

// The shadow map covers what casts shadows within reach of the eye, as closely as it can, in steps that keep its edges
// from crawling while the eye moves.
void Painter::FitShadow(const View& view) {
    // Each early return below leaves this empty cast behind. The passes may then still be those of
    // an earlier picture, but DrawShadow returns before it gets to them.
    m_nextCast = {};
    const Sun* sun = Sun::Current();
    if (!sun || sun->Shadow() <= 0 || m_quality == Picture::Quality::Low) return;
    const glm::vec3 direction = -view.light.toSun;
    // lookAtLH needs an up that isn't parallel to the direction. With the sun less than about 8
    // degrees from straight overhead the y axis comes too close to it, so z takes its place.
    const glm::vec3 up = std::abs(direction.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    const glm::mat4 toSun = glm::lookAtLH(glm::vec3(0), direction, up);

    glm::vec3 low(1e9f), high(-1e9f);
    for (const Crowd::Candidate& candidate : m_crowd.Candidates()) {
        if (!candidate.renderer->CastsShadow() || !(view.camera->Layers() >> candidate.layer & 1)) continue;
        const glm::vec3 middle = toSun * glm::vec4(candidate.middle, 1);
        low = glm::min(low, middle - candidate.radius);
        high = glm::max(high, middle + candidate.radius);
    }
    // Without a single thing that casts shadows the bounds are still the wrong way round, 1e9 and
    // -1e9.
    if (low.x > high.x) return;

    // What the eye sees, up to the reach.
    const glm::mat4 toWorld = glm::inverse(view.toClip);
    const float lowest = Sea::Current() ? Sea::Current()->Owner()->Position().y : -1e9f;
    constexpr float Near = 48;  // a ball that is larger, like the whale's, holds the eye long before it comes near
    // How far the eye is from the surface of the nearest ball that casts a shadow, 0 inside one
    // and never more than the reach of the shadows.
    float clearance = sun->ShadowReach();
    for (const Crowd::Candidate& candidate : m_crowd.Candidates())
        if (candidate.renderer->CastsShadow() && candidate.radius < Near)
            clearance =
                std::min(clearance, std::max(0.0f, glm::distance(candidate.middle, view.eye) - candidate.radius));
    glm::vec2 seenLow(1e9f), seenHigh(-1e9f);
    for (int corner = 0; corner < 4; ++corner) {
        const glm::vec4 far = toWorld * glm::vec4(corner & 1 ? 1 : -1, corner & 2 ? 1 : -1, 1, 1);
        const glm::vec3 ray = glm::normalize(glm::vec3(far) / far.w - view.eye);
        // Among the trees the far end is only a thin strip of the picture: the map is better spent in front.
        float reach = std::min(sun->ShadowReach(), std::max(30.0f, 4 * clearance));
        // A ray that falls ends at the sea, below which no shadow is needed: with the eye 10 above
        // it and a slope of -0.5, it is -10 / -0.5 = 20 long. Without a sea lowest is so far down
        // that it changes nothing.
        if (ray.y < 0 && view.eye.y > lowest) reach = std::min(reach, (lowest - view.eye.y) / ray.y);
        // The eye itself and the far ends of the four rays: the box around these holds everything
        // in between, since the view is a pyramid.
        for (const float distance : {0.0f, reach}) {
            const glm::vec2 place = toSun * glm::vec4(view.eye + ray * distance, 1);
            seenLow = glm::min(seenLow, place);
            seenHigh = glm::max(seenHigh, place);
        }
    }
    // Only the overlap of what casts shadows with what is seen gets space in the map. If there is
    // none, the picture has no shadows.
    const glm::vec2 from = glm::max(glm::vec2(low), seenLow);
    const glm::vec2 to = glm::min(glm::vec2(high), seenHigh);
    if (from.x >= to.x || from.y >= to.y) return;

    // The size goes in steps of a quarter power of two, so it stays the same while the view
    // changes a little. For 50 metres, log2 is 5.64, which rounds up to 5.75 and gives 53.8, and
    // with the margin 54.9. The margin makes up for the shift of the corner below.
    const float size = std::exp2(std::ceil(std::log2(std::max(to.x - from.x, to.y - from.y)) * 4) / 4) * 1.02f;
    const float point = size / static_cast<float>(m_shadowSize);
    // The corner lies on a whole point of the map. When the eye moves, the map thus moves by whole
    // points, and each edge falls onto the same ones as before.
    const glm::vec2 corner = glm::floor(((from + to) * 0.5f - size * 0.5f) / point) * point;
    const glm::mat4 toClip =
        glm::orthoLH(corner.x, corner.x + size, corner.y, corner.y + size, low.z - 1, high.z + 20) * toSun;

    const Frustum frustum(toClip);
    const Frustum seen(view.toClip);
    // A shadow falls no further than onto the sea, or else onto what the sun reaches last.
    const auto isSeen = [&](const Crowd::Candidate& candidate) {
        constexpr float Around = 1.5f;  // the eye moves on before the map is used
        // The third coordinate in the sun's space is the product with the direction, so this is
        // the way to the depth of the last thing that casts a shadow.
        float way = high.z - glm::dot(direction, candidate.middle);
        // From 6 metres above the sea and with a direction.y of -0.6 the shadow ends after 10
        // metres. What lies below the surface gets 0 and counts only where it is. So a thing
        // beside the picture is kept if its shadow falls into it.
        if (direction.y < 0) way = std::min(way, std::max(0.0f, (lowest - candidate.middle.y) / direction.y));
        return seen.Touches(candidate.middle, candidate.middle + direction * way, candidate.radius + Around);
    };
    const auto casts = [&](bool isStill) {
        return [&, isStill](const Crowd::Candidate& candidate) {
            return candidate.isStill == isStill && candidate.renderer->CastsShadow() &&
                   (view.camera->Layers() >> candidate.layer & 1) &&
                   frustum.Touches(candidate.middle, candidate.radius) && isSeen(candidate);
        };
    };
    // Moving and still things go into separate passes, so that DrawShadow can take the still ones
    // from a map it has kept.
    m_movingPass = m_crowd.Choose(casts(false), Crowd::For::Shadow);
    m_stillPass = m_crowd.Choose(casts(true), Crowd::For::Shadow);
    m_fadingPasses = m_crowd.ChooseFading(casts(false), Crowd::For::Shadow);
    m_nextCast = {toClip, point, sun->Shadow()};
}

// The map of the shore is seen from the water's surface downwards.
void Painter::FitShore(const Camera& camera) {
    const Sea& sea = *Sea::Current();
    const glm::vec3 middle = sea.Owner()->Position();
    const float size = sea.ShoreSize() * sea.Scale(), depth = 20 * sea.Scale();
    // World x becomes the picture's x and world z its y, both from -1 to 1 over size. Height
    // becomes depth: 0.1 above the water is -1, the near end, and 2 * depth further down is 1.
    // What stands higher than that is cut off.
    m_toShoreClip = glm::mat4(0);
    m_toShoreClip[0][0] = m_toShoreClip[2][1] = 2 / size;
    m_toShoreClip[1][2] = -1 / depth;
    m_toShoreClip[3] = {-middle.x * 2 / size, -middle.z * 2 / size, (middle.y + 0.1f) / depth - 1, 1};
    // Only things that reach below the surface and aren't tiny can make a shore. Their middle may
    // lie outside the map, up to a whole size away, because a large one still reaches into it.
    m_shorePass = m_crowd.Choose([&](const Crowd::Candidate& candidate) {
        return (camera.Layers() >> candidate.layer & 1) && candidate.renderer->CastsShadow() &&
               candidate.lowest < middle.y && candidate.radius > 0.5f &&
               glm::length(glm::vec2(candidate.middle.x - middle.x, candidate.middle.z - middle.z)) < size;
    });
}

void Painter::Draw(const Maps& maps) {
    if (maps.renewShadow) DrawShadow(maps.areForNext);
    if (maps.renewShore) DrawShore();
}

void Painter::DrawShadow(bool keepsStill) {
    // This has to come first: HasStillShadows compares m_cast, and DrawShadowsOf draws with it.
    m_cast = m_nextCast;
    if (m_cast.depth <= 0) return;
    // This may draw into m_stillShadow, so it has to be done before m_shadow is begun.
    const bool hasStill = keepsStill && HasStillShadows();
    // The picture that is being filled in reads the other one, and copying would wait for it.
    if (keepsStill) m_shadow = m_shadow == m_shadows ? m_shadows + 1 : m_shadows;
    m_shadow->Prepare(glm::ivec2(m_shadowSize), Surface::Kind::Depth);
    if (hasStill) {
        m_shadow->BeginWith(m_stillShadow);
    } else {
        m_shadow->Begin();
        glClear(GL_DEPTH_BUFFER_BIT);
        DrawShadowsOf(m_stillPass);
    }
    DrawShadowsOf(m_movingPass);
    for (const Crowd::Fading& fading : m_fadingPasses) DrawShadowsOf(fading.pass, fading.opacity);
}

void Painter::DrawShadowsOf(const Crowd::Pass& pass, float opacity) {
    glEnable(GL_POLYGON_OFFSET_FILL);
    // Moves the depths a little away from the sun, more so on slopes. Without it surfaces would
    // cast specks of shadow onto themselves, as a point of the map covers more than a point of the
    // picture.
    glPolygonOffset(1.5f, 4);
    m_crowd.Sift(pass, {.toClip = m_cast.toClip, .size = glm::ivec2(m_shadowSize), .needsShape = true});
    m_crowd.Draw(pass, MeshOnDevice::Part::OpaqueShape, PainterShaders::Shadow, opacity < 1 ? +Form::Clears : 0,
                 [&](Shader& shader) {
                     shader.Set("uToClip", m_cast.toClip);
                     if (opacity < 1) SetFading(shader, opacity);
                 });
    glDisable(GL_POLYGON_OFFSET_FILL);
}

// Most of what casts shadows stands still, and so does the sun for a while: m_stillShadow keeps that part of the map.
// It is worth drawing once two maps in a row have the same of it.
bool Painter::HasStillShadows() {
    // The first map with new contents only notes them here and returns false, so that DrawShadow
    // draws the still things itself. The second one finds them unchanged and draws them into
    // m_stillShadow, and from the third on that is merely copied.
    std::vector<StillThing> things;
    for (const Crowd::Batch& batch : m_stillPass.batches)
        for (const MeshInstance& each : m_crowd.CopiesIn(batch))
            things.push_back({batch.mesh, std::to_array(each.toWorld)});
    // All that the kept map depends on is compared: where the sun's map lies, each copy with its
    // place, the joined shapes and the crowd's version. Anything else that comes to change still
    // shadows has to be added here.
    if (m_cast != m_stillCast || things != m_stillThings || m_stillPass.joined != m_stillJoined ||
        m_crowd.Version() != m_stillVersion) {
        m_stillCast = m_cast;
        m_stillThings = std::move(things);
        m_stillJoined = m_stillPass.joined;
        m_stillVersion = m_crowd.Version();
        m_isStillDrawn = false;
        return false;
    }
    if (!m_isStillDrawn) {
        m_stillShadow.Prepare(glm::ivec2(m_shadowSize), Surface::Kind::Depth);
        m_stillShadow.Begin();
        glClear(GL_DEPTH_BUFFER_BIT);
        DrawShadowsOf(m_stillPass);
        // As long as the shaders aren't complete, the map doesn't count as drawn and is drawn
        // again next time.
        m_isStillDrawn = Shader::IsComplete();
    }
    return true;
}

void Painter::DrawShore() {
    constexpr int Size = 256;
    m_shore.Prepare(glm::ivec2(Size), Surface::Kind::Colour);
    // Each softening step halves one direction: 256 by 256 becomes 128 by 256 and then 128 by 128.
    m_shoreBetween.Prepare(glm::ivec2(Size / 2, Size), Surface::Kind::Mask);
    m_shoreSoft.Prepare(glm::ivec2(Size / 2), Surface::Kind::Mask);
    m_shore.Begin();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    // Seen from above and cut open at the surface, a thing may show only the inside of its far
    // walls. These have to count as well, hence also bothSides below.
    glDisable(GL_CULL_FACE);
    m_crowd.Sift(m_shorePass,
                 {.toClip = m_toShoreClip, .size = glm::ivec2(Size), .bothSides = true, .needsShape = true});
    m_crowd.Draw(m_shorePass, MeshOnDevice::Part::OpaqueShape, PainterShaders::Shore, 0,
                 [&](Shader& shader) { shader.Set("uToClip", m_toShoreClip); });
    glDisable(GL_DEPTH_TEST);
    SoftenTwice(m_shore, m_shoreBetween, m_shoreSoft, 2);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
}

void Painter::SoftenTwice(const Surface& picture, Surface& between, const Surface& result, float stride) {
    Shader& shader = PainterShaders::Soften();
    shader.Use();
    shader.Set("uPicture", 1);
    shader.Set("uDepth", 0.0f);
    // The picture is only read in this first step, so the result may be the same surface, as in
    // the second call in ShowOnWindow. It must not be the one in between, though.
    between.Begin();
    picture.Bind(1);
    // The stride is counted in points of the picture, not of the result: 2 of 256 are 1 / 128 of
    // the width. Softening across and then down takes far fewer readings than doing both at once.
    shader.Set("uStep", glm::vec2(stride / static_cast<float>(picture.Size().x), 0));
    DrawWhole();
    result.Begin();
    between.Bind(1);
    shader.Set("uStep", glm::vec2(0, stride / static_cast<float>(picture.Size().y)));
    DrawWhole();
}

// ---- Lamps --------------------------------------------------------------------------------------------------------

void Painter::FindLamps(const Camera& camera) {
    // With the lamps off m_lamps stays empty, and that alone spares the picture the map of
    // lamplight, its shaders and the halos.
    if (LightFor(camera).lamps <= 0) return;
    for (const Crowd::Candidate& candidate : m_crowd.Candidates()) {
        if (!(camera.Layers() >> candidate.layer & 1)) continue;
        // Each lamp is kept as its place in the world with its size in w, scaled by the length of
        // the object's y axis: a lamp of 0.2 on an object twice as large gets 0.4.
        const glm::mat4 toWorld = candidate.renderer->MeshToWorld();
        for (const Mesh::Lamp& lamp : candidate.renderer->m_mesh->lamps)
            m_lamps.emplace_back(glm::vec3(toWorld * glm::vec4(lamp.place, 1)),
                                 lamp.size * glm::length(glm::vec3(toWorld[1])));
    }
}

// A map of the light that falls from them, seen from above, and how high up it comes from.
void Painter::DrawLamplight() {
    m_mappedLamps = m_lamps;
    glm::vec2 low(1e9f), high(-1e9f);
    for (const glm::vec4& lamp : m_lamps) {
        low = glm::min(low, glm::vec2(lamp.x, lamp.z) - LampReach);
        high = glm::max(high, glm::vec2(lamp.x, lamp.z) + LampReach);
    }
    // The lower corner and one over the longer side, which makes the area square. A single lamp at
    // (10, 20) gives (6.6, 16.6) and 1 / 6.8, and a place turns into a place on the map by taking
    // off the corner and multiplying.
    m_lampArea = {low, 1 / std::max(high.x - low.x, high.y - low.y)};
    m_sprites.clear();
    for (const glm::vec4& lamp : m_lamps) m_sprites.push_back({{glm::vec3(lamp), LampReach}, {}, 0});
    m_lamplight.Prepare(glm::ivec2(256), Surface::Kind::Colour);
    m_lamplight.Begin();
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE);
    // Light from several lamps adds up in the colours, but heights can't be added, so the alpha
    // keeps the largest. GL_MAX ignores the factors above.
    glBlendEquationSeparate(GL_FUNC_ADD, GL_MAX);
    Shader& shader = PainterShaders::Lamplight();
    shader.Use();
    shader.Set("uLampArea", m_lampArea);
    DrawSprites();
    // Forgetting the lamps makes DrawCameras draw the map again for the next picture, since this
    // one may lack something.
    if (!Shader::IsComplete()) m_mappedLamps.clear();
    glBlendEquation(GL_FUNC_ADD);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
}

// ---- One view -----------------------------------------------------------------------------------------------------

SceneLight Painter::LightFor(const Camera& camera) {
    SceneLight light = SceneLight::Now(camera.m_showsSky);
    if (camera.m_showsSky) return light;
    // A model on a screen is lit from beside its viewer.
    const SceneObject* eye = camera.Owner();
    light.toSun = glm::normalize(eye->Up() - eye->Right() * 0.5f - eye->Forward());
    // SetLight takes a range that is empty, like this one, as no fog.
    light.fog = glm::vec2(0);
    return light;
}

void Painter::SetLight(Shader& shader, const View& view) {
    const SceneLight& light = view.light;
    const Camera::Focus& focus = view.camera->DepthOfField();
    shader.Set("uEye", view.eye);
    shader.Set("uToSun", light.toSun);
    shader.Set("uSunlight", light.sunlight);
    shader.Set("uSkylight", light.skylight);
    shader.Set("uGroundlight", light.groundlight);
    shader.Set("uFogColour", light.sky);
    // The shader gets the start and one over the length, which saves it a division: 20 to 100
    // becomes 20 and 0.0125. Without a range the start lies beyond everything and the factor is 0.
    shader.Set("uFog", light.fog.y > light.fog.x ? glm::vec2(light.fog.x, 1 / (light.fog.y - light.fog.x))
                                                 : glm::vec2(1e9f, 0));
    shader.Set("uFocus", glm::vec2(focus.distance, focus.blur));
    shader.SetTime();
    shader.Set("uToClip", view.toClip);
    shader.Set("uShadowMap", 2);
    // A depth of 0 means no shadows. Models on screens get it, as the map belongs to the world
    // outside.
    shader.Set("uShadowDepth", view.camera->m_showsSky ? m_cast.depth : 0.0f);
    shader.Set("uShadowPoint", 1 / static_cast<float>(m_shadowSize));
    // From -1..1 to the 0..1 of a texture.
    const glm::mat4 toTexture =
        glm::translate(glm::mat4(1), glm::vec3(0.5f)) * glm::scale(glm::mat4(1), glm::vec3(0.5f));
    shader.Set("uToShadow", toTexture * m_cast.toClip);
    // The point is in metres, so this is a shift by 1.6 points of the map, however much of the
    // world the map covers.
    shader.Set("uShadowAside", m_cast.point * 1.6f);
}

void Painter::SetClearing(Shader& shader, const View& view, float opacity) {
    // What fades as a whole uses the same uniforms for that, so it can't have the camera's
    // clearing at the same time. Its own fading goes first.
    if (opacity < 1) return SetFading(shader, opacity);
    const Camera::Clearing& clearing = view.camera->ItsClearing();
    const glm::vec3 middle = clearing.Middle();
    const glm::vec4 place = view.toClip * glm::vec4(middle, 1);
    const glm::mat4 projection = view.camera->Projection();
    const glm::vec2 half = glm::vec2(view.size) * 0.5f;
    // How many metres one point of the window covers at the distance of the middle: with a
    // projection of 1, a distance of 20 and half a height of 540 points it is 20 / 540, about
    // 0.037.
    const float point = place.w / (projection[1][1] * half.y);
    const float most = clearing.ReachFrom(place.y / place.w) * half.y * point;
    const glm::mat4 toWindow =
        glm::scale(glm::mat4(1), glm::vec3(half, 0.5f)) * glm::translate(glm::mat4(1), glm::vec3(1)) * view.toClip;
    shader.Set("uClearing", glm::vec4((glm::vec2(place) / place.w + 1.0f) * half, point,
                                      glm::mix(clearing.HalfSize(), most, clearing.width)));
    shader.Set("uClearingFeet", clearing.height / 2);
    shader.Set("uClearingDistance", place.w - clearing.depth);
    shader.Set("uClearingStrength", clearing.strength);
    shader.Set("uClearingWidth", clearing.width);
    // The level of the floor as a plane in the coordinates of the window. Planes change with the
    // inverse transposed matrix, not with the matrix itself. The shader can thus compare it with a
    // point's place and depth directly.
    shader.Set("uClearingFloor", glm::transpose(glm::inverse(toWindow)) * glm::vec4(0, 1, 0, -clearing.floor));
}

// As a clearing that is everywhere.
void Painter::SetFading(Shader& shader, float opacity) {
    // The distance reaches beyond everything, so all of the thing counts as standing in the way.
    // An opacity of 0.3 becomes a strength of 0.7.
    shader.Set("uClearing", glm::vec4(0, 0, 0, 1));
    shader.Set("uClearingFeet", 1.0f);
    shader.Set("uClearingDistance", 1e9f);
    shader.Set("uClearingStrength", 1 - opacity);
    shader.Set("uClearingWidth", 0.0f);
}

void Painter::Draw(const View& view, const Surface& surface) {
    const Camera& camera = *view.camera;
    const bool toWindow = !camera.Target();
    surface.Begin();
    glm::vec4 background = camera.m_background;
    const Sea* sea = camera.m_showsSky ? Sea::Current() : nullptr;
    if (sea) background = glm::vec4(glm::sqrt(view.light.deepSea), 1);  // seen through the water
    glClearColor(background.r, background.g, background.b, toWindow ? 1 : background.a);
    // The mask also holds for clearing. Without all its bits the stamps of earlier outlines could
    // remain.
    glStencilMask(0xff);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    if (toWindow) HideHidden(surface);
    // The map is bound for every picture, so even without shadows it has to exist as a depth
    // texture of the right size. Preparing it may change what is drawn into, so the surface is
    // begun once more.
    if (m_cast.depth <= 0) m_shadow->Prepare(glm::ivec2(m_shadowSize), Surface::Kind::Depth);
    surface.Begin();
    m_shadow->Bind(2);

    const bool hasLamps = camera.m_showsSky && !m_lamps.empty();
    if (hasLamps) m_lamplight.Bind(4);
    const Sun* sun = camera.m_showsSky ? Sun::Current() : nullptr;
    const auto drawObjects = [&](MeshOnDevice::Part part) {
        // No shadow is seen on what light passes through.
        const bool isSeenThrough = part == MeshOnDevice::Part::SeenThrough;
        const bool hasShadows = m_cast.depth > 0 && camera.m_showsSky && !isSeenThrough;
        // Each bit chooses a variant of the shader, so that a picture pays only for what it shows.
        // The fine form comes with the quality that Plan has chosen.
        const unsigned forms = m_fine | (hasLamps ? Form::ByLamps : 0) | (hasShadows ? 0 : Form::Shadowless) |
                               (isSeenThrough ? Form::SeenThrough : 0) |
                               (sun && sun->Ripples().x > 0 ? Form::Ripples : 0) |
                               (camera.DepthOfField().blur > 0 ? Form::Blurs : 0);
        const auto drawPass = [&](const Crowd::Pass& pass, unsigned more, float opacity = 1) {
            m_crowd.Draw(pass, part, PainterShaders::Object, forms | more, [&](Shader& shader) {
                SetLight(shader, view);
                // Without a sea the water lies so deep that nothing is below its surface.
                shader.Set("uWater",
                           sea ? glm::vec4(view.light.deepSea, sea->Owner()->Position().y) : glm::vec4(0, 0, 0, -1e9f));
                if (sun) {
                    shader.Set("uRipples", glm::vec4(sun->Owner()->Position(), sun->Ripples().y));
                    shader.Set("uRippling", sun->Ripples().x);
                }
                shader.Set("uLamplight", 4);
                shader.Set("uLampArea", m_lampArea);
                shader.Set("uLampColour", LampColour * LampColour * view.light.lamps);
                if (more) SetClearing(shader, view, opacity);
            });
        };
        const StillShapes::Look look{.toClip = view.toClip, .size = view.size, .isFine = m_samples > 1};
        // Each has its own still shapes. Finding them takes less time for the few that stand before somebody.
        const auto drawClearedShapes = [&] {
            if (view.cleared.joined.empty()) return;
            m_crowd.Sift(view.cleared, look);
            drawPass({{}, view.cleared.joined}, Form::Clears);
        };
        // The cleared shapes come first, so that the sifting for view.pass is the last one done
        // here. The parts that are seen through are drawn later and use it again, before
        // drawClearedShapes sifts anew. Swapping the two would leave them with the wrong shapes.
        if (!isSeenThrough) {
            drawClearedShapes();
            m_crowd.Sift(view.pass, look);
        }
        drawPass({{}, view.pass.joined}, 0);
        // One core fills in what stands still while another prepares the rest.
        if (m_isSoftware && !isSeenThrough) glFlush();
        drawPass({view.pass.batches, {}}, 0);
        if (isSeenThrough) drawClearedShapes();
        // One of them is the whale, which nearly everything else stands before.
        drawPass({view.cleared.batches, {}}, Form::Clears);
        for (const Crowd::Fading& fading : view.fading) drawPass(fading.pass, Form::Clears, fading.opacity);
    };
    drawObjects(MeshOnDevice::Part::Opaque);

    if (camera.m_showsSky) {
        if (sea) DrawSea(view);
        // The sky comes after everything opaque, so that it fills in only the points that nothing
        // else has covered.
        if (Sky::Current() && (!sea || LeavesRoomForSky(*sea, view.toClip, view.eye))) DrawSky(view);
    }

    SetBlending(true, toWindow);
    // What is seen through is still hidden by what stands before it, but it leaves no depth
    // itself, or else it would hide what is drawn later behind it.
    glDepthMask(GL_FALSE);
    drawObjects(MeshOnDevice::Part::SeenThrough);
    SetBlending(true, false);  // they are as sharp as whoever they go around
    DrawOutlines(view, glm::vec2(surface.Size()));
    SetBlending(true, toWindow);
    if (camera.m_showsSky) DrawParticles(view);
    // This has to be on again before the next surface is begun, since clearing the depth does
    // nothing while it is off.
    glDepthMask(GL_TRUE);
    SetBlending(false, toWindow);
    surface.Finish();
}

// Nothing lies before what is nearest already. What is smoothed or softened looks a little further than to its own
// point.
void Painter::HideHidden(const Surface& surface) {
    const bool blurs = Camera::Main()->DepthOfField().blur > 0 && m_quality == Picture::Quality::High;
    const glm::vec2 size(surface.Size());
    // Blurring reads from further away, so the rim is then a twentieth of the width: 96 points of
    // 1920. Otherwise 2 are enough for the smoothing of edges.
    const int rim = blurs ? surface.Size().x / 20 : 2;
    // The lower corner is rounded up and the upper one down, so a point that is only partly
    // covered is still drawn.
    const glm::ivec2 low = glm::ivec2(glm::ceil(glm::vec2(m_hidden) * size)) + rim;
    const glm::ivec2 high = glm::ivec2(glm::vec2(m_hidden.z, m_hidden.w) * size) - rim;
    if (low.x >= high.x || low.y >= high.y) return;
    glEnable(GL_SCISSOR_TEST);
    glScissor(low.x, low.y, high.x - low.x, high.y - low.y);
    // 0 is the nearest depth there is, so whatever is drawn later fails the test here and its
    // colours are never worked out. The value goes back to 1 at once, as all other clearing relies
    // on it.
    glClearDepthf(0);
    glClear(GL_DEPTH_BUFFER_BIT);
    glClearDepthf(1);
    glDisable(GL_SCISSOR_TEST);
}

void Painter::DrawWhole() {
    glDisable(GL_CULL_FACE);
    glBindVertexArray(m_nothing);
    // Six corners make two triangles over the whole surface. The shader gets nothing but their
    // numbers. Culling is on afterwards, whether it was before or not.
    glDrawArrays(GL_TRIANGLES, 0, 6);
    glEnable(GL_CULL_FACE);
    ++m_counted.drawCalls;
}

// The thing leaves its stamp; then it is drawn eight times in one colour, each time a little aside, around the stamp.
void Painter::DrawOutlines(const View& view, glm::vec2 size) {
    if (view.outlined.empty()) return;
    const Camera::Clearing& clearing = view.camera->ItsClearing();
    const auto draw = [&](const Crowd::Outlined& outlined, glm::vec2 aside) {
        const float opacity = outlined.renderer->Opacity();
        const bool clears = opacity < 1 || (view.clears && !clearing.LeavesWhole(*outlined.renderer->Owner()));
        m_crowd.Draw({{outlined.batch}, {}}, MeshOnDevice::Part::All, PainterShaders::Outline,
                     clears ? +Form::Clears : 0, [&](Shader& shader) {
                         shader.Set("uToClip", view.toClip);
                         shader.Set("uColour", outlined.renderer->m_outline);
                         shader.Set("uAside", aside);
                         if (clears) SetClearing(shader, view, opacity);
                     });
    };
    glEnable(GL_STENCIL_TEST);
    // The first round marks each point of the outlined things with 1 and draws no colour. All of
    // them are stamped before the first outline, so that none runs across another outlined thing.
    glStencilFunc(GL_ALWAYS, 1, 1);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    // The stamp also covers what is hidden behind other things. Otherwise an outline would appear
    // along the edge where something stands before its thing.
    glDisable(GL_DEPTH_TEST);
    for (const Crowd::Outlined& outlined : view.outlined) draw(outlined, glm::vec2(0));
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    glEnable(GL_DEPTH_TEST);
    // Now only points without a stamp pass. The operation still replaces, but with 0 where there
    // is a 0 already, so the stamps stay as they are.
    glStencilFunc(GL_EQUAL, 0, 1);
    for (const Crowd::Outlined& outlined : view.outlined) {
        // The width is meant for a picture 1080 points wide and grows with it. Clip space is 2
        // wide, hence the factor: 3 points at 1080 are 6 / 1080 of it. Dividing by each side of
        // the size makes the outline equally thick in both directions.
        const glm::vec2 width = 2 * outlined.renderer->m_outlineWidth * (size.x / 1080) / size;
        for (int i = 0; i < 8; ++i) {
            // An eighth of a full turn each time: 0 is to the right, 2 is up, 4 is to the left.
            const float angle = static_cast<float>(i) * 0.7853982f;
            draw(outlined, glm::vec2(std::cos(angle), std::sin(angle)) * width);
        }
    }
    glDisable(GL_STENCIL_TEST);
}

void Painter::DrawSky(const View& view) {
    Shader& shader = PainterShaders::Sky();
    shader.Use();
    SetLight(shader, view);
    shader.Set("uDepth", 1.0f);
    shader.Set("uToWorld", glm::inverse(view.toClip));
    shader.Set("uDeepSky", view.light.deepSky);
    const Sea* sea = Sea::Current();
    // Kept above 0 even when the eye is at the surface or below it, because 0 stands for having no
    // sea.
    shader.Set("uAboveSea", sea ? std::max(view.eye.y - sea->Owner()->Position().y, 0.01f) : 0.0f);
    const glm::vec3 farSea = view.light.deepSea * (view.light.skylight * 0.62f + view.light.sunlight * 0.78f);
    shader.Set("uGround", sea ? farSea : view.light.ground);
    // Written where the blurring later looks for it: 1 is fully sharp, and a blur of 1 or more
    // gives 0.
    shader.Set("uSharpness", 1 - std::min(view.camera->DepthOfField().blur, 1.0f));
    glDepthMask(GL_FALSE);
    DrawWhole();
    glDepthMask(GL_TRUE);
}

void Painter::DrawSea(const View& view) {
    const Sea& sea = *Sea::Current();
    m_shoreSoft.Bind(3);
    SetBlending(true, true);
    glDisable(GL_CULL_FACE);
    // Shores lie within half of their size; the shadows of what stands there fall further, the lower the sun.
    const glm::vec3& toSun = view.light.toSun;
    // For something 25 metres high: with the sun at 0.8 to the side and 0.6 up the shadow is 25 *
    // 0.8 / 0.6 = 33 metres long. The limit of 0.1 keeps a sun at the horizon from making it
    // endless, so it is never more than 250.
    const float shadow = 25 * glm::length(glm::vec2(toSun.x, toSun.z)) / std::max(toSun.y, 0.1f);
    const bool hasShadows = m_quality != Picture::Quality::Low;
    // The carpet's first triangles are those near its middle, so one number splits it. Only these
    // use the costlier shader with shadows, and the others follow from there on without a gap.
    const size_t nearCount = hasShadows ? m_seaCarpet.CountWithin(sea.ShoreSize() / 2 + shadow) : 0;
    const auto draw = [&](bool isNear, size_t first, size_t count) {
        Shader& shader = PainterShaders::Sea(isNear ? Form::Near | m_fine : 0);
        shader.Use();
        SetLight(shader, view);
        shader.Set("uShore", 3);
        shader.Set("uShoreSize", m_quality == Picture::Quality::High ? sea.ShoreSize() : 0.01f);
        shader.Set("uMiddle", sea.Owner()->Position());
        shader.Set("uScale", sea.Scale());
        shader.Set("uWaves", sea.WaveHeight());
        shader.Set("uDrift", sea.Drift());
        shader.Set("uBase", view.light.sea);
        shader.Set("uDeep", view.light.deepSea);
        shader.Set("uFoam", view.light.foam);
        m_seaCarpet.Draw(first, count);
        ++m_counted.drawCalls;
        m_counted.triangles += count;
    };
    if (nearCount > 0) draw(true, 0, nearCount);
    draw(false, nearCount, m_seaCarpet.Count() - nearCount);
    glEnable(GL_CULL_FACE);
    SetBlending(false, true);
}

void Painter::DrawParticles(const View& view) {
    using Shape = ParticleSystem::Shape;
    for (int i = 0; i < ParticleSystem::ShapeCount; ++i) {
        const auto shape = static_cast<Shape>(i);
        // Glowing things fade with the lamps, and by day they are left out altogether.
        const float opacity = shape == Shape::Glow ? view.light.lamps : 1;
        if (opacity <= 0) continue;
        m_particles.clear();
        for (const ParticleSystem* system : ParticleSystem::All())
            if (system->ItsShape() == shape && (view.camera->Layers() >> system->Owner()->Layer() & 1) &&
                !system->Stage()) {
                // Remembers where this system's particles begin, so that ClearLens leaves those of
                // the systems before it alone.
                const size_t first = m_particles.size();
                system->Collect(m_particles);
                if (system->IsEndless()) ClearLens(shape, view.camera->Owner()->Position(), first);
            }
        KeepClear(*view.camera, view.eye);
        m_sprites.clear();
        for (const ParticleSystem::Particle& each : m_particles)
            m_sprites.push_back({glm::vec4(each.position, each.size),
                                 glm::vec4(glm::vec3(each.colour), each.colour.a * opacity), each.turn});
        // These are added after KeepClear, so halos stay even where particles make room for the
        // camera's clearing.
        if (shape == Shape::Glow)  // lamps have halos
            for (const glm::vec4& lamp : m_lamps)
                m_sprites.push_back({{glm::vec3(lamp), lamp.w * 3.5f}, {LampColour, 0.5f * opacity}, 0});
        if (m_sprites.empty()) continue;
        Shader& shader = PainterShaders::Particles(i);
        shader.Use();
        SetLight(shader, view);
        shader.Set("uRight", view.camera->Owner()->Right());
        shader.Set("uUp", view.camera->Owner()->Up());
        DrawSprites();
    }
}

// Weather that drifts by right before the eye doesn't hide the picture. Drops are narrow, flakes plain.
void Painter::ClearLens(ParticleSystem::Shape shape, const glm::vec3& eye, size_t first) {
    using Shape = ParticleSystem::Shape;
    if (shape == Shape::Foam || shape == Shape::Glow || shape == Shape::Shine) return;
    const float plain = shape == Shape::Drop ? 8.0f : shape == Shape::Flake ? 2.0f : 1.0f;
    // A flake of size 0.05 that is 1.5 metres away gives 2 * 1.5 / 0.05 = 60 and vanishes. At 2
    // metres it is 80 and half visible, and from 2.4 metres on it is untouched. A drop may come
    // four times as near.
    for (ParticleSystem::Particle& each : std::span(m_particles).subspan(first))
        each.colour.a *= glm::smoothstep(65.0f, 95.0f, plain * glm::distance(each.position, eye) / each.size);
}

// Nor do they hide what the camera keeps the view of.
void Painter::KeepClear(const Camera& camera, const glm::vec3& eye) {
    const Camera::Clearing& clearing = camera.ItsClearing();
    if (clearing.strength <= 0) return;
    const glm::vec3 way = clearing.Middle() - eye;
    // The share of the way at which the clearing ends before its middle. Particles beyond it stand
    // beside or behind what is looked at and stay.
    const float farthest = 1 - clearing.depth / glm::length(way);
    for (ParticleSystem::Particle& each : m_particles) {
        // Where the particle is along the way, 0 at the eye and 1 at the middle. Negative values
        // lie behind the eye.
        const float share = glm::dot(each.position - eye, way) / glm::dot(way, way);
        if (share <= 0 || share >= farthest) continue;
        // Divided by the share, since what is near looks larger: half a metre aside, halfway to
        // the middle, counts like a whole metre there. The size is taken off first, so the
        // particle's edge counts and not its centre.
        const float aside = (glm::distance(each.position, eye + way * share) - each.size) / share;
        // Up to 0.8 of half the clearing's size a particle loses all that the strength allows,
        // from 1.2 on nothing.
        each.colour.a *= 1 - clearing.strength * glm::smoothstep(1.2f, 0.8f, aside / clearing.HalfSize());
    }
}

void Painter::DrawSprites() {
    glDisable(GL_CULL_FACE);
    ParticlePainter::Draw(m_sprites);
    glEnable(GL_CULL_FACE);
    ++m_counted.drawCalls;
    m_counted.triangles += m_sprites.size() * 2;
}

// ---- Onto the screen ----------------------------------------------------------------------------------------------

void Painter::ShowOnWindow(const View& view) {
    glDisable(GL_DEPTH_TEST);
    const bool blurs = view.camera->DepthOfField().blur > 0 && m_quality == Picture::Quality::High;
    if (blurs) {
        const glm::ivec2 quarter = glm::max(m_scene.Size() / 4, glm::ivec2(1));
        m_soft.Prepare(quarter, Surface::Kind::Colour);
        m_softBetween.Prepare(quarter, Surface::Kind::Colour);
        SoftenTwice(m_scene, m_softBetween, m_soft, 3.5f);
        // The second time the result is read and written through the surface in between, with a
        // smaller stride that evens out the gaps the first one left.
        SoftenTwice(m_soft, m_softBetween, m_soft, 1);
    }
    const bool isScaled = m_scene.Size() != Device::Size();
    if (isScaled) {
        // Edges are smoothed and softened parts mixed in at the size of the scene, and only the
        // finished picture is stretched. The other way round, the smoothing would meet edges that
        // are already washed out.
        m_finished.Prepare(m_scene.Size(), m_isSoftware ? Surface::Kind::Window : Surface::Kind::Colour);
        m_finished.Begin();
    } else {
        Device::BeginPicture();
    }
    Shader& shader = PainterShaders::Finish((m_samples == 1 ? Form::Smooths : 0) | (blurs ? Form::Blurs : 0));
    shader.UseAnyway();
    m_scene.Bind(1);
    shader.Set("uPicture", 1);
    if (blurs) m_soft.Bind(3);
    shader.Set("uSoftened", 3);
    shader.Set("uDepth", 0.0f);
    DrawWhole();
    if (isScaled) {
        Device::BeginPicture();
        Shader& stretch = PainterShaders::Stretch();
        stretch.UseAnyway();
        m_finished.Bind(1);
        stretch.Set("uPicture", 1);
        stretch.Set("uDepth", 0.0f);
        DrawWhole();
        // Otherwise software, which works tile by tile, would draw it the slow way wherever a control lies on it.
        if (m_isSoftware) glFlush();
    }
    glEnable(GL_DEPTH_TEST);
}

// Nobody has to wait for what was stretched onto the window: it was finished before. Without a camera there is none.
glm::ivec2 Painter::BindWorld() const {
    // If the scene was drawn at the window's own size, m_finished may still hold an older picture,
    // so it counts only when its size matches. Nothing is bound then, and the caller reads from
    // what is bound already.
    const bool isScaled =
        m_scene.Size().x > 0 && m_scene.Size() != Device::Size() && m_finished.Size() == m_scene.Size();
    if (isScaled) m_finished.BindForReading();
    return isScaled ? m_finished.Size() : Device::Size();
}

void Painter::ShowOnTexture(const Camera& camera) {
    glDisable(GL_DEPTH_TEST);
    uint32_t buffer = 0;
    glGenFramebuffers(1, &buffer);
    glBindFramebuffer(GL_FRAMEBUFFER, buffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, camera.Target()->Handle(), 0);
    // The viewport is still that of the surface drawn before, and a framebuffer made by hand
    // doesn't bring its own.
    glViewport(0, 0, camera.PictureSize().x, camera.PictureSize().y);
    Shader& shader = PainterShaders::HandOver(m_samples == 1 ? +Form::Smooths : 0);
    shader.Use();
    m_modelOnScreen.Bind(1);
    shader.Set("uPicture", 1);
    shader.Set("uDepth", 0.0f);
    DrawWhole();
    // Only the framebuffer goes. The texture belongs to the camera's target and keeps the picture.
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &buffer);
    glEnable(GL_DEPTH_TEST);
}
