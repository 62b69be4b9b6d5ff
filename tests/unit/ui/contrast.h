/*
 * Measures the contrast ratio between the first letter of a label and the flat colours painted
 * beneath it. Below refreshes the interface and walks the nodes in the order given, which has to
 * run from back to front. A part is drawn alone into a list of its own and split into quads: those
 * of a label are judged against the pile gathered so far, while those of other parts join the
 * pile, which carries over from one canvas to the next.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/interface/canvas.h"
#include "engine/interface/interface.h"
#include "engine/interface/label.h"
#include "engine/scene_object.h"

// How well texts stand out from what lies under them, in the colours that a player sees. Texts over pictures and over
// the world are left out.
namespace Contrast {
// Relative luminance of an sRGB colour with channels from 0 to 1. They are made linear before they
// are weighted, so a grey of 0.5 gives about 0.21.
inline float Light(glm::vec3 c) {
    for (int i = 0; i < 3; ++i) c[i] = c[i] <= 0.04045f ? c[i] / 12.92f : std::pow((c[i] + 0.055f) / 1.055f, 2.4f);
    return glm::dot(c, glm::vec3(0.2126f, 0.7152f, 0.0722f));
}
inline float Between(glm::vec3 a, glm::vec3 b) {
    // The braces pick the overload that returns values; the one for two references would leave
    // both names dangling. White on that grey gives 1.05 / 0.264, about 4.0.
    const auto [darker, lighter] = std::minmax({Light(a), Light(b)});
    return (lighter + 0.05f) / (darker + 0.05f);
}

struct Quad {
    std::array<DrawVertex, 4> corners;
    bool isPicture;

    // The colour that it adds at a point of the canvas, as the graphics card reckons it.
    glm::vec4 At(glm::vec2 point) const {
        const DrawVertex& a = corners[0];
        // Corner 1 lies along the width and corner 3 along the height. Projecting onto these sides
        // works for a turned quad too.
        const glm::vec2 x = corners[1].position - a.position, y = corners[3].position - a.position;
        const glm::vec2 at(glm::dot(point - a.position, x) / glm::dot(x, x),
                           glm::dot(point - a.position, y) / glm::dot(y, y));
        if (at.x < 0 || at.y < 0 || at.x > 1 || at.y > 1) return glm::vec4(0);
        const glm::vec2 local = a.local + at.x * (corners[1].local - a.local) + at.y * (corners[3].local - a.local);
        const glm::vec2 beyond = glm::abs(local) - a.half + a.radius;
        // Distance to the rounded outline plus the radius, which the next line takes off: with a
        // half width of 50 and a radius of 10, the middle of the right edge gives 10.
        float away = glm::length(glm::max(beyond, glm::vec2(0))) + std::min(std::max(beyond.x, beyond.y), 0.0f);
        // Leaves a band that reaches ring.y to either side of the outline, after shifting that by
        // ring.x.
        away = std::abs(away - a.radius - a.ring.x) - a.ring.y;
        glm::vec4 colour = glm::mix(glm::vec4(a.colour), glm::vec4(corners[3].colour), at.y) / 255.0f;
        colour.a *= glm::smoothstep(0.0f, 1.0f, 0.5f - away / a.softness);
        return colour;
    }
};

// Of what was drawn without a clip.
inline std::vector<Quad> QuadsOf(const DrawList& list) {
    std::vector<Quad> quads;
    for (const DrawList::Part& part : list.Parts())
        for (uint32_t i = part.first; i < part.first + part.count; i += 6) {
            // Six indices make one quad, and the first has to point at four corners stored in a
            // row.
            const DrawVertex* first = &list.Vertices()[list.Indices()[i]];
            quads.push_back({{first[0], first[1], first[2], first[3]}, part.texture != nullptr});
        }
    return quads;
}

inline std::vector<Quad> Draw(const InterfacePart& part, const Canvas::Node& node) {
    DrawList list;
    Brush brush(list, 1);
    brush.context = node.context;
    brush.context.clip = Area::Everywhere();  // whole quads only
    part.Draw(brush, node.own);
    list.Close();
    return QuadsOf(list);
}

// "Info (2/8): 3.9" for each text with less than that, over all canvases.
inline std::vector<std::string> Below(float least) {
    Interface::Refresh();
    std::vector<std::string> found;
    std::vector<Quad> drawn;
    for (const Canvas* canvas : CanvasKeeper::All())
        for (const Canvas::Node& node : CanvasKeeper::NodesOf(*canvas))
            for (const auto& component : node.object->Components()) {
                const auto* part = dynamic_cast<const InterfacePart*>(component.get());
                if (!part || !part->IsEnabled() || node.context.opacity < 0.5f) continue;
                const std::vector<Quad> quads = Draw(*part, node);
                const auto* label = dynamic_cast<const Label*>(part);
                if (!label) {
                    drawn.insert(drawn.end(), quads.begin(), quads.end());
                    continue;
                }
                if (quads.empty()) continue;
                const glm::vec2 letter = (quads[0].corners[0].position + quads[0].corners[2].position) / 2.0f;
                // The quads were drawn without the clip, so a letter outside it is dropped here.
                if (!node.context.clip.Contains(letter)) continue;
                glm::vec3 ground(0);
                float known = 0;
                for (const Quad& quad : drawn) {
                    const glm::vec4 colour = quad.At(letter);
                    ground = glm::mix(ground, glm::vec3(colour), colour.a);
                    // The share of the ground that flat colours account for. A picture resets it,
                    // and later layers can cover that picture: two of alpha 0.8 give 0.8, then
                    // 0.96, which passes the limit of 0.95.
                    known = quad.isPicture && colour.a > 0 ? 0 : glm::mix(known, 1.0f, colour.a);
                }
                const glm::vec4 ink = glm::vec4(quads[0].corners[0].colour) / 255.0f;
                const float contrast = Between(glm::mix(ground, glm::vec3(ink), ink.a), ground);
                if (known > 0.95f && contrast < least)
                    found.push_back(fmt::format("{} ({}): {:.1f}", node.object->Name(), label->Text(), contrast));
            }
    return found;
}
}  // namespace Contrast
