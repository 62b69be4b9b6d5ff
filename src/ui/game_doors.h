#pragma once

#include <functional>

#include "common/big_int.h"
#include "engine/routine.h"

struct DSItem;

// What screens need of the game above them, which answers in src/scenes/open_doors.cpp.
class GameDoors {
public:
    static GameDoors& Instance() { return *s_instance; }

    virtual BigInt CountOf(int32_t itemID) const = 0;  // how much of it the player has
    // See UIManager for this one and the last.
    virtual bool ShowItemTooltip(const DSItem* item) = 0;
    // Whether the strip below the counters is unfolded, over which messages appear.
    virtual bool IsTrackerOpen() const = 0;
    virtual Routine InitIAP(std::function<void()> action, bool needsStore) = 0;

protected:
    GameDoors() { s_instance = this; }
    ~GameDoors() = default;

private:
    static inline GameDoors* s_instance = nullptr;
};
