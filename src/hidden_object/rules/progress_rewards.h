#pragma once
#include "data/events/event_listener.h"
#include "economy/products/product.h"

class IScoreController;

// A mark on the score bar.
struct ProgressRewardData {
    int Value = 0; // the score that reaches it
    std::vector<Products::Product> Products;
};

class IProgressRewardsController {
public:
    virtual ~IProgressRewardsController() = default;
    Event<const ProgressRewardData&> OnRewardAvailable; // once for each
    virtual const std::vector<ProgressRewardData>& GetAllProgressRewardsData() const = 0;
    // What was reached, as one product of the first reward's kind; empty before the first.
    virtual std::vector<Products::Product> GetCurrentProgressRewardsData() const = 0;
    virtual void Dispose() = 0;
};

// Collects the rewards that the score reaches during a level.
class ProgressRewardsController : public IProgressRewardsController {
public:
    ProgressRewardsController(IScoreController& score, std::vector<ProgressRewardData> rewards);
    const std::vector<ProgressRewardData>& GetAllProgressRewardsData() const override { return allRewards; }
    std::vector<Products::Product> GetCurrentProgressRewardsData() const override;
    void Dispose() override { listener.Stop(); }

private:
    void OnScoreChange(int score);
    std::vector<ProgressRewardData> allRewards;
    std::vector<size_t> reachedRewards;
    EventListener listener;
};
