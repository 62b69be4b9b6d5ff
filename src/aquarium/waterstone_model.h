#pragma once

#include <functional>

#include "core/touchable_object.h"
#include "engine/clip_player.h"
#include "engine/reflect.h"

// The way into the aquarium: a spring that one can tap as soon as the player has been led there. What one sees of it is
// an object of its own, so that the show can bring it out while this one still sleeps.
class WaterstoneModel : public TouchableObject {
public:
    // The fountain that opens the aquarium. It leaves the camera there, and the bubbles of the island hidden: what
    // comes next goes on from it.
    void SetActive(std::function<void()> callback);

    void OnCreate() override;
    void OnStart() override;
    void OnTouchEvent(const glm::vec3& screenPoint) override;

    Ref<SceneObject> m_pivot;  // what the guide points at

    FIELDS(m_animation, m_viewPoint, m_pivot)

private:
    Routine Unlock(std::function<void()> callback);

    Ref<ClipPlayer> m_animation;  // on what one sees
    Ref<SceneObject> m_viewPoint;
};
