#pragma once
#include "prelude.h"

// Dresses the HUD for an event. So far there is no other dress.
class SkinSwitchMainUpdater : public Component {
public:
    void UpdateAll() {}
};
