#pragma once

#include <queue>
#include <vector>

#include "engine/routine.h"

class Component;

// A routine that waits, and the coroutine in it that goes on. Once the routine was stopped it reads as absent.
struct WaitingRoutine {
    Ref<RoutineRoot> root;
    std::coroutine_handle<> innermost;
    Until* condition = nullptr;  // of the innermost, if that is what it waits for
};

// A started routine. Resuming it needs none of this, which is what lets 100,000 go on in a frame.
struct RoutineRoot final : Object {
    Routine outermost;
    Component* host = nullptr;
    RoutineRoot* next = nullptr;  // of the same host
    RoutineRoot* previous = nullptr;
    std::vector<WaitingRoutine> waiters;  // for this one's end

    using Object::BecomeAbsent;
};

// Runs the routines when what they wait for has come.
class Routines {
public:
    static Routines& Get();

    RoutineHandle Start(Component& host, Routine routine);
    void Stop(RoutineRoot& root);
    void StopAll(Component& host);

    // The parts of a frame. Those who began to wait for the next frame before BeginFrame are resumed by RunFrame.
    void BeginFrame();
    void RunFrame();
    void RunFixedStep();
    void RunEndOfFrame();

    // What the running routine does next: another of its coroutines (none: it has ended), or its innermost one waits.
    void RunNext(std::coroutine_handle<> coroutine) { m_running->routine.innermost = coroutine; }
    using List = std::vector<WaitingRoutine>;
    void WaitIn(List& list, Until* condition = nullptr) {
        m_running->isWaiting = true;
        list.push_back(m_running->routine);
        list.back().condition = condition;
    }
    void Sleep(double seconds);

    List nextFrame;
    List fixedStep;
    List endOfFrame;

private:
    // One that is being resumed. It may start others, which then run inside it.
    struct Running {
        WaitingRoutine routine = {};
        // Where in time the routine is. After a wait for seconds that is when the wait was over, not when the frame
        // came that noticed; the next wait counts from there.
        double now;
        Running* outer;
        bool isWaiting = false;
        bool isStopped = false;  // its memory stays until it comes back
    };
    struct Ready {
        WaitingRoutine routine;
        double since;
    };
    struct Sleeper {
        double due;
        int64_t order;
        Ref<RoutineRoot> root;
        std::coroutine_handle<> innermost;
        bool operator<(const Sleeper& other) const {  // the first to wake is the greatest
            return due != other.due ? due > other.due : order > other.order;
        }
    };

    double Now() const;
    void End(RoutineRoot& root, double now);
    void Resume(const WaitingRoutine& routine, double now);
    void Resume(Running& running, const WaitingRoutine& routine);
    void Leave(Running& running, RoutineRoot& root);
    void ResumeAll(List& list);  // nobody may begin to wait in that list meanwhile
    void ResumeReady();

    List m_thisFrame;
    List m_resumed;              // those of the other two lists whose turn it is
    std::vector<Ready> m_ready;  // what they waited for has ended
    std::priority_queue<Sleeper> m_sleepers;
    int64_t m_order = 0;
    Running* m_running = nullptr;
};
