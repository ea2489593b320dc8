#pragma once
#include "social/teams/lists/team_rows.h"
#include "ui/windows/base_dialog.h"

namespace Teams {

// One team with its members, and what the player may do there: join it, ask to, leave it or lead it.
class TeamItemInfoDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<TeamItemInfoDialog>& c);
    static void Show(const TeamItem& team, PopupCallback onClose = {});
    const TeamItem& Team() const { return team; }
    void SetTeam(const TeamItem& value);

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void OnJoinButtonClick();
    void OnRequestButtonClick();
    void OnRequestLockedButtonClick();
    void OnLeaveTeamButtonClick();
    void OnTeamEditButtonClick();
    void OnChooseBadgeButtonClick();

protected:
    virtual void OnTeamSet();
    virtual void OnMyTeamReady();
    virtual void OnTeamMembersReady(int teamId, const std::vector<TeamMemberItem>& members);

private:
    bool IsOwn() const;
    void SetupButtons() const;

    TeamItem team;
    Ref<engine::Text> nameText, descriptionText, minDayText, ratingText, membersCountText, typeText;
    Ref<engine::Image> badgeIcon, badgeBack;
    Ref<SceneObject> joinBtn, requestBtn, requestLockedBtn, creatorBlock, userBlock, notPartOfThisBlock,
        selectBadgeButton, openLock, closedLock, helpedTitle;
    Ref<UITeamMembersScroll> uiTeamMembers;
    bool isJoining = false; // it closes when the player's team is known
    JoinTeamButtonReaction joinButtonReaction;
    RequestButtonClickReaction requestButtonReaction;
    RequestLockedButtonClickReaction requestLockedButtonReaction;
};

} // namespace Teams
