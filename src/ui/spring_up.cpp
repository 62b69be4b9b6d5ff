/*
 * Zero scale is set at once, so the object stays invisible through the delay before it grows to 1.
 */
#include "ui/spring_up.h"

#include "engine/scene_object.h"
#include "engine/tween.h"

void SpringUp(SceneObject& object, float delay) {
    Tweens::Kill(&object);
    object.SetLocalScale(glm::vec3(0));
    Tweens::Scale(&object, glm::vec3(1), 0.3f, {.ease = Ease::OutBack, .delay = delay});
}
