/*
 * Turns the quads of a canvas into triangles, cut to their clips and gathered into layers that one
 * call can draw. The order is Clear, an Add for each quad, then Close. Add stores the vertices at
 * once but the indices in a layer that LayerFor picks; Close strings the layers together and makes
 * a part of each. An AreaPile in each layer tells quickly whether a quad would overlap it, which
 * limits how far back a quad may be moved.
 */
#include "engine/interface/draw_list.h"

namespace {
DrawVertex Between(const DrawVertex& a, const DrawVertex& b, float t) {
    DrawVertex v = a;  // shape and rim are the same all over a quad
    v.position = glm::mix(a.position, b.position, t);
    v.texture = glm::mix(a.texture, b.texture, t);
    // The conversion cuts off decimals, so adding a half rounds: 100.7 becomes 101 and not 100.
    v.colour = glm::u8vec4(glm::mix(glm::vec4(a.colour), glm::vec4(b.colour), t) + 0.5f);
    v.local = glm::mix(a.local, b.local, t);
    return v;
}

// Keeps the side of a polygon where sign * (coordinate - limit) is not negative.
void CutOff(std::vector<DrawVertex>& polygon, int axis, float limit, float sign) {
    static std::vector<DrawVertex> kept;
    kept.clear();
    for (size_t i = 0; i < polygon.size(); ++i) {
        const DrawVertex& a = polygon[i];
        const DrawVertex& b = polygon[(i + 1) % polygon.size()];
        const float da = sign * (a.position[axis] - limit);
        const float db = sign * (b.position[axis] - limit);
        if (da >= 0) kept.push_back(a);
        // Where the side crosses the limit: da = -3 and db = 1 give -3 / -4 = 0.75 of the way from
        // a to b. Their signs differ here, so the divisor is not 0.
        if ((da < 0) != (db < 0)) kept.push_back(Between(a, b, da / (da - db)));
    }
    polygon.swap(kept);
}
// Whether it covers all of the area around it, and lets nothing through.
bool IsOpaque(const std::array<DrawVertex, 4>& corners) {
    // Expects the first side to run along x. An upright rectangle that begins with another side is
    // not recognised, which only loses a chance to hide something.
    const auto& [a, b, c, d] = corners;
    return a.position.y == b.position.y && b.position.x == c.position.x && c.position.y == d.position.y &&
           d.position.x == a.position.x &&
           std::ranges::all_of(corners, [](const DrawVertex& corner) { return corner.colour.a == 255; });
}
}  // namespace

void AreaPile::Clear() {
    for (std::vector<Area>& level : m_levels) level.clear();
    m_height = 0;
}

void AreaPile::Add(const Area& area) {
    // The index of the new area; divided by 16 per level, it gives the box that the area belongs
    // to. The 17th area has 16, so it opens box 1 on level 1, and a level 2 appears with one box
    // around both.
    size_t place = m_height > 0 ? m_levels[0].size() : 0;
    for (size_t level = 0;; ++level, place /= Group) {
        if (level == m_height && ++m_height > m_levels.size()) m_levels.emplace_back();
        // Taken only now, as emplace_back may move the levels.
        std::vector<Area>& boxes = m_levels[level];
        // The first box of a level is made when there are two below.
        if (place == boxes.size()) boxes.push_back(level > 0 ? m_levels[level - 1][place * Group] : area);
        boxes[place] = {glm::min(boxes[place].min, area.min), glm::max(boxes[place].max, area.max)};
        if (level + 1 == m_height && place == 0) return;
    }
}

bool AreaPile::Touches(const Area& area) const { return m_height > 0 && Touches(area, m_height - 1, 0); }

bool AreaPile::Touches(const Area& area, size_t level, size_t place) const {
    // A box that misses the area rules out everything inside it.
    if (m_levels[level][place].Common(area).IsEmpty()) return false;
    if (level == 0) return true;
    // The last group may not be full: of 20 areas, box 1 holds 16 to 19.
    const size_t end = std::min((place + 1) * Group, m_levels[level - 1].size());
    for (size_t each = place * Group; each < end; ++each)
        if (Touches(area, level - 1, each)) return true;
    return false;
}

void DrawList::Clear() {
    m_vertices.clear();
    m_indices.clear();
    m_parts.clear();
    // The layers keep their old content until LayerFor takes them into use again and empties them.
    m_layerCount = 0;
    m_opaque = {};
    m_work = 0;
    ++m_version;
}

void DrawList::Add(const Texture* texture, const std::array<DrawVertex, 4>& corners, const Area& clip, bool isShaped) {
    Area around{corners[0].position, corners[0].position};
    for (const DrawVertex& corner : corners) {
        around.min = glm::min(around.min, corner.position);
        around.max = glm::max(around.max, corner.position);
    }
    const Area seen = around.Common(clip);
    if (seen.IsEmpty()) return;
    const auto extent = [](const Area& area) { return area.Size().x * area.Size().y; };
    // Texture or shape makes a pixel count four times: 100 × 50 visible units are 5000 when plain,
    // otherwise 20000.
    m_work += extent(seen) * (texture || isShaped ? 4.0f : 1.0f);
    if (!texture && !isShaped && extent(seen) > extent(m_opaque) && IsOpaque(corners)) m_opaque = seen;

    const uint32_t base = static_cast<uint32_t>(m_vertices.size());
    if (clip.Contains(around)) {
        m_vertices.insert(m_vertices.end(), corners.begin(), corners.end());
    } else {
        static std::vector<DrawVertex> polygon;
        polygon.assign(corners.begin(), corners.end());
        for (const int axis : {0, 1}) {
            CutOff(polygon, axis, clip.min[axis], 1);
            CutOff(polygon, axis, clip.max[axis], -1);
        }
        // Nothing has been stored up to here, so leaving keeps vertices and layers in step.
        if (polygon.size() < 3) return;
        m_vertices.insert(m_vertices.end(), polygon.begin(), polygon.end());
    }
    Layer& layer = LayerFor(texture, isShaped, around);
    // A fan around the first corner, which suits a convex polygon: four corners from 8 on give 8,
    // 9, 10 and 8, 10, 11.
    for (uint32_t i = base + 2; i < m_vertices.size(); ++i) layer.indices.insert(layer.indices.end(), {base, i - 1, i});
}

// The last layer of that kind, if nothing drawn after it would come to lie below the quad.
DrawList::Layer& DrawList::LayerFor(const Texture* texture, bool isShaped, const Area& quad) {
    Layer* found = nullptr;
    // Goes from the topmost layer down. The kind is compared before the overlap, because within
    // its own layer a later quad lies on top anyway. An icon after a text thus joins earlier icons
    // unless it touches the text.
    for (size_t i = m_layerCount; i-- > 0 && !found;) {
        Layer& layer = m_layers[i];
        if (layer.texture == texture && layer.isShaped == isShaped)
            found = &layer;
        else if (layer.quads.Touches(quad))
            break;
    }
    if (!found) {
        if (m_layerCount == m_layers.size()) m_layers.emplace_back();
        found = &m_layers[m_layerCount++];
        found->texture = texture;
        found->isShaped = isShaped;
        found->quads.Clear();
        found->indices.clear();
    }
    found->quads.Add(quad);
    return *found;
}

void DrawList::Close() {
    for (size_t i = 0; i < m_layerCount; ++i) {
        const Layer& layer = m_layers[i];
        // The start is the number of indices so far, so the part must be noted before its indices
        // are appended. A second Close without Clear would add everything twice.
        m_parts.push_back({layer.texture, layer.isShaped, static_cast<uint32_t>(m_indices.size()),
                           static_cast<uint32_t>(layer.indices.size())});
        m_indices.insert(m_indices.end(), layer.indices.begin(), layer.indices.end());
    }
}
