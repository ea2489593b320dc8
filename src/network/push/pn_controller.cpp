/*
 * Fetches the rewards that belong to push tokens and pays them out. Each entry into the garden
 * scene asks the server for the lists anew, and the answer is kept by key. `TryReceiveReward`
 * takes the next token from the progress, finds its list and receives it. Whether lists have ever
 * come is told by the optional being set, not by its content.
 */
#include "network/push/pn_controller.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "economy/rewards/rewards_list.h"
#include "network/features/feature_interfaces.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void PNController::OnGameStart() {
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnSceneChanged.Add(this, &PNController::OnSceneChanged);
}
void PNController::OnGameReset() {
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnSceneChanged.RemoveAll(this);
}

void PNController::OnSceneChanged(std::string, std::string current) {
    if (current == GameConstants::GARDEN_SCENE) UpdateRewardsList();
}

void PNController::UpdateRewardsList() {
    if (GameServer::API()) GameServer::Instance().GetPNRewards({this, &PNController::OnRewardDataReceived});
}

void PNController::OnRewardDataReceived(Shared<std::vector<PNRewardDTO>> list) {
    // A failed request leaves the earlier lists in use.
    if (!list) return;
    // Starts anew, so keys that the server dropped vanish. An empty answer still counts as one,
    // and later gives `RewardNotFound`, not `ConnectionError`.
    _rewardLists.emplace();
    for (PNRewardDTO& each : *list) {
        // Drops rewards of less than one and those whose id has no name in `RewardType`, which
        // this build couldn't hand out.
        std::erase_if(each.rewards, [](const RewardDataOldFormat& reward) {
            return reward.amount < 1 || !engine::TypeOf<RewardType>().names().NameOf(int64_t(reward.id));
        });
        (*_rewardLists)[each.key] = MakeShared<RewardsList>(each.rewards);
    }
}

bool PNController::IsPNReward() const { return HasSave() && !Save()->Progress()->GetNextRewardToken().empty(); }

// The lists have to be there already; `TryReceiveReward` checks that first. The token's own list
// goes before "default", and null means that neither exists.
Shared<RewardsList> PNController::GetRewardListByToken(const std::string& token) const {
    for (const std::string& key : {token, std::string("default")})
        if (const auto found = _rewardLists->find(key); found != _rewardLists->end()) return found->second;
    return {};
}

PNController::Result PNController::TryReceiveReward(Shared<RewardsList>& rewardsList) {
    rewardsList = nullptr;
    const std::string token = HasSave() ? Save()->Progress()->GetNextRewardToken() : "";
    if (token.empty()) return Result::TokenIsEmpty;
    // The token stays in the progress, so the player can try again once the lists have come.
    if (!_rewardLists) return Result::ConnectionError;
    rewardsList = GetRewardListByToken(token);
    {
        // One save has the prize and forgets the token, so that nobody gets it twice.
        const Hold together = Save()->SaveTogether();
        // The token goes even when no list was found; otherwise it would stay next in line and
        // block those behind it.
        Save()->Progress()->RemoveRewardToken(token);
        if (rewardsList) rewardsList->ReceiveAllRewards(RewardSourceType::Default);
    }
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::PNRewardUpdated));
    return rewardsList ? Result::Success : Result::RewardNotFound;
}
