/*
 * Registers steps and questions with which a journey reaches windows, counters and saves directly.
 * Each takes the rest of its line as text and acts on the live game, so those that open windows or
 * change the save need it running. The question about the scene can be asked before there is a
 * scene loader.
 */
#include "devtools/journey_steps.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/localization_utils.h"
#include "devtools/players.h"
#include "devtools/story_steps.h"
#include "engine/app/journey.h"
#include "location/location_controller.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>

// "wait scene GardenScene": it is built, and no loading screen covers it any more.
static bool IsSceneOpen(const std::string& name) {
    if (!SceneLoader::HasInstance() || SceneLoader::Instance()->CurrentSceneName() != name) return false;
    const Ref<GameController>& game = Game();
    if (!game->GameStarted() || !SceneLoader::Instance()->LoadingSceneName().empty()) return false;
    // A loading window that isn't there counts as gone; one that is there must be closed.
    for (const char* id : {UIConstants::WINDOW_SCENE_LOADING_SCREEN, UIConstants::WINDOW_HO_LOADING_SCREEN})
        if (Windows()->HasWindow(id) && !Windows()->GetWindow(id)->IsClosed()) return false;
    // HO_SCENE is open at this point; every other scene also waits until its location is ready.
    return name == GameConstants::HO_SCENE || game->Locations()->IsLocationReady();
}

// Takes the name by value, since the routine goes on when the caller's string may be gone.
static Routine PictureOnEveryScreen(std::string name) {
    // The order matters: the window keeps the last size when the routine ends.
    static const std::string sizes[] = {"1024x768", "1560x720", "1680x720", "1280x720"};
    for (const std::string& size : sizes) {
        Routine resize = engine::Journey::Play("size " + size);
        co_await resize;
        Routine picture = engine::Journey::Play("picture " + name + "_" + size);
        co_await picture;
    }
}

void AddJourneySteps() {
    using engine::Journey;
    Journey::AddLongStep("shapes", PictureOnEveryScreen);
    Journey::AddQuestion("scene", IsSceneOpen);
    Journey::AddStep("player", BecomePlayer);
    // Looks the window up when the step is played; the steps copy this lambda, because they
    // outlive the function.
    const auto window = [](const std::string& id) { return Windows()->GetWindow(id); };
    Journey::AddStep("open", [=](const std::string& id) { window(id)->Open(); });
    Journey::AddStep("queue", [=](const std::string& id) { window(id)->OpenInQueue(); });
    Journey::AddStep("close", [=](const std::string& id) { window(id)->Close(); });
    Journey::AddStep("tooltip", [=](const std::string& element) {
        const Ref<engine::RectTransform> target = engine::RectTransform::Of(engine::World::Get().Find(element).Get());
        window(std::string(UIConstants::DIALOG_TEXT_TOOLTIP))
            ->Open({}, {target, "This is where the journal lies: quests, photos and friends."});
    });
    Journey::AddStep("energy", [](const std::string& count) {
        // Sets the energy and doesn't add to it; text that is no number gives 0.
        Save()->Progress()->hearts = std::atoi(count.c_str());
        Windows()->HUDManager->UpdateEnergyCount();
    });
    Journey::AddStep("earn", [](const std::string& count) {
        const Ref<StorageController>& storage = Save();
        // With 120 coins, "earn" asks for 121 and "earn 500" for 620.
        storage->Progress()->SetCoins(storage->Progress()->Coins() + (count.empty() ? 1 : std::atoi(count.c_str())));
        storage->SaveAll(false);
        Windows()->NotifyActiveWindows(
            UIEventsValueChangedArgs(UIEventType::CoinsUpdated, storage->Progress()->Coins()));
        std::printf("%d\n", storage->Progress()->Coins());
        // Without this the number could sit in the buffer while the output goes to a pipe, and a
        // waiting reader wouldn't get it yet.
        std::fflush(stdout);
    });
    Journey::AddStep("news",
                     [](const std::string& what) { Game()->UINotifications()->SetViewedNotifier(what, false); });
    Journey::AddStep("conflict", [](const std::string& day) {
        const auto conflict = MakeShared<ConflictCase>();
        conflict->localState = Save()->SavesData();
        // The server's side is made up on the spot: a fresh save that gets the story of the given
        // day.
        conflict->serverState = MakeShared<SavesData>();
        conflict->serverState->Fix();
        *conflict->serverState->qb = StoryAtDay(std::atoi(day.c_str()));
        conflict->behaviour = MakeShared<OnStartResolverBehaviour>();
        GameServer::Instance().conflictResolver.ShowResolvePopup(conflict);
    });
    Journey::AddStep("language", [](const std::string& code) { LocalizationUtils::SwitchLanguage(code, {}); });
}
