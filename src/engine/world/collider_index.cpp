/*
 * Keeps a numbered list of enabled colliders with their shapes in the world, a tree over the same
 * numbers, and the pairs of triggers and visitors known from the last step. Adding appends an
 * entry; removing only empties it, so that the numbers in the tree stay valid until Rebuild()
 * closes the gaps. Expire() marks the poses as doubtful, and the next query goes through the
 * entries again in Refresh(). StepTriggers() compares who is inside now with the remembered pairs
 * and calls the listeners last.
 */
#include "engine/world/collider_index.h"

#include "engine/scene_object.h"
#include "engine/world.h"
#include "engine/world/collider.h"

namespace {
// Above so many colliders outside the tree, and this part of all, it is built anew.
constexpr size_t FewFresh = 32;
constexpr size_t FreshPart = 16;

// Lists the listeners first, since a hook may add or remove components of the very object being
// walked. Listener and visitor are checked again before each call, as an earlier hook may have
// destroyed either.
void Tell(Collider& trigger, Collider& visitor, void (Component::*event)(Component*)) {
    std::vector<Ref<Component>> listeners;
    for (const auto& component : trigger.Owner()->Components()) listeners.emplace_back(component.get());
    for (const Ref<Component>& listener : listeners) {
        if (!listener || !listener->IsActive() || !visitor.IsAlive()) continue;
        World::Try(listener.Get(), "a trigger's hook", [&] { (listener.Get()->*event)(&visitor); });
    }
}

// Registers the steps while the program starts. Queries between two expiries share one look at the
// poses.
[[maybe_unused]] const bool s_inFrame = [] {
    World::AddStep(World::Phase::FixedStep, [] { ColliderIndex::Get().StepTriggers(); });
    for (const auto phase : {World::Phase::Input, World::Phase::Update, World::Phase::DelayedCalls,
                             World::Phase::Routines, World::Phase::LateUpdate, World::Phase::Picture})
        World::AddStep(phase, [] { ColliderIndex::Get().Expire(); });
    return true;
}();
}  // namespace

ColliderIndex& ColliderIndex::Get() {
    static ColliderIndex index;
    return index;
}

void ColliderIndex::Add(Collider& collider) {
    collider.m_slot = static_cast<int>(m_entries.size());
    collider.m_poseVersion = 0;
    m_entries.push_back({.collider = &collider, .shape = {}});
    m_items.push_back({.bounds = {}, .layers = 0});
    // Done at once, because a query that finds the index not stale wouldn't look at the new entry.
    Update(collider.m_slot);
}

// A second call finds slot -1 and does nothing. The number may remain in the tree or in m_fresh;
// having no layers keeps queries away from the null collider.
void ColliderIndex::Remove(Collider& collider) {
    if (collider.m_slot < 0) return;
    m_entries[collider.m_slot].collider = nullptr;
    m_items[collider.m_slot] = {.bounds = {}, .layers = 0};
    collider.m_slot = -1;
    ++m_gone;
}

bool ColliderIndex::Update(int number) {
    Entry& entry = m_entries[number];
    if (!entry.collider) return false;
    const SceneObject& object = *entry.collider->Owner();
    BoundsTree::Item& item = m_items[number];
    const uint32_t layers = 1u << object.Layer(), version = object.PoseVersion();
    // No layers means that nothing could be hit so far, which isn't a change of layer. Otherwise
    // an entry with empty bounds would be worked out anew at each refresh.
    const bool sameLayer = item.layers == layers || item.layers == 0;
    if (version == entry.collider->m_poseVersion && sameLayer) return false;

    entry.collider->m_poseVersion = version;
    entry.shape = entry.collider->InWorld();
    item.bounds = entry.shape.Around();
    // Empty bounds have low above high. Such an entry joins m_fresh only once it has bounds that
    // can be hit.
    item.layers = item.bounds.low.x <= item.bounds.high.x ? layers : 0;
    if (item.layers && !entry.indexed) {
        m_fresh.push_back(number);
        entry.indexed = true;
    }
    return true;
}

void ColliderIndex::Refresh() {
    bool moved = false;
    // The |= calls Update() for each entry; a || would stop at the first that moved.
    if (m_stale)
        for (size_t i = 0; i < m_entries.size(); ++i) moved |= Update(static_cast<int>(i));
    m_stale = false;
    const bool isHalfEmpty = m_gone * 2 > m_entries.size();
    // With 160 entries, more than 32 + 160 / 16 = 42 fresh ones lead to a rebuild. Refit() is
    // tried only if nothing else calls for one.
    if (isHalfEmpty || m_fresh.size() > FewFresh + m_entries.size() / FreshPart || (moved && !m_tree.Refit(m_items)))
        Rebuild();
}

// Moves the remaining entries forward in their order, so none is overwritten before it is read.
// The slots change along with them, since Remove() finds its entry by slot.
void ColliderIndex::Rebuild() {
    size_t kept = 0;
    for (size_t i = 0; i < m_entries.size(); ++i) {
        if (!m_entries[i].collider) continue;
        m_entries[kept] = m_entries[i];
        m_items[kept] = m_items[i];
        m_entries[kept].indexed = m_items[kept].layers != 0;
        m_entries[kept].collider->m_slot = static_cast<int>(kept);
        ++kept;
    }
    m_entries.resize(kept);
    m_items.resize(kept);
    m_gone = 0;
    m_fresh.clear();
    m_tree.Build(m_items);
}

void ColliderIndex::StepTriggers() {
    Expire();
    // Has to come before the loop: Inside() refreshes again, but then finds nothing to do and
    // doesn't renumber the entries being walked.
    Refresh();
    for (auto& [ids, visit] : m_visits) visit.stays = false;
    std::vector<Visit> entering;
    for (const Entry& entry : m_entries) {
        if (!entry.collider || !entry.collider->IsTrigger()) continue;
        Collider& trigger = *entry.collider;
        Inside(entry.shape.Around(), triggering[trigger.Owner()->Layer()], [&](const Entry& other) {
            // The query compares bounds only; Touches() decides by the shapes themselves.
            // Colliders of one object don't trigger each other.
            if (other.collider->Owner() == trigger.Owner() || !entry.shape.Touches(other.shape)) return;
            // A known pair keeps its place and only gets its stays flag back, while a new one is
            // also noted as entering.
            const auto [visit, entered] = m_visits.try_emplace({trigger.Id(), other.collider->Id()});
            visit->second = {.trigger = &trigger, .visitor = other.collider, .stays = true};
            if (entered) entering.push_back(visit->second);
        });
    }
    std::vector<Visit> leaving;
    // Pairs that weren't found again are dropped, including those whose trigger or visitor has
    // been disabled since.
    std::erase_if(m_visits, [&](const auto& visit) {
        if (!visit.second.stays) leaving.push_back(visit.second);
        return !visit.second.stays;
    });
    // Only now, since the listeners may move, make and destroy colliders.
    for (const auto& [visits, event] :
         {std::pair{&leaving, &Component::OnTriggerLeave}, std::pair{&entering, &Component::OnTriggerEnter}})
        for (const Visit& visit : *visits)
            if (visit.trigger && visit.visitor) Tell(*visit.trigger, *visit.visitor, event);
}
