#pragma once

#include <cstdint>
#include <string>

#include "engine/replaceable.h"

// The network that brings films for which players are rewarded. The game knows it only through this. Whoever asks for a
// showing gives it a number, by which its events can be told from those of another.
class FilmNetwork : public Replaceable<FilmNetwork> {
public:
    // What becomes of a showing, on any thread: it opens, and then it is rewarded (unless it is closed early) and
    // closed, in any order; or it can't be shown.
    class Listener {
    public:
        virtual ~Listener() = default;
        virtual void RewardedVideoOnAdOpenedEvent(int32_t showing) = 0;
        virtual void RewardedVideoOnAdClosedEvent(int32_t showing) = 0;
        virtual void RewardedVideoOnAdRewardedEvent(int32_t showing) = 0;
        virtual void RewardedVideoOnAdShowFailedEvent(int32_t showing) = 0;
    };

    virtual ~FilmNetwork() = default;
    virtual void UseClientSideCallbacks(bool use) = 0;  // without them, listeners hear nothing
    virtual void Init(const std::string& applicationKey) = 0;
    virtual void Subscribe(Listener& listener) = 0;
    virtual void Unsubscribe(Listener& listener) = 0;

    virtual bool IsVideoAvailable() const = 0;
    virtual void LoadVideo() = 0;
    virtual void ShowVideo(int32_t showing) = 0;
    virtual void SetPause(bool isPaused) = 0;

    static FilmNetwork& Instance();
};
