#pragma once

#include "core/app_scheduler_unit.h"

// Runs steps one after another, at most one a frame; the first begins inside Start. A step that throws has failed.
// Whoever owns it must live as long as its host.
class AppScheduler {
public:
    using OnStateChange = std::function<void(AppSchedulerUnitBase& unit, int number, int count)>;  // number from 1
    using OnStateComplete = std::function<void(AppSchedulerUnitBase& unit)>;
    using OnComplete = std::function<void(AppSchedulerUnitBase* failed)>;  // null: every step has succeeded

    // An empty list leaves the one before.
    void SetMember(AppSchedulerUnits units);
    // A run dies without a word with the object of its host, and when another one is started. Each callback may be
    // empty.
    RoutineHandle Start(Component& host, OnStateChange onStateChange, OnStateComplete onStateComplete,
                        OnComplete onComplete);

private:
    Routine Update(Component* host, AppSchedulerUnits units, OnStateChange onStateChange,
                   OnStateComplete onStateComplete, OnComplete onComplete);

    AppSchedulerUnits m_units;
    RoutineHandle m_run;
    int m_number = 0;  // of the latest run
};
