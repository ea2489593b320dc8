#include "hidden_object/entry/ho_enter_controller.h"

#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

Shared<HOEnterData> HOEnterController::GetStandardHOEnterData(int id) const {
    return Save()->Progress()->GetHOEnterData(id);
}
