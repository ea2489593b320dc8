#pragma once
#include "prelude.h"

// The light of the location, on its camera. So far it is always day.
class DayController : public Component {
public:
    static void Describe(ClassInfo<DayController>& c) { c.Base<Component>(); }
    bool isNight = false;
};
