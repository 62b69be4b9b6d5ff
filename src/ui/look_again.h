#pragma once

#include "engine/scene_object.h"

// For widgets that see for themselves what they show, and whether they do, when they are switched on: has all of a kind
// below something look again, while a finger may lie on them. With hiddenToo, also those that had nothing to show.
template<class Widget> void LookAgain(const SceneObject& place, bool hiddenToo = false) {
    for (Widget* each : place.GetAllInChildren<Widget>(hiddenToo))
        if (each->IsActive())
            each->OnEnable();
        else
            each->Owner()->SetActive(true);
}
