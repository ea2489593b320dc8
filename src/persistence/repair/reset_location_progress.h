#pragma once
#include "persistence/location/location_block.h"
#include "persistence/story/quest_block.h"
#include "story/quests/chapter.h"

// Begins the first location anew for players of a build whose location changed, and gives back what they spent there:
// keys for quests, coins for skins. A window tells them first. No step of the start asks for it any more.
class ResetLocationProgress : public Watched {
public:
    // `onResetDone` is called in any case, when everything is done. Keep the object until then.
    void Fix(Action<> onResetDone);

    static int GetSpentKeys(const QuestBlock& quests, const Chapter& chapter);
    static int GetRennovationsCosts(const LocationBlock& location, const OrderedMap<int, Shared<Building>>& buildings);

private:
    void ShowResetPopup();
    void OnClose();
    static Routine OnCloseRoutine(ResetLocationProgress* self);
    static void ResetProgress();
    void FixDoneSave();

    Action<> onResetDone;
    int spentKeys = 0, spentCoins = 0;
};
