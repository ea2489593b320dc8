#pragma once
#include "economy/windows/gift_reward_dialog.h"
#include "events/fair/tournament_part.h"

class HalfFigure;

// The base of both windows that show what a tournament has brought. They only show it: whoever opened them pays it when
// they close. Opened with a TournamentRewardDialogData.
class TournamentPrizeDialog : public GiftRewardDialog {
public:
    static void Describe(ClassInfo<TournamentPrizeDialog>& c);
    void OnOpen(const Params& param) override;

protected:
    void InitDialog(const Params& param) override;
    virtual std::string GetTitleKey() const;
    virtual std::string GetOverview() const; // what the keeper says to it
    Ref<TournamentPart> tournamentPart;
    Ref<engine::Text> titleText, overviewText;
    Ref<HalfFigure> keeper;

private:
    void SetCongratulationSound() const;
};

// Where one has finished, with how many points. For who has no table to look at.
class TournamentResultDialog : public TournamentPrizeDialog {
public:
    static void Describe(ClassInfo<TournamentResultDialog>& c);
    void ProcessReward() override { RewardDialog::ProcessReward(); }
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override;

protected:
    void Present() override;

private:
    Ref<engine::Text> positionText, scoreText, collectText;
};

// A parcel from the tombola.
class TournamentRewardDialog : public TournamentPrizeDialog {
public:
    void OnOpen(const Params& param) override;

protected:
    virtual void SendAnalytics();
};

class TopTeamTournamentRewardDialog : public TournamentRewardDialog {
public:
    static void Describe(ClassInfo<TopTeamTournamentRewardDialog>& c);
    void TrackSimpleWindowOpen() override {}

protected:
    void SendAnalytics() override;
    std::string analyticsName;
};

// The hamper that the whole team has filled.
class TeamStarsChestTournamentRewardDialog : public TopTeamTournamentRewardDialog {
protected:
    std::string GetTitleKey() const override { return "Team.Reward"; }
    std::string GetOverview() const override;
    void SendAnalytics() override;
};

class RoyalRushTournamentResultDialog : public TournamentResultDialog {
public:
    void TrackSimpleWindowOpen() override;
};
class RoyalRushTournamentRewardDialog : public TournamentRewardDialog {
public:
    void TrackSimpleWindowOpen() override;

protected:
    void SendAnalytics() override {}
};
