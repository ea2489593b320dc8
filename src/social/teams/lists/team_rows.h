#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "social/teams/team_model.h"
#include "social/teams/windows/join_reactions.h"
#include "ui/lists/long_list.h"

namespace engine {
class Button;
}

// The rows of all lists about teams.
namespace Teams {

constexpr Color OwnRow = Color::Hex(0xfff1bf); // the player's in a list, or that of his team

// A team, and how one gets into it.
class UITeamItem : public UIObject<TeamItem> {
public:
    static void Describe(ClassInfo<UITeamItem>& c);
    void OnStarted() override;
    void SetMembersCount(int count, int max);
    // The player's own team may have a newer badge.
    virtual void SetCurrentPlayerSettings(int id);
    void OnContentButtonClick();
    void OnJoinButtonClick();
    void OnRequestButtonClick();
    void OnRequestLockedButtonClick();
    int Number = 0; // its place; 0 for none

protected:
    void OnOriginSet() override;

private:
    void SetMedalsView() const;
    void SetupButtonsActiveState() const;

    Ref<engine::Text> idText, nameText, scoresText, membersText;
    Ref<engine::Image> icon, iconBack, medalView;
    std::vector<Ref<engine::Sprite>> medals; // of the first places
    Ref<SceneObject> joinButton, requestButton, requestLockedButton;
    bool isSearchMode = false; // without a place, and its window belongs to the search
    JoinTeamButtonReaction joinButtonReaction;
    RequestButtonClickReaction requestButtonReaction;
    RequestLockedButtonClickReaction requestLockedButtonReaction;
};

// Somebody in a team. Only the first ones have their picture from the social network fetched.
class UITeamMemberItem : public UIObject<TeamMemberItem> {
public:
    static void Describe(ClassInfo<UITeamMemberItem>& c);
    bool IsMineItem() const;
    virtual void OnContentButtonClick(); // who leads the player's team may remove him
    virtual void OnDeleteButonClick();
    int Number = 0;

protected:
    void OnOriginSet() override;

private:
    bool IsInMyTeam() const;
    static constexpr int MostPictures = 14;
    Ref<engine::Text> numberText, memberNameText, dayText, teamHelpsText;
    Ref<engine::Image> avatarIcon, leaderIcon;
    Ref<engine::RectTransform> deleteStateBottom; // where the button below hangs
    Ref<SceneObject> deleteButtonTemplate, teamHelpsBlock;
    Ref<engine::Image> back;
    Color mineItemColor = OwnRow, defaultItemColor;
};

class UITeamMembersScroll : public LongList<UITeamMemberItem, TeamMemberItem> {
public:
    static void Describe(ClassInfo<UITeamMembersScroll>& c) { c.Base<LongList<UITeamMemberItem, TeamMemberItem>>(); }
};

// Somebody in a ranking of players.
class UITeamTopPlayerItem : public UIObject<Network::TopPlayerData> {
public:
    static void Describe(ClassInfo<UITeamTopPlayerItem>& c);
    void SetupMedalView(const Ref<engine::Sprite>& medal) { medalIcon->SetSprite(medal); }
    void SetOffContentButton() {}
    void OnContentButtonClick(); // shows his team, or invites him into the player's
    void OnViewTeamButtonClick();
    void OnInviteTeamButtonClick();
    int Number = 0;
    bool canBeInvited = false;
    Event<> OnItemClick;

protected:
    void OnOriginSet() override;

private:
    bool IsWantedInMyTeam() const;
    Ref<engine::Text> numberText, nameText, dayText, teamNameText, ratingText;
    Ref<engine::Image> avatarIcon, medalIcon;
    std::vector<Ref<engine::Sprite>> medals; // of the first places
    Ref<engine::RectTransform> viewTeamButtonPlacement;
    Ref<SceneObject> viewTeamButtonTemplate, inviteTeamButtonTemplate;
};

// Somebody who would like to come in, as a row.
class UIJoinRequestItem : public UIObject<JoinRequestItem> {
public:
    static void Describe(ClassInfo<UIJoinRequestItem>& c);
    virtual void OnJoinButtonClick() {}
    virtual void OnDenyButtonClick() {}
    int Number = 0;

protected:
    void OnOriginSet() override;

private:
    Ref<engine::Text> numberText, nameText, levelText;
    Ref<engine::Image> avatarIcon;
};

} // namespace Teams
