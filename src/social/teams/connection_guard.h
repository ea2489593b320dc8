#pragma once
#include "prelude.h"

namespace Teams {

// Asked by whatever in the teams' windows needs the server:
//     if (teams.TeamsUIService.IsStopped()) return;
class TeamsUIServiceHelper {
public:
    bool ConnectionLost() const;
    // Tells the player, and closes the team's windows.
    void ProcessConnectionLost() const;
    bool IsStopped() const {
        const bool isLost = ConnectionLost();
        if (isLost) ProcessConnectionLost();
        return isLost;
    }
    void ShowCheckConnectionPopup() const;
    void CloseTeamInfoDialog() const;
    void CloseTeamTabDialog() const;
};

} // namespace Teams
