#pragma once

#include "events/ui_sea_floor.h"

// The event of the surprise chest: one way leads to its keys, one to its lock.
class UISurprise : public UISeaFloor {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    FIELDS_AFTER(UISeaFloor, m_eventID)

private:
    void OnRandomBox();

    int32_t m_eventID = 0;
};
