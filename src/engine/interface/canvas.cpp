/*
 * Lays out the canvases and keeps for each a flat list of nodes in drawing order, from which
 * Redraw fills its draw list. CanvasKeeper::Refresh leads: it fits root canvases to the picture,
 * places the anchors and refreshes every enabled canvas. A canvas compares a fingerprint of all it
 * depends on with the last one, and only after a change arranges its tree and collects its nodes
 * anew. Walks stop at a canvas further down, which does its own work and learns from ContextAbove
 * what it inherits.
 */
#include "engine/interface/canvas.h"

#include "engine/interface/atlas.h"
#include "engine/interface/button.h"
#include "engine/interface/layout_group.h"
#include "engine/interface/rect.h"
#include "engine/interface/world_anchor.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"
#include "engine/world.h"

REGISTER_COMPONENT(Canvas);

namespace {
// Those that are enabled; OnEnable and OnDisable keep the list, which doesn't own them.
std::vector<Canvas*> s_canvases;
uint64_t s_layouts = 0;

// Whether a component takes part in the interface follows from its class; asking each object anew would be slow.
const InterfacePart* AsPart(const Component& component) {
    if (!component.IsAlive() || !component.IsEnabled()) return nullptr;
    static std::unordered_map<const ComponentType*, bool> known;
    static const ComponentType* lastKind = nullptr;
    static bool lastIs = false;
    // Neighbours of the same class skip the map. The cast below is allowed only because the
    // dynamic cast has confirmed the class once.
    if (lastKind != &component.Kind()) {
        const auto [it, isNew] = known.try_emplace(&component.Kind());
        if (isNew) it->second = dynamic_cast<const InterfacePart*>(&component) != nullptr;
        lastKind = &component.Kind();
        lastIs = it->second;
    }
    return lastIs ? static_cast<const InterfacePart*>(&component) : nullptr;
}

template<class F> void ForEachPart(const SceneObject& object, F&& take) {
    for (const auto& component : object.Components())
        if (const InterfacePart* part = AsPart(*component)) take(*part);
}

bool HasCanvas(const SceneObject& object) { return object.GetExact<Canvas>() != nullptr; }

Placement OwnPlacement(const SceneObject& object) {
    const glm::vec2 position(object.LocalPosition());
    const glm::vec3& scale = object.LocalScale();
    const glm::quat& turn = object.LocalRotation();
    // Without a turn the off-axis parts are exactly zero, which Brush::Shape asks for before it
    // splits a shape.
    if (turn == glm::quat(1, 0, 0, 0)) return {{scale.x, 0}, {0, scale.y}, position};
    return {glm::vec2(turn * glm::vec3(scale.x, 0, 0)), glm::vec2(turn * glm::vec3(0, scale.y, 0)), position};
}

Area OwnArea(const SceneObject& object) {
    const Rect* rect = object.GetExact<Rect>();
    return rect ? rect->Local() : Area{};
}

// Goes on from what holds for the children of an object's parent to what holds for the object.
void EnterObject(const SceneObject& object, const Area& own, Brush::Context& context) {
    // The placement comes first, since a part may add to it in the object's own units, as a sunk
    // button does with its scale.
    context.placement = Combine(context.placement, OwnPlacement(object));
    ForEachPart(object, [&](const InterfacePart& part) { part.Enter(context, own); });
}

// What holds for an object that isn't reached from above: a canvas below others.
Brush::Context ContextAbove(const SceneObject& object, bool& isRoot) {
    const SceneObject* parent = object.Parent();
    // True for the canvas that has no other above it. Whatever else it hangs from doesn't matter,
    // and it starts with a fresh context.
    isRoot = !parent || !parent->GetInParents<Canvas>();
    if (isRoot) return {};
    bool parentIsRoot = false;
    // Climbs to the root first, then applies each ancestor on the way down. The steps have to
    // match those of Refresh and Collect, or a canvas within another would lie elsewhere than its
    // surroundings.
    Brush::Context context = ContextAbove(*parent, parentIsRoot);
    const Area own = OwnArea(*parent);
    if (parentIsRoot)
        context.placement[2] = -own.min;  // a root canvas begins at the lower left corner of the picture
    else
        context.placement = Combine(context.placement, OwnPlacement(*parent));
    ForEachPart(*parent, [&](const InterfacePart& part) { part.Enter(context, own); });
    // After every Enter, because this changes what only the children see: a button takes back
    // `sunk` here.
    ForEachPart(*parent, [&](const InterfacePart& part) { part.EnterChildren(context, own); });
    return context;
}

void Print(const SceneObject& object, Fingerprint& print) {
    print.Add(object.Id());
    print.Add(object.LocalPosition());
    print.Add(object.LocalRotation());
    print.Add(object.LocalScale());
    ForEachPart(object, [&](const InterfacePart& part) {
        print.Add(part.Id());
        part.AddTo(print);
    });
    for (const SceneObject* child : object.Children())
        if (child->IsActiveSelf() && !HasCanvas(*child)) Print(*child, print);
    // Closes the object, so that depth counts: without it, two siblings b and c would print the
    // same as c below b.
    print.Add('/');
}

void Arrange(const SceneObject& object) {
    // From the top down: an object's own area must be settled before its children are placed in
    // it.
    const Area own = OwnArea(object);
    const LayoutGroup* group = object.Get<LayoutGroup>();
    if (group && group->IsEnabled())
        group->Arrange(own);
    else
        group = nullptr;
    for (const SceneObject* child : object.Children()) {
        if (!child->IsActiveSelf()) continue;
        // A group places its children itself, except for floating ones; a group that is switched
        // off counts as none. A canvas among the children is settled here too, but its content is
        // left to its own Refresh.
        if (Rect* rect = child->GetExact<Rect>(); rect && (!group || rect->IsFloating())) rect->Settle(own);
        if (!HasCanvas(*child)) Arrange(*child);
    }
}

// Notes what lies in the tree, in drawing order.
void Collect(SceneObject& object, const Area& own, const Brush::Context& context, std::vector<Canvas::Node>& nodes) {
    nodes.push_back({&object, context, own, false, {}});
    bool takesTouches = false;
    ForEachPart(object, [&](const InterfacePart&) { takesTouches = true; });
    // Any enabled part makes an object stop touches, unless the context lets them pass. Only a
    // button that does so gets a reach.
    nodes.back().stopsTouch = takesTouches && context.stopsTouch;
    if (const auto* button = object.GetExact<Button>(); nodes.back().stopsTouch && button)
        nodes.back().reach = button->IsRoomy() ? Button::ReachOf(own, ScaleOf(context.placement)) : own;

    Brush::Context inner = context;
    ForEachPart(object, [&](const InterfacePart& part) { part.EnterChildren(inner, own); });
    for (SceneObject* child : object.Children()) {
        if (!child->IsActiveSelf() || HasCanvas(*child)) continue;
        if (const Rect* rect = child->GetExact<Rect>(); rect && rect->IsLeftOut()) continue;
        // Each child starts from its own copy, so what one of them enters doesn't leak to its
        // siblings.
        Brush::Context next = inner;
        const Area area = OwnArea(*child);
        EnterObject(*child, area, next);
        Collect(*child, area, next, nodes);
    }
}
}  // namespace

void Canvas::OnEnable() {
    s_canvases.push_back(this);
    // Forgets the last fingerprint, so that the next Refresh lays out even if nothing has changed
    // since.
    m_look = 0;
}
void Canvas::OnDisable() {
    std::erase(s_canvases, this);
    // The nodes point to objects of the tree and would outlive them.
    m_nodes.clear();
    m_onDevice.reset();
}

float CanvasKeeper::PixelsPerUnit() {
    const glm::vec2 ratio = glm::vec2(Device::Size()) / Canvas::Reference;
    // The smaller ratio, so that the whole reference fits: a picture twice as wide and three times
    // as high as it has 2 pixels a unit.
    return std::max(0.01f, std::min(ratio.x, ratio.y));
}

uint64_t Canvas::Look() const {
    Fingerprint print;
    print.Add(Device::Size());
    print.Add(Device::Notch());
    // An emptied atlas makes the texture coordinates in the draw list worthless, so its version
    // counts as a change.
    print.Add(Atlas::Version());
    bool isRoot = false;
    const Brush::Context above = ContextAbove(*Owner(), isRoot);
    print.Add(above.placement);
    print.Add(above.clip);
    print.Add(above.opacity);
    // One bit for each flag: not muted, interactable and stopping touches gives 3.
    print.Add(above.muted << 2 | above.interactable << 1 | above.stopsTouch << 0);
    Print(*Owner(), print);
    return print.Value();
}

void Canvas::FitPicture() {
    SceneObject& object = *Owner();
    // A canvas below another takes its place from its parent instead.
    if (object.Parent() && object.Parent()->GetInParents<Canvas>()) return;
    const float pixelsPerUnit = CanvasKeeper::PixelsPerUnit();
    const glm::vec2 pixels(Device::Size());
    Rect* rect = object.GetOrAdd<Rect>();
    rect->SetPlace({});
    // In units, while the scale makes pixels of them: 1600 by 900 pixels at 2 a unit are a canvas
    // of 800 by 450.
    rect->SetSize(pixels / pixelsPerUnit);
    object.SetLocalPosition(glm::vec3(pixels / 2.0f, 0));
    object.SetLocalScale(glm::vec3(pixelsPerUnit));
}

void Canvas::Refresh() {
    if (m_look == Look()) return;
    ++s_layouts;
    SceneObject& object = *Owner();
    bool isRoot = false;
    Brush::Context context = ContextAbove(object, isRoot);
    Rect* rect = object.GetOrAdd<Rect>();
    if (isRoot) {
        // The root's own position and scale are left out: drawing counts in units from the lower
        // left corner, and the brush multiplies by the pixels per unit.
        context.placement[2] = -rect->Local().min;
        ForEachPart(object, [&](const InterfacePart& part) { part.Enter(context, rect->Local()); });
    } else {
        // Settled here as well, since the canvas above arranges its tree only when it has changed
        // itself.
        if (const Rect* parent = rect->ParentRect()) rect->Settle(parent->Local());
        EnterObject(object, rect->Local(), context);
    }
    Arrange(object);
    m_nodes.clear();
    Collect(object, rect->Local(), context, m_nodes);
    m_isDrawn = false;
    // With the fingerprint from before, the next Refresh would take its own layout for a change
    // and do it all again.
    m_look = Look();  // the layout has moved things
}

const DrawList& Canvas::Redraw() {
    // The list is kept until a Refresh finds a change, so calls in between cost nothing.
    if (m_isDrawn) return m_drawn;
    m_drawn.Clear();
    Brush brush(m_drawn, CanvasKeeper::PixelsPerUnit());
    for (const Node& node : m_nodes) {
        if (node.context.opacity <= 0) continue;
        brush.context = node.context;
        ForEachPart(*node.object,
                    [&](const InterfacePart& part) { World::Try(&part, "Draw", [&] { part.Draw(brush, node.own); }); });
    }
    m_drawn.Close();
    m_isDrawn = true;
    return m_drawn;
}

int Canvas::OrderOf(const SceneObject& object) {
    const auto* canvas = object.GetInParents<Canvas>();
    return canvas ? canvas->Order() : 0;
}

std::vector<Canvas*> CanvasKeeper::All() {
    // Each with its order and where it stands in the tree: the sibling numbers from the root down.
    std::vector<std::pair<std::vector<int>, Canvas*>> placed;
    for (Canvas* canvas : s_canvases) {
        std::vector<int> place;
        for (const SceneObject* at = canvas->Owner(); at; at = at->Parent()) place.push_back(at->SiblingIndex());
        // The order goes in last and stands first after the reversal, so it outweighs the tree.
        // With equal orders a canvas comes before those below it, as {0, 0, 2} is less than {0, 0,
        // 2, 1}, and both before {0, 1}.
        place.push_back(canvas->Order());
        std::reverse(place.begin(), place.end());
        placed.emplace_back(std::move(place), canvas);
    }
    std::sort(placed.begin(), placed.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
    std::vector<Canvas*> all;
    for (const auto& [place, canvas] : placed) all.push_back(canvas);
    return all;
}

void CanvasKeeper::Refresh() {
    // Before any canvas is compared: emptying the atlas changes its version, and all canvases must
    // see that in the same pass. The sizes and anchors set next also have to stand before the
    // fingerprints are taken.
    Atlas::MakeRoom();
    const std::vector<Canvas*> all = All();
    for (Canvas* canvas : all) canvas->FitPicture();
    WorldAnchor::PlaceAll();
    for (Canvas* canvas : all) canvas->Refresh();
}

uint64_t CanvasKeeper::LayoutCount() { return s_layouts; }
