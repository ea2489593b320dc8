/*
 * Puts rewards onto the running match-3 level as power-ups, rainbows or extra moves, with the
 * level's logic choosing which slots may change.
 */
#include "economy/rewards/match3_rewards.h"

#include "match3/board/field_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/powerups/bomb.h"
#include "match3/session/session_assistant.h"

// Uses the logic without a check, so callers test for it first.
static bool TakesRewardedChip(Match3Engine::Slot& slot) {
    return Match3Engine::Logic()->RandomSlotForBombCondition(slot);
}
static bool TakesRewardedRainbow(Match3Engine::Slot& slot) {
    return Match3Engine::Logic()->RandomSlotForRainbowCondition(slot);
}

void Match3BoosterReward::ReceiveReward(const RecieveRewardData&) {
    // A replacement that fails ends the grant: if the second of three does, one power-up stays and
    // the rest are dropped.
    for (int i = 0; i < amount && Match3Engine::Logic(); ++i)
        if (!Match3Engine::Board()->ReplaceRandomChipToPowerup(radius, TakesRewardedChip, true)) return;
}

void Match3IceboxReward::ReceiveReward(const RecieveRewardData&) {
    for (int i = 0; i < amount && Match3Engine::Logic(); ++i)
        if (!Match3Engine::Board()->ReplaceRandomChipToRainbow(TakesRewardedRainbow)) return;
}

void Match3MovesReward::ReceiveReward(const RecieveRewardData&) {
    if (const auto& logic = Match3Engine::Logic()) logic->AddExtraMoves(amount);
}
