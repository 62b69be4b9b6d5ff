#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>
#include <utility>

#include "engine/pool.h"
#include "engine/ref.h"

// Work spread over time, written as a coroutine:
//
//     Routine Garden::Wither() {
//         co_await Seconds{2};
//         m_stage->SetActive(false);
//         co_await NextFrame{};
//     }
//
// A Routine does nothing until it is started on a component (Component::StartRoutine) or awaited by another one. The
// waits are NextFrame, EndOfFrame, Seconds, NextFixedStep, Until, another routine (owned: it dies with the waiter) and
// the handle of a started one (not owned: it goes on when the waiter is stopped). RoutineOf<T> answers a value to the
// one who awaits it. Parameters go by value: references would outlive what they refer to.

struct RoutineRoot;  // a started routine: its coroutines, and who hosts it
template<class T> class RoutineOf;
using Routine = RoutineOf<void>;

namespace routine_detail {
// Which coroutine runs next: the callee on a call, the caller on a return. The engine resumes it in a loop, so that
// deep nesting never deepens the stack.
void RunNext(std::coroutine_handle<> coroutine) noexcept;

struct PromiseBase {
    std::coroutine_handle<> caller;
    std::exception_ptr error;

    static void* operator new(size_t size) { return Pool::Take(size); }
    static void operator delete(void* memory, size_t size) { Pool::Return(memory, size); }

    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
        bool await_ready() noexcept { return false; }
        template<class P> void await_suspend(std::coroutine_handle<P> ended) noexcept {
            RunNext(ended.promise().caller);
        }
        void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void unhandled_exception() noexcept { error = std::current_exception(); }
};

template<class T> struct Promise : PromiseBase {
    std::optional<T> value;
    RoutineOf<T> get_return_object();
    template<class U> void return_value(U&& result) { value.emplace(std::forward<U>(result)); }
};
template<> struct Promise<void> : PromiseBase {
    RoutineOf<void> get_return_object();
    void return_void() {}
};
}  // namespace routine_detail

template<class T> class [[nodiscard]] RoutineOf {
public:
    using promise_type = routine_detail::Promise<T>;
    using Handle = std::coroutine_handle<promise_type>;

    RoutineOf() = default;
    explicit RoutineOf(Handle handle) : m_handle(handle) {}
    RoutineOf(RoutineOf&& other) noexcept : m_handle(std::exchange(other.m_handle, {})) {}
    RoutineOf& operator=(RoutineOf&& other) noexcept {
        std::swap(m_handle, other.m_handle);
        return *this;
    }
    ~RoutineOf() {
        if (m_handle) m_handle.destroy();
    }

    explicit operator bool() const { return bool(m_handle); }
    Handle Coroutine() const { return m_handle; }

    struct Awaiter {
        Handle callee;
        bool await_ready() noexcept { return !callee; }  // an empty one has nothing to do
        void await_suspend(std::coroutine_handle<> caller) noexcept {
            callee.promise().caller = caller;
            routine_detail::RunNext(callee);
        }
        T await_resume() {
            if constexpr (std::is_void_v<T>) {
                if (callee && callee.promise().error) std::rethrow_exception(callee.promise().error);
            } else {
                if (!callee) throw std::logic_error("an empty routine has no value");
                if (callee.promise().error) std::rethrow_exception(callee.promise().error);
                return std::move(*callee.promise().value);
            }
        }
    };
    Awaiter operator co_await() && noexcept { return {m_handle}; }

private:
    Handle m_handle;
};

template<class T> RoutineOf<T> routine_detail::Promise<T>::get_return_object() {
    return RoutineOf<T>(std::coroutine_handle<Promise>::from_promise(*this));
}
inline Routine routine_detail::Promise<void>::get_return_object() {
    return Routine(std::coroutine_handle<Promise>::from_promise(*this));
}

// A started routine, as those see it who may want to stop it or wait for its end. Cheap to copy; an empty one, or one
// whose routine has ended, answers false and does nothing.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(Ref<RoutineRoot> root) : m_root(root) {}
    bool IsRunning() const { return bool(m_root); }
    void Stop();
    explicit operator bool() const { return IsRunning(); }

private:
    friend struct WaitFor;
    Ref<RoutineRoot> m_root;
};

// What a routine can wait for.
struct WaitBase {
    bool await_ready() noexcept { return false; }
    void await_resume() noexcept {}
};
struct NextFrame : WaitBase {
    void await_suspend(std::coroutine_handle<> waiting);
};
struct EndOfFrame : WaitBase {
    void await_suspend(std::coroutine_handle<> waiting);
};
struct NextFixedStep : WaitBase {
    void await_suspend(std::coroutine_handle<> waiting);
};
// Seconds of frame time. What a wait overshoots is taken off the next one, so a loop keeps its average rate at any
// frame rate.
struct Seconds : WaitBase {
    float seconds;
    explicit Seconds(float seconds) : seconds(seconds) {}
    void await_suspend(std::coroutine_handle<> waiting);
};
// Until a condition holds: tested at once, then once a frame.
struct Until {
    std::function<bool()> holds;
    std::exception_ptr error;  // thrown by the condition, for the routine that waits
    explicit Until(std::function<bool()> condition) : holds(std::move(condition)) {}
    bool await_ready() { return holds(); }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() {
        if (error) std::rethrow_exception(error);
    }
    bool IsOver() noexcept;  // the condition holds, or has thrown
};
// Until a routine that was started elsewhere has ended or was stopped.
struct WaitFor : WaitBase {
    RoutineHandle other;
    explicit WaitFor(RoutineHandle handle) : other(std::move(handle)) {}
    bool await_ready() noexcept { return !other.IsRunning(); }
    void await_suspend(std::coroutine_handle<> waiting);
};
inline WaitFor operator co_await(RoutineHandle handle) { return WaitFor{std::move(handle)}; }
