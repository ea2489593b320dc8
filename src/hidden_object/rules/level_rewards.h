#pragma once
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/rules/progress_rewards.h"

class IGameDataHelper;
struct HOEnterData;
namespace Products {
class ProductsPack;
}

// Turns the rewards of a room's step into products.
class HiddenObjectRewardsCreator {
public:
    // What the getter hasn't got, or without one, comes from the usual sources.
    HiddenObjectRewardsCreator(const GameConfiguration::Configuration& configuration,
                               Ref<Products::ProductSourceGetter> productSourceGetter);
    std::vector<ProgressRewardData> GetDependentRewards() const;
    std::vector<Products::Product> GetIndependentRewards() const;
    Products::Product Make(RewardType type, int count) const;

private:
    std::vector<GameConfiguration::DependentRewardData> dependentRewards;
    std::vector<GameConfiguration::RewardData> independentRewards;
    Ref<Products::ProductSourceGetter> productSourceGetter;
};

// Turns the score of a win into stars, on top of what the room's earlier levels have left over.
class StarRewardLogic {
public:
    StarRewardLogic(Shared<IScoreController> score, Shared<HOEnterData> hoData, int maxStarAvailableCount)
        : scoreController(std::move(score)), hoData(std::move(hoData)), maxStarAvailableCount(maxStarAvailableCount) {}
    // The points for each star that is still to come.
    void SetNewPointsList(std::vector<int> points) { starPointsValues = std::move(points); }
    void ResetPointsProgress();
    void ProcessPoints(int multiply); // once, at the win

    float NormalizedStarProgress = 0; // towards the next star
    int StarsEarned = 0;              // in this level
    int StarsReached = 0;             // with those that the room has given before

private:
    std::vector<int> starPointsValues;
    Shared<IScoreController> scoreController;
    Shared<HOEnterData> hoData;
    int maxStarAvailableCount;
};

// What a level would pay if it were won now.
class IHiddenObjectRewardController {
public:
    using ProductList = std::vector<Products::Product>;
    virtual ~IHiddenObjectRewardController() = default;
    virtual ProductList GetDependentRewards() const = 0;   // reached by the score
    virtual ProductList GetIndependentRewards() const = 0; // for every win
    virtual ProductList GetAllRewards() const = 0;         // with stars and extra coins; one product of each kind
    virtual Shared<Products::ProductsPack> GetAllProductsPack() const = 0;
    int Multiply = 1; // all but the stars
};

// For a level whose event pays.
class HiddenObjectRewardController : public IHiddenObjectRewardController {
public:
    ProductList GetDependentRewards() const override { return {}; }
    ProductList GetIndependentRewards() const override { return {}; }
    ProductList GetAllRewards() const override { return {}; }
    Shared<Products::ProductsPack> GetAllProductsPack() const override { return {}; }
};

// For a level with a score.
class HiddenObjectRewardControllerNoTime : public IHiddenObjectRewardController {
public:
    HiddenObjectRewardControllerNoTime(Shared<IProgressRewardsController> rewards, HiddenObjectRewardsCreator creator,
                                       Shared<IGameDataHelper> helper, Shared<IScoreController> score);
    void InitStarRewardLogic(Shared<HOEnterData> hoData);

    ProductList GetDependentRewards() const override;
    ProductList GetIndependentRewards() const override;
    ProductList GetAllRewards() const override;
    Shared<Products::ProductsPack> GetAllProductsPack() const override;

    Shared<::StarRewardLogic> StarRewardLogic;

private:
    ProductList GetMultipliedRewards(ProductList products) const;

    Shared<IProgressRewardsController> rewardsController;
    HiddenObjectRewardsCreator rewardsCreator;
    Shared<IGameDataHelper> gameDataHelper;
    Shared<IScoreController> scoreController;
};
