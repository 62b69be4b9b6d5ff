#pragma once

#include "ui/ui_base.h"

// A postcard from somebody who works on the whale, with their story.
class UIFacilitiesWorkerStoryPopup : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_workerID = 0;
        std::function<void()> m_callback;  // when the player has read it
        std::function<void()> m_leave;     // when they go on to the worker instead
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;

private:
    void OnClose();
    void OnCamera();  // photo mode, before the worker
};
