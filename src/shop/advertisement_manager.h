#pragma once

#include <functional>

#include "core/mono_singleton.h"

// Videos that players may watch for a reward. No network brings any yet.
class AdvertisementManager : public MonoSingletonDontDestroy<AdvertisementManager> {
public:
    // Where one is offered.
    enum class AdvertisementType : uint8_t {
        Test,
        PlayGift,
        FreeStone,
        Photosynthesis,
        FountainShow,
        ShopRandomBox,
        Offline,
        ChildGrowthUp,
        FlipCardGame,
        LootingEvent,
        Mail2x,
        TastingSpoon,
        RotationShop,
    };
    using Action = std::function<void()>;

    // Whether there is one to show now. It tells the player when there isn't.
    bool IsAcitvieAdvertisement(AdvertisementType type);
    // AdCompleted gives what it brings, after AdClosed; whoever closes it early gets nothing.
    void ShowAdvertisement(AdvertisementType type, Action AdLoaded, Action AdFailedToLoad, Action AdOpening,
                           Action AdClosed, Action AdCompleted);
};
