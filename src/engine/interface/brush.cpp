/*
 * Turns rounded rectangles, sprites and lines of text into quads for a draw list. The public
 * `context` places, clips, fades and mutes them, so it has to be set before an object is drawn.
 * Each drawing method ends in Quad, which applies that context to corners and colours; soft
 * outlines travel along as a Coverage, a rounded rectangle with a ring of distances. Pixel() links
 * the units of the present object to the screen: it sets how wide rims fade and which size of a
 * picture is fetched from the atlas.
 */
#include "engine/interface/brush.h"

#include "engine/interface/atlas.h"
#include "engine/interface/draw_list.h"
#include "engine/interface/sprite.h"
#include "engine/interface/text_layout.h"

namespace {
constexpr glm::vec4 MutedDark(0.40f, 0.36f, 0.27f, 1);  // sand and what is written in it: not yet
constexpr glm::vec4 MutedLight(0.925f, 0.902f, 0.843f, 1);
constexpr float PressedEdge = 0.45f;  // what is left of a button's thickness under a finger

// Counterclockwise from the lower left. TextureCorners below gives its coordinates in the same
// order, with v turned round, and Quad takes the first two corners for the bottom.
std::array<glm::vec2, 4> CornersOf(const Area& a) { return {a.min, {a.max.x, a.min.y}, a.max, {a.min.x, a.max.y}}; }
std::array<glm::vec2, 4> TextureCorners(glm::vec2 from, glm::vec2 to) {
    return {glm::vec2(from.x, to.y), to, {to.x, from.y}, from};
}

// The four strips between the border of an area and a gap in it.
template<class F> void ForEachAround(const Area& area, const Area& gap, F&& take) {
    // The gap has to lie within the area. With an area from 0 to 10 and a gap from 2 to 8 both
    // ways, the lower and upper strips are 10 by 2, the left and right ones 2 by 6, so nothing is
    // drawn twice.
    for (const Area& part :
         {Area{area.min, {area.max.x, gap.min.y}}, Area{{area.min.x, gap.max.y}, area.max},
          Area{{area.min.x, gap.min.y}, {gap.min.x, gap.max.y}}, Area{{gap.max.x, gap.min.y}, {area.max.x, gap.max.y}}})
        if (!part.IsEmpty()) take(part);
}

// The sprite as large as it is needed to cover the area.
const Atlas::Entry& EntryFor(const Area& area, const Sprite& sprite, float pixel) {
    // Screen pixels for each pixel of the sprite: 200 units at 0.5 units a pixel are 400 pixels,
    // so a sprite 100 wide is asked for at scale 4. The larger axis counts, so that neither is
    // blurred.
    const glm::vec2 scale = area.Size() / glm::max(sprite.Size(), glm::vec2(1)) / pixel;
    return sprite.At(std::max(scale.x, scale.y));
}
}  // namespace

glm::u8vec4 Brush::Colour(const glm::vec4& colour) const {
    glm::vec4 c = colour;
    if (context.muted) {
        // Only the brightness of a muted colour survives: up to 0.35 it becomes the dark sand,
        // from 0.7 the light one, and 0.525 lies halfway between them. Its opacity stays.
        const float light = glm::dot(glm::vec3(c), glm::vec3(0.299f, 0.587f, 0.114f));
        c = glm::vec4(glm::vec3(glm::mix(MutedDark, MutedLight, glm::smoothstep(0.35f, 0.7f, light))), c.a);
    }
    c.a *= context.opacity;
    // The added half rounds to the nearest step instead of cutting off: an opacity of 0.5 is 127.5
    // and becomes 128.
    return glm::u8vec4(glm::clamp(c, 0.0f, 1.0f) * 255.0f + 0.5f);
}

// A scale near zero counts as 1e-4, so an object shrunk to nothing doesn't divide by zero.
float Brush::Pixel() const { return 1 / std::max(1e-4f, ScaleOf(context.placement) * m_pixelsPerUnit); }

void Brush::Quad(const Texture* texture, const std::array<glm::vec2, 4>& corners, const std::array<glm::vec2, 4>& uvs,
                 const glm::vec4& top, const glm::vec4& bottom, const Coverage& coverage) {
    // In the order of the corners: the first two vertices are the lower ones, and i / 2 picks the
    // bottom colour for them.
    const glm::u8vec4 colours[] = {Colour(bottom), Colour(top)};
    if (!colours[0].a && !colours[1].a) return;
    std::array<DrawVertex, 4> vertices;
    for (size_t i = 0; i < 4; ++i)
        vertices[i] = {Apply(context.placement, corners[i]),
                       uvs[i],
                       colours[i / 2],
                       coverage.isWhole ? glm::vec2(0) : corners[i] - coverage.centre,
                       coverage.half,
                       coverage.radius,
                       coverage.softness,
                       coverage.ring};
    m_list.Add(texture, vertices, context.clip, !coverage.isWhole);
}

void Brush::Shape(const Area& quad, const Coverage& coverage, const glm::vec4& top, const glm::vec4& bottom) {
    // A large upright shape is split: only the strips near the outline carry the coverage, while
    // the even middle is drawn whole, or left out if the ring doesn't fill it. An even part of 100
    // by 80 pixels is just large enough; smaller or turned ones go out as one quad.
    const Area even = quad.Common(EvenPart(coverage));
    const glm::vec2 pixels = even.Size() / Pixel();
    const bool isUpright = context.placement[0].y == 0 && context.placement[1].x == 0;
    if (even.IsEmpty() || pixels.x * pixels.y < LeastEvenPart || !isUpright)
        return Quad(nullptr, CornersOf(quad), {}, top, bottom, coverage);
    const auto draw = [&](const Area& part, const Coverage& its) {
        // Each part takes its colours from its height in the whole quad, so that the gradient runs
        // on across the seams: in a quad from 0 to 10, a part from 2 to 8 goes from 20% to 80% of
        // the way to the top colour. The quad has a height here, as its even part isn't empty.
        const auto colourAt = [&](float y) { return glm::mix(bottom, top, (y - quad.min.y) / quad.Size().y); };
        Quad(nullptr, CornersOf(part), {}, colourAt(part.max.y), colourAt(part.min.y), its);
    };
    ForEachAround(quad, even, [&](const Area& part) { draw(part, coverage); });
    if (coverage.IsFilled()) draw(even, {});
}

void Brush::ShapeAround(const Area& quad, const Area& hollow, const Coverage& coverage, const glm::vec4& colour) {
    // Without a real gap the shape is drawn as usual. Otherwise its strips all keep the coverage
    // of the whole shape, so the outline doesn't depend on where they are cut.
    const Area gap = quad.Common(hollow);
    if (gap.IsEmpty()) return Shape(quad, coverage, colour, colour);
    ForEachAround(quad, gap, [&](const Area& part) { Quad(nullptr, CornersOf(part), {}, colour, colour, coverage); });
}

Area Brush::EvenPart(const Coverage& coverage) {
    // First inwards past half the fading rim and a border's full width, then on until a corner
    // clears the rounding that is left. A filled shape with radius 20 and softness 2 loses 1 + 19
    // * 0.293, about 6.6, on each side.
    const float rim = coverage.softness / 2 + (coverage.IsFilled() ? 0 : coverage.ring.y - coverage.ring.x);
    const float corner = std::max(0.0f, coverage.radius - rim) * 0.293f;  // 1 - √½
    return Area{coverage.centre - coverage.half, coverage.centre + coverage.half}.Grown(-rim - corner);
}

// Square corners are round ones beyond the end of the rectangle, which is cut off there.
static Area WithoutSquareCorners(Area area, Corners corners, float beyond) {
    // The names tell which corners stay round. For Top with radius 10 and pixels of 1 unit,
    // Rounded passes 12, so the lower corners lie 12 below the area, where CutOff removes them.
    if (corners == Corners::Top) area.min.y -= beyond;
    if (corners == Corners::Bottom) area.max.y += beyond;
    if (corners == Corners::Left) area.max.x += beyond;
    if (corners == Corners::Right) area.min.x -= beyond;
    return area;
}
// Only the square side is cut back to the area; the others keep the half pixel in which their rim
// fades.
static Area CutOff(Area quad, Corners corners, const Area& area) {
    if (corners == Corners::Top) quad.min.y = std::max(quad.min.y, area.min.y);
    if (corners == Corners::Bottom) quad.max.y = std::min(quad.max.y, area.max.y);
    if (corners == Corners::Left) quad.max.x = std::min(quad.max.x, area.max.x);
    if (corners == Corners::Right) quad.min.x = std::max(quad.min.x, area.min.x);
    return quad;
}

Brush::Coverage Brush::Cover(const Area& shape, const RoundedLook& look, float radius, float softness) {
    const glm::vec2 half = shape.Size() * 0.5f;
    if (look.corners == Corners::None) radius = 0;
    // No radius can exceed half the shorter side: 30 on a rectangle of 100 by 40 becomes 20.
    return {shape.Centre(), half, std::min({radius, half.x, half.y}), softness, {-Wide, Wide}, false};
}

void Brush::Rounded(const Area& area, const RoundedLook& look) {
    // Parts are added from back to front: glow, shadow, edge, face, border. An empty area draws
    // none of them, not even the surroundings of a hole.
    if (area.IsEmpty()) return;
    const float pixel = Pixel();
    if (look.hole) {  // clear all over: its rim fades out around it
        const float blur = std::max(pixel, look.shadow);
        // The outline moves out by half the blur, since the fading is centred on it: with a blur
        // of 20 it runs from the border of the area to 20 beyond, and the area itself stays clear.
        Coverage coverage = Cover(area.Grown(blur / 2), look, look.radius, blur);
        // Distances from 0 to twice Wide, so only what lies outside the outline is seen.
        coverage.ring = {Wide, Wide};
        return Shape(area.Grown(5000), coverage, look.top, look.top);
    }
    const Area round = WithoutSquareCorners(area, look.corners, look.radius + pixel * 2);
    Coverage coverage = Cover(round, look, look.radius, pixel);
    // A pressed button gets thinner: an edge of 10 is 4.5 when it is fully sunk.
    const float edge = look.edge * glm::mix(1.0f, PressedEdge, context.sunk);
    if (look.glow > 0 && look.glowColor.a > 0) GlowAround(area, round, look, edge);
    if (look.shadowColor.a > 0) ShadowOf(area, round, look);
    if (edge > 0 && look.edgeColor.a > 0) EdgeBelow(area, round, look, edge);
    // The quad reaches half a pixel beyond the rounded sides, where the rim fades out.
    const Area quad = CutOff(round.Grown(pixel / 2), look.corners, area);
    Shape(quad, coverage, look.top, look.bottom);
    if (look.border <= 0 || look.borderColor.a <= 0) return;
    // Distances from minus the border's width to 0: a border of 4 covers the outermost 4 units of
    // the face and nothing outside it.
    coverage.ring = {-look.border / 2, look.border / 2};
    Shape(quad, coverage, look.borderColor, look.borderColor);
}

void Brush::GlowAround(const Area& area, const Area& round, const RoundedLook& look, float edge) {
    const float halo = look.glow * 4;
    // Drawn down by the edge, so that the glow also surrounds the thickness below the face. Both
    // layers leave out the middle of the area.
    const Area shape{round.min - glm::vec2(0, edge), round.max};
    const Area covered = area.Grown(-look.radius);
    const glm::vec4 rim{glm::vec3(look.glowColor), look.glowColor.a * 0.67f};
    // The softness is twice the halo because half of it lies inside the outline. With a glow of 5
    // the halo ends 20 units outside, where its quad ends too.
    ShapeAround(shape.Grown(halo), covered, Cover(shape, look, look.radius, halo * 2), look.glowColor);
    // The narrow rim: an outline moved out by the glow, with a radius grown by as much to stay
    // parallel to the rectangle, and sharp to a pixel.
    ShapeAround(shape.Grown(look.glow + Pixel()), covered,
                Cover(shape.Grown(look.glow), look, look.radius + look.glow, Pixel()), rim);
}

void Brush::ShadowOf(const Area& area, const Area& round, const RoundedLook& look) {
    const Area shape = round.Moved(look.shadowOffset);
    Area quad = shape.Grown(look.shadow);
    // A rectangle that is square below gets no shadow beneath that side.
    if (look.corners == Corners::Top) quad.min.y = area.min.y;
    // The middle of the shadow may be left out only under an opaque face. Under a translucent one,
    // or while the object fades, the gap would show.
    const bool isCovered = std::min(look.top.a, look.bottom.a) > 0.99f && context.opacity > 0.99f;
    ShapeAround(quad, isCovered ? area.Grown(-look.radius) : Area{},
                Cover(shape, look, look.radius, std::max(Pixel(), look.shadow * 2)), look.shadowColor);
}

void Brush::EdgeBelow(const Area& area, const Area& round, const RoundedLook& look, float edge) {
    // The upper side sinks by at most half the height, so a thick edge on a flat rectangle still
    // leaves a shape to draw.
    const Area shape{round.min - glm::vec2(0, edge), round.max - glm::vec2(0, std::min(edge, area.Size().y / 2))};
    // Only what shows below the rectangle.
    Area quad = shape.Grown(Pixel());
    // It reaches up behind the face as far as the lower corners are round, since the edge shows in
    // their curves, and at least two pixels so that no seam opens.
    quad.max.y = std::min(quad.max.y, area.min.y + std::max(look.radius, Pixel() * 2));
    Shape(quad, Cover(shape, look, look.radius, Pixel()), look.edgeColor, look.edgeColor);
}

void Brush::Picture(const Area& area, const Texture* texture, glm::vec2 from, glm::vec2 to, const glm::vec4& colour,
                    float radius) {
    // The other methods rely on this: an atlas entry without a page, or a slice without extent,
    // may be passed on and draws nothing.
    if (!texture || area.IsEmpty()) return;
    Coverage coverage;
    if (radius > 0) {
        coverage.isWhole = false;
        coverage.centre = area.Centre();
        coverage.half = area.Size() * 0.5f;
        coverage.radius = std::min({radius, coverage.half.x, coverage.half.y});
        coverage.softness = Pixel();
    }
    // What is written in one colour stays as clear as words are.
    const bool fades = context.muted && glm::vec3(colour) == glm::vec3(1);
    // Pure white leaves a picture its own colours, and then muting also halves its opacity; a
    // tinted one keeps it. Quad turns the tint to sand afterwards.
    const glm::vec4 tint(glm::vec3(colour), fades ? colour.a * 0.5f : colour.a);
    Quad(texture, CornersOf(area), TextureCorners(from, to), tint, tint, coverage);
}

void Brush::Draw(const Area& area, const Sprite& sprite, const glm::vec4& colour, float radius) {
    const Atlas::Entry& entry = EntryFor(area, sprite, Pixel());
    Picture(area, entry.page, entry.from, entry.to, colour, radius);
}

void Brush::DrawPart(const Area& area, const Sprite& sprite, const Area& part, const glm::vec4& colour) {
    const Atlas::Entry& entry = EntryFor(area, sprite, Pixel());
    const glm::vec2 span = entry.to - entry.from;
    const Area shown{area.min + area.Size() * part.min, area.min + area.Size() * part.max};
    // Parts count upwards but v runs down, so the heights change places: the lowest quarter, from
    // 0 to 0.25, takes v from 0.75 to 1 of the span.
    Picture(shown, entry.page, entry.from + span * glm::vec2(part.min.x, 1 - part.max.y),
            entry.from + span * glm::vec2(part.max.x, 1 - part.min.y), colour);
}

void Brush::NineSlice(const Area& area, const Sprite& sprite, const glm::vec4& border, const glm::vec4& colour,
                      float scale) {
    const Atlas::Entry& entry = sprite.At(scale / Pixel());
    // Borders that don't fit side by side shrink together.
    const glm::vec2 both = glm::vec2(border.x + border.z, border.y + border.w) * scale;
    // Each axis shrinks on its own: borders of 40 units together in an area 30 wide are drawn at
    // 0.75 of their width. The middle then has no extent.
    const glm::vec2 fit = glm::min(glm::vec2(1), area.Size() / glm::max(both, glm::vec2(1e-3f))) * scale;
    const float xs[] = {area.min.x, area.min.x + border.x * fit.x, area.max.x - border.z * fit.x, area.max.x};
    const float ys[] = {area.max.y, area.max.y - border.y * fit.y, area.min.y + border.w * fit.y, area.min.y};
    // Texture coordinates for each pixel of the sprite itself, whatever size the atlas holds, so
    // the borders cut the picture at the same places at every scale.
    const glm::vec2 texel = (entry.to - entry.from) / sprite.Size();
    const float us[] = {entry.from.x, entry.from.x + border.x * texel.x, entry.to.x - border.z * texel.x, entry.to.x};
    const float vs[] = {entry.from.y, entry.from.y + border.y * texel.y, entry.to.y - border.w * texel.y, entry.to.y};
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column)
            Picture({{xs[column], ys[row + 1]}, {xs[column + 1], ys[row]}}, entry.page, {us[column], vs[row]},
                    {us[column + 1], vs[row + 1]}, colour);
}

void Brush::DrawSector(const Area& area, const Sprite& sprite, float start, float share, const glm::vec4& colour) {
    const Atlas::Entry& entry = EntryFor(area, sprite, Pixel());
    // The loop below ends only when it meets `end` while going forward, so a share of zero or less
    // must not get there.
    if (!entry.page || share <= 0) return;
    // Thin slices from the centre to the border of the square, in fractions of the area from its middle.
    const auto onBorder = [](float turns) {
        // Dividing by the longer component pushes the direction out to the square: 0 turns give
        // (0.5, 0), an eighth gives (0.5, 0.5).
        const glm::vec2 d(std::cos(turns * 6.2831853f), std::sin(turns * 6.2831853f));
        return d * 0.5f / std::max(std::abs(d.x), std::abs(d.y));
    };
    const auto texture = [&](glm::vec2 p) {
        return entry.from + (entry.to - entry.from) * glm::vec2(0.5f + p.x, 0.5f - p.y);
    };
    const float end = start + share;
    const glm::vec2 middle = area.Centre();
    for (float at = start; at != end;) {
        // Stops at each corner of the square, an odd eighth of a turn.
        const float corner = std::floor(at * 4 + 0.5f + 1e-4f) / 4 + 0.125f;
        // From 0 the next corner is 0.125, from there 0.375; so a quarter turn from 0 takes two
        // slices. The small addend above keeps a value rounded just below a corner from finding
        // that corner again and standing still. The minimum yields `end` itself, so the loop can
        // compare exactly.
        const float next = std::min(corner, end);
        const glm::vec2 a = onBorder(at);
        const glm::vec2 b = onBorder(next);
        // The middle stands twice, which makes a triangle of the quad. Between two corners the
        // border is straight, so the triangle fills its slice exactly.
        Quad(entry.page, {middle, middle + a * area.Size(), middle + b * area.Size(), middle},
             {texture({0, 0}), texture(a), texture(b), texture({0, 0})}, colour, colour, {});
        at = next;
    }
}

void Brush::Text(glm::vec2 topLeft, float width, float align, const TextLayout& layout, const glm::vec4& colour) {
    // Glyphs are made for the size at which the text rests, not for each moment of a growing button: the nearest step
    // of a coarse ladder.
    const float pixelsPerUnit = 1 / Pixel();
    const float exact = layout.Size() * pixelsPerUnit;
    const float resting = layout.Size() * m_pixelsPerUnit;
    // Steps are powers of 1.3 from the resting size: resting at 40 pixels, a text grown to 44
    // still uses glyphs of 40, and one grown to 55 uses 52.
    const float step = std::round(std::log(std::max(exact, 1.0f) / resting) / std::log(1.3f));
    const bool isResting = std::abs(exact - resting) < 0.01f;
    const int pixels = std::clamp(static_cast<int>(std::lround(resting * std::pow(1.3f, step))), 4, 400);

    for (const TextLayout::Line& line : layout.Lines()) {
        float left = topLeft.x + (width - line.width) * align;
        for (uint32_t i = line.firstGlyph; i < line.endGlyph; ++i) {
            const TextLayout::Glyph& each = layout.Glyphs()[i];
            const Atlas::Entry& picture = Fonts::Picture(each.glyph, pixels);
            if (!picture.page) continue;
            // Units for each pixel of the glyph's picture. It brings glyphs made at another size
            // than the exact one to the size of the layout.
            const float unit = layout.Size() / Fonts::PixelsPerEm(each.glyph, pixels);
            glm::vec2 corner =
                glm::vec2(left, topLeft.y) + each.pen + each.glyph.offset * layout.Size() + picture.offset * unit;
            if (isResting) {  // on whole pixels it is sharpest
                const glm::vec2 placed = Apply(context.placement, corner) * m_pixelsPerUnit;
                // The corner moves by what is missing to a whole pixel: 10.3 goes back by 0.3. A
                // text that is growing skips this, or its glyphs would jump one by one.
                corner += (glm::round(placed) - placed) * Pixel();
            }
            glm::vec4 tint = each.tinted ? glm::vec4(glm::vec3(each.colour), each.colour.a * colour.a) : colour;
            // A glyph with colours of its own takes only the opacity of the text, and goes through
            // Picture so that it fades when muted; other glyphs go straight to Quad and stay
            // clear.
            if (Fonts::IsColour(each.glyph)) {
                Picture({corner, corner + picture.size * unit}, picture.page, picture.from, picture.to,
                        {1, 1, 1, colour.a});
                continue;
            }
            Quad(picture.page, CornersOf({corner, corner + picture.size * unit}),
                 TextureCorners(picture.from, picture.to), tint, tint, {});
        }
    }
}
