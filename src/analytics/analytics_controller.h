#pragma once
#include "prelude.h"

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
} // namespace AnalyticsUtils

// Hands what happens to every handler that cares for it.
class AnalyticsController {
public:
    template <class Handler> static void Call(const std::function<void(Handler&)>& action) {}
};
