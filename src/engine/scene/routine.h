#pragma once
#include "engine/base/ref.h"

#include <coroutine>
#include <functional>
#include <vector>

// Long operations written as one function that waits in between:
//     Routine Open() { Show(); co_await Seconds(0.3f); Fill(); }
//     StartRoutine(Open());
// The first stretch runs inside the start. A routine ends with its host component, or when the host's object is
// switched off. Lambdas used as routines take parameters and capture nothing, since the lambda itself may be gone when
// they go on. Lambdas within a co_await expression only capture references (to the routine's variables, which live on):
// GCC 12 destroys whatever else they hold twice. Make others in a line before.
namespace engine {

class Component;
class Routines;
struct RoutineTask;

enum class Wait : uint8_t { None, NextFrame, PhysicsStep, EndOfFrame, Seconds, UnscaledSeconds, Until };

class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    struct promise_type {
        RoutineTask* task = nullptr;
        Handle waiting; // the routine that awaits this one
        std::exception_ptr failure;

        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        struct Final {
            bool await_ready() noexcept { return false; }
            std::coroutine_handle<> await_suspend(Handle ended) noexcept;
            void await_resume() noexcept {}
        };
        Final final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }
    };

    Routine() = default;
    Routine(Routine&& o) noexcept : handle(std::exchange(o.handle, {})) {}
    Routine& operator=(Routine&& o) noexcept {
        std::swap(handle, o.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    // co_await Other(): runs it as a part of this routine. What it throws comes out here.
    bool await_ready() const { return !handle; }
    std::coroutine_handle<> await_suspend(Handle outer);
    void await_resume() const {
        if (handle && handle.promise().failure) std::rethrow_exception(handle.promise().failure);
    }

private:
    friend class Routines;
    explicit Routine(Handle h) : handle(h) {}
    Handle handle;
};

// What StartRoutine gives back: stops the routine, tells whether it has ended, and can itself be awaited.
class RoutineHandle {
public:
    RoutineHandle() = default;
    // It runs on to its next wait and goes no further.
    void Stop() const;
    bool IsRunning() const;

    struct State {
        bool running = true;
        RoutineTask* task = nullptr;
    };

private:
    friend class Routines;
    std::shared_ptr<State> state;
};

// The waits.
struct WaitFor {
    Wait kind;
    double seconds = 0;
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle h) const;
    void await_resume() const {}
};
inline WaitFor NextFrame() { return {Wait::NextFrame}; }
inline WaitFor PhysicsStep() { return {Wait::PhysicsStep}; }
inline WaitFor EndOfFrame() { return {Wait::EndOfFrame}; }
inline WaitFor Seconds(double gameSeconds) { return {Wait::Seconds, gameSeconds}; }
inline WaitFor UnscaledSeconds(double seconds) { return {Wait::UnscaledSeconds, seconds}; }

// Asked once a frame, first in the next one: co_await Until([&] { return !chip; }).
template <class F> struct WaitUntil {
    F condition;
    bool await_ready() const { return false; }
    void await_suspend(Routine::Handle h);
    void await_resume() const {}
};
template <class F> WaitUntil(F) -> WaitUntil<F>;
template <class F>
concept SafeCondition = std::is_lvalue_reference_v<F> || std::is_trivially_destructible_v<F>;
template <class F> auto Until(F&& condition) {
    static_assert(SafeCondition<F>, "capture by reference, or give the condition a name first");
    return WaitUntil{std::decay_t<F>(std::forward<F>(condition))};
}
template <class F> auto While(F&& condition) {
    static_assert(SafeCondition<F>, "capture by reference, or give the condition a name first");
    const auto isOver = [condition = std::decay_t<F>(std::forward<F>(condition))] { return !condition(); };
    return Until(isOver);
}
inline auto Ended(RoutineHandle routine) {
    const auto isOver = [routine = std::move(routine)] { return !routine.IsRunning(); };
    return Until(isOver);
}

struct RoutineTask {
    Routine outermost;
    Routine::Handle innermost;
    Component* host = nullptr; // none: it lives as long as the world
    std::shared_ptr<RoutineHandle::State> state;
    Wait wait = Wait::None;
    double due = 0;
    int64_t since = 0; // the frame in which the wait began
    bool (*condition)(void*) = nullptr;
    void* conditionOf = nullptr;
    bool stopped = false, running = false;
};

template <class F> void WaitUntil<F>::await_suspend(Routine::Handle h) {
    RoutineTask& task = *h.promise().task;
    WaitFor{Wait::Until}.await_suspend(h);
    task.condition = [](void* self) -> bool { return static_cast<WaitUntil*>(self)->condition(); };
    task.conditionOf = this;
}

// All started routines, in the order in which they were started.
class Routines {
public:
    RoutineHandle Start(Component* host, Routine routine);
    void StopAllOf(const Component* host);

    // Each resumes those whose wait of that sort is over.
    void RunFrame();
    void RunPhysicsStep();
    void RunEndOfFrame();
    // Frees those that ended or were stopped. Only between the phases of a frame.
    void Sweep();
    void Clear();
    size_t Count() const { return tasks.size(); }

private:
    template <class F> void ResumeIf(F&& isDue);
    void Resume(RoutineTask& task);
    std::vector<std::unique_ptr<RoutineTask>> tasks;
    bool someEnded = false;
};

} // namespace engine
