/*
 * Drives the running game through a lesson and checks that afterwards the board or the room obeys
 * the player again. A test enters a level first, since the checks read the session, the HUD and
 * the windows that the level sets up. Follow then plays the lesson by making the gestures it
 * wishes for, and the two Expect methods look for locks left behind. Forget clears the saved mark
 * of a lesson, so that the same key can be taught again.
 */
#pragma once
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"
#include "engine/ui/toggle.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/hud_controller.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/level_load_controller.h"
#include "match3/session/animation_assistant.h"
#include "match3/session/session_assistant.h"
#include "persistence/player/strings_block.h"
#include "support/touched_game.h"
#include "tutorial/steps/step.h"
#include "tutorial/tutorial_steps.h"

using Match3Engine::Board;
using Match3Engine::Session;
using Tutor = Match3Engine::FUEController;

// What the tests of the lessons inside levels share.
struct LevelLessons : TouchedGame {
    using TouchedGame::TouchedGame;

    static bool IsShown() { return IsTutorialRunning() && Tutor::fueInProgress->action->IsShown(); }
    // Well before any step has lost its patience.
    bool Follow() {
        // The deadline of 12 ends the loop for a lesson that is stuck, and the result is then
        // false. With no lesson running it returns true at once, so it can also follow a
        // StopTutor.
        for (const double end = Clock::Now() + 12; IsTutorialRunning() && Clock::Now() < end; Frame(2))
            if (const auto wish = TutorialWish()) Do(MakeGesture(*wish));
        return !IsTutorialRunning();
    }
    // Tells whether the key was marked and clears it in the same call, so a second call in a row
    // gives false.
    static bool Forget(const std::string& key = "Test") {
        const bool wasSeen = Save()->SavesData()->IsFUEShowed(key);
        Save()->SavesData()->RemoveShowedFUE(key);
        return wasSeen;
    }
    static const auto& All() { return engine::AssetStore::Get<FUESettings>("fue_settings", "FUESettings")->settings; }

    void EnterStall(int level) {
        LevelLoadController::Instance()->EndMatch3Game();
        // The level has to be set between the end of the old game and the start of the new one.
        progress->match3Level = level;
        LevelLoadController::DisableEvent();
        LevelLoadController::Instance()->StartMatch3Game();
        Windows()->GetWindow("TaskPanelDialog")->Close();
        ASSERT_TRUE(Comes([] { return !Match3Engine::Control()->IsInputLocked() && Session()->CanIFinish(); }));
    }
    static void ExpectFreeBoard() {
        EXPECT_TRUE(Session()->showHint);
        EXPECT_FALSE(Match3Engine::Animations()->SwapChecker);
        EXPECT_TRUE(Match3Engine::Control()->IsCurrentHandlerDefault());
        EXPECT_TRUE(Hud()->Object().FindBelow("PauseButton")->Get<engine::Toggle>()->Works());
        for (const auto& slot : Board()->allSlots)
            EXPECT_TRUE(Tutor::MayTouch(*slot) && !slot->lockSwap && !slot->lockDoubleTap);
    }

    static float TimeLeft() {
        return HOEnter()
            .SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>()
            ->RestrictionController->ActiveTime();
    }
    void ExpectFreeRoom() {
        // A paused clock would give the same time twice, so the time left has to shrink within
        // five frames.
        const float before = TimeLeft();
        Frame(5);
        EXPECT_LT(TimeLeft(), before);
        EXPECT_TRUE(HOEnter().HiddenObjectController->Enabled());
        EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
        EXPECT_FALSE(Windows()->GetWindow("Match3FUEDialog")->IsOpened());
    }
};
