/*
 * Keeps timed calls in a list and runs those that are due in a pass over it each frame. A callback
 * may change the list in the middle of the pass, so Erase moves the pass's position along, and a
 * serial tells whether an entry is still the one that just ran. Routines go to the same instance.
 */
#include "core/timing/invoke_helper.h"

#include <limits>

int InvokeHelper::Invoke(Action<> action, float time, bool repeat) {
    InvokeHelper& helper = *CreateInstance(true);
    // The first id is 2, and after the largest int it goes on with 1. It is never 0, which marks
    // calls without an id.
    helper.counter = helper.counter == std::numeric_limits<int>::max() ? 1 : helper.counter + 1;
    helper.Add(std::move(action), time, repeat, helper.counter);
    return helper.counter;
}

void InvokeHelper::AddWithoutId(Action<> action, float time, bool repeat) {
    CreateInstance(true)->Add(std::move(action), time, repeat, 0);
}

void InvokeHelper::Add(Action<> action, float time, bool repeat, int id) {
    calls.push_back({std::move(action), time, Clock::Now() + time, repeat, id, ++lastSerial});
}

InvokeHelper::InvokeData* InvokeHelper::Find(int id) {
    const auto at = std::find_if(calls.begin(), calls.end(), [id](const InvokeData& c) { return c.id == id; });
    return at == calls.end() ? nullptr : &*at;
}

void InvokeHelper::RemoveInvoke(int id) {
    InvokeHelper& helper = *CreateInstance(true);
    if (const InvokeData* call = helper.Find(id)) helper.Erase(call - helper.calls.data());
}

void InvokeHelper::StopRepeatedInvoke(int id) {
    if (!HasInstance()) return;
    if (InvokeData* call = Instance()->Find(id)) call->isRepeat = false;
}

Action<> InvokeHelper::GetAction(int id) {
    const InvokeData* call = HasInstance() ? Instance()->Find(id) : nullptr;
    return call ? call->action : Action<>();
}

void InvokeHelper::Invoke(Action<> action, Routine routine) {
    Invoke(std::move(action), Ended(Invoke(std::move(routine))));
}

RoutineHandle InvokeHelper::Invoke(Routine routine) { return CreateInstance(true)->StartRoutine(std::move(routine)); }

void InvokeHelper::Erase(size_t index) {
    calls.erase(calls.begin() + index);
    // With visited at 5, erasing entry 2 moves entry 5 to place 4, so visited follows. Erasing the
    // visited entry itself changes nothing, as the pass goes downwards.
    if (index < visited) --visited;
}

void InvokeHelper::OnFrame() {
    const double now = Clock::Now();
    // Calls added during the pass land behind visited, so they wait for the next frame even with
    // no delay.
    for (visited = calls.size(); visited > 0;) {
        const InvokeData& call = calls[--visited];
        if (now < call.endTime) continue;
        // The call may add and remove others, itself included.
        const Action<> action = call.action;
        const uint64_t serial = call.serial;
        if (!call.isRepeat || !action) Erase(visited);
        engine::Guard(this, action);
        // After a removal a newer entry may stand here; its serial differs, so its end time is
        // left alone.
        if (visited < calls.size() && calls[visited].serial == serial)
            calls[visited].endTime = Clock::Now() + calls[visited].time;
    }
}
