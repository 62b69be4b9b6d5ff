#pragma once

#include "engine/clip_player.h"
#include "engine/reflect.h"

class AnimationEvent;

// The whale has grown into another body: the show compares it with the last one. The template
// "Model/Other/WhaleLevelUp" has the view as "ViewPoint", the bodies as "02" and "03", and a clip for each that opens
// UIWhaleVisualChange:
//
//     co_await show->StartRoutine(show->LevelUp(row->VisualChangeAnimation));
class WhaleLevelUp : public Component {
public:
    // Destroys the show at its end.
    Routine LevelUp(int32_t index);
    void OnShowPopup();  // for its clips

    void OnCreate() override;

private:
    Ref<ClipPlayer> m_animation;
    Ref<AnimationEvent> m_event;
};
