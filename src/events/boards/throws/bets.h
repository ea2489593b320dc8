#pragma once
#include "prelude.h"

// How many throws the player stakes at once on a ring: what one brings is multiplied, and so is its price.
namespace Bets {

struct BetData {
    static void Describe(ClassInfo<BetData>& c) { c.Field("multiplier", &BetData::Multiplier); }
    int Multiplier = 1;
};

struct IBetsModel {
    virtual ~IBetsModel() = default;
    virtual std::vector<BetData> GetBetData() const = 0; // what can be paid now, in the order of the button
};

// Knows which of them is chosen, and falls back to a lower one when that can't be paid any more.
class BetsController : public Watched {
public:
    using Bet = std::optional<BetData>; // none: there is nothing to choose, and one throw is staked
    explicit BetsController(Shared<IBetsModel> model);
    Event<bool> OnEnable; // there is something to choose, or not any more
    Event<Bet> OnBetChanged;

    bool IsBetsEnabled();
    bool SetActiveBet(int index); // tells nobody
    bool SetupNext();             // the button; false when there is no other one
    // None when the chosen one had to be given up just now: then it answers with the new one from the next time on.
    Bet GetActiveBetData();
    int GetMultiplier();
    std::vector<BetData> GetAllBetDatas() const { return betsModel->GetBetData(); }
    void Reset();

private:
    void SetClosestBet();
    void ChangeBet(int index);

    const Shared<IBetsModel> betsModel;
    std::vector<BetData> currentBets;
    int activeBetIndex = 0;
    bool isBetAvailable = false;
};

} // namespace Bets
