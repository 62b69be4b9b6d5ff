#pragma once

#include "ui/ui_base.h"

// What a box or a nest can hold, and how likely each of it is.
class UIProbabilityNoticePopup : public UIBase {
public:
    enum class ProbabilityType { ShopRandomBox, NestReward };
    struct UIArgument : Argument {
        ProbabilityType m_type = ProbabilityType::ShopRandomBox;
        int32_t m_id = 0;  // of the box's product, or of the nest's reward
    };
};
