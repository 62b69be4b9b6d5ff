#pragma once

#include <functional>
#include <string>
#include <string_view>

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include "engine/ease.h"
#include "engine/ref.h"
#include "engine/routine.h"

class Path;
class SceneObject;

// Eased changes of values over time, by one line each:
//
//     Tweens::Move(icon, home, 0.5f);
//     Tweens::Value(0, 1, 2, [=](float v) { group->SetOpacity(v); }, {.ease = Ease::Linear, .of = group});
//     Tweens::To<&Image::Tint, &Image::SetTint>(image, red, 0.2f, {.name = "Blink", .rounds = 4, .yoyo = true});
//     co_await Tweens::Turn(door, open, 1);
//
// A change starts from the value that is there when its delay is over. One of 0 seconds without a delay is applied
// inside the call, its end included. Tweens die with what they change, without calling anything.
struct TweenOptions {
    Ease ease = Ease::OutQuad;
    float delay = 0;
    int rounds = 1;                     // how often; 0: for ever
    bool yoyo = false;                  // every second round goes back
    bool unscaled = false;              // runs on when Time::Scale slows the game or stops it
    std::string_view name = {};         // to find it again
    const Object* of = nullptr;         // what it belongs to, when that isn't what it changes
    std::function<void()> onStep = {};  // after every change
    std::function<void()> onEnd = {};   // once, at its end or when it is completed; not when it is stopped
};

// What becomes of the running ones that are killed.
enum class Finish {
    Stop,      // stays where it stands; onEnd isn't called
    Complete,  // jumps to its end value first, and calls onEnd
};

// A tween that was started. Cheap to copy; one that has ended answers false and does nothing.
class Tween {
public:
    Tween() = default;
    bool IsRunning() const;
    explicit operator bool() const { return IsRunning(); }
    void Kill(Finish finish = Finish::Stop);

private:
    friend class TweenPool;
    Tween(uint32_t slot, uint32_t turn) : m_slot(slot), m_turn(turn) {}
    uint32_t m_slot = 0;
    uint32_t m_turn = 0;
};
inline Until operator co_await(Tween tween) {
    return Until([tween] { return !tween.IsRunning(); });
}

namespace Tweens {
// The object's local pose.
Tween Move(SceneObject* object, const glm::vec3& to, float seconds, TweenOptions options = {});
Tween Turn(SceneObject* object, const glm::quat& to, float seconds, TweenOptions options = {});
Tween Scale(SceneObject* object, const glm::vec3& to, float seconds, TweenOptions options = {});
// Its pose in the world.
Tween MoveInWorld(SceneObject* object, const glm::vec3& to, float seconds, TweenOptions options = {});
Tween TurnInWorld(SceneObject* object, const glm::quat& to, float seconds, TweenOptions options = {});

// Any value: apply is called with every value between the two, both ends included.
Tween Value(float from, float to, float seconds, std::function<void(float)> apply, TweenOptions options = {});

// Through the points of a path, in the parent's space. The waypoint action gets the number of each given point as it is
// reached, none left out. Walks want Ease::Linear.
Tween Follow(SceneObject* object, Path path, float seconds, TweenOptions options = {},
             std::function<void(size_t)> onPoint = {});

// An action after some seconds that can be found and killed like a tween.
Tween After(float seconds, std::function<void()> action, TweenOptions options = {});

// Any property of an object or component that has a getter and a setter for a float or a vector of them.
template<auto getter, auto setter, class T, class V>
Tween To(T* target, const V& to, float seconds, TweenOptions options = {});

// Every tween of that object or component, or those with the name only.
void Kill(const Object* target, Finish finish = Finish::Stop, std::string_view name = {});
void Kill(std::string_view name, Finish finish = Finish::Stop);
bool IsRunning(const Object* target, std::string_view name = {});
bool IsRunning(std::string_view name);
size_t Count();

// Moves all of them on. The engine's animation phase does it.
void Advance(float seconds, float unscaledSeconds);
void Reset();
}  // namespace Tweens

// How a tween reads and writes what it changes: up to four numbers.
struct TweenChannel {
    glm::vec4 (*get)(const Object* target);
    void (*set)(Object* target, const glm::vec4& value);
    bool isRotation = false;
};
namespace Tweens {
Tween Change(Object* target, const TweenChannel& channel, const glm::vec4& to, float seconds, TweenOptions options);
}

namespace tween_detail {
inline glm::vec4 Widen(float v) { return {v, 0, 0, 0}; }
inline glm::vec4 Widen(const glm::vec2& v) { return {v, 0, 0}; }
inline glm::vec4 Widen(const glm::vec3& v) { return {v, 0}; }
inline glm::vec4 Widen(const glm::vec4& v) { return v; }
template<class V> V Narrow(const glm::vec4& v) {
    if constexpr (std::is_arithmetic_v<V>)
        return static_cast<V>(v.x);
    else
        return V(v);
}
}  // namespace tween_detail

template<auto getter, auto setter, class T, class V>
Tween Tweens::To(T* target, const V& to, float seconds, TweenOptions options) {
    using Held = std::remove_cvref_t<std::invoke_result_t<decltype(getter), const T*>>;
    static const TweenChannel channel{
        [](const Object* object) { return tween_detail::Widen(std::invoke(getter, static_cast<const T*>(object))); },
        [](Object* object, const glm::vec4& value) {
            std::invoke(setter, static_cast<T*>(object), tween_detail::Narrow<Held>(value));
        }};
    return Change(target, channel, tween_detail::Widen(Held(to)), seconds, std::move(options));
}
