#pragma once
#include "prelude.h"

// The light of the location, on its camera. So far it is always day.
class DayController : public Component {
public:
    bool isNight = false;
};
