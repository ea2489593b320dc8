#pragma once
#include "events/fair/custom_window_queue.h"
#include "events/fair/tournament_part.h"
#include "ui/windows/base_dialog.h"

class TournamentRewardPart;

// How a tournament went: its table, then the prize, then the new league. The windows keep their places in the queue
// from the beginning; which of them open is known once the table is there. Whoever closes the one that shows the prize
// gets it. A kind of tournament has its row in the .cpp.
class TournamentRewardWindowQueue : public CustomWindowQueue, public Watched {
public:
    // `onAllClosed`: the screen is free for the next result.
    TournamentRewardWindowQueue(const Ref<TournamentRewardPart>& part, Action<> onAllClosed);
    void Init(Action<> onCompleted) override;

protected:
    virtual void ReserveWindows();
    virtual void OnLeaderboardRecived(const TournamentPart::Leaderboard& leaderboard);
    Ref<BaseDialog> Reserve(const char* id);
    void Fill(const Ref<BaseDialog>& window, Params param, bool claims = false, Ref<TournamentRewardPart> whose = {});
    static void Drop(Ref<BaseDialog>& window);
    Params RatingParams(const TournamentPart::Leaderboard& leaderboard) const;
    Params PrizeParams(const Ref<TournamentRewardPart>& whose, bool useFlightAnimation) const;

    const Ref<TournamentRewardPart> tournamentRewardPart;
    Ref<BaseDialog> ratingDialog, resultDialog, chestDialog, rewardDialog, leagueSwitchDialog;

private:
    std::vector<Ref<BaseDialog>> reserved; // in their order
    Action<> onAllClosed;
};

// The dice boards show their result themselves. What is left of tickets and toys comes after it.
class DiceTournamentRewardWindowQueue : public TournamentRewardWindowQueue {
public:
    using TournamentRewardWindowQueue::TournamentRewardWindowQueue;

protected:
    void ReserveWindows() override;
    void OnLeaderboardRecived(const TournamentPart::Leaderboard& leaderboard) override;

private:
    Ref<BaseDialog> recalculateTicketsDialog, endDescriptionDialog;
};
