/*
 * Opens the cut scene of a won customization in one of three ways: right now when forced, through
 * the window's own queue when the garden is the current scene, or from elsewhere as an event that
 * the garden's queue holds.
 */
#include "location/buildings/customization_reward_handler.h"

#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "economy/products/product_sources.h"

void CustomizationRewardHandler::ProcessReward(const Products::CustomizationSource& source, bool forceProcess) const {
    const std::string& scene = source.ProcessCutSceneName();
    // This comes before the forced case too: force changes when a scene opens, not whether there
    // is one.
    if (!source.IsAvailable() || scene.empty()) return;
    // Another scene may be waiting there already.
    const Action<Ref<BaseDialog>> show(
        [scene](const Ref<BaseDialog>& window) { window->ForceOpenInQueue({}, {scene}); });
    const bool isInGarden = SceneLoader::Instance()->CurrentSceneName() == GameConstants::GARDEN_SCENE;
    if (forceProcess)
        Windows()->GetWindow("CutSceneDialog")->Open({}, {scene});
    else if (isInGarden)
        show(Windows()->GetWindow("CutSceneDialog"));
    else
        Game()->GardenSceneGameEventsQueue()->Enqueue(
            MakeShared<ShowPopupGameEvent<BaseDialog>>("CutSceneDialog", show, GameEventsPriority::Lower, scene));
}
