#pragma once

#include "common/big_int.h"

class UIComponent;
struct DSNpc_Replacement;

// What a present of growth items means for their helper, in the controls of a screen: Gauge and GaugeText count up to
// the next level, UpgradeIcon and the words Noti say that it is reached, Owned and Owned_Max whether there is use for
// more, and ExchangeBubble with ExchangeIcon and ChangeCount what the rest was exchanged for. Only these three have to
// be there. Answers how many are left of the present.
BigInt ShowGrowth(UIComponent& screen, const DSNpc_Replacement& growth, const BigInt& previous, const BigInt& increase);

// What a present holds: Icon, TypeIcon, Noti_new, and what growth items mean, with GrowthRow around it where the screen
// has one. Answers how many are left of it.
BigInt ShowPresent(UIComponent& screen, int32_t itemID, const BigInt& previous, const BigInt& increase);
