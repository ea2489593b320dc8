#include "social/social_classes.h"

#include "core/audio/audio_manager.h"
#include "engine/app/journey.h"
#include "engine/text/pieces.h"
#include "network/push/remote_notifications.h"
#include "social/account/quillon_id_connection_dialog.h"
#include "social/censor/censor.h"
#include "social/friends/align_block.h"
#include "social/friends/avatar_container.h"
#include "social/friends/friends_platform.h"
#include "social/friends/profile_settings.h"
#include "social/requests/requests_manager.h"
#include "social/saves/saves_resolver_dialog.h"
#include "social/settings/quit_game_dialog.h"
#include "social/settings/recommended_update_dialog.h"
#include "social/settings/service_dialogs.h"
#include "social/settings/settings_dialog.h"
#include "social/teams/progess_chest_element.h"
#include "social/teams/teams_controller.h"
#include "social/teams/ui_team_hud_button.h"

// "expect setting music off"
static bool IsSettingSo(const std::string& text) {
    std::string_view how = text;
    const std::string_view what = engine::TakeUntil(how, ' ');
    const auto& audio = AudioManager::Instance();
    const bool isOn = what == "music"   ? audio->IsMusicOn()
                      : what == "sound" ? audio->IsSoundOn()
                                        : RemoteNotifications::IsPushesEnabled();
    return isOn == (how == "on");
}

void AddSocialClasses() {
    engine::Journey::AddQuestion("setting", IsSettingSo);
    Classes::Add<QuillonIdConnectionDialog>("QuillonIdConnectionDialog");
    Classes::Add<QuitGameDialog>("QuitGameDialog");
    Classes::Add<RecommendedUpdateDialog>("RecommendedUpdateDialog");
    Classes::Add<ResolveConfirmationDialog>("ResolveConfirmationDialog");
    Classes::Add<SavesResolverDialog>("SavesResolverDialog");
    Classes::Add<SettingsDialog>("SettingsDialog");
    Classes::Add<NoticesDialog>("NoticesDialog");
    Classes::Add<FbIdIsCopyDialog>("FBCopyIdDialog");
    Classes::Add<ServiceDialog>("ServiceDialog");
    Classes::Add<UserInputDialog>("UserInputDialog");
    Classes::Add<AvatarContainer>("AvatarContainer");
    Classes::Add<BadWordController>("BadWordController");
    Classes::Add<ProfileSettings>("ProfileSettings");
    Classes::Add<SocialController>("SocialController");
    Classes::Add<RequestsManager>("RequestsManager");
    Classes::Add<Teams::TeamsController>("Teams.TeamsController");
    Classes::Add<UIProgessChestElement>("UIProgessChestElement");
    Classes::Add<UIScrollRectAlignBlock>("UIScrollRectAlignBlock");
    Classes::Add<UITeamHUDButton>("UITeamHUDButton");
}
