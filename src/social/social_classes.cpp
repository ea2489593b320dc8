#include "social/social_classes.h"

#include "social/saves/saves_resolver_dialog.h"
#include "social/settings/quit_game_dialog.h"
#include "social/settings/recommended_update_dialog.h"
#include "social/settings/settings_dialog.h"

void AddSocialClasses() {
    Classes::Add<QuitGameDialog>("QuitGameDialog");
    Classes::Add<RecommendedUpdateDialog>("RecommendedUpdateDialog");
    Classes::Add<ResolveConfirmationDialog>("ResolveConfirmationDialog");
    Classes::Add<SavesResolverDialog>("SavesResolverDialog");
    Classes::Add<SettingsDialog>("SettingsDialog");
}
