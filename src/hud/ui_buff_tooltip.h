#pragma once

#include "player/buff_container.h"
#include "ui/ui_base.h"

class CountdownTimer;

// What a running bonus does and how long it still runs, beside its slot.
class UIBuffTooltip : public UIBase {
public:
    struct UIArgument : Argument {
        Ref<BuffData> m_buff;
        glm::vec3 m_position{0};  // of the slot, in the picture
    };
    static UIArgument Sample();

    void OnCreate() override;
    void Show() override;

private:
    void PutAt(const glm::vec3& position);
    void Set(const BuffData& buff);

    Ref<SceneObject> m_popup;
    Ref<CountdownTimer> m_timer;
};
