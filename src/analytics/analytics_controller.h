#pragma once
#include "core/singletons/mono_singleton.h"

struct DTOWindowOpen {
    std::string name, previousLocation = "none";
    int pcEventId = 0;
};

struct IGeneralAnalyticsHandler {
    virtual ~IGeneralAnalyticsHandler() = default;
    virtual void WindowOpen(const DTOWindowOpen& record) {}
};

namespace AnalyticsUtils {
// With the common fields filled from the player's state.
inline DTOWindowOpen GetWindowOpen() { return {}; }
inline int BundleVersion() { return 0; }
inline int GameDay() { return 0; }
// How a level ended, as a number.
inline int GetCompleteType(std::string_view result) {
    return result == "Complete" ? 1 : result == "Fail" ? 2 : result == "Quit" ? 3 : result == "AppClose" ? 4 : 0;
}
} // namespace AnalyticsUtils

// Hands what happens to every outlet that cares for it:
//     AnalyticsController::Call<IGeneralAnalyticsHandler>([&](auto& handler) { handler.WindowOpen(record); });
class AnalyticsController : public MonoSingleton<AnalyticsController> {
public:
    static void Describe(ClassInfo<AnalyticsController>& c) { c.Base<Component>(); }
    // An outlet implements the interfaces of what it wants to hear.
    void AddHandler(Ref<Component> handler) {
        if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) handlers.push_back(handler);
    }
    template <class Handler> static void Call(const std::function<void(Handler&)>& action) {
        if (!HasInstance()) return;
        const auto called = Instance()->handlers;
        for (const Ref<Component>& outlet : called)
            if (Handler* handler = dynamic_cast<Handler*>(outlet.Get()))
                engine::Guard(outlet.Get(), [&] { action(*handler); });
    }

private:
    std::vector<Ref<Component>> handlers;
};
