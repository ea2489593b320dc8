#pragma once
#include "prelude.h"

// On Maud's stall in the garden, which a tap opens.
class StallEntrance : public Component {
public:
    static void Describe(ClassInfo<StallEntrance>& c);
    // The story has put it there.
    static bool IsOpen();
    static bool HasLevel(); // one that isn't won yet
    void Enter();
};
