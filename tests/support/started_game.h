/*
 * Starts the game and waits until a scene can be played. GameStart prepares the static state, the
 * engine and the accepted rules, but loads nothing until Start. StartedGame chooses the player,
 * calls Start, and runs frames until the garden is open, then keeps the game and the progress for
 * the test.
 */
#pragma once
#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/privacy/privacy_policy_utils.h"
#include "devtools/players.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/ui/interface.h"
#include "location/location_controller.h"
#include "persistence/local_storage.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "services/native_dialog/native_dialog.h"
#include "story/quests/quest_system.h"
#include "support/game_test.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// The whole game with its real content, as it starts for a player who has accepted the rules, without a screen and
// without a network.
struct GameStart : GameTest {
    GameStart() {
        GlobalStorageController::Storage() = {};
        QuestSystem::startsQuestsByItself = false;
        engine::Web::SetReachable(false);
        engine::Screen::Resize(1280, 720);
        engine::Input::Reset();
        engine::StartEngine(world);
        PrivacyPolicyUtils::SetPrivacyPolicyShown(true);
    }
    ~GameStart() override {
        engine::Input::Reset();
        engine::Web::SetReachable({});
    }
    void Start() { world.LoadScene("GameStart"); }
    // The order matters: the loader is asked only once it exists, and the windows only once the
    // game has started. A scene that is current but still under a loading window doesn't count.
    bool IsIn(std::string_view scene) const {
        return SceneLoader::HasInstance() && SceneLoader::Instance()->CurrentSceneName() == scene &&
               SceneLoader::Instance()->LoadingSceneName().empty() && Game()->GameStarted() && !IsCovered();
    }
    static bool IsCovered() {
        const Ref<UIMainController>& windows = Windows();
        // GetWindow is asked only for a window that exists; one that was closed covers nothing.
        for (const char* id : {UIConstants::WINDOW_SCENE_LOADING_SCREEN, UIConstants::WINDOW_HO_LOADING_SCREEN})
            if (windows->HasWindow(id) && !windows->GetWindow(id)->IsClosed()) return true;
        return false;
    }
    // Gives up after 5000 frames, which is 500 seconds of game time at GameTest's tenth of a
    // second a frame.
    bool ComesInto(std::string_view scene) {
        return FramesUntil([&] { return IsIn(scene); });
    }
};

// The player is in the garden: a new one, or one of tests/players/. Most tests begin here.
struct StartedGame : GameStart {
    explicit StartedGame(const char* player = nullptr) {
        if (player) BecomePlayer(player);
        // A pointer turned into a bool: quests start by themselves for a named player, but not for
        // a new one.
        QuestSystem::startsQuestsByItself = player;
        Start();
        // An exception from a fixture's constructor fails the test and keeps its body from running
        // without a game.
        if (!ComesInto("GardenScene")) throw std::runtime_error("the game doesn't start");
        game = Game();
        progress = Save()->Progress();
    }
    Ref<GameController> game;
    Shared<ProgressData> progress;
};
