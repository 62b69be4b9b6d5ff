#pragma once

#include "shop/ui_box_opening.h"

// What the surprise chest has let go: a large bubble rises, and a tap reveals one thing in it, alone in the light. Of
// several the popup that follows tells.
class UISurpriseRandomboxRewardGet : public UIBoxOpening {
public:
    static UIArgument Sample();
    static void Open(int32_t productID, const Items& previous, const Items& given) {
        UIBoxOpening::Open<UISurpriseRandomboxRewardGet>(productID, previous, given);
    }

    void OnCreate() override;
    void OnShow() override;
    void OnIdleBox();  // called by its clips
    FIELDS_AFTER(UIBoxOpening)

protected:
    void CloseShop() const override;

private:
    void OnNext();
    void OnOk();

    int32_t m_index = 0;  // so many things have been revealed
};
