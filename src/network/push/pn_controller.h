#pragma once
#include "core/game/game_unit.h"

class RewardsList;
struct PNRewardDTO;

// Rewards that push notifications promised. The save has the tokens that the player hasn't redeemed, the server tells
// what each is worth; the list comes anew whenever the garden is entered.
class PNController : public BaseGameUnit {
public:
    enum class Result { Success, RewardNotFound, ConnectionError, TokenIsEmpty };
    // Grants what the next token is worth.
    Result TryReceiveReward(Shared<RewardsList>& rewardsList);
    bool IsPNReward() const; // there is a token
    void UpdateRewardsList();
    void ReadRewardTokens() {} // they come with the save

    void OnGameStart() override;
    void OnGameReset() override;

private:
    void OnSceneChanged(std::string last, std::string current);
    void OnRewardDataReceived(Shared<std::vector<PNRewardDTO>> list);
    Shared<RewardsList> GetRewardListByToken(const std::string& token) const;

    std::optional<OrderedMap<std::string, Shared<RewardsList>>> _rewardLists; // none until the first has come
};
