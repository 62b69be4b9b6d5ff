#pragma once

#include "engine/interface/canvas.h"
#include "engine/picture/particle_system.h"
#include "engine/scene_object.h"

// What SceneObject itself doesn't have: look there for searches by name (Find), walks (ForEachInTree) and layers, and
// in Scene for everything of a class (FindAll).
class GameObjectUtil {
public:
    // The T of the first active object below the target. Only that one is asked: null when it has none.
    template<class T> static T* GetComponentOnlyInChildren(const SceneObject* target) {
        for (const SceneObject* child : target->Children())
            if (child->IsActive()) return child->Get<T>();
        return nullptr;
    }

    // Shows the particles of a thing that stands on a screen, such as a figure in its preview, with that screen: the
    // camera that sees the canvas's layer draws them over whatever else it sees.
    static void SetLayerAllParticle(SceneObject* root, const Canvas* canvas) {
        for (ParticleSystem* each : root->GetAllInChildren<ParticleSystem>(true))
            each->Owner()->SetLayer(canvas->Owner()->Layer());
    }
};
