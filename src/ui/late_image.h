#pragma once

#include <string>

#include "engine/component.h"

class Sprite;

// Shows a large picture on its object's image as soon as it is read, which would take longer than a frame.
//
//     banner->Owner()->GetOrAdd<LateImage>()->Show("Sprites/Banners/SunshineSet");
class LateImage : public Component {
public:
    // Until then, or with an empty path for good, the image isn't there. The last call counts.
    void Show(const std::string& path);

private:
    void Set(const Sprite* sprite);
    Routine Load(std::string path);

    RoutineHandle m_loading;
};
