#include "network/server/which_garden.h"

#include "engine/files/preferences.h"
#include "network/server/saves_conflict_resolver.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/saves_data.h"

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
    return isAllThere ? Garden::Theirs : Garden::Ask; // only somebody else has, or both
}

static constexpr const char* Key = "shared_save";
std::string SharedSave::Name() { return engine::Preferences::GetText(Key); }
void SharedSave::SetName(const std::string& name) { engine::Preferences::SetText(Key, name); }
