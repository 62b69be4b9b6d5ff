#pragma once

#include "ui/ui_base.h"

// A skip button over a scene that plays by itself.
class UICoroutineSkip : public UIBase {
public:
    struct UIArgument : Argument {
        RoutineHandle m_coroutine;         // stopped by a skip
        std::function<void()> m_finished;  // runs only on a skip: what the routine would have left behind
        bool m_blockScreen = false;        // the rest of the screen takes no touches
    };

    void OnCreate() override;
    void OnShow() override;

private:
    void OnSkip();

    RoutineHandle m_coroutine;
    std::function<void()> m_finished;
};
