#pragma once

#include <map>

#include "engine/ref.h"
#include "engine/world/bounds.h"
#include "engine/world/shape.h"

class Collider;

// All active colliders as rays and triggers see them. A collider that has just come is looked at singly until the tree
// is built anew, so that a scene can ask questions while it is being put together.
class ColliderIndex {
public:
    static ColliderIndex& Get();

    void Add(Collider& collider);
    void Remove(Collider& collider);

    // Poses may have changed since the last question.
    void Expire() { m_stale = true; }
    void Refresh();  // takes over what has changed, when anything may have

    struct Entry {
        Collider* collider = nullptr;  // null: it has gone since the tree was built
        Shape shape;
        bool indexed = false;  // in the tree or among the fresh ones
    };

    // As those of the tree; the visitor gets colliders of these layers only. Refreshes first.
    template<class F> void AlongRay(const Ray& ray, float limit, uint32_t layers, F&& visit) {
        Refresh();
        const auto check = [&](int number, float& nearest) {
            if (m_items[number].layers & layers) visit(m_entries[number], nearest);
        };
        for (const int number : m_fresh) check(number, limit);
        m_tree.AlongRay(ray.origin, ray.direction, limit, layers, check);
    }
    template<class F> void Inside(const Bounds& region, uint32_t layers, F&& visit) {
        Refresh();
        const auto check = [&](int number) {
            if ((m_items[number].layers & layers) && m_items[number].bounds.Touches(region)) visit(m_entries[number]);
        };
        for (const int number : m_fresh) check(number);
        m_tree.Inside(region, layers, check);
    }

    // Triggers: finds who has entered and left since the last time and tells them.
    void StepTriggers();
    std::array<uint32_t, 32> triggering;  // by layer: the layers it triggers with

private:
    ColliderIndex() { triggering.fill(~0u); }

    bool Update(int number);  // whether it stands elsewhere than before
    void Rebuild();

    // Somebody inside a trigger.
    struct Visit {
        Ref<Collider> trigger, visitor;
        bool stays = true;
    };

    std::vector<Entry> m_entries;
    std::vector<BoundsTree::Item> m_items;  // by the same numbers; without layers where nothing can be hit
    std::vector<int> m_fresh;               // not in the tree yet
    BoundsTree m_tree;
    size_t m_gone = 0;  // entries without a collider
    bool m_stale = true;
    std::map<std::pair<int32_t, int32_t>, Visit> m_visits;  // by the ids of the two, so that events keep an order
};
