#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include <glm/glm.hpp>

class SceneObject;

// The interface as a whole: what lies under a finger, and what a play asks about it. Controls are components of scene
// objects below a Canvas, each with a Rect; one object may be several at once (a button and an image).
namespace Interface {
// The topmost thing of the interface there that stops touches, or null: then the touch is for the world. Pixels of the
// picture.
SceneObject* ObjectAt(glm::vec2 screen);
// Answers where something of the world is seen that wants a finger for itself. What floats close to such things, as a
// Button that isn't roomy, takes none from them where it isn't seen.
void SetThingFinder(bool (*isThingAt)(glm::vec2 screen));
// What is pressed there, or below it, is let go: lifting the finger clicks nothing.
void ForgetPresses(const SceneObject& object);
bool HasPresses(const SceneObject& object);

// How far a finger moves before a press turns into a drag, in pixels of the picture.
float DragThreshold();
void SetDragThreshold(float pixels);

// From the picture to the space of an object on a canvas, and the middle of what is seen of one (none: nothing is).
glm::vec2 ToLocal(const SceneObject& object, glm::vec2 screen);
std::optional<glm::vec2> PlaceOf(const SceneObject& object);
// Whether something else takes the finger there: a dialog in front, or a lock.
bool IsCovered(SceneObject& object);

// For plays: whether a finger on the object's middle would reach it; if not, why.
bool IsReachable(SceneObject* object, std::string* why = nullptr);
// Whether it is drawn at all.
bool IsShown(const SceneObject& object);
// The text of a label or an input: its own, or the first below it.
std::string TextOf(SceneObject* object);
// Whether a control takes touches: interactable, and not switched off by an opacity group.
bool IsOn(SceneObject* object);
// How far a gauge or a slider is filled, 0 to 1.
std::optional<float> FillOf(SceneObject* object);
// The rows of a list.
std::optional<int> CountOf(SceneObject* object);

// Lays out what has changed. The picture does it by itself; whoever needs places earlier may, too.
void Refresh();

// Hands the touches of this frame to the controls. The input phase of each frame does it.
void HandleInput(float seconds);
void Reset();
}  // namespace Interface
