#pragma once
#include "events/special_events/special_event_item.h"
#include "events/tournaments/tournament_type.h"

class IFlyEffectPresenter;

// The contest of a tournament. Each kind lets its points fly in its own way; this one not at all.
class TournamentPart : public EventPart {
public:
    virtual Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectHO(Vector3 place, int from, int to) { return {}; }
    virtual Shared<IFlyEffectPresenter> GetTournamentItemFlyEffectMainUI(Vector3 place, int from, int to) { return {}; }
    M3TournamentType type = M3TournamentType::Day;
    int Scores = 0;
    int PositionByRank = 0; // the player's place; below 1: not known
    Event<int> OnPositionByRankChanged;
};

// A chest for the whole team, beside the contest.
class AdditionalChestTournamentEventPart : public EventPart {
public:
    virtual bool CanGetReward() const { return false; }
};

class TournamentEventItem : public SpecialEventItem {
public:
    Ref<TournamentPart> MainTournamentPart() const { return GetPart<TournamentPart>(); }
    bool IsJoined() const override { return false; }
    Ref<TournamentPart> GetTournamentPartByType(M3TournamentType type) const {
        return GetPart<TournamentPart>([type](const TournamentPart& part) { return part.type == type; });
    }
    int Scores() const { return MainTournamentPart() ? MainTournamentPart()->Scores : 0; }
    virtual void ShowInfoPopup() {}
};
class TeamsTournamentEventItem : public TournamentEventItem {};
class BonusTimeTournamentEventItem : public TournamentEventItem {};

class RoyalRushTournamentEventItem : public TournamentEventItem {
public:
    void ProcessLeaveSessionFromHO() {} // what was won in a row is lost
};
