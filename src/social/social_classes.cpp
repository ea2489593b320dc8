/*
 * Ties text names to C++ types, so that layouts and saves can ask for a class by its name.
 * AddSocialClasses is the entry point: it has AddPostClasses register friends, post, sharing and
 * achievements, teaches the journeys one question, registers the dialogs and controllers of
 * accounts, saves and settings, and ends with the teams' own list. Nothing is kept here; the
 * results live in Classes and in engine::Journey. IsSettingSo is merely handed over during
 * registration and runs later, when a journey puts its question.
 */
#include "social/social_classes.h"

#include "core/audio/audio_manager.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "network/push/remote_notifications.h"
#include "social/account/quillon_id_connection_dialog.h"
#include "social/account/social_dialogs.h"
#include "social/achievements/achievements_settings.h"
#include "social/censor/censor.h"
#include "social/friends/align_block.h"
#include "social/friends/avatar_container.h"
#include "social/friends/friend_rows.h"
#include "social/friends/friends_platform.h"
#include "social/friends/player_tabs.h"
#include "social/friends/profile_settings.h"
#include "social/invites/invitation_dialog.h"
#include "social/invites/invite_controller.h"
#include "social/post_steps.h"
#include "social/requests/inbox_dialog.h"
#include "social/requests/inbox_messages.h"
#include "social/requests/lives_dialogs.h"
#include "social/requests/messages_manager.h"
#include "social/requests/parcel_claim.h"
#include "social/requests/requests_manager.h"
#include "social/saves/saves_resolver_dialog.h"
#include "social/settings/quit_game_dialog.h"
#include "social/settings/recommended_update_dialog.h"
#include "social/settings/service_dialogs.h"
#include "social/settings/settings_dialog.h"
#include "social/sharing/sharing_manager.h"
#include "social/teams/progess_chest_element.h"
#include "social/teams/teams_classes.h"

// "expect setting music off"
static bool IsSettingSo(const std::string& text) {
    // TakeUntil cuts the first word off this view and leaves the rest in it, so "music off" gives
    // "music" in what and "off" in how.
    std::string_view how = text;
    const std::string_view what = engine::TakeUntil(how, ' ');
    const auto& audio = AudioManager::Instance();
    // A first word other than "music" or "sound" is taken to mean push notifications; there is no
    // answer for an unknown word.
    const bool isOn = what == "music"   ? audio->IsMusicOn()
                      : what == "sound" ? audio->IsSoundOn()
                                        : RemoteNotifications::IsPushesEnabled();
    // Just the exact word "on" expects the setting to be on; other words, or none, expect it off.
    // With the music off, "music off" compares false with false and so holds, while "music on"
    // compares false with true and fails.
    return isOn == (how == "on");
}

// Friends, and what they send each other.
static void AddPostClasses() {
    // The text is the key that data refers to. The C++ type can be renamed freely, but a changed
    // text no longer matches layouts or saves that carry the old one.
    Classes::Add<RequestsManager>("RequestsManager");
    Classes::Add<MessagesManager>("MessagesManager");
    Classes::Add<RequestsSettings>("RequestsSettings");
    Classes::Add<ParcelClaim>("ParcelClaim");
    Classes::Add<LivesInboxDialog>("LivesInboxDialog");
    Classes::Add<UILivesInboxContainer>("UILivesInboxContainer");
    Classes::Add<UIServerRequestItem>("UIServerRequestItem");
    Classes::Add<UIServerLetterItem>("UIServerLetterItem");
    Classes::Add<UIGiftRequestItem>("UIGiftRequestItem");
    Classes::Add<LivesDialog>("LivesDialog");
    Classes::Add<LivesFullDialog>("LivesFullDialog");
    Classes::Add<MoreLivesDialog>("MoreLivesDialog");
    Classes::Add<AskSendLifesDialog>("AskSendLifesDialog");
    Classes::Add<InboxDialog>("InboxDialog");
    Classes::Add<UIInboxContainer>("UIInboxContainer");
    Classes::Add<UIInboxMessage>("UIInboxMessage");
    Classes::Add<UILivesInboxMessage>("UILivesInboxMessage");
    Classes::Add<UIRouletteInboxMessage>("UIRouletteInboxMessage");
    Classes::Add<UIInfLivesInboxMessage>("UIInfLivesInboxMessage");

    Classes::Add<UIAvatar>("UIAvatar");
    Classes::Add<UIFriend>("UIFriend");
    Classes::Add<UIFriendsContainer>("UIFriendsContainer");
    Classes::Add<UINeighbor>("UINeighbor");
    Classes::Add<UINeighborsContainer>("UINeighborsContainer");
    Classes::Add<UITopPlayers>("UITopPlayers");
    Classes::Add<UIPlayersTab>("UIPlayersTab");
    Classes::Add<UIFriendsTab>("UIFriendsTab");
    Classes::Add<UIMainTopTab>("UIMainTopTab");
    Classes::Add<FriendsHearts>("FriendsHearts");
    Classes::Add<InvitationDialog>("InvitationDialog");
    Classes::Add<InviteDialog>("InviteDialog");
    Classes::Add<InviteFriendsDialog>("InviteFriendsDialog");
    Classes::Add<UIInviteFriendsWindow>("UIInviteFriendsWindow");

    Classes::Add<FacebookSignInDialog>("FacebookSignInDialog");
    Classes::Add<FacebookBackgroundDialog>("FacebookBackgroundDialog");
    Classes::Add<FollowUsDialog>("FollowUsDialog");
    Classes::Add<GameUpdateDialog>("GameUpdateDialog");
    Classes::Add<SimplePopupInviteLinkCopiedDialog>("SimplePopupInviteLinkCopiedDialog");
    Classes::Add<ShareMotivationDialog>("ShareMotivationDialog");
    // This and the next are engine::Asset types, not dialogs: they hold link formats, text keys
    // and mappings. They are registered in the same way, so that their data can name them.
    Classes::Add<SocialSettings>("SocialSettings");
    Classes::Add<InviteLinkLocalizationController>("InviteLinkLocalizationController");
    Classes::Add<SharingManager>("SharingManager");

    Classes::Add<AchievementsSettings>("AchievementsSettings");
    Classes::Add<LevelCompletedAchievement>("LevelCompletedAchievement");
    Classes::Add<LevelsCompletedInRowAchievement>("LevelsCompletedInRowAchievement");
    Classes::Add<LocationCompletedAchievement>("LocationCompletedAchievement");
    Classes::Add<BoosterUnlockedAchievement>("BoosterUnlockedAchievement");
    // The steps that belong to post are added within this same call, so whoever calls
    // AddSocialClasses needs no second call for them.
    AddPostSteps();
}

// A social class that layouts or saves are to name needs an entry here, in AddPostClasses or in
// one of the lists they call; without one its name leads to no type.
void AddSocialClasses() {
    AddPostClasses();
    // The word "setting" picks this question, and the words after it are what IsSettingSo
    // receives.
    engine::Journey::AddQuestion("setting", IsSettingSo);
    Classes::Add<QuillonIdConnectionDialog>("QuillonIdConnectionDialog");
    Classes::Add<QuitGameDialog>("QuitGameDialog");
    Classes::Add<RecommendedUpdateDialog>("RecommendedUpdateDialog");
    Classes::Add<ResolveConfirmationDialog>("ResolveConfirmationDialog");
    Classes::Add<SavesResolverDialog>("SavesResolverDialog");
    Classes::Add<SettingsDialog>("SettingsDialog");
    Classes::Add<NoticesDialog>("NoticesDialog");
    // Here the key is not the type's name: data has to say "FBCopyIdDialog" to get an
    // FbIdIsCopyDialog.
    Classes::Add<FbIdIsCopyDialog>("FBCopyIdDialog");
    Classes::Add<ServiceDialog>("ServiceDialog");
    Classes::Add<UserInputDialog>("UserInputDialog");
    Classes::Add<AvatarContainer>("AvatarContainer");
    Classes::Add<BadWordController>("BadWordController");
    Classes::Add<ProfileSettings>("ProfileSettings");
    Classes::Add<SocialController>("SocialController");
    Classes::Add<UIProgessChestElement>("UIProgessChestElement");
    Classes::Add<UIScrollRectAlignBlock>("UIScrollRectAlignBlock");
    AddTeamsClasses();
}
