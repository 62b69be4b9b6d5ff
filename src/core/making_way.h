#pragma once

#include <vector>

#include "core/clear_view.h"

class MeshRenderer;

// Somebody who gets before whom the player looks at: they go softly, with all that they wear, and come back when
// nothing is behind them any more. Meanwhile they walk on, unseen.
class MakingWay {
public:
    ~MakingWay();
    // Once in each frame or tick. Who belongs into the picture as well stays wherever they are.
    void Update(const SceneObject& body, float dt, bool stays = false);
    bool IsAside() const { return m_isAside; }

private:
    Motion m_motion;
    bool m_isAside = false;
    float m_opacity = 1;
    std::vector<Ref<MeshRenderer>> m_faded;  // which may belong to somebody else by now
};
