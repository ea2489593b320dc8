#include "tutorial/fue_controller.h"

#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

bool FUEController::CanShowFUE(FUEId id) const {
    return !Contains(StorageController::Instance()->Progress()->fueViewedSave, id);
}

void FUEController::SaveFueAsViewed(FUEId id, bool saveAll) {
    if (CanShowFUE(id)) {
        SavedList<FUEId>& viewed = StorageController::Instance()->Progress()->fueViewedSave;
        CreateIfMissing(viewed);
        viewed->push_back(id);
    }
    if (saveAll) StorageController::Instance()->SaveAll(false);
}
