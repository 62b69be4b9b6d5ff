#pragma once

#include <utility>

#include "engine/ref.h"

class UIManager;

// Keeps fingers and the back key off the screens as long as somebody holds it, whatever others lock and unlock
// meanwhile.
//
//     const ScreenLock lock = ScreenLock::Take();
//     co_await Seconds{1};
//
// It ends with the scene in which it was taken, at the latest.
class ScreenLock {
public:
    ScreenLock() = default;  // holds nothing
    static ScreenLock Take();

    ScreenLock(ScreenLock&& other) noexcept : m_screens(std::exchange(other.m_screens, nullptr)) {}
    ScreenLock& operator=(ScreenLock&& other) noexcept {
        const ScreenLock before(std::move(*this));
        m_screens = std::exchange(other.m_screens, nullptr);
        return *this;
    }
    ~ScreenLock();

private:
    Ref<UIManager> m_screens;
};
