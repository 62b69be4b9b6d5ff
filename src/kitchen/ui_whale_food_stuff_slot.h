#pragma once

#include "ui/ui_component.h"

// A stack of the pile, a kind of foodstuff, or a stack that is up for sale.
class UIWhaleFoodStuffSlot : public UIComponent {
public:
    using OnChosen = std::function<void(int32_t index, int32_t count)>;

    void SetStuff(int32_t stuffID);
    void SetStuff(int32_t index, int32_t stuffID, int32_t count);
    void SetExchangeStuff(int32_t index, int32_t stuffID, int32_t exchangeCount, int32_t count, OnChosen callback);
    void SetEmpty();

    void OnCreate() override;

private:
    void OnTap();
    void Show(int32_t stuffID);

    int32_t m_index = 0, m_stuffID = 0, m_maxCount = 0, m_exchangeCount = 0;
    bool m_exchange = false;
    OnChosen m_callback;
};
