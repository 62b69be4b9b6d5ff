#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

#include "core/mono_singleton.h"
#include "shop/film_network.h"

// Videos that players may watch for a reward. Each one watched to its end is told to the server, which adds a point for
// it. The network's events may come on any thread; the actions of whoever shows a video run on the main one.
//
//     AdvertisementManager::Instance().Watch(AdvertisementManager::AdvertisementType::Offline, [] { GiveIt(); });
class AdvertisementManager : public MonoSingletonDontDestroy<AdvertisementManager>, public FilmNetwork::Listener {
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
    enum class AdvertisementProcessCalbackType : uint8_t { AdLoaded, AdFailedToShow, AdOpening, AdCompleted, AdClosed };
    using Action = std::function<void()>;

    void Init();
    bool IsInit() const { return m_init; }
    // What the server knows the place by, also when a pass stands in for the video: 0 where it gives the reward itself.
    static int32_t AdvertisementID(AdvertisementType type);

    // Whether there is one to show now. If not, it tells the player and asks for one.
    bool IsAcitvieAdvertisement(AdvertisementType type);
    // What a button does that gives something for one: the reward comes once the server knows that it was watched.
    void Watch(AdvertisementType type, Action reward);
    // The same for a pass, which stands in for the video.
    void SpendPass(AdvertisementType type, Action reward);
    // AdClosed comes once, when the video closes, and AdCompleted after it, once the server has confirmed; whoever
    // closes the video early gets nothing. A network that loads by itself has no use for the first two.
    void ShowAdvertisement(AdvertisementType type, Action AdLoaded, Action AdFailedToLoad, Action AdOpening,
                           Action AdClosed, Action AdCompleted);

    void RewardedVideoOnAdOpenedEvent(int32_t showing) override;
    void RewardedVideoOnAdClosedEvent(int32_t showing) override;
    void RewardedVideoOnAdRewardedEvent(int32_t showing) override;
    void RewardedVideoOnAdShowFailedEvent(int32_t showing) override;

    void OnFrame() override;
    void OnPause(bool asleep) override;

    void OnProcessCallback(AdvertisementProcessCalbackType kind, int32_t showing);  // on any thread

    Action OnAdFailedToShow;  // after the player was told

private:
    using Kind = AdvertisementProcessCalbackType;
    // Each has its own, so that none takes the reward of another.
    struct Showing {
        AdvertisementType type;
        Action AdLoaded, AdOpening, AdClosed, AdCompleted;
        bool m_adClosed = false;
        bool m_isReported = false;   // to the server that it was watched to its end
        bool m_adCompleted = false;  // which the server has confirmed
    };

    void Process(Kind kind, const std::shared_ptr<Showing>& showing);
    void AdFailedToShowDelegate();
    static void AdOpeningDelegate(const Showing& showing);
    static void AdCompletedDelegate(const std::shared_ptr<Showing>& showing);
    static void AdClosedDelegate(Showing& showing);
    static void Reward(const Showing& showing);

    bool m_init = false;
    int32_t m_lastShowing = 0;
    std::map<int32_t, std::shared_ptr<Showing>> m_showings;  // the last few: some networks are late
    std::mutex m_mutex;
    std::vector<std::pair<Kind, int32_t>> m_events;  // that have come since the last frame
};
