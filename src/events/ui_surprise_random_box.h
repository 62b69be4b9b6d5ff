#pragma once

#include "events/ui_sea_floor.h"
#include "net/given_items.h"

class ClipPlayer;

// Before the lock of the surprise chest. While the server draws what is in it, a key turns and the chest holds its
// breath; then it bursts, and UISurpriseRandomboxRewardGet shows what has come.
class UISurpriseRandomBox : public UISeaFloor {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Hide() override { HideForHub(); }

private:
    using Items = WebRequestAPI::Items;
    void Set();
    void OnPurchase();
    void OnNotEnough();
    void Burst(const Items& previous, const Items& given);

    Ref<ClipPlayer> m_chest;  // with the key
    Ref<ClipPlayer> m_lid;    // its default clip opens it
};
