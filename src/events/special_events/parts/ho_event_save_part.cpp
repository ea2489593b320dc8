#include "events/special_events/parts/ho_event_save_part.h"

#include "events/special_events/event_record.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"

void HOEventSavePart::Describe(ClassInfo<HOEventSavePart>& c) {
    c.Base<EventPart>();
    FIELDS(c, savePartId);
}

void HOEventSavePart::Keep(EventRecord& record) {
    if (!record.Reads()) return; // `saveData` is the record itself: there is nothing to write
    saveData = record.OfPart<HOEventSaveData>(savePartId, [](HOEventSaveData& made) {
        // The rooms begin as the player knows them, and go their own way from here.
        ProgressData& progress = *Save()->Progress();
        const auto copied = [](const SavedList<int>& list) {
            return list ? MakeShared<std::vector<int>>(*list) : nullptr;
        };
        CreateIfMissing(made.hoEnterData);
        for (const Shared<HOEnterData>& room : *progress.hoEnterData) {
            const auto own = made.GetHOEnterData(room->id);
            own->playedModesIds = copied(room->playedModesIds);
        }
        made.lastPlayedHOModes = copied(progress.lastPlayedHOModes);
        made.hoSelectorSaveData->hoId = made.hoSelectorSaveData->hoMode = -1;
        made.totalEarnedKeysCount = progress.GetTotalEarnedKeys();
        made.globalAttempt = progress.attempt;
    });
}
