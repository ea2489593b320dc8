/*
 * Shows a finished tournament's result as a short run of windows and sees to it that the
 * tournament gets completed. Init first reserves every window the type may need, then asks for the
 * leaderboard; when that arrives, OnLeaderboardRecived fills the windows that apply and drops the
 * others. Completing happens through the callback of a filled window, or at once where no window
 * is left to do it. The dice queue reserves two more windows and decides anew which ones stay.
 */
#include "events/fair/reward_window_queue.h"

#include "economy/windows/reward_dialog.h"
#include "events/fair/tournament_reward_event.h"
#include "events/pond/left_tickets.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

using enum M3TournamentType;
using enum TeamLeaderboardTypes;

// Which windows tell the result; null: there is none. The last ones are those of the dice boards.
struct ResultWindows {
    // The key by which WindowsOf finds the row.
    M3TournamentType type;
    const char *rating, *result, *chest, *reward, *leagueSwitch;
    TeamLeaderboardTypes table = general;
    const char *recalculate = nullptr, *description = nullptr;
};
// Names that several rows share.
constexpr const char *Place = "TournamentResultDialog", *Parcel = "TournamentRewardDialog",
                     *League = "TournamentLeagueSwitchDialog", *TeamLeague = "TopTeamLeagueSwitchDialog";
// A null entry reserves nothing, so the member for that window stays null and the steps for it are
// skipped.
constexpr ResultWindows resultWindows[] = {
    {_day3, "TopFinderTournamentRatingDialog", Place, nullptr, Parcel, League},
    {_topPorter, "TopPorterTournamentRatingDialog", Place, nullptr, Parcel, League},
    {_topScore, "TopScoreTournamentRatingDialog", Place, nullptr, Parcel, League},
    {_bonusTime, "BonusTimeTournamentRatingDialog", Place, nullptr, Parcel, League},
    {_team, "TeamTournamentResultDialog", Place, nullptr, "TopTeamRewardDialog", TeamLeague},
    {_teamStars, "TeamStarsTournamentRatingDialog", Place, "TeamStarsChestTournamentRewardDialog",
     "TeamStarsTournamentRewardDialog", TeamLeague},
    {_royal, "RoyalRushTournamentRatingDialog", "RoyalRushTournamentResultDialog", nullptr,
     "RoyalRushCompletedRewardDialog", nullptr},
    {_dice, "DiceDialog", Place, nullptr, nullptr, nullptr, general, "DiceRecalculateTicketsDialog",
     "DiceTournamentEndDescriptionDialog"},
    {_diceChristmas, "DiceChristmasDialog", Place, nullptr, nullptr, nullptr, general,
     "DiceChristmasRecalculateTicketsDialog", "DiceChristmasTournamentEndDescriptionDialog"},
    {_diceAlpacas, "DiceDialogAlpacas", Place, nullptr, nullptr, nullptr, general,
     "DiceRecalculateTicketsDialogAlpacas", "DiceTournamentEndDescriptionDialogAlpacas"},
};

// The type needs a row in the table above, as the found entry is dereferenced directly.
const ResultWindows& WindowsOf(M3TournamentType type) {
    return *std::ranges::find(resultWindows, type, &ResultWindows::type);
}

} // namespace

TournamentRewardWindowQueue::TournamentRewardWindowQueue(const Ref<TournamentRewardPart>& part, Action<> closed)
    : tournamentRewardPart(part), onAllClosed(std::move(closed)) {}

// Opens the window in the queue still without data, to hold its place until the leaderboard is
// there. Gives null if the type has no such window or none is found.
Ref<BaseDialog> TournamentRewardWindowQueue::Reserve(const char* id) {
    const Ref<BaseDialog> window = id ? Windows()->GetWindow(id) : nullptr;
    if (window) {
        Windows()->OpenInQueue(window, {}, {});
        reserved.push_back(window);
    }
    return window;
}

// The order of these calls is the order in "reserved", whose last remaining window later reports
// that all are closed.
void TournamentRewardWindowQueue::ReserveWindows() {
    const ResultWindows& windows = WindowsOf(tournamentRewardPart->type);
    ratingDialog = Reserve(windows.rating);
    resultDialog = Reserve(windows.result);
    chestDialog = Reserve(windows.chest);
    rewardDialog = Reserve(windows.reward);
    leagueSwitchDialog = Reserve(windows.leagueSwitch);
}

void TournamentRewardWindowQueue::Init(Action<> onCompleted) {
    CustomWindowQueue::Init(std::move(onCompleted));
    ReserveWindows();
    // The row is looked up again here for its type and its leaderboard table.
    const ResultWindows& windows = WindowsOf(tournamentRewardPart->type);
    // Whoever gets something of his team's prize sees who else does.
    const bool isMember = windows.type == _team && tournamentRewardPart->HasReward();
    // The order matters: only after the windows are filled or dropped is it known which are left,
    // and only then can the last of them get onAllClosed. With none left it is called right away.
    // Complete comes last, when the windows have their data.
    const auto received = [this](TournamentPart::Leaderboard leaderboard) {
        OnLeaderboardRecived(leaderboard);
        std::erase_if(reserved, [](const Ref<BaseDialog>& window) { return !Windows()->IsInQueue(window); });
        if (reserved.empty())
            onAllClosed();
        else
            reserved.back()->OnDialogCompletelyClose.Add(onAllClosed);
        Complete();
    };
    tournamentRewardPart->GetLeaderBoardByKey({this, received}, isMember ? players : windows.table);
}

// With "claims" set, the window's callback completes the tournament of "whose", or of the queue's
// own part if that is null. The lambda holds its own reference to the part.
void TournamentRewardWindowQueue::Fill(const Ref<BaseDialog>& window, Params param, bool claims,
                                       Ref<TournamentRewardPart> whose) {
    PopupCallback claim;
    if (!whose) whose = tournamentRewardPart;
    if (claims) claim = {whose.Get(), [whose](PopupCallbackParameters) { whose->CompleteTournament(); }};
    window->ForceSetData(claim, param);
}

// Accepts null. The member is cleared, but "reserved" still lists the window until Init sorts out
// those no longer in the queue.
void TournamentRewardWindowQueue::Drop(Ref<BaseDialog>& window) {
    if (window) Windows()->RemoveWindowFromQueue(window);
    window = nullptr;
}

Params TournamentRewardWindowQueue::RatingParams(const TournamentPart::Leaderboard& leaderboard) const {
    return {tournamentRewardPart->EventItem, leaderboard, Ref<TournamentPart>(tournamentRewardPart)};
}

Params TournamentRewardWindowQueue::PrizeParams(const Ref<TournamentRewardPart>& whose, bool useFlightAnimation) const {
    const auto data = MakeShared<TournamentRewardDialogData>(whose);
    data->useFlightAnimation = useFlightAnimation;
    return {data};
}

void TournamentRewardWindowQueue::OnLeaderboardRecived(const TournamentPart::Leaderboard& leaderboard) {
    const Ref<TournamentRewardPart>& part = tournamentRewardPart;
    // hasTable means that the player has a row of his own in the leaderboard, not just that one
    // arrived.
    const bool hasReward = part->HasReward(), hasTable = leaderboard && leaderboard->Mine();
    if (leaderboard && !leaderboard->list.empty() && !hasTable) Log::Error("Has no mineItem");
    // Two windows are enough: what would be the third comes when he is back in the garden next.
    int windows = int(hasTable) + int(hasReward);
    // With a table and a reward the count is already 2, so the chest is left for next time. With a
    // table alone it is shown and brings the count to 2, which then puts off the league window.
    if (chestDialog) {
        const Ref<TournamentRewardPartDependent>& chest = part->DependentPart;
        const bool isLater = chest && windows == 2;
        if (isLater) part->EventItem.As<TournamentRewardEventItem>()->LeaveForNextTime(chest);
        windows += chest && !isLater;
        if (chest && !isLater)
            Fill(chestDialog, PrizeParams(chest, true), true, chest);
        else
            Drop(chestDialog);
    }
    // A switch is news only if the league really changed. If it has to wait, the part keeps the
    // window's name for later.
    if (leagueSwitchDialog) {
        const bool isNews = part->IsNeedShowLeagueSwitch() && part->League != part->NewLeague,
                   isLater = isNews && windows == 2;
        if (isLater) part->laterLeagueWindow = leagueSwitchDialog->nameId;
        if (isNews && !isLater)
            Fill(leagueSwitchDialog, {Ref<TournamentPart>(part)});
        else
            Drop(leagueSwitchDialog);
    }
    // The rating window tells the place, so the result window goes. Only one of the two that may
    // follow claims: the reward window if there is a prize, otherwise the rating itself.
    if (hasTable) {
        Drop(resultDialog);
        Fill(ratingDialog, RatingParams(leaderboard), !hasReward);
        if (hasReward)
            Fill(rewardDialog, PrizeParams(part, true), true);
        else
            Drop(rewardDialog);
        return;
    }
    // Without a row in the table the result window alone presents the prize and claims it.
    Drop(ratingDialog);
    Drop(rewardDialog);
    if (hasReward) return Fill(resultDialog, PrizeParams(part, false), true);
    Drop(resultDialog);
    // Nothing is left to show the result, so no callback would complete the tournament.
    part->CompleteTournament();
}

// ---- Dice

void DiceTournamentRewardWindowQueue::ReserveWindows() {
    // The base call goes first so that the dice windows line up behind the rating and the result.
    TournamentRewardWindowQueue::ReserveWindows();
    const ResultWindows& windows = WindowsOf(tournamentRewardPart->type);
    recalculateTicketsDialog = Reserve(windows.recalculate);
    endDescriptionDialog = Reserve(windows.description);
}

// Replaces the base version entirely; the dice rows have no chest, reward or league window to care
// for.
void DiceTournamentRewardWindowQueue::OnLeaderboardRecived(const TournamentPart::Leaderboard& leaderboard) {
    const Ref<TournamentRewardPart>& part = tournamentRewardPart;
    const bool hasReward = part->HasReward();
    // Behind the result there is room for one: the prize or what is left of the tickets, or else the keeper's goodbye.
    const bool hasTickets = LeftTickets::CanExchange(*LeftTickets::BoardOf(*part));
    // The goodbye gives way to a prize or to tickets that can be exchanged.
    if (hasReward || hasTickets)
        Drop(endDescriptionDialog);
    else
        Fill(endDescriptionDialog, {part->EventItem, Ref<TournamentPart>(part)});
    if (leaderboard && leaderboard->Mine()) {
        Drop(resultDialog);
        Drop(recalculateTicketsDialog);
        return Fill(ratingDialog, RatingParams(leaderboard), !hasReward); // which shows the prize, too
    }
    Drop(ratingDialog);
    // Reached only without a row in the table; otherwise the ticket window has already been
    // dropped above.
    if (hasTickets)
        Fill(recalculateTicketsDialog, {Any(), Ref<TournamentPart>(part)});
    else
        Drop(recalculateTicketsDialog);
    if (hasReward) return Fill(resultDialog, PrizeParams(part, false), true);
    Drop(resultDialog);
    // Without a prize the tournament is completed at once, even while the ticket or goodbye window
    // still waits in the queue.
    part->CompleteTournament();
}
