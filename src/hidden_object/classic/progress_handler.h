#pragma once
#include "hidden_object/classic/game_data.h"
#include "hidden_object/classic/level_config_helper.h"

namespace engine {
class Sprite;
}
class HiddenObjectCollectorModel;

// ---- What the finish window shows

struct FinishData {
    virtual ~FinishData() = default;
    std::vector<Ref<engine::Sprite>> collectionItems;
};
struct FinishStarData : FinishData {
    int score = 0, timeBonusScore = 0, finalScore = 0, reward = 0;
    float startPercent = 0, currentPercent = 0; // of the step towards the next star, before and after; 0 to 1
    int starCount = 0;                          // that were gained
    int nextLevelCost = 0;
};
struct FinishCoinData : FinishData {
    int reward = 0, timeBonusReward = 0;
};

// Turns the end of a classic level into progress. It is played for stars, whose steps its points fill, and after the last
// one for coins. Each handler counts as a try.
class HiddenObjectProgressHandler {
public:
    HiddenObjectProgressHandler(HiddenObjectGameData& gameData, const HOLevelConfigHelper& levelConfigHelper,
                                std::function<int()> getRemainTime, std::function<int()> getGameReward);
    const Shared<QZ::HO::HOProgress>& GetProgressObject() const { return gameData.progress; }
    int GetEnegyCost() const { return rules.GetLevelEnergyCost(); }
    ProgressType GetProgressType() const { return rules.GetCurrentLevelProgressType(); }
    HOModeType GetCurrentMode() const { return gameData.progress->NextMode(); }
    float GetCurrentStarProgressInPercent() const; // 1 is a full step

    // The level was won: all that it earned is in the older game's files afterwards, once. Answers what to show.
    Shared<FinishData> CalculateProgress(const HiddenObjectCollectorModel& model, int coinsForCollectionItems);
    void ForceSave(); // as it is

private:
    int TimeBonus() const;
    void FillStars(FinishStarData& shown, int points);
    void ChooseNextMode();
    std::optional<HOModeType> NewMode(const std::vector<HOLevelConfig::HOMode>& modes) const;
    HOModeType DrawMode(const std::vector<HOLevelConfig::HOMode>& modes) const;
    void TellProgress() const;

    HiddenObjectGameData& gameData;
    const HOLevelConfigHelper rules;
    const std::function<int()> getRemainTime, getGameReward;
};
