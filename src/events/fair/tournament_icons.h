#pragma once
#include "events/fair/tournament_type.h"
#include "events/special_events/hud/special_event_hud_elements.h"

class AdditionalChestTournamentEventPart;
class TournamentEventItem;
class TournamentPart;

// A tournament over the garden, with the player's place in it. When its time is over, it says so to those who took part
// until they have seen the result; for others it is gone.
class UITournamentEventIcon : public UISpecialEventIcon {
public:
    static void Describe(ClassInfo<UITournamentEventIcon>& c);
    void Init(const Ref<IconPart>& part) override;
    void UpdateElement() override;
    void OffTimer() override;
    void DisableIcon() override;
    Vector2 GetIconPosition() const override;

    void UpdatePlaceText(int position); // below 1 it isn't known, and what is there stays
    void SetOffIcon() { Object().SetActive(false); }
    void ResetOldIcon() { DisableIcon(); }

protected:
    Ref<TournamentEventItem> tournamentEventItem;

private:
    void ShowPlace(const std::string& text);
    Ref<SceneObject> iconImageTr;
    Ref<SceneObject> place; // the mark that bears the number
    Ref<engine::Text> placeNumber;
};

// With a mark when the team's chest can be taken.
class UITournamentTeamStarsEventIcon : public UITournamentEventIcon {
public:
    static void Describe(ClassInfo<UITournamentTeamStarsEventIcon>& c);
    void Init(const Ref<IconPart>& part) override;
    void UpdateElement() override;

private:
    Ref<SceneObject> taskNotification;
    Ref<AdditionalChestTournamentEventPart> additionalChestTournamentEventPart;
};

// The player's points. A tap explains the tournament.
class UITournamentHUDElement : public UISpecialEventHUDElement {
public:
    static void Describe(ClassInfo<UITournamentHUDElement>& c);
    void Init(const Ref<HUDAdditionalPart>& part) override;
    void OnUpdateEvent() override;
    void OnButtonClick();

private:
    M3TournamentType tournamentType = M3TournamentType::Day;
    Ref<TournamentEventItem> item;
    Ref<TournamentPart> part;
};
