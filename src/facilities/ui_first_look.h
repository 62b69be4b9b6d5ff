#pragma once

#include <functional>

#include "engine/interface/pointer.h"
#include "engine/routine.h"
#include "ui/ui_base.h"

class ChildModel;

// The player sees a newborn for the first time, and nothing else is in the picture. A drag turns around it; a tap or
// the back key leads home.
class UIFirstLook : public UIBase, public Afloat {
public:
    struct UIArgument : Argument {
        std::function<void()> m_onLeave;
    };

    // The child leaps out of its bed and lands there, turned to the camera. It waits with that until the player is free
    // to see it.
    static Routine At(Ref<ChildModel> child, Ref<SceneObject> bed, Ref<SceneObject> landing);

    void OnCreate() override;
    bool AndroidFunc_GoBack() override;

private:
    void OnLeave();
};
