#include "tutorial/fue_controller.h"

#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

bool FUEController::CanShowFUE(FUEId id) const {
    const SavedList<FUEId>& viewed = StorageController::Instance()->Progress()->fueViewedSave;
    return !viewed || std::find(viewed->begin(), viewed->end(), id) == viewed->end();
}

void FUEController::SaveFueAsViewed(FUEId id, bool saveAll) {
    if (CanShowFUE(id)) {
        SavedList<FUEId>& viewed = StorageController::Instance()->Progress()->fueViewedSave;
        CreateIfMissing(viewed);
        viewed->push_back(id);
    }
    if (saveAll) StorageController::Instance()->SaveAll(false);
}
