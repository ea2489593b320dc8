#include "network/server/which_garden.h"

#include "engine/files/preferences.h"
#include "network/server/saves_conflict_resolver.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"

#include <sstream>

Garden Which(const SavesData* mine, const SaveLoadRespDTO& theirs, const std::string& shared) {
    if (!theirs.state) return Garden::Mine;
    if (!mine || theirs.uss) return Garden::Theirs;
    const ProgressData &here = *mine->progress, &there = *theirs.state->progress;
    const SaveName name(here.sync), other(there.sync);
    // Older versions went by the clock. They didn't count their saves, so it decides this once more.
    if (name.count == 0 && !name.play.empty()) return here.saveTime >= there.saveTime ? Garden::Mine : Garden::Theirs;
    if (name.HasGoneOnFrom(other)) return Garden::Mine; // nobody else has played
    // A first start may have ended before it was saved here. This one has found nothing yet, so it has nothing to lose.
    if (shared.empty() && here.GetTotalEarnedKeys() == 0) return Garden::Theirs;
    const bool isAllThere = !name.play.empty() && (here.sync == shared || name.play == other.play);
    if (isAllThere) return Garden::Theirs; // only somebody else has
    // Both have, unless one of them has only looked in.
    const std::string mineHas = GainsIn(*mine), theirsHas = GainsIn(*theirs.state);
    const std::string sharedHad = shared.empty() ? "" : SharedSave::Gains();
    if (theirsHas == mineHas || theirsHas == sharedHad) return Garden::Mine;
    return mineHas == sharedHad ? Garden::Theirs : Garden::Ask;
}

std::string GainsIn(const SavesData& save) {
    ProgressData& progress = *save.progress;
    std::ostringstream text;
    text << (save.qb ? save.qb->currentGlobalDay : 0);
    for (const int gain : {progress.Keys(), progress.Coins(), progress.Stars(), progress.GetTotalEarnedKeys(),
                           progress.match3Level, progress.totalCollectedItemsCount, progress.dailyBonusCounter})
        text << ' ' << gain;
    return text.str();
}

static constexpr const char* Key = "shared_save";
std::string SharedSave::Name() { return engine::Preferences::GetText(Key); }
std::string SharedSave::Gains() { return engine::Preferences::GetText(GainsKey); }
void SharedSave::SetName(const std::string& name, const std::string& gains) {
    engine::Preferences::SetText(Key, name);
    engine::Preferences::SetText(GainsKey, gains);
}
