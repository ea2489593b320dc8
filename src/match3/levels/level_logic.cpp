/*
 * Counts the moves of a level and lets the rest hang on that count. Changes of it pass through
 * SetMovesCount, where a drop gives the pieces their turn, sets off what belongs to the first move
 * and, below 1, starts FailureRoutine. That waits for the board to rest and then finishes the
 * level, hands input back or pauses the session, which ApplyGoods can resume. Boosters chosen
 * beforehand are placed by a routine of their own, on slots picked by the conditions at the end.
 * Initialize has to come first, as it makes the collector to which the first move reports.
 */
#include "match3/levels/level_logic.h"

#include "core/game/game_controller.h"
#include "match3/board/field_assistant.h"
#include "match3/board/gravity.h"
#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/kinds/mini_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/looks/pool_manager.h"
#include "match3/managers/task_logic.h"
#include "match3/managers/type_manager.h"
#include "match3/powerups/bomb_rocket.h"
#include "match3/powerups/line_bomb.h"
#include "match3/session/session_assistant.h"
#include "match3/statistics/level_analytics.h"
#include "persistence/storage_controller.h"
#include "tutorial/steps/step_tutorials.h"

namespace Match3Engine {

void LevelLogic::Initialize(int levelNum, const FieldData& fd) {
    currLevelId = levelNum;
    int startMovesCount = 0;
    const std::optional<Match3Level::LevelBalance>& balance = LevelLoadController::Instance()->currLevelBalance;
    if (balance) {
        startMovesCount = balance->steps;
        maxEnergyForRainbow = balance->capacity;
        rewardForLevelComplete = balance->coins + balance->complexityReward;
    }
    // A missing balance ends up here too, with 0 steps. The energy limit and the reward then keep
    // their defaults from the class, 10 and 50.
    if (startMovesCount < 1) {
        startMovesCount = 50;
        Log::Info("<color=red>Incorrect level limits! set to default moves 50</color>");
    }
    MiniLogicAssistant::Instance()->Initialize(fd);
    // On a fresh object the count rises from 0, so this isn't taken for a spent move. The
    // collector doesn't exist yet and hears nothing of it.
    SetMovesCount(startMovesCount);
    analyticsCollector = MakeShared<Match3LevelAnalyticsCollector>(this);
    GravityAssistant::Instance()->Initialize();
}

void LevelLogic::DeInitialize() {
    // Routines stop first, or one that still waits could resume on assistants that are already
    // shut down.
    StopRoutines();
    MiniLogicAssistant::Instance()->DeInitialize();
    BombRocket::fueBlockedSlots.clear();
    GravityAssistant::Instance()->DeInitialize();
}

bool LevelLogic::IsJudged() { return bool(HUDController::Current()); }

// ---- Moves

void LevelLogic::SetMovesCount(int value) {
    // Runs before the new value is stored, so whatever is called from here still reads the old
    // count. From 1 to 0 the pieces get no turn, and the failure starts unless one is already
    // waiting.
    if (value < movesCount) {
        for (const Ref<LineBomb>& bomb : Board()->GetChips<LineBomb>()) bomb->ChangeLineExplosion(0.5f);
        if (value > 0 && !finished) MiniLogicAssistant::Instance()->ProcessMiniLogic();
        ProcessFirstMove();
        if (value < 1 && IsJudged() && !failure.IsRunning()) failure = StartRoutine(FailureRoutine());
    }
    movesCount = value;
    if (const auto hud = HUDController::Current()) hud->SetMovesCount(std::max(value, 0));
    if (analyticsCollector) analyticsCollector->OnMoveCountChanged();
}

void LevelLogic::AddExtraMoves(int value) { SetMovesCount(movesCount + value); }

void LevelLogic::ProcessFirstMove() {
    // The flag is set before the work, so neither a nested call nor a failure halfway makes the
    // first move happen twice.
    if (std::exchange(isFirstMoveMaked, true)) return;
    // Whatever fails here, the move stands.
    engine::Guard(this, [this] {
        analyticsCollector->OnLevelStart();
        if (CheckLevelWasStarted) {
            Game()->CurrentMatch3Getter()->Match3LevelStarted(true);
            Save()->SaveAll(true);
        }
        EventManager::Call<IMatch3TaskLogicHandler>([](auto& logic) { logic.OnFirstMove(); });
        // Spends the boosters that CheckBoosterForAddingToField signed up. It comes after
        // OnLevelStart, so their use is reported for a level that has begun.
        OnFirstMoveMaked.RaiseOnce();
    });
}

void LevelLogic::MovementIDChanged() { Board()->OnMovement.Raise(); }

// The last move may still win the level or bring new moves while the board settles, so both are
// asked again after the waits, the win first.
Routine LevelLogic::FailureRoutine() {
    Control()->LockInput();
    co_await Utils::WaitFor(
        +[] { return Session()->CanIFinish(); }, 0.5f);
    co_await Seconds(0.5);
    while (!Session()->CanIFinish()) co_await NextFrame();
    if (IsComplete()) co_return TryFinishLevel();
    if (movesCount >= 1) co_return Control()->UnlockInput();
    // The count may have dropped below 0 while the HUD showed 0. From -1, five bought moves would
    // leave only 4. As this is never a drop, it starts no second failure.
    SetMovesCount(0);
    ++failsCount;
    Session()->PauseSession();
    EventManager::Call<IMatch3TaskLogicHandler>([](auto& logic) { logic.OnLevelWasFailed(); });
}

bool LevelLogic::ApplyGoods(const Goods& goods) {
    if (const auto* bundle = dynamic_cast<const ExtraBundle*>(&goods)) {
        // The index is the radius: a DynamiteCount of 2 asks the board twice for radius 2. The
        // leading 0 only fills the index that the loop skips.
        const int byRadius[] = {0,
                                bundle->BombsCount,
                                bundle->DynamiteCount,
                                bundle->WarheadsCount,
                                bundle->MegaBombCount,
                                bundle->DepthBombCount};
        for (int radius = 1; radius <= 5; ++radius)
            for (int i = 0; i < byRadius[radius]; ++i)
                Board()->ReplaceRandomChipToPowerup(
                    radius, [this](Slot& s) { return RandomSlotForBombCondition(s); }, false);
        for (int i = 0; i < bundle->LightningCount; ++i)
            Board()->ReplaceRandomChipToRainbow([this](Slot& s) { return RandomSlotForRainbowCondition(s); });
        AddExtraMoves(bundle->MovesCount);
    } else if (const auto* extra = dynamic_cast<const ExtraMoves*>(&goods)) {
        AddExtraMoves(extra->Count);
    } else if (!dynamic_cast<const ReturnLizards*>(&goods)) {
        return false;
    }
    // Goods that bring no moves leave a failed level at 0, so it stays paused, yet they are still
    // reported as known.
    if (movesCount > 0) Session()->ContinueSession();
    return true;
}

// ---- Power-ups before the first move

void LevelLogic::AddBoostersOnField() {
    if (!IsJudged()) return;
    // Assigns and tests in one go: the HUD remembers whether the bar is hidden, which is so for a
    // capacity of 0.
    if ((Hud()->hiddenEnergyBar = maxEnergyForRainbow == 0)) Hud()->HideEnergyBar();
    Game()->ClearSelectedBoosters();
    StartRoutine(AddBoostersRoutine());
}

Routine LevelLogic::AddBoostersRoutine() {
    co_await Seconds(0.5);
    while (FieldCamera::Instance()->IsFieldHided || FUEController::IsFueActive() || !Session()->CanIFinish())
        co_await NextFrame();
    // Held until the routine ends, through the waits for the task logics as well. Frames pass in
    // those, so each logic is checked again before its turn.
    const Hold placing = Session()->matching.Take();
    PlaceBoosters();
    const auto logics = EventManager::GetHandlersCollection<IMatch3TaskLogicHandler>();
    for (const Ref<IMatch3TaskLogicHandler>& logic : logics)
        if (logic) co_await logic->SetExtraBoosters();
}

void LevelLogic::PlaceBoosters() {
    constexpr int Rainbow = -1;
    const struct {
        bool& isSelected;
        const char* name;
        std::vector<int> radii;
    } boosters[] = {{BombSelected, "Bomb", {1}},
                    {LightningSelected, "Lightning", {1, Rainbow}},
                    {DynamiteandLightningSelected, "DynamiteandLightning", {2, 1}},
                    {MegaBombSelected, "MegaBomb", {3}},
                    {DepthBombSelected, "DepthBomb", {5}}};
    for (const auto& booster : boosters) {
        // Clears the flag through the reference, so a second call places nothing, even where the
        // first found no slot. LightningSelected, with {1, Rainbow}, yields a bomb of radius 1 and
        // a rainbow.
        if (!std::exchange(booster.isSelected, false)) continue;
        for (const int radius : booster.radii) {
            const Ref<Chip> placed =
                radius == Rainbow
                    ? Board()->ReplaceRandomChipToRainbow([this](Slot& s) { return RandomSlotForRainbowCondition(s); })
                    : Board()
                          ->ReplaceRandomChipToPowerup(
                              radius, [this](Slot& s) { return RandomSlotForBombCondition(s); }, true)
                          .As<Chip>();
            if (!placed)
                Log::Error("Add " + std::string(booster.name) + " booster to field: Failed!");
            else if (radius == Rainbow)
                PoolManager::BombEmergenceEffect_Pool.Play(placed->Position());
        }
    }
}

// Deselects at once but uses the booster only at the first move, so a level left before that costs
// nothing. Deselecting also keeps a repeated call from signing up a second use.
bool LevelLogic::CheckBoosterForAddingToField(BoosterType boosterType) {
    if (Game()->GetBoosterCount(boosterType) <= 0 || !Game()->IsBoosterSelected(boosterType)) return false;
    Game()->DeselectBooster(boosterType);
    OnFirstMoveMaked.Add(this, [this, boosterType] {
        if (Game()->UseBooster(boosterType)) analyticsCollector->OnUseBooster(boosterType);
    });
    return true;
}

// ---- Where a power-up may stand

bool LevelLogic::ReplaceSlotCondition(const Slot& slot) const {
    // The order matters: the chip is read only in slots that passed CanReplaceChip.
    return FieldAssistant::CanReplaceChip(slot, true, false) && !IsTileNeedForCompleteTarget(slot.GetChip()->id);
}

bool LevelLogic::RandomSlotForBombCondition(const Slot& slot) const {
    return ReplaceSlotCondition(slot) &&
           !FieldAssistant::IsAnyNearSlot(slot, [](Slot& near) { return near.Holds(Constants::RAINBOW); });
}

bool LevelLogic::RandomSlotForRainbowCondition(const Slot& slot) const {
    return ReplaceSlotCondition(slot) && FieldAssistant::IsRainbowCanSwap(slot);
}

// Null when no slot fits; SpentEnergyRoutine then goes without a rainbow.
Ref<Slot> LevelLogic::GenerateRainbowSlot() const {
    return Board()->GetRandomSlot([this](Slot& slot) {
        return FieldAssistant::CanReplaceChip(slot, true, true) && RandomSlotForRainbowCondition(slot);
    });
}

} // namespace Match3Engine
