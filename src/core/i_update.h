#pragma once

#include <vector>

#include "engine/ref.h"

// A thing of the world whose time moves on with its scene's tick, every 1/30 s in the main scene, and not with the
// picture's frames. One that joins or leaves a running scene asks for Island::Refresh.
class IUpdate {
public:
    virtual ~IUpdate() = default;
    virtual void OnUpdate(float dt) = 0;
};

// All of them in the open scene. A scene that has a tick has one of these.
class Updates {
public:
    // Has the next Advance look for them anew.
    void Refresh() { m_refeshUpdater = true; }
    // What one of them throws is logged with its name, and the others still move.
    void Advance(float dt);

private:
    bool m_refeshUpdater = true;
    std::vector<Ref<IUpdate>> m_found;
};
