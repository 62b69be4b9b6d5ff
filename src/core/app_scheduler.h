#pragma once

#include "core/app_scheduler_unit.h"

// Runs steps one after another, at most one a frame; the first begins inside Start. Whoever owns it must live as long
// as its host.
class AppScheduler {
public:
    using OnStateChange = std::function<void(AppSchedulerUnitBase& unit, int number, int count)>;  // number from 1
    using OnStateComplete = std::function<void(AppSchedulerUnitBase& unit)>;
    using OnComplete = std::function<void(AppSchedulerUnitBase* failed)>;  // null: every step has succeeded

    // An empty list leaves the one before.
    void SetMember(AppSchedulerUnits units);
    // A run dies with the object of its host, without a word. Each callback may be empty.
    void Start(Component& host, OnStateChange onStateChange, OnStateComplete onStateComplete, OnComplete onComplete);

private:
    Routine Update();

    AppSchedulerUnits m_units;
    OnStateChange m_onStateChange;
    OnStateComplete m_onStateComplete;
    OnComplete m_onComplete;
};
