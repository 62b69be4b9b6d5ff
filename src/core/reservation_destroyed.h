#pragma once

#include <functional>
#include <utility>

#include "engine/component.h"

// Tells somebody that its object has been destroyed.
class ReservationDestroyed : public Component {
public:
    // In place of whoever was to be told before.
    void OnReservation(std::function<void()> destroyed) { m_destroyed = std::move(destroyed); }

    void OnDestroy(Farewell) override {
        if (const auto destroyed = std::exchange(m_destroyed, {})) destroyed();
    }

private:
    std::function<void()> m_destroyed;
};
