#pragma once

#include <functional>

#include "engine/interface/pointer.h"
#include "engine/routine.h"
#include "ui/ui_base.h"

class IslandStage;

// The player sees newborns for the first time, and nothing else is in the picture. A drag turns around them; a tap or
// the back key leads on to the next one, and then home.
class UIFirstLook : public UIBase, public Afloat {
public:
    struct UIArgument : Argument {
        std::function<void()> m_onTap;
        std::function<void()> m_onLeave;
    };

    // Each leaps out of their bed and lands there, turned to the camera. As long as more are to come, the bed stirs,
    // and the player stays; it is theirs to leave before.
    static Routine AtNewborns(IslandStage* stage, Ref<SceneObject> bed, Ref<SceneObject> landing,
                              std::function<bool()> isAnyToCome);
    static bool IsAnyToSee();
    static void Stir(SceneObject& bed);  // once

    void OnCreate() override;
    bool AndroidFunc_GoBack() override;

private:
    void OnTap();
};
