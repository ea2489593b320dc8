#include "network/server/which_garden.h"

#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "network/server/saves_conflict_resolver.h"
#include "persistence/progress/deeds.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/saves_data.h"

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
    // A first start may have ended before it was saved here. This one has found nothing yet, so it has nothing to lose.
    if (shared.empty() && here.GetTotalEarnedKeys() == 0) return Garden::Theirs;
    // All that was done here has arrived there, so long ago that it has gone out of mind. A shorter memory has never
    // known it: the server was put back from a copy, and somebody has played on from that.
    if (here.sync == shared && !name.stretches.empty() && other.HasForgotten(name.stretches.front().play))
        return Garden::Theirs;
    return HasPlayedBetween(engine::ToMessagePack(*theirs.state), engine::ToMessagePack(*mine)) ? Garden::Ask
                                                                                                : Garden::Mine;
}

static constexpr const char* Key = "shared_save";
std::string SharedSave::Name() { return engine::Preferences::GetText(Key); }
void SharedSave::SetName(const std::string& name, int day) {
    engine::Preferences::SetText(Key, name);
    engine::Preferences::SetText(DayKey, std::to_string(day));
}
