#include "social/social_classes.h"

#include "social/account/quillon_id_connection_dialog.h"
#include "social/censor/censor.h"
#include "social/friends/align_block.h"
#include "social/friends/friends_platform.h"
#include "social/friends/profile_settings.h"
#include "social/requests/requests_manager.h"
#include "social/saves/saves_resolver_dialog.h"
#include "social/settings/quit_game_dialog.h"
#include "social/settings/recommended_update_dialog.h"
#include "social/settings/settings_dialog.h"
#include "social/teams/progess_chest_element.h"
#include "social/teams/teams_controller.h"
#include "social/teams/ui_team_hud_button.h"

void AddSocialClasses() {
    Classes::Add<QuillonIdConnectionDialog>("QuillonIdConnectionDialog");
    Classes::Add<QuitGameDialog>("QuitGameDialog");
    Classes::Add<RecommendedUpdateDialog>("RecommendedUpdateDialog");
    Classes::Add<ResolveConfirmationDialog>("ResolveConfirmationDialog");
    Classes::Add<SavesResolverDialog>("SavesResolverDialog");
    Classes::Add<SettingsDialog>("SettingsDialog");
    Classes::Add<NoticesDialog>("NoticesDialog");
    Classes::Add<BadWordController>("BadWordController");
    Classes::Add<ProfileSettings>("ProfileSettings");
    Classes::Add<SocialController>("SocialController");
    Classes::Add<RequestsManager>("RequestsManager");
    Classes::Add<Teams::TeamsController>("Teams.TeamsController");
    Classes::Add<UIProgessChestElement>("UIProgessChestElement");
    Classes::Add<UIScrollRectAlignBlock>("UIScrollRectAlignBlock");
    Classes::Add<UITeamHUDButton>("UITeamHUDButton");
}
