/*
 * Builds a tree of boxes and keeps it fitted as they move. Split halves the list of item numbers
 * until few are left and lays the nodes out parents first; Fit then fills in boxes and layers from
 * the back. Refit runs Fit alone, so the tree's shape and its choice of items stay as Build made
 * them. An item that had no layers at Build is not found until the next Build, even if it gains
 * some.
 */
#include "engine/world/bounds.h"

namespace {
constexpr int LeafSize = 4;
constexpr float WornOut = 2;  // times the surface of the boxes when the tree was new

float Surface(const Bounds& bounds) {
    const glm::vec3 size = bounds.Size();
    return size.x * size.y + size.y * size.z + size.z * size.x;
}
}  // namespace

void BoundsTree::Build(std::span<const Item> items) {
    m_nodes.clear();
    m_order.clear();
    for (size_t i = 0; i < items.size(); ++i)
        if (items[i].layers) m_order.push_back(static_cast<int>(i));
    if (m_order.empty()) return;
    m_nodes.reserve(m_order.size());
    Split(items, 0, static_cast<int>(m_order.size()));
    m_surface = Fit(items);
}

void BoundsTree::Split(std::span<const Item> items, int begin, int end) {
    // The node is kept by index because the recursion below adds to m_nodes. Its first child
    // always lands at index + 1, so only the second child's place has to be stored.
    const size_t index = m_nodes.size();
    m_nodes.push_back({.bounds = {}, .layers = 0, .first = begin, .count = end - begin});
    if (end - begin <= LeafSize) return;

    Bounds centers;
    for (int i = begin; i < end; ++i) centers.Add(items[m_order[i]].bounds.Center());
    const glm::vec3 size = centers.Size();
    const int axis = size.x > size.y ? (size.x > size.z ? 0 : 2) : (size.y > size.z ? 1 : 2);
    const int middle = (begin + end) / 2;
    // Sorts just enough to part the list at its middle; low + high is twice the centre, which
    // orders the same. Halving by count also works when all centres coincide: 10 items become 5
    // and 5, then each 5 becomes 2 and 3.
    std::nth_element(m_order.begin() + begin, m_order.begin() + middle, m_order.begin() + end, [&](int a, int b) {
        const Bounds &first = items[a].bounds, &second = items[b].bounds;
        return first.low[axis] + first.high[axis] < second.low[axis] + second.high[axis];
    });
    Split(items, begin, middle);
    m_nodes[index].first = static_cast<int>(m_nodes.size());
    m_nodes[index].count = 0;
    Split(items, middle, end);
}

float BoundsTree::Fit(std::span<const Item> items) {
    float surface = 0;
    // Going backwards, both children are finished before their parent joins them.
    for (size_t i = m_nodes.size(); i-- > 0;) {  // children stand behind their parents
        Node& node = m_nodes[i];
        node.bounds = {};
        node.layers = 0;
        const auto add = [&](const Bounds& bounds, uint32_t layers) {
            node.bounds.Add(bounds);
            node.layers |= layers;
        };
        if (node.count > 0) {
            for (int k = node.first; k < node.first + node.count; ++k)
                add(items[m_order[k]].bounds, items[m_order[k]].layers);
        } else {
            add(m_nodes[i + 1].bounds, m_nodes[i + 1].layers);
            add(m_nodes[node.first].bounds, m_nodes[node.first].layers);
        }
        if (node.layers) surface += Surface(node.bounds);
    }
    return surface;
}

// The boxes are already fitted when this answers false, so searches still find what they should,
// only more slowly. A sum of 100 at Build is accepted up to 200.
bool BoundsTree::Refit(std::span<const Item> items) { return Fit(items) <= m_surface * WornOut; }
