/*
 * Keeps the extra demands of some scheduled tutorials in a table of name, flag, test and
 * parameters. FUEController finds a record by name and asks Condition before showing; PostAction
 * then sets the flag, after which Condition refuses.
 */
#include "tutorial/fue_conditions.h"

#include "core/game/game_controller.h"
#include "economy/lives/lives_controller.h"
#include "economy/resources/game_resources_controller.h"
#include "match3/levels/level_data.h"
#include "match3/levels/level_load_controller.h"
#include "match3/windows/losing_dialogs.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "story/quests/quest_system.h"

// The flag is asked first, so the test doesn't run for a tutorial already seen.
bool FUEConditions::Condition(const SavesData& save) const { return !(save.progress->fue & flag) && (!test || test()); }
void FUEConditions::PostAction(SavesData& save) const { save.progress->AddFUEFlags(flag); }

// With no controller or no field loaded, the answer is no.
static bool IsHardLevelLoaded() {
    const auto& levels = LevelLoadController::Instance();
    return levels && levels->currFieldData && levels->currFieldData->complexity != 0;
}

static bool IsAnyQuestForCoins() {
    return std::ranges::any_of(QuestSystem::Instance()->GetAvailableQuests(),
                               [](const auto& quest) { return quest->canBuy && !quest->CanPassQuestByFrendies(); });
}

std::vector<FUEConditions> FUEConditionsLoader::LoadFUEConditions() {
    using namespace FUEConstants;
    const auto anHour = MakeShared<InfiniteLivesFUEParams>();
    // A default that FUEController replaces with the time really left. The table and this object
    // are built anew on each call, so such a change doesn't reach later callers.
    anHour->Minutes = 60;
    const auto isEndless = [] { return LivesController::Instance()->IsInfiniteLives(); };
    const auto ownsEndless = [] { return Game()->GameResources()->GetInfLivesCount() > 0; };
    return {
        {FUE_LEVEL_WITHSTARS, FUEFlags::FirstEnableStar, IsHardLevelLoaded, {}},
        {FUE_QUEST_BY_COINS, FUEFlags::FirstEnableCoin, IsAnyQuestForCoins, {}},
        {FUE_INFINITE_LIVES, FUEFlags::InfiniteLives, isEndless, anHour},
        {FUE_INFINITE_LIVES_INBOX, FUEFlags::InfiniteLivesInbox, ownsEndless, {}},
        {FUE_DAILY_BONUS, FUEFlags::DailyBonus, nullptr, {}},
        {FUE_OUT_OF_MOVES, FUEFlags::OutOfMoves, OutOfMovesDialog::IsAlmostDone, {}},
        {FUE_COMPLETED_LEVEL_WINDOW, FUEFlags::CompletedLevelWindow, nullptr, {}},
        {FUE_INTERIOR_ICON, FUEFlags::InteriorIcon, nullptr, {}},
    };
}

// Gives a copy. Names outside the table give nothing, which FUEController takes as having no
// further demands.
std::optional<FUEConditions> FUEConditionsLoader::Find(std::string_view name) {
    for (const FUEConditions& record : LoadFUEConditions())
        if (record.FUEName == name) return record;
    return {};
}
