#pragma once

#include "core/app_controller.h"

// The head of a scene away from the island, on which life goes on meanwhile.
class AwayController : public AppController {
public:
    void OnStart() override;

protected:
    // Facilities, harvests, the whale's wishes and modifiers.
    void LiveOn(float step);
    // Brings foodstuff until the pile is full. Nobody sees it arrive here.
    Routine OnFoodStuffSync();
};
