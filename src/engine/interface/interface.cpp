/*
 * Turns the touches and the wheel of a frame into calls on the handlers of controls, and answers
 * what a finger would meet. HandleInput runs in the world's input phase: a new touch is matched to
 * a canvas node and opens a Pointer, movement may turn the press into a drag, and the end of the
 * touch sends the release and perhaps a click before the Pointer is erased. Pointers, the last tap
 * and the drag threshold share one static State. Node lists must be up to date when they are read,
 * so the queries that use them refresh first.
 */
#include "engine/interface/interface.h"

#include "engine/input.h"
#include "engine/interface/button.h"
#include "engine/interface/canvas.h"
#include "engine/interface/image.h"
#include "engine/interface/input_field.h"
#include "engine/interface/label.h"
#include "engine/interface/recycling_view.h"
#include "engine/interface/slider.h"
#include "engine/picture/device.h"
#include "engine/scene_object.h"
#include "engine/time.h"
#include "engine/world.h"
#include "engine/world/gesture.h"

namespace {
// A finger that was put down on the interface.
struct Pointer {
    PointerEvent event;
    // Emptied when OnPointerUp goes out early, in LetGo or at the start of a drag, so that Lift
    // doesn't send it a second time.
    Ref<SceneObject> holder;   // of the press
    Ref<SceneObject> dragged;  // once it is a drag
    glm::vec2 grip{0};         // where it touches what was pressed, as that sees it
    bool isDrag = false;
};

struct State {
    std::map<int32_t, Pointer> pointers;
    // The last tap, on a control or on the world.
    glm::vec2 tapped{0};
    // Starts far in the past, so that the first touch isn't taken for a second tap.
    double tappedAt = -1e9;  // Time::Running()
    float dragThreshold = 24;
};
State& S() {
    static State state;
    return state;
}
bool (*s_isThingAt)(glm::vec2 screen) = nullptr;

bool AnswersFingers(const SceneObject& object) {
    return object.Get<ClickHandler>() || object.Get<PressHandler>() || object.Get<DragHandler>();
}

// One living, enabled part that takes the touch is enough. A node without such a part can still be
// found through its reach.
bool IsSeenAt(const Canvas::Node& node, glm::vec2 local) {
    return std::ranges::any_of(node.object->Components(), [&](const auto& component) {
        const auto* part = dynamic_cast<const InterfacePart*>(component.get());
        return part && part->IsAlive() && part->IsEnabled() && part->TakesTouch(local, node.own);
    });
}

// The topmost thing that is really there, unless that has no use for a finger and a small button beside it has.
const Canvas::Node* NodeAt(glm::vec2 screen) {
    const glm::vec2 at = screen / CanvasKeeper::PixelsPerUnit();
    const Canvas::Node* near = nullptr;
    float least = Area::Far;
    // Decides between the visible hit and the nearest node that was missed by a little. The missed
    // one wins if nothing from the hit upwards answers to fingers, as with a plain panel, or if it
    // sits below the object that does, as a small button on a clickable card.
    const auto choose = [&](const Canvas::Node* there) {
        if (!near || !there) return near ? near : there;
        const SceneObject* taker = there->object;
        while (taker && !AnswersFingers(*taker)) taker = taker->Parent();
        return !taker || near->object->IsBelow(taker) ? near : there;
    };
    const std::vector<Canvas*> canvases = CanvasKeeper::All();
    // Backwards, since what comes later lies on top. The search ends at the first visible hit, so
    // a near miss beneath that hit is not considered.
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        const std::vector<Canvas::Node>& nodes = CanvasKeeper::NodesOf(**canvas);
        for (auto node = nodes.rbegin(); node != nodes.rend(); ++node) {
            if (!node->stopsTouch || !node->context.clip.Contains(at)) continue;
            const glm::vec2 local = Unapply(node->context.placement, at);
            if (IsSeenAt(*node, local)) return choose(&*node);
            if (node->reach.IsEmpty() || !node->reach.Contains(local)) continue;
            // Zero along an axis on which the finger is within the rectangle. With own from (0, 0)
            // to (40, 40) and a finger at (50, 20) this is (10, 0), so 10 away. ScaleOf makes
            // distances comparable between nodes of different scale.
            const glm::vec2 beside = glm::max(glm::max(node->own.min - local, local - node->own.max), glm::vec2(0));
            const float away = glm::length(beside) * ScaleOf(node->context.placement);
            if (away < least) near = &*node, least = away;
        }
    }
    return choose(nullptr);
}

// For a finger that comes down there; none if it means something of the world.
const Canvas::Node* NodeToTouch(glm::vec2 screen) {
    const Canvas::Node* node = NodeAt(screen);
    const auto* button = node ? node->object->GetExact<Button>() : nullptr;
    if (!button || button->IsRoomy() || !node->object->GetInParents<Afloat>()) return node;
    const bool isSeen = IsSeenAt(*node, Unapply(node->context.placement, screen / CanvasKeeper::PixelsPerUnit()));
    return isSeen || !s_isThingAt || !s_isThingAt(screen) ? node : nullptr;
}

const Canvas::Node* NodeOf(const SceneObject& object) {
    for (const Canvas* canvas : CanvasKeeper::All())
        for (const Canvas::Node& node : CanvasKeeper::NodesOf(*canvas))
            if (node.object == &object) return &node;
    return nullptr;
}

// The nearest object, from that one up, which has a component that answers to such events.
template<class Handler> SceneObject* HolderOf(SceneObject* from) {
    for (; from; from = from->Parent())
        if (from->Get<Handler>()) return from;
    return nullptr;
}

template<class Handler, class Call> void Tell(const Ref<SceneObject>& holder, Call&& call) {
    if (!holder || !holder->IsActive()) return;
    std::vector<Ref<Handler>> handlers;  // a handler may destroy the others
    for (const auto& each : holder->Components())
        if (auto* handler = dynamic_cast<Handler*>(each.get()); handler && each->IsAlive() && each->IsEnabled())
            handlers.emplace_back(handler);
    for (const Ref<Handler>& handler : handlers) {
        if (handler) World::Try(holder.Get(), "a touch", [&] { call(*handler); });
    }
}

void Press(Pointer& pointer, const Canvas::Node& node) {
    // A touch within the focused field leaves the focus alone; one elsewhere on the interface ends
    // it, even on a node that isn't interactable.
    if (InputField* field = InputField::Focused(); field && !node.object->IsBelow(field->Owner())) field->Leave();
    // The Pointer stays in the map with pressed null, so the finger is still followed, but no
    // press, drag or click comes of it.
    if (!node.context.interactable) return;  // whatever takes touches when the finger goes up
    pointer.event.pressed = node.object;
    pointer.grip = Unapply(node.context.placement, pointer.event.start / CanvasKeeper::PixelsPerUnit());
    Tell<DragHandler>(HolderOf<DragHandler>(node.object), [](DragHandler& each) { each.OnTouched(); });
    pointer.holder = HolderOf<PressHandler>(node.object);
    Tell<PressHandler>(pointer.holder, [&](PressHandler& each) { each.OnPointerDown(pointer.event); });
}

bool IsNear(glm::vec2 one, glm::vec2 other) { return glm::distance(one, other) <= S().dragThreshold; }

double AimedAt(glm::vec2 place) {
    const double now = Time::Running();
    const bool isSecond = now - S().tappedAt < Gestures::Settings().nextTapSeconds && IsNear(place, S().tapped);
    return isSecond ? S().tappedAt : now;
}

// Lifting the finger clicks nothing.
void LetGo(Pointer& pointer) {
    // Cleared before the handlers run, so that they already see the press as ended; Lift then
    // finds nothing to click.
    pointer.event.pressed = nullptr;
    Tell<PressHandler>(std::exchange(pointer.holder, nullptr),
                       [&](PressHandler& each) { each.OnPointerUp(pointer.event); });
}

void Move(Pointer& pointer) {
    // Passed once per press. With a threshold of 24, a finger that went from (100, 100) to (120,
    // 110) has moved about 22 and is still pressing; at (125, 100) it drags, and goes on dragging
    // even if it comes back.
    if (!pointer.isDrag && !IsNear(pointer.event.position, pointer.event.start)) {
        pointer.isDrag = true;
        const Canvas::Node* node = pointer.event.pressed ? NodeOf(*pointer.event.pressed) : nullptr;
        if (node && node->context.interactable) pointer.dragged = HolderOf<DragHandler>(pointer.event.pressed.Get());
        // On a floating object without a drag handler the press is given up here. Elsewhere it
        // goes on, and may still click if the finger is lifted over the same control.
        if (node && !pointer.dragged && node->object->GetInParents<Afloat>()) return LetGo(pointer);
        if (pointer.dragged) {
            // What was pressed is let go, unless it is what is being dragged.
            if (pointer.holder != pointer.dragged) {
                Tell<PressHandler>(pointer.holder, [&](PressHandler& each) { each.OnPointerUp(pointer.event); });
                pointer.holder = nullptr;
            }
            Tell<DragHandler>(pointer.dragged, [&](DragHandler& each) { each.OnBeginDrag(pointer.event); });
        }
    }
    // Also reached right after OnBeginDrag, so the first OnDrag comes with the same event.
    if (pointer.isDrag) Tell<DragHandler>(pointer.dragged, [&](DragHandler& each) { each.OnDrag(pointer.event); });
}

// Where a finger would be now, had it gone along with what it pressed: a bubble glides on with the camera.
glm::vec2 PlaceOnPressed(const Pointer& pointer) {
    const SceneObject& pressed = *pointer.event.pressed;
    const Canvas::Node* node = pressed.GetInParents<Afloat>() ? NodeOf(pressed) : nullptr;
    if (!node) return pointer.event.position;
    // Along one axis: pressed at 100, the object has since glided by 30 pixels and the finger is
    // at 102. The grip now lies at 130, the slip is 2, so the answer is 132 and the tap still
    // counts as on the object.
    const glm::vec2 slip = pointer.event.position - pointer.event.start;
    return Apply(node->context.placement, pointer.grip) * CanvasKeeper::PixelsPerUnit() + slip;
}

void Lift(Pointer& pointer, bool isCancelled) {
    // The release goes out for a cancelled touch too. What was pressed is looked at afterwards,
    // since a handler may have ended the press.
    Tell<PressHandler>(pointer.holder, [&](PressHandler& each) { each.OnPointerUp(pointer.event); });
    if (pointer.isDrag && pointer.dragged) {
        Tell<DragHandler>(pointer.dragged, [&](DragHandler& each) { each.OnEndDrag(pointer.event); });
        return;
    }
    // A tap may slip a little, but not off what it began on.
    if (isCancelled || !pointer.event.pressed) return;
    const Canvas::Node* node = NodeAt(PlaceOnPressed(pointer));
    if (!node || !node->context.interactable) return;
    // The nearest click handler from the pressed object up must also be the one under the finger
    // now. So pressing a button's label and lifting over its image still clicks, while lifting
    // over another button doesn't.
    SceneObject* clicked = HolderOf<ClickHandler>(pointer.event.pressed.Get());
    if (clicked && clicked == HolderOf<ClickHandler>(node->object))
        Tell<ClickHandler>(clicked, [&](ClickHandler& each) { each.OnPointerClick(pointer.event); });
}

[[maybe_unused]] const bool isInFrame =
    (World::AddStep(World::Phase::Input, [] { Interface::HandleInput(Time::UnscaledDelta()); }),
     World::AddReset(&Interface::Reset), true);

// What a finger on that place, the middle of an object, touches instead of it. A label on a button is reached when the
// button is.
const SceneObject* CoverOf(SceneObject& object, const Canvas::Node* there) {
    // Null means that the finger gets through. No node at all also gives null, so IsReachable has
    // to deal with that case before it asks.
    const SceneObject* clicked = HolderOf<ClickHandler>(&object);
    const bool hits = !there || there->object->IsBelow(&object) || (clicked && there->object->IsBelow(clicked));
    return hits ? nullptr : there->object;
}

void Say(std::string* why, std::string reason) {
    if (why) *why = std::move(reason);
}
}  // namespace

void Interface::Refresh() { CanvasKeeper::Refresh(); }

void Interface::SetThingFinder(bool (*isThingAt)(glm::vec2 screen)) { s_isThingAt = isThingAt; }

SceneObject* Interface::ObjectAt(glm::vec2 screen) {
    Refresh();
    const Canvas::Node* node = NodeToTouch(screen);
    return node ? node->object : nullptr;
}

void Interface::ForgetPresses(const SceneObject& object) {
    for (auto& [id, pointer] : S().pointers) {
        if (pointer.event.pressed && pointer.event.pressed->IsBelow(&object)) LetGo(pointer);
    }
}

bool Interface::HasPresses(const SceneObject& object) {
    return std::ranges::any_of(S().pointers, [&](const auto& each) {
        const Ref<SceneObject>& pressed = each.second.event.pressed;
        return pressed && pressed->IsBelow(&object);
    });
}

float Interface::DragThreshold() { return S().dragThreshold; }
void Interface::SetDragThreshold(float pixels) { S().dragThreshold = pixels; }

glm::vec2 Interface::ToLocal(const SceneObject& object, glm::vec2 screen) {
    return glm::vec2(glm::inverse(object.ToWorld()) * glm::vec4(screen, 0, 1));
}

std::optional<glm::vec2> Interface::PlaceOf(const SceneObject& object) {
    Refresh();
    const Canvas::Node* node = NodeOf(object);
    if (!node) return std::nullopt;
    const float pixelsPerUnit = CanvasKeeper::PixelsPerUnit();
    const Area picture{glm::vec2(0), glm::vec2(Device::Size()) / pixelsPerUnit};
    // With 2 pixels per unit, a picture 1000 pixels wide is 500 units. An object from 400 to 600
    // is seen from 400 to 500, so its middle is 450 units, or 900 pixels.
    const Area seen = Around(node->context.placement, node->own).Common(node->context.clip).Common(picture);
    if (seen.max.x < seen.min.x || seen.max.y < seen.min.y) return std::nullopt;
    return seen.Centre() * pixelsPerUnit;
}

bool Interface::IsShown(const SceneObject& object) {
    Refresh();
    const Canvas::Node* node = NodeOf(object);
    return node && node->context.opacity > 0;
}

bool Interface::IsReachable(SceneObject* object, std::string* why) {
    if (!object) return Say(why, "there is no such control"), false;
    if (!object->IsActive()) return Say(why, object->Name() + " is switched off"), false;
    const std::optional<glm::vec2> place = PlaceOf(*object);
    if (!place) return Say(why, object->Name() + " lies outside of what can be seen"), false;
    const Canvas::Node* node = NodeOf(*object);
    // PlaceOf has refreshed, and gives a place only for an object with a node, so there is one
    // here.
    if (node->context.opacity <= 0) return Say(why, object->Name() + " is invisible"), false;
    // Unlike ObjectAt, this doesn't ask the thing finder, so things of the world make no
    // difference to the answer.
    const Canvas::Node* top = NodeAt(*place);
    if (!top) return Say(why, object->Name() + " lets touches through"), false;
    if (const SceneObject* cover = CoverOf(*object, top))
        return Say(why, object->Name() + " is covered by " + cover->Name()), false;
    if (!top->context.interactable) return Say(why, object->Name() + " takes no touches now"), false;
    return true;
}

bool Interface::IsCovered(SceneObject& object) {
    const std::optional<glm::vec2> place = PlaceOf(object);
    return place && CoverOf(object, NodeAt(*place));
}

std::string Interface::TextOf(SceneObject* object) {
    if (!object) return {};
    if (const auto* field = object->GetInChildren<InputField>()) return field->Text();
    const auto* label = object->GetInChildren<Label>();
    return label ? label->Text() : std::string();
}

bool Interface::IsOn(SceneObject* object) {
    if (!object || !object->IsActive()) return false;
    Refresh();
    // An object without a node passes this test, and one that is neither button, slider nor field
    // counts as on.
    if (const Canvas::Node* node = NodeOf(*object); node && !node->context.interactable) return false;
    if (const auto* button = object->Get<Button>()) return button->IsInteractable();
    if (const auto* slider = object->Get<Slider>()) return slider->IsInteractable();
    if (const auto* field = object->Get<InputField>()) return field->IsInteractable();
    return true;
}

std::optional<float> Interface::FillOf(SceneObject* object) {
    if (!object) return std::nullopt;
    if (const auto* slider = object->Get<Slider>()) return slider->Share();
    if (const auto* image = object->Get<Image>()) return image->FillAmount();
    return std::nullopt;
}

std::optional<int> Interface::CountOf(SceneObject* object) {
    const auto* list = object ? object->GetInChildren<RecyclingView>(true) : nullptr;
    return list ? std::optional(list->Count()) : std::nullopt;
}

void Interface::HandleInput(float seconds) {
    for (const Input::Touch& touch : Input::Touches()) {
        if (touch.wakes) continue;
        Refresh();  // another finger may just have opened something
        if (touch.phase == Input::Touch::Phase::Began) {
            const Canvas::Node* node = NodeToTouch(touch.position);
            if (!node) {
                if (InputField* field = InputField::Focused()) field->Leave();
                continue;
            }
            Pointer& pointer = S().pointers[touch.id] = {};
            pointer.event.id = touch.id;
            pointer.event.position = pointer.event.start = touch.position;
            pointer.event.over = node->object;
            pointer.event.aimed = AimedAt(touch.position);
            Press(pointer, *node);
            continue;
        }
        // Noted before the lookup, so that taps that went to the world are also there for AimedAt
        // to compare with.
        if (touch.IsOver() && IsNear(touch.position, touch.start)) {
            S().tapped = touch.position;
            S().tappedAt = Time::Running();
        }
        const auto found = S().pointers.find(touch.id);
        if (found == S().pointers.end()) continue;
        Pointer& pointer = found->second;
        pointer.event.held += seconds;
        pointer.event.delta = touch.position - pointer.event.position;
        pointer.event.position = touch.position;
        const Canvas::Node* over = NodeAt(touch.position);
        pointer.event.over = over ? over->object : nullptr;
        // A resting finger sends no OnDrag, though its held time grows. The last movement is
        // handed on before Lift, so a drag ends where the finger left.
        if (pointer.event.delta != glm::vec2(0)) Move(pointer);
        if (!touch.IsOver()) continue;
        Lift(pointer, touch.phase == Input::Touch::Phase::Cancelled);
        S().pointers.erase(touch.id);
    }
    const float notches = Input::Wheel();
    if (notches == 0) return;
    Refresh();
    // The wheel starts at what lies under the pointer and climbs until a handler answers true; one
    // that answers false passes it on to those around it.
    if (const Canvas::Node* node = NodeAt(Input::Pointer()); node && node->context.interactable)
        for (SceneObject* at = node->object; at; at = at->Parent())
            if (auto* handler = at->Get<WheelHandler>(); handler && handler->OnWheel(notches)) break;
}

void Interface::Reset() {
    // Presses are dropped without telling their handlers, and the drag threshold goes back to 24.
    // The thing finder lies outside State and stays.
    S() = {};
    if (InputField* field = InputField::Focused()) field->Unfocus();
}
