#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/teams/team_model.h"
#include "ui/tabs/tab_group.h"
#include "ui/windows/base_dialog.h"

// The village's notice board: on its first page the player's team, or teams that have room; on its second who is best.
namespace Teams {

class UIChatTab;

class TeamsTabDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamsTabDialog>& c);
    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void UpdateMainTabToggleText();
    void CloseByButton();

private:
    void OnTeamChanged(); // whether there is one, or what it is
    Ref<TabGroup> mainTabGroup;
    Ref<engine::Text> mainTabToggleTextOn, mainTabToggleTextOff; // of the first page, selected and not
};

class UIMainTeamsTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UIMainTeamsTab>& c);
    bool IsAvailable() const override;
    void InitTab() override;
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }

private:
    Ref<TabGroup> noTeamGroup, inTeamGroup;
};

// The player's own team, as it stands and as its leader changes it.
class UIMyTeamTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UIMyTeamTab>& c);
    void InitTab() override { childGroup->Init(); }
    void OpenTab() override;
    void CloseTab() override { Object().SetActive(false); }
    void UpdateTab() override { childGroup->UpdateTabs(); }
    void OnLeaveTeamButtonClick();
    void OnTeamEditButtonClick();

private:
    Ref<TabGroup> childGroup;
};

// Its pennant, and the felt wall.
class UIMyTeamViewTab : public Component, public ITab {
public:
    static void Describe(ClassInfo<UIMyTeamViewTab>& c);
    void InitTab() override;
    void OpenTab() override;
    void CloseTab() override;
    void OnTeamInfoButtonClick();

private:
    void ShowTeam();
    void ShowMembersCount(int count);
    Ref<engine::Image> teamBadgeIcon, teamBadgeBack;
    Ref<engine::Text> teamNameText, membersCountText;
    Ref<SceneObject> leaveButton, editButton; // for members, and for who leads them
    Ref<UIChatTab> chatTab;
};

} // namespace Teams
