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

class IHiddenObjectProgressHandler {
public:
    virtual ~IHiddenObjectProgressHandler() = default;
    // In percent: what was found, the time that was used, and how much of it misses have cost.
    virtual void AddFunctionsForAnalytics(std::function<int()> getCloseness, std::function<int()> getTimeLeft,
                                          std::function<int()> getMissTap) = 0;
    virtual Shared<QZ::HO::HOProgress> GetProgressObject() const = 0; // or none
    virtual int GetEnegyCost() const = 0;
    virtual ProgressType GetProgressType() const = 0;
    virtual HOModeType GetCurrentMode() const = 0;
    virtual float GetCurrentStarProgressInPercent() const = 0; // 1 is a full step
    // The level was won: all that it earned is in the older game's files afterwards, once. Answers what to show.
    virtual Shared<FinishData> CalculateProgress(const HiddenObjectCollectorModel& model,
                                                 int coinsForCollectionItems) = 0;
    virtual void ForceSave() = 0; // as it is
};

// Turns the end of a classic level into progress. It is played for stars, whose steps its points fill, and after the
// last one for coins. Each handler counts as a try.
class HiddenObjectProgressHandler : public IHiddenObjectProgressHandler {
public:
    HiddenObjectProgressHandler(HiddenObjectGameData& gameData, const HOLevelConfigHelper& levelConfigHelper,
                                std::function<int()> getRemainTime, std::function<int()> getGameReward);
    void AddFunctionsForAnalytics(std::function<int()> getCloseness, std::function<int()> getTimeLeft,
                                  std::function<int()> getMissTap) override;
    Shared<QZ::HO::HOProgress> GetProgressObject() const override { return gameData.progress; }
    int GetEnegyCost() const override { return rules.GetLevelEnergyCost(); }
    ProgressType GetProgressType() const override { return rules.GetCurrentLevelProgressType(); }
    HOModeType GetCurrentMode() const override { return gameData.progress->NextMode(); }
    float GetCurrentStarProgressInPercent() const override;
    Shared<FinishData> CalculateProgress(const HiddenObjectCollectorModel& model, int coinsForCollectionItems) override;
    void ForceSave() override;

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
    std::function<int()> getCloseness, getTimeLeft, getMissTap;
};
