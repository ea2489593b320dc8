#pragma once
#include "prelude.h"

namespace HOSelectorSystem {

// The last selection of the level selector, for one scene or for a whole mode of play.
struct HOSelectorSaveData {
    int hoId = -1, hoMode = -1;
    int savedAttempt = 0;
    int presetDifficulty = 0;

    static void Describe(ClassInfo<HOSelectorSaveData>& c) {
        c.Field("hoId", &HOSelectorSaveData::hoId).Key("id");
        c.Field("hoMode", &HOSelectorSaveData::hoMode).Key("m", engine::Write::Always);
        c.Field("savedAttempt", &HOSelectorSaveData::savedAttempt).Key("sa");
        c.Field("presetDifficulty", &HOSelectorSaveData::presetDifficulty).Key("pd");
    }
};

} // namespace HOSelectorSystem
