/*
 * Moves the registered timers in two passes a frame. In the first, those that count advance and
 * report their time; in the second, those that ended are stopped and their end callbacks run. The
 * local shared pointers keep a timer alive while it is handled, even if a callback removes it.
 */
#include "core/timing/timer_kinetor.h"

void TimerKinetor::AddTimer(Shared<TimerListener> listener) {
    if (listener) timers.push_back(std::move(listener));
}

void TimerKinetor::RemoveTimer(const Shared<TimerListener>& listener) {
    const auto at = std::find(timers.begin(), timers.end(), listener);
    if (at == timers.end()) return;
    // If next is 3 and the timer at 2 goes, the one from 3 is now at 2, so next steps back and
    // skips none.
    if (size_t(at - timers.begin()) < next) --next;
    timers.erase(at);
}

bool TimerKinetor::Contains(const Shared<TimerListener>& timer) const {
    return std::find(timers.begin(), timers.end(), timer) != timers.end();
}

void TimerKinetor::Play() {
    for (const auto& timer : timers)
        if (!timer->IsGlobalTimer()) timer->Play();
    onPlay.Raise();
}

void TimerKinetor::Stop() {
    for (const auto& timer : timers)
        if (!timer->IsGlobalTimer()) timer->Stop();
    onStop.Raise();
}

void TimerKinetor::OnFrame() {
    const double now = GetTime();
    const float passed = float(now - lastTime);
    lastTime = now;
    // By position, since callbacks may add and remove timers.
    for (next = 0; next < timers.size();) {
        const Shared<TimerListener> timer = timers[next++];
        if (!timer->IsCounting()) continue;
        if (timer->Advance(passed)) ended.push_back(timer);
        timer->OnTimeUpdate();
    }
    for (size_t i = 0; i < ended.size(); ++i) {
        const Shared<TimerListener> timer = ended[i];
        // Stopped before the callbacks, so a ticker that they play again keeps counting.
        timer->Stop();
        engine::Guard(this, [&] { timer->OnTimeEnd(); });
        if (timer->Type() != TimerType::ticker) RemoveTimer(timer);
    }
    ended.clear();
}
