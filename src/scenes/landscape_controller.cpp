/*
 * Finds the LandscapeController once and keeps it, searching again whenever the reference is
 * empty.
 */
#include "scenes/landscape_controller.h"

#include "engine/scene.h"

REGISTER_COMPONENT(LandscapeController);

LandscapeController* LandscapeController::Instance() {
    static Ref<LandscapeController> instance;
    if (!instance) instance = Scenes::FindFirst<LandscapeController>();
    return instance.Get();
}
