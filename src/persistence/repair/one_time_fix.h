#pragma once
#include "prelude.h"

struct LocationBlock;

// Some versions left saves behind that a later one puts right, once for each save: a fix is due while the build lies in
// a range, the settings switch it on, the player isn't new and the save doesn't bear its mark. The mark is written even
// when the fix wasn't due, so that it never comes too late.
struct OneTimeFix {
    const char* mark;
    int firstBuild, lastBuild;

    bool IsDue(bool switchedOn) const;
    // Marks the save and writes it, unless that was done before.
    void Done() const;
};

// The root's own block is only as new as the last time that the save was read.
const Shared<LocationBlock>& GardenBlock();
