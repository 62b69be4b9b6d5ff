#pragma once

#include <string_view>

#include "core/mono_singleton.h"

// The cameras of the scene.
class CameraManager : public MonoSingleton<CameraManager> {
public:
    // Plays an effect in front of the world for so many seconds, in place of one of the same path.
    void SetCameraFX(std::string_view /*path*/, float /*seconds*/) {}
};
