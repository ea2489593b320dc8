/*
 * Keeps the list of outlets and walks it for each message. Call in the header wraps an action in a
 * class test and gives it to ForEach, and the engine's start and frame callbacks travel the same
 * way as the game's events.
 */
#include "analytics/analytics_controller.h"

#include "analytics/privacy/analytics_consent.h"

void AnalyticsController::Init() {
    Object().KeepAcrossScenes();
    AnalyticsConsent::Apply();
}

void AnalyticsController::OnStarted() {
    Call<IBaseAnalyticsHandler>([](auto& handler) { handler.OnStart(); });
}

void AnalyticsController::OnFrame() {
    Call<IBaseAnalyticsHandler>([](auto& handler) { handler.OnUpdate(); });
}

void AnalyticsController::AddHandler(Ref<IAnalyticsHandler> handler) {
    // Adding an outlet twice leaves one entry, so it hears nothing double.
    if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
}

void AnalyticsController::RemoveHandler(const Ref<IAnalyticsHandler>& handler) { std::erase(handlers, handler); }

void AnalyticsController::ForEach(const std::function<void(IAnalyticsHandler&)>& visit) {
    if (!HasInstance() || Instance()->DisableStatus) return;
    const AnalyticsController& hub = *Instance();
    // Goes by index because a visit may add an outlet and make the vector reallocate, which would
    // invalidate iterators.
    for (size_t i = 0; i < hub.handlers.size(); ++i) // an outlet that comes meanwhile hears this one, too
        if (IAnalyticsHandler* outlet = hub.handlers[i].Get()) engine::Guard(&hub, [&] { visit(*outlet); });
}
