#include "network/server/which_garden.h"

#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "network/server/saves_conflict_resolver.h"
#include "persistence/progress/deeds.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"

#include <sstream>

// Older versions name each save anew, whether or not anything was done, and note this of the one that they shared.
static std::string GainsIn(const SavesData& save) {
    ProgressData& progress = *save.progress;
    std::ostringstream text;
    text << (save.qb ? save.qb->currentGlobalDay : 0);
    for (const int gain : {progress.Keys(), progress.Coins(), progress.Stars(), progress.GetTotalEarnedKeys(),
                           progress.match3Level, progress.totalCollectedItemsCount, progress.dailyBonusCounter})
        text << ' ' << gain;
    return text.str();
}

Garden Which(const SavesData* mine, const SaveLoadRespDTO& theirs, const std::string& shared) {
    if (!theirs.state) return Garden::Mine;
    if (!mine || theirs.uss) return Garden::Theirs;
    const ProgressData &here = *mine->progress, &there = *theirs.state->progress;
    const SaveName name(here.sync), other(there.sync);
    // The oldest versions went by the clock. They didn't count, so it decides this once more.
    if (!name.stretches.empty() && name.stretches.front().deeds == 0)
        return here.saveTime >= there.saveTime ? Garden::Mine : Garden::Theirs;
    if (name.HasGoneOnFrom(other)) return Garden::Mine;   // nobody else has played
    if (other.HasGoneOnFrom(name)) return Garden::Theirs; // only somebody else has
    // What this device has last sent or taken still lies there.
    if (!shared.empty() && there.sync == shared) return Garden::Mine;
    // A first start may have ended before it was saved here. This one has found nothing yet, so it has nothing to lose.
    if (shared.empty() && here.GetTotalEarnedKeys() == 0) return Garden::Theirs;
    // All that was done here has arrived there, so long ago that it has gone out of mind. A shorter memory has never
    // known it: the server was put back from a copy, and somebody has played on from that.
    const bool isAllThere = here.sync == shared || GainsIn(*mine) == engine::Preferences::GetText(SharedSave::DayKey);
    if (isAllThere && !name.stretches.empty() && other.HasForgotten(name.stretches.front().play))
        return Garden::Theirs;
    return HasPlayedBetween(engine::ToMessagePack(*theirs.state), engine::ToMessagePack(*mine)) ? Garden::Ask
                                                                                                : Garden::Mine;
}

static constexpr const char* Key = "shared_save";
std::string SharedSave::Name() { return engine::Preferences::GetText(Key); }
void SharedSave::SetName(const std::string& name, int day) {
    // One of the oldest versions may go on from just this save, and then this device mustn't do so, too.
    if (SaveName(name).HasOldestVersions()) SaveName::EndStretch();
    engine::Preferences::SetText(Key, name);
    engine::Preferences::SetText(DayKey, std::to_string(day));
}
