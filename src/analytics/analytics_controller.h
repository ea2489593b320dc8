#pragma once
#include "analytics/analytics_handlers.h"
#include "core/singletons/mono_singleton.h"

// Hands the game's analytics events to every outlet that wants them.
class AnalyticsController : public MonoSingleton<AnalyticsController> {
public:
    void AddHandler(Ref<IAnalyticsHandler> handler) {
        if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
    }
    // AnalyticsController::Instance()->Call<IABTestAnalyticsHandler>([&](auto& handler) { handler.ABStart(data); });
    template <class T, class F> void Call(F&& action) {
        for (size_t i = 0; i < handlers.size(); ++i)
            if (T* handler = dynamic_cast<T*>(handlers[i].Get())) engine::Guard(this, [&] { action(*handler); });
    }

private:
    std::vector<Ref<IAnalyticsHandler>> handlers;
};
