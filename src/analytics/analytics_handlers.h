#pragma once
#include <string>

struct ABChangeDTO {
    int bundleVersion = 0, gameDay = 0;
    std::string abTestId, abGroup;
};

// An outlet that analytics events go to; it also implements the interfaces of the events that it wants.
class IAnalyticsHandler {
public:
    virtual ~IAnalyticsHandler() = default;
};

class IABTestAnalyticsHandler : public virtual IAnalyticsHandler {
public:
    virtual void ABStart(const ABChangeDTO& data) = 0;
    virtual void ABFinish(const ABChangeDTO& data) = 0;
};
