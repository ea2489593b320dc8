#pragma once
#include "events/special_events/windows/progress_count_dialogs.h"

class AdditionalChestTournamentEventPart;
class TournamentEventItem;
class UIProgressBarSimple;

// A booth of the fair beside a level's windows: the player's points.
class TournamentTag : public ProgressCountDialog {
public:
    void UpdateElements() override;

protected:
    bool HasToShow(ShowType type) const override;
    std::string Count(bool beforeLevel) const override;
    int Gained() const override;
    std::string EventWindow() const override;
    Params WindowParams() const override;
    TournamentEventItem& Booth() const;

private:
    int Own() const;                     // of a team's points those that he has brought
    int scoresBefore = 0, ownBefore = 0; // as they were seen before the level
};

// The long table's: how full the team's hamper is.
class TeamStarsTournamentProgressDialog : public TournamentTag {
public:
    static void Describe(ClassInfo<TeamStarsTournamentProgressDialog>& c);
    void OnInit(const Ref<SpecialEventItem>& specialEvent) override;
    void UpdateElements() override;

protected:
    bool HasToShow(ShowType type) const override;
    std::string Count(bool beforeLevel) const override;
    std::string EventWindow() const override;

private:
    Ref<UIProgressBarSimple> progressBar;
    Ref<AdditionalChestTournamentEventPart> additionalChestPart;
};
