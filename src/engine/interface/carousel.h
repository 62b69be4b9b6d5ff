#pragma once

#include "engine/interface/recycling_list.h"

// A horizontal list that always comes to rest with one item in the middle. Begin it with RecyclingView::Endless to let
// it go round and round.
class Carousel : public RecyclingList {
public:
    Carousel() {
        m_horizontal = true;
        m_vertical = false;
        m_snaps = true;
    }
    FIELDS_AFTER(RecyclingList)
};
