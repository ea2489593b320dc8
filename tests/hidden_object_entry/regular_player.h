/*
 * Carries a player through one level for the tests: Select makes the level's data, Enters starts
 * it and waits until it runs, and Wins completes it and waits for the end window. Enters and Wins
 * answer false when their step doesn't come about, so a test can stop there.
 */
#pragma once
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "support/started_game.h"

// In the garden, with four stars in the first room, where a level costs 2 energy, and with the streak open.
struct RegularPlayer : StartedGame {
    RegularPlayer() : StartedGame("regular") {}

    static HOEnterData& Room(int id = 1) { return *HOEnter().GetStandardHOEnterData(id); }
    Shared<HOInitializationData> Select(int room = 1) {
        return game->HOSelectorController()->Select(MakeShared<DefaultProvider>(room));
    }
    bool Begins() {
        // An accepted start isn't a running level yet, so the entry and the controller must both
        // report it.
        return FramesUntil([] { return HOEnter().IsLevelRunning() && HOEnter().HiddenObjectController->Enabled(); });
    }
    bool Enters() { return HOEnter().StartHO(Select()) && Begins(); }
    bool Shows(const char* window) {
        return FramesUntil([=] { return Windows()->GetWindow(window)->State() == DialogState::Open; });
    }
    bool Wins() {
        game->StartRoutine(LevelSteps::Find(-1));
        return Shows(UIConstants::DIALOG_END_LEVEL);
    }
    template <class T> static Ref<T> Window(const char* id) { return Windows()->GetWindow<T>(id); }
    bool IsShown(std::string_view path) {
        const Ref<SceneObject> object = world.Find(path);
        return object && object->IsActive();
    }
};
