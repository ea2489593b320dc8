/*
 * Copies the challenge records between the saved list and the map by id, before a write and after
 * a read.
 */
#include "events/challenge/daily_challenge_history.h"

#include "persistence/working_map.h"

void DailyChallengeHistory::OnSerialize() { FillSavedList(itemsSerializationContainer, items); }

void DailyChallengeHistory::OnDeserialize() {
    FillWorkingMap(items, itemsSerializationContainer, &DailyChallengeHistoryItem::id);
}
