#pragma once
#include "hidden_object/data/level_data.h"

// Shows a new player how a hidden-object level is played, from the moment in which it takes taps. So far nothing.
class BaseHiddenObjectFueController : public Watched {
public:
    virtual void Dispose() {}
};

class HiddenObjectFueControllerTime : public BaseHiddenObjectFueController {
public:
    HiddenObjectFueControllerTime(Shared<IHiddenObjectController> controller, Shared<InitializationData> data,
                                  Shared<TimeRestrictionController> clock, int globalSuccessfulEntranceCount) {}
};

// In the buddy event.
class HiddenObjectFueController : public BaseHiddenObjectFueController {
public:
    HiddenObjectFueController(Shared<IHiddenObjectController> controller, Shared<TimeRestrictionController> clock,
                              Shared<InitializationData> data, int globalSuccessfulEntranceCount) {}
};

class HiddenObjectFueControllerNoTime : public BaseHiddenObjectFueController {
public:
    HiddenObjectFueControllerNoTime(Shared<IHiddenObjectController> controller, Shared<InitializationData> data) {}
};
