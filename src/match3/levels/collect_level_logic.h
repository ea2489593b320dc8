#pragma once
#include "match3/levels/collecting_progress_data.h"
#include "match3/levels/level_logic.h"

namespace Match3Engine {

// A level with goals. What is handed in counts twice: at once, so that no move is made after the last one that was
// needed, and when it lands in its crate, which is when the level is won.
class CollectLevelLogic : public LevelLogic {
public:
    void Initialize(int levelNum, const FieldData& fd) override;
    Event<> OnInitialized; // the goals are known

    bool Collect(const CollectItemData& data) override;
    bool IsComplete() const override { return AreAllMet(&CollectingProgressData::collected); }
    bool IsCompleteNow() const { return AreAllMet(&CollectingProgressData::collectedNow); }

    const std::vector<CollectingProgressData>& Collecting() const { return collecting; }
    // As the player counts them: lawn by its mowings, candles as soon as they burn.
    std::vector<CollectingProgressData> GoalsAsSeen() const;
    // Null when there is no such goal. Who changes it, then updates the HUD.
    CollectingProgressData* GetCollectingProgressData(int id);
    void UpdateCollectingDataInHUD() const;
    // The ids of the goals that are open; with `lowProbability` only of those that fall seldom or never.
    std::vector<int> GetNeedCollectList(bool lowProbability) const;
    // The colours, and the nut, that no open goal wants.
    std::vector<int> GetNotCollectedList() const;

private:
    bool AreAllMet(int CollectingProgressData::*counted) const;
    Routine CollectChipRoutine(CollectItemData data, size_t goal);
    void ShowGoal(int id, bool noPartEffect) const;

    std::vector<CollectingProgressData> collecting;
};

} // namespace Match3Engine
