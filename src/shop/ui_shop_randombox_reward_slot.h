#pragma once

#include "common/big_int.h"
#include "common/wire/server_parameter.h"
#include "ui/ui_component.h"

// A thing that a box has brought. What a helper grows on also tells how far that goes, and what becomes of the rest.
class UIShopRandomboxRewardSlot : public UIComponent {
public:
    // previous is what the player had before the box, drawnBefore how many of the same came out of it until now.
    void Set(const ServerParameter::Item& previous, const ServerParameter::Item& given, const BigInt& drawnBefore);
};
