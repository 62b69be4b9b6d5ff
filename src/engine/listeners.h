#pragma once

#include <functional>
#include <vector>

#include "engine/ref.h"
#include "engine/world.h"

// Those who want to hear of something, each for as long as the component exists that it belongs to:
//
//     OfflineManager::Instance().OnChangeStatusEvent.Add(this, [this](bool isIdle) { Dim(isIdle); });
template<class... Args> class Listeners {
public:
    void Add(Object* owner, std::function<void(Args...)> call) { m_all.push_back({owner, std::move(call)}); }

    void operator()(Args... args) {
        std::erase_if(m_all, [](const Listener& each) { return !each.owner; });
        const std::vector<Listener> all = m_all;  // one of them may add another
        for (const Listener& each : all)
            if (each.owner) World::Try(each.owner.Get(), "a listener", [&] { each.call(args...); });
    }

private:
    struct Listener {
        Ref<Object> owner;
        std::function<void(Args...)> call;
    };
    std::vector<Listener> m_all;
};
