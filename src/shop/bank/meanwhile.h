#pragma once
#include "social/teams/team_button.h"

// What one can do at once where energy is short, so that a wait never stands there alone: a row of buttons, each of them
// there only while it leads to something.
class Meanwhile : public Component {
public:
    static void Describe(ClassInfo<Meanwhile>& c);
    void OnEnabled() override;
    void ReadPost();
    void OpenLetterBox();
    void AskTeam();
    void PlayAtStall();
    void ChooseLook();

private:
    void Leave(Action<> then);

    Ref<SceneObject> all, post, letterBox, team, stall, look;
    Teams::TeamButtonReaction teamBoard;
};
