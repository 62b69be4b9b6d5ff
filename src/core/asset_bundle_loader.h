#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <string>

#include "core/mono_singleton.h"
#include "engine/resources.h"

// Loads resources for those who can wait, one a frame in the order of their asking, so that a burst of them doesn't
// stall the game.
class AssetBundleLoader : public MonoSingletonDontDestroy<AssetBundleLoader> {
public:
    // Gets null when there is no such resource.
    template<class T> using CallBack = std::function<void(const std::shared_ptr<const T>& resource)>;

    // Within that frame, and beside the game. The queue doesn't wait for the latter to arrive.
    template<class T> void AddLoadDataSync(std::string path, CallBack<T> callBack) {
        Add([path = std::move(path), callBack = std::move(callBack)]() -> Routine {
            callBack(Shared(Resources::Load<T>(path)));
            co_return;
        });
    }
    template<class T> void AddLoadDataAsync(std::string path, CallBack<T> callBack, bool useCache = true) {
        Add(Loading<T>(std::move(path), std::move(callBack), useCache));
    }
    // Past the queue.
    template<class T> void LoadNow(std::string path, CallBack<T> callBack, bool useCache = true) {
        StartRoutine(Loading<T>(std::move(path), std::move(callBack), useCache));
    }

    // What the cache holds stays there, whoever lets go of it.
    template<class T> static std::shared_ptr<const T> Shared(const T* resource) {
        return std::shared_ptr<const T>(std::shared_ptr<const T>(), resource);
    }

private:
    using Load = std::function<Routine()>;

    template<class T> static Load Loading(std::string path, CallBack<T> callBack, bool useCache) {
        return [path = std::move(path), callBack = std::move(callBack), useCache]() -> Routine {
            if (useCache)
                callBack(Shared(co_await Resources::LoadLater<T>(path)));
            else
                callBack(co_await Resources::LoadOwnLater<T>(path));
        };
    }

    void Add(Load load);
    Routine WorkOff();

    std::deque<Load> m_loadDataList;
    RoutineHandle m_work;
};
