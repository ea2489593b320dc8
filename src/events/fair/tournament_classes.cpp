/*
 * It registers the tournament classes, each under a string equal to its type name without a
 * namespace. AddTournamentClasses is the one entry from outside. It runs the two static lists, one
 * for parts and task logics and one for windows and their elements, then AddTournamentSteps, and
 * adds the event items, settings and prizes itself. Base and derived types have lines of their
 * own. The strings don't follow a renamed type, so a rename has to be weighed against whatever
 * still uses the old string.
 */
#include "events/fair/tournament_classes.h"

#include "events/fair/league_view_data.h"
#include "events/fair/m3_tournament.h"
#include "events/fair/m3_tournament_settings.h"
#include "events/fair/team_tournaments.h"
#include "events/fair/tournament_prize.h"
#include "events/fair/tournament_reward_event.h"
#include "events/fair/tournament_steps.h"
#include "events/fair/tournament_tag.h"
#include "events/fair/windows/booth_dialogs.h"
#include "events/fair/windows/leader_board_scroll_view.h"
#include "events/fair/windows/points_process_dialog.h"
#include "events/fair/windows/result_dialogs.h"
#include "events/fair/windows/royal_rush_dialogs.h"
#include "events/fair/windows/team_rating_dialogs.h"
#include "hidden_object/tasks/royal_rush_ho_task_logic.h"

// Besides the event parts this list holds the task logics. A new kind of tournament often needs a
// line for both, and its event item goes into AddTournamentClasses below.
static void AddParts() {
    Classes::Add<TournamentTag>("TournamentTag");
    // It finds its chest through the id in compositeTournamentItem, so it is of use only together
    // with a TeamChestTournamentEventItem.
    Classes::Add<AdditionalChestTournamentEventPart>("AdditionalChestTournamentEventPart");
    Classes::Add<BonusTimeTournamentPart>("BonusTimeTournamentPart");
    Classes::Add<DiceTournamentPart>("DiceTournamentPart");
    Classes::Add<RoyalRushHOTaskLogic>("RoyalRushHOTaskLogic");
    Classes::Add<RoyalRushTournamentPart>("RoyalRushTournamentPart");
    Classes::Add<TeamChestTournamentPart>("TeamChestTournamentPart");
    Classes::Add<TeamStarsTournamentPart>("TeamStarsTournamentPart");
    // It is the base of the two types above and is registered in its own right as well.
    Classes::Add<TeamTournamentPart>("TeamTournamentPart");
    Classes::Add<TopFinderTournamentPart>("TopFinderTournamentPart");
    Classes::Add<TopPorterTournamentPart>("TopPorterTournamentPart");
    Classes::Add<TopScoreTournamentPart>("TopScoreTournamentPart");
    Classes::Add<TournamentAnalyticsPart>("TournamentAnalyticsPart");
    Classes::Add<TournamentGlobalTaskLogicCollectStars>("TournamentGlobalTaskLogicCollectStars");
    Classes::Add<TournamentGlobalTaskLogicDice>("TournamentGlobalTaskLogicDice");
    Classes::Add<TournamentHOTaskLogicBonusTime>("TournamentHOTaskLogicBonusTime");
    // Collecting stars has two logics, this one and the global one above. Their strings differ
    // only in the middle, so take care not to swap them.
    Classes::Add<TournamentHOTaskLogicCollectStars>("TournamentHOTaskLogicCollectStars");
    Classes::Add<TournamentHOTaskLogicTopFinder>("TournamentHOTaskLogicTopFinder");
    Classes::Add<TournamentHOTaskLogicTopPorter>("TournamentHOTaskLogicTopPorter");
    Classes::Add<TournamentHOTaskLogicTopScore>("TournamentHOTaskLogicTopScore");
    Classes::Add<TournamentItemShopRewardPart>("TournamentItemShopRewardPart");
    Classes::Add<TournamentRewardPart>("TournamentRewardPart");
    // AdditionalChestTournamentEventPart looks for a part of this type by dependentTournamentId
    // before it hands out the chest, and gives up when there is none.
    Classes::Add<TournamentRewardPartDependent>("TournamentRewardPartDependent");
}

// The using directive stays inside this function, so the names from Tournaments don't mix with the
// rest of the code here. The strings leave that namespace out.
static void AddWindows() {
    using namespace Tournaments;
    Classes::Add<EndLevelDialogRoyalRush>("EndLevelDialogRoyalRush");
    Classes::Add<EnterDialogRoyalRush>("EnterDialogRoyalRush");
    Classes::Add<LeagueSwitchDialog>("LeagueSwitchDialog");
    Classes::Add<LoseLevelDialogRoyalRush>("LoseLevelDialogRoyalRush");
    Classes::Add<OutOfTimeRoyalRushDialog>("OutOfTimeRoyalRushDialog");
    Classes::Add<RoyalRushPreviewDialog>("RoyalRushPreviewDialog");
    Classes::Add<RoyalRushTournamentInfoDialog>("RoyalRushTournamentInfoDialog");
    Classes::Add<RoyalRushTournamentRatingDialog>("RoyalRushTournamentRatingDialog");
    Classes::Add<RoyalRushTournamentResultDialog>("RoyalRushTournamentResultDialog");
    Classes::Add<RoyalRushTournamentRewardDialog>("RoyalRushTournamentRewardDialog");
    Classes::Add<RoyalRushTournamentStartDialog>("RoyalRushTournamentStartDialog");
    Classes::Add<TeamStarsChestTournamentRewardDialog>("TeamStarsChestTournamentRewardDialog");
    Classes::Add<TeamStarsTournamentProgressDialog>("TeamStarsTournamentProgressDialog");
    Classes::Add<TeamStarsTournamentRatingDialog>("TeamStarsTournamentRatingDialog");
    Classes::Add<TeamTournamentEndRatingDialog>("TeamTournamentEndRatingDialog");
    Classes::Add<TeamTournamentInfoDialog>("TeamTournamentInfoDialog");
    Classes::Add<TeamTournamentRatingDialog>("TeamTournamentRatingDialog");
    Classes::Add<TeamTournamentStartDialog>("TeamTournamentStartDialog");
    Classes::Add<TopTeamTournamentRewardDialog>("TopTeamTournamentRewardDialog");
    Classes::Add<TournamentFUEDialog>("TournamentFUEDialog");
    Classes::Add<TournamentHOHintTooltipDialog>("TournamentHOHintTooltipDialog");
    Classes::Add<TournamentInfoDialog>("TournamentInfoDialog");
    Classes::Add<TournamentPointsProcessDialog>("TournamentPointsProcessDialog");
    Classes::Add<TournamentRatingDialog>("TournamentRatingDialog");
    Classes::Add<TournamentResultDialog>("TournamentResultDialog");
    Classes::Add<TournamentRewardDialog>("TournamentRewardDialog");
    Classes::Add<TournamentStartDialog>("TournamentStartDialog");
    Classes::Add<UITournamentInfoPopUp>("UITournamentInfoPopUp");

    // From here on the names are those of scroll views, rows, blocks and other elements, not of
    // dialogs. Variants such as the one for dice stand beside the general type under strings of
    // their own.
    Classes::Add<LeaderBoardScrollView>("LeaderBoardScrollView");
    Classes::Add<LeaderBoardScrollViewAlpacas>("LeaderBoardScrollViewAlpacas");
    Classes::Add<LeaderboardLadder>("LeaderboardLadder");
    Classes::Add<UILeaderboardDiceTournamentItem>("UILeaderboardDiceTournamentItem");
    Classes::Add<UILeaderboardItem>("UILeaderboardItem");
    Classes::Add<UILeagueBlock>("UILeagueBlock");
    Classes::Add<UILeagueBlockSimple>("UILeagueBlockSimple");
    Classes::Add<UILeagueElement>("UILeagueElement");
    Classes::Add<UIResultLeaderboardItem>("UIResultLeaderboardItem");
    Classes::Add<UITeamTournamentLeaderboardItem>("UITeamTournamentLeaderboardItem");
    Classes::Add<UITournamentPointsProcess>("UITournamentPointsProcess");
    Classes::Add<UITournamentPointsProcessTopFinder>("UITournamentPointsProcessTopFinder");
    Classes::Add<UITournamentPointsProcessTopPorter>("UITournamentPointsProcessTopPorter");
    Classes::Add<UITournamentPointsProcessTopScore>("UITournamentPointsProcessTopScore");
    Classes::Add<UITournamentShortRatingElement>("UITournamentShortRatingElement");
}

// The only function here that isn't static. A type added to none of these lists is not registered
// by this call.
void AddTournamentClasses() {
    AddParts();
    AddWindows();
    // The steps keep their own list elsewhere, so a new step doesn't belong in this function.
    AddTournamentSteps();
    Classes::Add<BonusTimeTournamentEventItem>("BonusTimeTournamentEventItem");
    Classes::Add<LeagueViewDataObject>("LeagueViewDataObject");
    Classes::Add<M3TournamentSettings>("M3TournamentSettings");
    Classes::Add<M3TournamentsRewards>("M3TournamentsRewards");
    Classes::Add<RoyalRushTournamentEventItem>("RoyalRushTournamentEventItem");
    // The chest's event is a type of its own, because the part that shows it asks for exactly this
    // class by id.
    Classes::Add<TeamChestTournamentEventItem>("TeamChestTournamentEventItem");
    // Its Describe takes the fields of TournamentEventItem and adds usersInTeamToJoin.
    Classes::Add<TeamsTournamentEventItem>("TeamsTournamentEventItem");
    Classes::Add<TournamentEventItem>("TournamentEventItem");
    Classes::Add<TournamentPrize>("TournamentPrize");
    Classes::Add<LeagueNews>("LeagueNews");
    // The chest beside another tournament is handed out through this item, which is looked up by a
    // fixed id. Without it a tap on a full chest does nothing.
    Classes::Add<TournamentRewardEventItem>("TournamentRewardEventItem");
    Classes::Add<TournamentRewardSettings>("TournamentRewardSettings");
}
