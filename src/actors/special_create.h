#pragma once

#include <functional>

#include "engine/scene.h"

// The arrival of a special visitor, as a show.
class SpecialCreate : public Component {
public:
    Routine Intro(int32_t /*specialID*/, std::function<void()> callback) {
        callback();
        co_return;
    }
};
