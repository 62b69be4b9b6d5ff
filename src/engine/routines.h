#pragma once

#include <queue>
#include <vector>

#include "engine/routine.h"

class Component;

// A started routine: a stack of coroutines of which the innermost runs, and what it waits for.
struct RoutineRoot final : Object {
    std::coroutine_handle<> innermost;
    Until* condition = nullptr;  // of the innermost, if that is what it waits for
    // Where in time the routine is. After a wait for seconds that is when the wait was over, not when the frame came
    // that noticed; the next wait counts from there.
    double now = 0;
    bool isWaiting = false;
    bool isRunning = false;  // somewhere up the C++ stack, so its memory must stay
    Routine outermost;
    Component* host = nullptr;
    RoutineRoot* next = nullptr;  // of the same host
    RoutineRoot* previous = nullptr;
    std::vector<Ref<RoutineRoot>> waiters;  // for this one's end

    using Object::BecomeAbsent;
};

// Runs the routines when what they wait for has come. Those that were stopped meanwhile read as absent in the lists.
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

    using List = std::vector<Ref<RoutineRoot>>;
    static void WaitIn(List& list, RoutineRoot& root) {
        root.isWaiting = true;
        list.push_back(&root);
    }
    void Sleep(RoutineRoot& root, double seconds);

    List nextFrame;
    List fixedStep;
    List endOfFrame;

private:
    struct Sleeper {
        double due;
        int64_t order;
        Ref<RoutineRoot> root;
        bool operator<(const Sleeper& other) const {  // the first to wake is the greatest
            return due != other.due ? due > other.due : order > other.order;
        }
    };

    void Resume(RoutineRoot& root, double now);
    void ResumeAll(List& list);
    void ResumeReady();

    List m_thisFrame;
    List m_ready;  // what they waited for has ended
    std::priority_queue<Sleeper> m_sleepers;
    int64_t m_order = 0;
    RoutineRoot* m_running = nullptr;
};
