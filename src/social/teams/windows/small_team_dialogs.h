#pragma once
#include "social/settings/service_dialogs.h"
#include "social/teams/team_button.h"
#include "social/teams/team_model.h"

namespace Teams {

class UISearchTab;

// Before teams begin: from when on. Later: that there is room in one.
class TeamLockedDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamLockedDialog>& c);
    void OnOpen(const Params& param) override;
    void OnJoinButtonClick();

private:
    Ref<engine::Text> titleText, descriptionText;
    Ref<engine::Button> joinButton, waitButton;
    Ref<SceneObject> lockedPicture, joinPicture;
    std::string lockedTitleTextKey, lockedDescrtiptionTextKey, noTeamTitleTextKey, noTeamTextKey;
    TeamButtonReaction buttonPressReaction;
};

// Somebody has become the leader, and hears of it once.
class TeamNewLeaderDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamNewLeaderDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Image> badgeIcon, badgeBack;
    Ref<engine::Text> teamNageText;
};

// Somebody is no longer in his team, though he didn't leave it.
class TeamRemovedDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamRemovedDialog>& c);
    static void Tell(const TeamItem& team); // in the garden, when its turn has come
    void OnFindButtonClick();

private:
    Ref<engine::Image> badgeIcon, badgeBack;
    Ref<engine::Text> teamNameText;
};

// What a closed team has said to the player: at the notice board, or in the garden when its turn has come.
void TellAnswer(const TeamItem& team, bool isIn);

// A question about one team, or about going from one to another.
class TeamServiceDialog : public ServiceDialog {
public:
    static void Describe(ClassInfo<TeamServiceDialog>& c);
    void OpenServiceDialog(PopupCallback onClose, const std::string& titleText, const std::string& acceptedText,
                           const std::string& deniedText, const std::string& mainText,
                           const std::vector<TeamItem>& teamInfo);

private:
    Ref<engine::Image> currentTeamBack, currentTeamIcon, newTeamBack, newTeamIcon;
};

class TeamSearchDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamSearchDialog>& c);
    void OnOpen(const Params& param) override;
    void Close() override;
    virtual void CloseWithoutParent() { BaseDialog::Close(); } // what was found stays

protected:
    void OnCreateDialog() override;

private:
    Ref<UISearchTab> searchBoard;
    int teamBefore = 0;
};

} // namespace Teams
