#pragma once
#include "engine/ui/image.h"
#include "prelude.h"

// What a tap on something that leads to the player's team does: it asks how the team is, if that was long ago, and
// opens the notice board. Without a connection it says so; before teams are there, from when on.
namespace Teams {
class TeamButtonReaction : public Watched {
public:
    void OnButtonClick();

private:
    void ConnectionChecked(bool isConnected);
    void TryShowWaitPopup();
    void TryOpenTeamsPopup();             // if the team is known by now
    void TryOpenTeamsPopupAfterRefresh(); // there is an answer, or there won't be one
    void OpenTeamsPopup() const;

    static constexpr float checkConnectionMinTime = 0.2f, checkConnectionMaxTime = 2, showWaitPopupTime = 0.25f;
    static constexpr int timeToWait = 3; // seconds
    bool needShowWaitPopup = false, dataRefreshed = false;
};
struct MyTeamItem;
} // namespace Teams

// Leads from the HUD to the player's team, with its badge on.
class UITeamHUDButton : public Component {
public:
    static void Describe(ClassInfo<UITeamHUDButton>& c);
    void Init();
    void CanShowButton(); // hides it until the day before teams begin
    void OnTeamButtonClick() { buttonPressReaction->OnButtonClick(); }

private:
    void OnMyTeamReady(Shared<Teams::MyTeamItem> team);
    void OnUpdateTeam();
    void OnLeaveTeam() { SwitchButtonViewParts(false); }
    void SwitchButtonViewParts(bool hasTeam);
    void ShowNews();

    Ref<engine::Image> IconDefault, IconBadgeBack, IconBadgeBody;
    Ref<SceneObject> news;
    Ref<engine::Text> newsCount;
    Shared<Teams::TeamButtonReaction> buttonPressReaction;
};
