#pragma once

#include <optional>

#include "core/i_update.h"
#include "core/touchable_object.h"
#include "engine/reflect.h"

// Stands wherever the player moves it, on the ground below. A tap brings the camera to its ViewPoint, and the screen
// that moves it.
class Statue : public TouchableObject, public IUpdate {
public:
    void OnCreate() override;
    void OnStart() override;  // where the player has left it
    void OnUpdate(float dt) override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;

    // Keeps it there from now on. False, and nothing happens, where there is no free ground: off the island, in the
    // water, against anything that stands there or will be built one day.
    bool MoveTo(const glm::vec3& place);
    // By a step that way; past what is in the way, or over it.
    void MoveAlong(const glm::vec3& way);

    Ref<SceneObject> m_object;  // what is seen of it

private:
    bool Stand(const glm::vec3& place);
    void Keep() const;
    bool HasRoom(const glm::vec3& ground) const;
    std::optional<glm::vec3> FreeGroundAt(const glm::vec3& place) const;
};

// The same one seen from the sea, where nobody moves it.
class DistantStatue : public Component {
public:
    void OnCreate() override;
};
