#pragma once

#include "ui/ui_base.h"

// A facility has reached a new grade: its level, and what the grade is good for.
class UIGradeUpCompleteFacilities : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_facilitiesId = 0, m_level = 0;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
};
