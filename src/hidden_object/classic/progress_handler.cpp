/*
 * Turns the result of a finished classic level into progress, coins, stars and drops, and returns
 * what the closing window shows. CalculateProgress leads: it works out the rewards, moves stars or
 * attempts on, chooses the next mode and saves at the end. The order counts, because the rules
 * answer by the current star, attempt and progress type, and all of these change on the way.
 * ForceSave can also be called by itself to write the progress as it stands.
 */
#include "hidden_object/classic/progress_handler.h"

#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "data/time/date_time_utils.h"
#include "engine/text/format.h"
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/drops/ho_collection_item.h"

HiddenObjectProgressHandler::HiddenObjectProgressHandler(HiddenObjectGameData& gameData,
                                                         const HOLevelConfigHelper& levelConfigHelper,
                                                         std::function<int()> getRemainTime,
                                                         std::function<int()> getGameReward)
    : gameData(gameData), rules(levelConfigHelper), getRemainTime(std::move(getRemainTime)),
      getGameReward(std::move(getGameReward)) {
    // Counts each start of the level; only a finished one sets it back to 0, so it tells how many
    // tries the current attempt has taken.
    ++gameData.progress->currentLevelAttempt;
}

// A fraction despite its name: 50 of 200 points give 0.25. Without a goal, as past the last star,
// it is 1, which also avoids a division by zero.
float HiddenObjectProgressHandler::GetCurrentStarProgressInPercent() const {
    const int wanted = rules.GetDesireStartPoints(gameData.progress->currentStars);
    return wanted > 0 ? float(gameData.progress->currentPoints) / float(wanted) : 1;
}

void HiddenObjectProgressHandler::AddFunctionsForAnalytics(std::function<int()> closeness,
                                                           std::function<int()> timeLeft,
                                                           std::function<int()> missTap) {
    getCloseness = std::move(closeness);
    getTimeLeft = std::move(timeLeft);
    getMissTap = std::move(missTap);
}

void HiddenObjectProgressHandler::ForceSave() {
    // The three functions are set together, so the first stands for all; without them the save
    // goes on and only this log line is left out.
    if (getCloseness)
        Log::Info(engine::Format("LEVEL: found {0} %, time {1} %, misses {2} %", getCloseness(), getTimeLeft(),
                                 getMissTap()));
    DataHanler::Data().hidenObject.UpdateProgress(gameData.progress);
    DataHanler::InvokeSaveData();
}

// ---- The end of a level

int HiddenObjectProgressHandler::TimeBonus() const {
    // Only a countdown leaves time to be paid for. With 37 seconds left and 5 for each, a star
    // level gives 185 points; a coin level counts full tens, here 3, and gives 15 coins.
    const auto timer = rules.GetAttempTimerConfig(gameData.mode);
    const int seconds = timer && timer->timerType == TimerType::countdown ? getRemainTime() : 0;
    return rules.GetCurrentBonusForSecond() * (GetProgressType() == ProgressType::coin ? seconds / 10 : seconds);
}

static void KeepCollectionItems(const std::vector<Ref<HoCollectionItemMB>>& things) {
    // Collection 0 marks a charger, whose ItemId is the charger itself. Otherwise ItemId counts
    // from 1 but the collection from 0, so item 3 is stored at 2.
    for (const Ref<HoCollectionItemMB>& thing : things)
        if (thing->CollectionId == 0)
            CollectionValues::AddCharger(ChargerId(thing->ItemId), 1);
        else
            CollectionValues::AddItem(thing->CollectionId, thing->ItemId - 1, 1);
}

Shared<FinishData> HiddenObjectProgressHandler::CalculateProgress(const HiddenObjectCollectorModel& model,
                                                                  int coinsForCollectionItems) {
    const std::vector<Ref<HoCollectionItemMB>> things = model.GetCollectedItem();
    // Bonus, score and coins are fixed before the progress moves, since the star and attempt just
    // played decide them. Asked later, they would be those of the next attempt.
    const int bonus = TimeBonus(), score = getGameReward();
    const int coins = coinsForCollectionItems + rules.GetWinCoinReward();
    Shared<FinishData> shown;
    if (GetProgressType() == ProgressType::coin) {
        ++gameData.progress->attempts;
        // In a coin level the score and the time bonus are coins too. In a star level they are
        // points, and only the level's reward and the coins for drops reach the purse.
        GameValues::AddCoins(coins + score + bonus, false);
        const auto finish = MakeShared<FinishCoinData>();
        finish->reward = coins + score;
        finish->timeBonusReward = bonus;
        shown = finish;
    } else {
        const auto finish = MakeShared<FinishStarData>();
        FillStars(*finish, score + bonus);
        GameValues::AddCoins(coins, false);
        finish->score = score;
        finish->timeBonusScore = bonus;
        finish->reward = coins;
        // Asked after the stars are filled, so it is the price of the next step, or of a coin
        // attempt if this was the last star.
        finish->nextLevelCost = rules.GetLevelEnergyCost();
        shown = finish;
    }
    TellProgress();
    for (const Ref<HoCollectionItemMB>& thing : things) shown->collectionItems.push_back(thing->GetSprite());
    // Needs the new stars and type, which decide the list of modes and the column in it.
    ChooseNextMode();
    gameData.progress->currentLevelAttempt = 0;
    gameData.progress->lastAttemptTime = DateTimeUtils::UnixTimeToLocalDateTime(DateTimeUtils::GetCurrentTime());
    KeepCollectionItems(things);
    ForceSave(); // everything is in memory by now, so that a sudden end pays nothing twice
    return shown;
}

// One result can win several stars, and points left over count for the next. With goals of 100 and
// 200, 80 points and 150 new ones make 230: one star, 130 left, and the bar goes from 0.8 to 0.65.
void HiddenObjectProgressHandler::FillStars(FinishStarData& shown, int points) {
    QZ::HO::HOProgress& progress = *gameData.progress;
    const int steps = rules.LevelMaxStartsCount(), before = progress.currentStars;
    // Reads the star anew at each call, so the goal moves along with the loop.
    const auto wanted = [this, &progress] { return rules.GetDesireStartPoints(progress.currentStars); };
    shown.startPercent = GetCurrentStarProgressInPercent();
    progress.currentPoints += points;
    // The bound on steps is what ends the loop: past the last star the goal is 0, which any points
    // would reach.
    while (progress.currentStars < steps && progress.currentPoints >= wanted()) {
        progress.currentPoints -= wanted();
        ++progress.currentStars;
    }
    shown.starCount = progress.currentStars - before;
    const bool isComplete = progress.currentStars >= steps;
    if (isComplete) {
        // From here on the rules for coins hold. Attempts start again at 0, so that the lists by
        // attempt begin with their first entry.
        progress.progressType = ProgressType::coin;
        progress.attempts = 0;
        shown.currentPercent = 1;
    } else {
        ++progress.attempts;
        shown.currentPercent = std::min(GetCurrentStarProgressInPercent(), 1.f);
    }
    // Only room 1 pays its stars into the purse; the other rooms keep them in their progress
    // alone.
    if (!shown.starCount || gameData.roomId != 1) return;
    GameValues::AddStars(shown.starCount, false);
    if (!isComplete) DataHanler::Data().hidenObject.SetLastReceivedStarLevel(1, progress.id);
}

void HiddenObjectProgressHandler::TellProgress() const {
    const QZ::HO::HOProgress& p = *gameData.progress;
    Log::Info(engine::Format("PROGRESS: star {0} points {1} type {2} attempt {3} current level attemps {4}",
                             p.currentStars, p.currentPoints, int(p.progressType), p.attempts, p.currentLevelAttempt));
}

// ---- The next level's mode

// Which column of the modes' chances counts: the stars that the level has.
static size_t ColumnOf(const std::vector<HOLevelConfig::HOMode>& modes, int stars, int steps) {
    // Once all stars are won the list for coins is used, and there only the first column counts.
    return modes.empty() || stars >= steps ? 0 : size_t(stars);
}

std::optional<HOModeType> HiddenObjectProgressHandler::NewMode(const std::vector<HOLevelConfig::HOMode>& modes) const {
    const size_t column = ColumnOf(modes, gameData.progress->currentStars, rules.LevelMaxStartsCount());
    const std::vector<HOModeType>& played = gameData.progress->playedModes;
    if (modes.empty() || column >= modes.front().probability.size()) return {};
    // Takes the first in the list's order that has a chance above 0 here and was never chosen as
    // unmet before; how large the chance is doesn't matter.
    for (const HOLevelConfig::HOMode& mode : modes)
        if (column < mode.probability.size() && mode.probability[column] > 0 &&
            std::ranges::find(played, mode.hoModeType) == played.end())
            return mode.hoModeType;
    return {};
}

// Takes each chance off a number from 0 to 100 until it falls below 0. With 50, 30 and 20 a draw
// of 65 leaves 15, then -15, so the second mode comes. If the chances make less than 100, the rest
// goes to words.
HOModeType HiddenObjectProgressHandler::DrawMode(const std::vector<HOLevelConfig::HOMode>& modes) const {
    size_t column = ColumnOf(modes, gameData.progress->currentStars, rules.LevelMaxStartsCount());
    float drawn = Random::Range(0.f, 100.f);
    for (const HOLevelConfig::HOMode& mode : modes) {
        if (mode.probability.empty()) continue;
        // More stars than columns: the last column goes on counting.
        column = std::min(column, modes.front().probability.size() - 1);
        if (column < mode.probability.size() && (drawn -= float(mode.probability[column])) < 0) return mode.hoModeType;
    }
    return HOModeType::words;
}

// Each mode is met once as soon as it may come; behind a special one always come words.
void HiddenObjectProgressHandler::ChooseNextMode() {
    QZ::HO::HOProgress& progress = *gameData.progress;
    const std::vector<HOLevelConfig::HOMode> modes = rules.GetHOModes().hoModes;
    const std::optional<HOModeType> unmet = NewMode(modes);
    // Marked as met when chosen, not when played. This includes words, which are marked here but
    // leave the choice to the rules below.
    if (unmet) progress.playedModes.push_back(*unmet);
    const bool isSpecial = gameData.mode != HOModeType::words;
    progress.SetPreviousMode(gameData.mode);
    // An unmet special mode goes first, even right after another special one. Only then does a
    // special mode call for words, and after words the chances decide.
    progress.SetNextMode(unmet && unmet != HOModeType::words ? *unmet
                         : isSpecial                         ? HOModeType::words
                                                             : DrawMode(modes));
}
