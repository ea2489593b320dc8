/*
 * Gives journeys a "scene" question that holds once the named scene is current, built and
 * uncovered.
 */
#include "core/scenes/scene_steps.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "engine/app/journey.h"
#include "location/location_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static bool IsSceneOpen(const std::string& name) {
    if (!SceneLoader::HasInstance() || SceneLoader::Instance()->CurrentSceneName() != name) return false;
    const Ref<GameController>& game = Game();
    // SceneLoader already changes its names before the facade builds, so they don't prove that the
    // scene is there; the loading screens and IsLocationReady are asked as well.
    if (!game->GameStarted() || !SceneLoader::Instance()->LoadingSceneName().empty()) return false;
    for (const char* id : {UIConstants::WINDOW_SCENE_LOADING_SCREEN, UIConstants::WINDOW_HO_LOADING_SCREEN})
        if (Windows()->HasWindow(id) && !Windows()->GetWindow(id)->IsClosed()) return false;
    return name == GameConstants::HO_SCENE || game->Locations()->IsLocationReady();
}

void AddSceneSteps() { engine::Journey::AddQuestion("scene", IsSceneOpen); }
