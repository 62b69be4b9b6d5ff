#pragma once

#include "aquarium/ui_aquarium_furnishing.h"

// The player's pets. Each leads to where it is put into the bowl and taken out.
class UIAquariumAquapet : public UIAquariumFurnishing {
public:
    UIAquariumAquapet() : UIAquariumFurnishing(ListType::Pet) {}

protected:
    void OnSelect(const SlotInfo& slot) override;
};
