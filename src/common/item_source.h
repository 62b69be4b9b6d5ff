#pragma once

#include <cstdint>

class TableDataManager;
struct DSProducts;
struct DSProducts_Randombox;
struct DSWhale_Questlist;

// What gives a thing to wear or to decorate with, other than a price of its own. The game tells it wherever the thing
// is still to find, and the table compiler refuses things that have none. One of these, or none.
struct ItemSource {
    const DSProducts_Randombox* box = nullptr;
    const DSProducts* exchange = nullptr;  // paid with an item
    const DSWhale_Questlist* wish = nullptr;
    bool isLastOfSeason = false;  // its last present for everybody

    bool IsThere() const { return box || exchange || wish || isLastOfSeason; }
};
ItemSource SourceOf(const TableDataManager& tables, int32_t itemID);
