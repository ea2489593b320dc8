#pragma once
#include "events/special_events/windows/progress_count_dialogs.h"

class TournamentEventItem;

// A booth of the fair beside a level's windows: the player's points.
class TournamentTag : public ProgressCountDialog {
public:
    void UpdateElements() override;

protected:
    bool HasToShow(ShowType type) const override;
    std::string Count(bool beforeLevel) const override;
    int Gained() const override;
    std::string EventWindow() const override;

private:
    TournamentEventItem& Booth() const;
    int scoresBefore = 0; // as they were seen before the level
};
