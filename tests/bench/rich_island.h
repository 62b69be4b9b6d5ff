#pragma once

#include <chrono>
#include <thread>

#include "engine/interface/interface.h"
#include "engine/scene.h"
#include "engine/time.h"
#include "engine/world.h"
#include "rich_player.h"
#include "ui/ui_manager.h"

// The main scene of somebody who has everything, for measuring screens.
constexpr float FrameTime = 1 / 30.0f;

inline void Frame() {
    World::Frame(FrameTime);
    Interface::Refresh();
}

class RichIsland {
public:
    RichIsland() {
        World::Reset();
        Time::UseVirtualClock();
        Scenes::Load("Main");
        UIManager::Instance().ShowUI("UIHeader");
        for (int i = 0; i < 60; ++i) Frame();
    }
    ~RichIsland() { World::Reset(); }

private:
    const RichPlayer m_player;
};

// The longest frame of the half second that begins with it: large pictures come later.
template<class F> double WorstMillisecondsOf(const F& work) {
    using Clock = std::chrono::steady_clock;
    double worst = 0;
    for (int frame = 0; frame < 15; ++frame) {
        const Clock::time_point start = Clock::now();
        World::Frame(FrameTime);
        if (frame == 0) work();
        Interface::Refresh();
        const std::chrono::duration<double, std::milli> taken = Clock::now() - start;
        worst = std::max(worst, taken.count());
        std::this_thread::sleep_until(start + std::chrono::milliseconds(33));
    }
    return worst;
}
