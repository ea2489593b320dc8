#pragma once
#include "../work.h"

namespace pack {

struct DealOptions {
    fs::path cache, icons;
    bool anew = false; // else what was dealt before stays where it still holds
    int seed = 1;
};

// Deals a room's things and debris to places: writes those lists of its things.txt from its spots.txt, with a line for
// each in every layout. Stretches without any clutter get some, if spots.txt says of what kinds. What was written or
// moved by hand always stays. Complains if there is no room for something, and leaves a gap there for the next time.
void DealRoom(const fs::path& bundleFolder, const DealOptions& options);

} // namespace pack
