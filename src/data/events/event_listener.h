#pragma once
#include "prelude.h"

// Everything that one object listens to for a while, so that one call ends it all, whatever has become of the events
// meanwhile:
//     listener.On(window->OnWindowOpen, [this] { Pause(); });
//     listener.Stop();
class EventListener {
public:
    template <class... Args, class F> void On(Event<Args...>& event, F handler) {
        event.Add(life.get(), std::move(handler));
    }
    // A callback that ends with the subscriptions.
    template <class... Args, class F> Action<Args...> Bind(F call) { return {life.get(), std::move(call)}; }
    // Also for an event that is being raised. It may listen again afterwards.
    void Stop() { life = std::make_unique<Watched>(); }

private:
    std::unique_ptr<Watched> life = std::make_unique<Watched>();
};
