// A won level: the praise, a coin for each move that is left, the last power-ups going off, and the result.
#include "data/device/app_utils.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/levels/level_logic.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/fly_animation.h"
#include "match3/looks/pool_manager.h"
#include "match3/managers/task_logic.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/rainbow.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "match3/statistics/level_analytics.h"
#include "tutorial/steps/step_tutorials.h"

namespace Match3Engine {

void LevelLogic::TryFinishLevel() {
    if (IsJudged() && IsComplete()) Finish(false);
}

// Only the first call counts. With forceFinish the goals aren't asked, unlike in TryFinishLevel.
void LevelLogic::Finish(bool forceFinish) {
    if (std::exchange(finished, true)) return;
    Session()->FinishLevel();
    // Comes before the finale, in which ConvertLastMovesToPowerups may use up the count.
    analyticsCollector->CacheMovesCount();
    if (FUEController::fueInProgress) FUEController::fueInProgress->StopTutor();
    PromiseWin();
    StartRoutine(FinishLevelRoutine(forceFinish));
}

// Whenever the game ends from here on, the next start pays it.
void LevelLogic::PromiseWin() const {
    // A reward of 50 with 7 moves left promises 57, as PayMoves gives one coin a move. Coins from
    // power-ups aren't part of the promise.
    if (CheckLevelWasStarted) LevelFinishHandler::PromiseWin(rewardForLevelComplete + std::max(movesCount, 0));
}

Routine LevelLogic::FinishLevelRoutine(bool forceFinish) {
    AppUtils::EnableScreenSleep(false);
    if (RewardForLevelComplete) {
        // Starts at the reward, and each coin that lands adds 1 to it.
        collectedCoinsCount = rewardForLevelComplete;
        Hud()->DisableButtons();
        co_await Seconds(0.4); // the last goal's check mark pops up
        Hud()->ResetProgress();
        co_await Seconds(0.35);
        Hud()->ProgressPanel->PlayParticle();
        // CollectCoinsFromBombs looks for this slot and pays nothing where it is missing, so it
        // has to be there before the power-ups go off.
        Hud()->AddSlotToCollectPanel(COIN_ID);
        Hud()->SetCollectPanelSlotData(COIN_ID, collectedCoinsCount);
    }
    const Ref<HUDController> hud = Hud();
    co_await hud->ShowWinText(1.2f);
    EventManager::Call<IMatch3TaskLogicHandler>([](auto& logic) { logic.OnSendRewardsBeforeConvert(); });

    if (RewardForLevelComplete) StartRoutine(PayMoves());
    StartRoutine(Cheer());
    Session()->CanMatchingBombs(false);
    co_await NextFrame();
    co_await CollapseAllPowerups();
    while (coinsInFlight.Any() || !Session()->CanIFinish()) co_await NextFrame();
    co_await Seconds(0.5);
    if (forceFinish) {
        // Both are cut to the same range because OnLevelFinished subtracts one from the other: 250
        // and 300 become 100 and 100, a difference of 0.
        rewardForLevelComplete = std::clamp(rewardForLevelComplete, 0, 100);
        collectedCoinsCount = std::clamp(collectedCoinsCount, 0, 100);
    }
    FieldCamera::Instance()->HideField({this, &LevelLogic::OnLevelFinished});
}

Routine LevelLogic::PayMoves() {
    // Spans the gaps between coins, so that neither the finale nor Cheer takes a moment without a
    // flying coin for the end.
    const Hold paying = coinsInFlight.Take();
    const Ref<UILevelProgressPanel> panel = Hud()->ProgressPanel;
    // Ten moves go at 0.12 seconds each; thirty go at 0.05, so that a long row still takes about
    // 1.5 seconds. The max keeps 0 moves from dividing by zero.
    const float interval = std::min(0.12f, 1.5f / float(std::max(movesCount, 1)));
    // Counts down a copy for the panel, and movesCount stays as it is. With 3 moves it shows 2, 1,
    // 0 and sends three coins.
    for (int left = movesCount - 1; left >= 0; --left) {
        panel->SetMovesCount(left, false);
        StartRoutine(FlyCoin(panel->movesCountRoot->WorldRect().Center(), false));
        co_await Seconds(interval);
    }
}

// The fruit hops in waves for as long as coins fly.
Routine LevelLogic::Cheer() {
    // The test comes last, so there is one wave even if no coin flies.
    do {
        for (const Ref<Chip>& chip : Board()->allChips)
            if (chip && chip->parentSlot) chip->AddImpulse({0, 4.5f}, 0.06f * float(chip->X()), 5);
        co_await Seconds(0.9f);
    } while (coinsInFlight.Any());
}

void LevelLogic::CollectCoinsFromBombs(Vector3 from, int coinsCount) {
    if (const auto hud = HUDController::Current(); hud && hud->GetCollectPanelSlot(COIN_ID))
        for (int i = 0; i < coinsCount; ++i) StartRoutine(FlyCoin(from, true));
}

// A coin counts when it lands, not when it starts. Its hold lasts until then, and
// FinishLevelRoutine waits for it before the total is used.
Routine LevelLogic::FlyCoin(Vector3 from, bool fromBomb) {
    const Hold flying = coinsInFlight.Take();
    const Ref<EffectBase> coin = PoolManager::FlyCoin_Pool.Spawn(nullptr, from);
    const float seconds = coin->Get<FlyAnimation>()->FlyTo(Hud()->GetCollectPanelSlotPos(COIN_ID));
    co_await Seconds(seconds);
    // The effect may have vanished on the way; the coin is counted all the same.
    if (coin) coin->Despawn();
    collectedBombsCount += fromBomb;
    ShotSound("CoinAdd");
    Hud()->SetCollectPanelSlotData(COIN_ID, ++collectedCoinsCount);
    Hud()->GetCollectPanelSlot(COIN_ID)->PlayPulseAnimation();
}

void LevelLogic::OnLevelFinished() {
    Session()->EndSession();
    EventManager::Call<IMatch3TaskLogicHandler>(
        [this](auto& logic) { logic.OnSendRewardsAfterConvert(collectedCoinsCount); });
    // bonus3count is a part of bonus2count: with a reward of 50, 7 coins for moves and 6 from
    // power-ups, the bonuses are 50, 13 and 6, and coins is 63.
    LevelFinishData data{.levelNum = currLevelId,
                         .bonus1count = rewardForLevelComplete,
                         .bonus2count = collectedCoinsCount - rewardForLevelComplete,
                         .bonus3count = collectedBombsCount,
                         .coins = collectedCoinsCount};
    EventManager::Call<IMatch3TaskLogicHandler>([&data](auto& logic) { logic.OnLevelWasFinished(data); });
    AppUtils::EnableScreenSleep(true);
}

Routine LevelLogic::CollapseAllPowerups() {
    EventManager::CallFirst<IMatch3BombHandler>([](auto& handler) { handler.OnCollapseAllPowerups(); });
    while (!Session()->CanIWait()) co_await NextFrame();
    // A list of this moment: power-ups that appear later aren't in it, and those caught in
    // another's blast are skipped below without a pause.
    std::vector<Ref<Chip>> powerups = Board()->GetChips<Chip>();
    std::erase_if(powerups, [](const Ref<Chip>& chip) { return !chip.As<Bomb>() && !chip.As<Rainbow>(); });
    ++Session()->EventCount;
    while (!powerups.empty()) {
        const Ref<Chip> chip = Chance::Take(powerups);
        if (!chip || !chip->parentSlot) continue;
        // The list holds only bombs and rainbows, so a BombRocket in it would also match Bomb; the
        // special kinds have to be asked first.
        if (chip.As<Rainbow>())
            chip.As<Rainbow>()->DestroyLikeBomb();
        else if (chip.As<BombRocket>())
            chip.As<BombRocket>()->ExplodeWithoutRockets();
        else
            chip.As<Bomb>()->ActivatePowerupNow();
        co_await Seconds(0.2);
    }
    while (!Session()->CanIFinish()) co_await NextFrame();
}

Routine LevelLogic::ConvertLastMovesToPowerups() {
    co_await CollapseAllPowerups();
    while (movesCount > 0) {
        // Up to six moves go at a time, 14 as 6, 6 and 2, and each batch is blown up before the
        // next. A move is spent even when no slot is found for its power-up.
        for (int batch = std::min(movesCount, 6); batch > 0; --batch) {
            SetMovesCount(movesCount - 1);
            if (const Ref<Slot> slot = Board()->GetRandomSlotToReplaceChip(true, false)) {
                PoolManager::BombAppearEffect_Pool.Play(slot->Position());
                Board()->AddPowerup(slot->x, slot->y, Chance::Range(0, 2), false);
            }
            co_await Seconds(0.1);
        }
        co_await Seconds(1.1);
        co_await CollapseAllPowerups();
    }
}

} // namespace Match3Engine
