/*
 * Runs coroutines cooperatively, each as a RoutineTask whose innermost handle is the coroutine to
 * go on with. Start runs the first stretch at once; a wait is noted in the task, and control falls
 * back to Resume. The Run methods go through the list and resume what is due, while awaiting
 * another Routine or finishing one moves innermost along the chain. Stopping only sets flags;
 * Sweep frees the tasks later.
 */
#include "engine/scene/routine.h"

#include "engine/base/clock.h"
#include "engine/scene/component.h"

namespace engine {

std::coroutine_handle<> Routine::promise_type::Final::await_suspend(Handle ended) noexcept {
    promise_type& promise = ended.promise();
    // With nobody waiting, innermost becomes null, which is how Resume tells the end of the whole
    // routine from a mere wait.
    promise.task->innermost = promise.waiting;
    if (promise.waiting) return promise.waiting;
    return std::noop_coroutine();
}

std::coroutine_handle<> Routine::await_suspend(Handle outer) {
    promise_type& inner = handle.promise();
    inner.task = outer.promise().task;
    inner.waiting = outer;
    // From here on the scheduler resumes the awaited routine; returning its handle starts it at
    // once, within the same Resume.
    inner.task->innermost = handle;
    return handle;
}

void WaitFor::await_suspend(Routine::Handle h) const {
    RoutineTask& task = *h.promise().task;
    task.wait = kind;
    task.since = Clock::Frame();
    // With Now() at 10.0, Seconds(0.3) is due at 10.3 and goes on in the first frame whose time
    // has reached that.
    task.due = seconds + (kind == Wait::UnscaledSeconds ? Clock::UnscaledNow() : Clock::Now());
}

void RoutineHandle::Stop() const {
    // The task pointer is null once Sweep has taken the task out, so a handle kept longer finds
    // only its State.
    if (state && state->task) state->task->stopped = true;
    if (state) state->running = false;
}

bool RoutineHandle::IsRunning() const { return state && state->running; }

RoutineHandle Routines::Start(Component* host, Routine routine) {
    RoutineHandle handle;
    if (!routine.handle) return handle;
    auto task = std::make_unique<RoutineTask>();
    task->outermost = std::move(routine);
    task->innermost = task->outermost.handle;
    task->innermost.promise().task = task.get();
    task->host = host;
    task->state = handle.state = std::make_shared<RoutineHandle::State>();
    task->state->task = task.get();
    // The move below empties `task`, but the RoutineTask itself stays where it is, even when the
    // list grows during Resume.
    RoutineTask& started = *task;
    tasks.push_back(std::move(task));
    Resume(started);
    return handle;
}

void Routines::StopAllOf(const Component* host) {
    for (const auto& task : tasks)
        if (task->host == host) {
            task->stopped = true;
            task->state->running = false;
            someEnded = true;
        }
}

void Routines::Resume(RoutineTask& task) {
    task.wait = Wait::None;
    // Keeps ResumeIf from entering a coroutine that is already on the stack, and Sweep from
    // freeing it.
    task.running = true;
    task.innermost.resume();
    task.running = false;
    if (task.innermost) return;
    // The outermost has ended; nobody awaits it, so its failure is told here.
    task.stopped = someEnded = true;
    task.state->running = false;
    if (const std::exception_ptr failure = task.outermost.handle.promise().failure)
        Guard(task.host, [&] { std::rethrow_exception(failure); });
}

template <class F> void Routines::ResumeIf(F&& isDue) {
    // Routines started meanwhile have had their first stretch; they come up next time.
    for (size_t i = 0, count = tasks.size(); i < count; ++i) {
        RoutineTask& task = *tasks[i];
        if (task.stopped)
            someEnded = true;
        else if (!task.running && isDue(task))
            Resume(task);
    }
}

void Routines::RunFrame() {
    const double now = Clock::Now(), unscaled = Clock::UnscaledNow();
    const int64_t frame = Clock::Frame();
    ResumeIf([=](RoutineTask& task) {
        // A wait begun in frame 7 is passed over in frame 7 and first looked at in frame 8.
        if (task.since >= frame) return false;
        switch (task.wait) {
        case Wait::NextFrame:
            return true;
        case Wait::Seconds:
            return task.due <= now;
        case Wait::UnscaledSeconds:
            return task.due <= unscaled;
        case Wait::Until: {
            bool isOver = false;
            // A condition that fails can't ever be met: the routine ends.
            if (!Guard(task.host, [&] { isOver = task.condition(task.conditionOf); })) {
                task.stopped = true;
                task.state->running = false;
            }
            // The condition may itself have stopped this routine, after ResumeIf had looked at the
            // flag.
            return isOver && !task.stopped;
        }
        default:
            return false;
        }
    });
}

void Routines::RunPhysicsStep() {
    ResumeIf([](RoutineTask& task) { return task.wait == Wait::PhysicsStep; });
}

void Routines::RunEndOfFrame() {
    ResumeIf([](RoutineTask& task) { return task.wait == Wait::EndOfFrame; });
}

void Routines::Sweep() {
    if (!std::exchange(someEnded, false)) return;
    // What a routine's locals do when they go may start or stop others, so they go after the list is in order.
    std::vector<std::unique_ptr<RoutineTask>> ended;
    std::erase_if(tasks, [&](std::unique_ptr<RoutineTask>& task) {
        // A stopped task still on the stack stays; the next ResumeIf that meets it raises
        // someEnded again.
        if (!task->stopped || task->running) return false;
        task->state->task = nullptr;
        ended.push_back(std::move(task));
        return true;
    });
}

void Routines::Clear() {
    for (const auto& task : tasks) {
        task->stopped = true;
        task->state->running = false;
    }
    someEnded = true;
    Sweep();
}

} // namespace engine
