#pragma once
#include "events/fair/tournament_icons.h"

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

// The roofs: it counts down to the last day, on which one only throws.
class UIVorudUruzadeEventIcon : public UISpecialEventIcon {
public:
    static void Describe(ClassInfo<UIVorudUruzadeEventIcon>& c);
    void Init(const Ref<IconPart>& part) override;
    void DisableIcon() override;
    int GetSecondsLeft() const override;
    void UpdateCanRollNotification(bool canRoll) { canRollNotification->SetActive(canRoll); }

private:
    Ref<SceneObject> canRollNotification;
};
