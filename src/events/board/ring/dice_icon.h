#pragma once
#include "events/tournaments/tournament_icons.h"

// A board that is rolled for, with a mark while the player can roll.
class UIDiceTournamentEventIcon : public UITournamentEventIcon {
public:
    static void Describe(ClassInfo<UIDiceTournamentEventIcon>& c);
    void Init(const Ref<IconPart>& part) override;
    void DisableIcon() override;
    void UpdateCanRollNotification(bool canRoll);

private:
    Ref<SceneObject> canRollNotification;
};
