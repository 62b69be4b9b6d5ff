#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/component.h"

// One step of a sequence in which each step must be over before the next begins. Steps of a kind of their own derive
// from this and answer from Start and Wait how they stand.
class AppSchedulerUnitBase {
public:
    enum class State : uint8_t {
        Wait,     // not over: Wait is asked again at the end of each frame
        Success,  // go on
        Fail,     // end the sequence and report this step
        Break,    // end the sequence without a word
    };

    explicit AppSchedulerUnitBase(float delayTime = 0, std::string name = {})
        : m_delayTime(delayTime), m_name(std::move(name)) {}
    virtual ~AppSchedulerUnitBase() = default;

    virtual State Start() = 0;
    virtual State Wait() { return State::Success; }

    const std::string& Name() const { return m_name; }
    virtual std::string Description() const { return m_name; }  // for messages
    float DelayTime() const { return m_delayTime; }             // seconds before Start

private:
    float m_delayTime;
    std::string m_name;
};
using AppSchedulerUnits = std::vector<std::shared_ptr<AppSchedulerUnitBase>>;

// Does something at once.
class AppSchedulerUnit : public AppSchedulerUnitBase {
public:
    explicit AppSchedulerUnit(std::function<void()> action, float delayTime = 0, std::string name = {})
        : AppSchedulerUnitBase(delayTime, std::move(name)), m_action(std::move(action)) {}
    // For operations that switch something:  AppSchedulerUnit(&LockTheDoor, true, 0.5f, "door")
    AppSchedulerUnit(const std::function<void(bool)>& action, bool flag, float delayTime, std::string name)
        : AppSchedulerUnit(std::bind_front(action, flag), delayTime, std::move(name)) {}
    AppSchedulerUnit(const std::function<void(bool, bool)>& action, bool first, bool second, float delayTime,
                     std::string name)
        : AppSchedulerUnit(std::bind_front(action, first, second), delayTime, std::move(name)) {}

    std::string Description() const override { return "AppSchedulerUnit - " + Name(); }

    State Start() override {
        if (m_action) m_action();
        return State::Success;
    }

private:
    std::function<void()> m_action;
};

// Does something and waits until a condition holds; without one it is over at once.
class AppSchedulerUnitCondition : public AppSchedulerUnit {
public:
    AppSchedulerUnitCondition(std::function<void()> action, std::function<bool()> predicate, float delayTime = 0,
                              std::string name = {})
        : AppSchedulerUnit(std::move(action), delayTime, std::move(name)), m_predicate(std::move(predicate)) {}

    std::string Description() const override { return "AppSchedulerUnitCondition - " + Name(); }

    State Start() override {
        AppSchedulerUnit::Start();
        return State::Wait;
    }
    State Wait() override { return !m_predicate || m_predicate() ? State::Success : State::Wait; }

private:
    std::function<bool()> m_predicate;
};

// Starts a routine on a component. The condition alone says when the step is over, not the routine's end.
class AppSchedulerUnitCoroutine : public AppSchedulerUnitCondition {
public:
    AppSchedulerUnitCoroutine(Component* host, std::function<Routine()> routine, std::function<bool()> predicate,
                              float delayTime = 0, std::string name = {})
        : AppSchedulerUnitCondition(
              [host = Ref(host), routine = std::move(routine)] {
                  if (host && routine) host->StartRoutine(routine);
              },
              std::move(predicate), delayTime, std::move(name)) {}

    std::string Description() const override { return "AppSchedulerUnitCoroutine - " + Name(); }
};
