#pragma once

#include <functional>

#include "common/big_int.h"
#include "ui/ui_base.h"

// What a dialog asks: texts, one or two buttons, what they do, and what the positive one costs.
struct MessageContent {
    enum class PopupType { OK, YesOrNo };

    PopupType type = PopupType::OK;
    std::string m_titleText;
    std::string m_messageText;
    std::string m_positiveBtnText;
    std::string m_negativeBtnText;
    std::function<void()> m_positive;
    std::function<void()> m_negative;
    int32_t m_requiredItemID = 0;  // 0: costs nothing
    BigInt m_requiredItemValue;
    std::function<void()> m_notenough;  // in place of m_positive when the player has too little of the item

    bool HasCost() const { return m_requiredItemID != 0 && m_requiredItemValue != 0; }
    bool CanPay() const;
};
