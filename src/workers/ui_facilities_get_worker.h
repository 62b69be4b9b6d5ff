#pragma once

#include "ui/ui_base.h"

// What somebody who works on the whale has learned: the level before, and the new one.
class UIFacilitiesGetWorker : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_workerID = 0;
        int32_t m_level = 0;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
};
