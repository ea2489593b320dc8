/*
 * Brings a tournament up to date with what the server sent and finds the reward for a place.
 * UpdateState also loads the reward table, which GetM3Reward then searches.
 */
#include "events/fair/m3_tournament.h"

#include "engine/assets/asset_store.h"
#include "engine/draw/sprite.h"
#include "persistence/bundles/asset_bundles_loader.h"

Ref<engine::Sprite> M3TournamentReward::GetIcon() const {
    return AssetBundlesLoader::Instance()->GetBundleAssetByName<engine::Sprite>("commonresources", iconName);
}

bool M3Tournament::UpdateState(const M3TournamentDTO& data) {
    // The tuple holds copies, so "before" keeps the old values while the members change.
    const auto state = [this] { return std::tuple(Id, Score, Status, EndTournamentTime, Position); };
    const auto before = state();
    // Must come before EndTournamentTime is overwritten, or a new end could not be noticed.
    if (EndTournamentTime != data.endTime) IsExpired = false;
    Id = data.m3TourId;
    Score = data.score;
    Status = data.status;
    EndTournamentTime = data.endTime;
    Position = data.position;
    SetRewards();
    return state() != before;
}

void M3Tournament::SetRewards() {
    // The first table found stays: later updates don't load it again.
    for (const std::string& name : {assetId, "Default" + NameOf(Type)})
        if (!rewards && !name.empty())
            rewards = AssetBundlesLoader::Instance()->GetBundleAssetByName<M3TournamentsRewards>("settings", name);
}

const M3TournamentReward* M3Tournament::GetM3Reward(int place) const {
    // Both ends of a range belong to it, and the first match wins.
    if (rewards)
        for (const M3TournamentReward& reward : rewards->rewards)
            if (reward.minPosition <= place && place <= reward.maxPosition) return &reward;
    return nullptr;
}
