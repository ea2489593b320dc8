#pragma once
#include "social/teams/team_model.h"

// What the buttons "Join", "Ask to join" and "Asked" do, beside a team in a list as in its own window. Each explains at
// the button why it can't be.
namespace Teams {

class JoinTeamBaseButtonReaction {
public:
    // Whether the server can be asked, the team has room, and the player has come far enough in the story.
    bool CanProcessJoin(const SceneObject& button, const TeamItem& team) const;
};

// An open team, perhaps in place of one's own.
class JoinTeamButtonReaction : public JoinTeamBaseButtonReaction {
public:
    void JoinButtonClick(const TeamItem& team) const;
};

// A closed one: who leads it is asked.
class RequestButtonClickReaction : public JoinTeamBaseButtonReaction {
public:
    void RequestButtonClick(const TeamItem& team, Action<> onRequestSended) const;
};

class RequestLockedButtonClickReaction : public JoinTeamBaseButtonReaction {
public:
    void ShowAnswer(const SceneObject& button, const TeamItem& team) const; // whether they still talk it over
    void RequestLockedButtonClick(const SceneObject& button, const TeamItem& team) const;
};

// Asks whether the player really wants to go.
void AskToLeaveTeam(Action<> whenAccepted = {});

} // namespace Teams
