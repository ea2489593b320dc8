#include "tutorial/fue_controller.h"

#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

bool FUEController::CanShowFUE(FUEId id) const { return !Contains(Save()->Progress()->fueViewedSave, id); }

void FUEController::SaveFueAsViewed(FUEId id, bool saveAll) {
    if (CanShowFUE(id)) {
        SavedList<FUEId>& viewed = Save()->Progress()->fueViewedSave;
        CreateIfMissing(viewed);
        viewed->push_back(id);
    }
    if (saveAll) Save()->SaveAll(false);
}
