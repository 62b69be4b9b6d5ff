#pragma once

// A thing of the world whose time moves on with the main scene's tick, every 1/30 s, and not with the picture's frames.
// One that joins or leaves a running scene asks for MainController::Refresh.
class IUpdate {
public:
    virtual ~IUpdate() = default;
    virtual void OnUpdate(float dt) = 0;
};
