#pragma once

#include <string>

struct DSItem;
struct DSNpc;

// What a preview says of a thing to wear or to decorate with; while the player has none, also what gives it. That is
// read from the tables of boxes, products and wishes, and so stays true when these change.
std::string ItemDescription(const DSItem& item);
// The same of a kind of helper.
std::string HelperDescription(const DSNpc& kind);
// The name of a helper's treat, and what gives it.
std::string TreatDescription(int32_t itemID);
