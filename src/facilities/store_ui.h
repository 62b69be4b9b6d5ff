#pragma once

#include "bubbles/world_widget.h"

// The small sign over the shop that leads to its counter.
class StoreUI : public WorldWidget {
public:
    static StoreUI* Get();  // null where nothing can float
    void Active(SceneObject* target);
    void OnCreate() override;
};
