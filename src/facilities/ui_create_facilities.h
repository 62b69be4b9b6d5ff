#pragma once

#include "ui/ui_base.h"

// Shows a facility that has yet to be built, and builds it.
class UICreateFacilities : public UIBase {
public:
    struct UIArgument : Argument {
        int32_t m_facilitiesId = 0;
    };
};
