#pragma once
#include "persistence/conflicts/resolver_behaviours.h"
#include "prelude.h"

class SavesData;

// What the player sees of a save to choose by.
struct SavesMainData {
    int level = 0; // of match-3
    int currentDay = 0, keys = 0, coins = 0, stars = 0;
};
enum class ResolveResult { KeepLocalSaves, GetServerSaves };

// The save on the device and the one on the server disagree.
struct ConflictCase {
    Shared<SavesData> localState, serverState;
    int64_t serverDate = 0; // when the server took its save, in milliseconds
    Shared<BaseResolverBehaviour> behaviour;
    Action<ResolveResult> callback; // goes on with the save that was chosen
};

// Lets the player choose, and plays on with that save.
class SavesConflictResolver {
public:
    void ShowResolvePopup(const Shared<ConflictCase>& conflict);
    void OnConflictResolved(const Shared<ConflictCase>& conflict, ResolveResult result);
    ResolveStatus CurrentResolveStatus = ResolveStatus::Resolved;

    static SavesMainData GetSaveMainData(const SavesData& save);
};
