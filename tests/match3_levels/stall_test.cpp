/*
 * Drives the whole started game through a level and back: entering, winning, losing, leaving and
 * paying. A test sets the level in the player's progress, enters it, waits frame by frame until
 * the player has the turn, then brings about an ending through the level logic and presses the
 * buttons of the window that opens. Coins, lives, keys and level number are noted beforehand and
 * compared afterwards. Buttons are often pressed twice in a row, as the second press must neither
 * pay nor charge again. Wins promised but not yet paid are settled by resetting the game.
 */
#include "core/scenes/scene_loader.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/feedback/user_feedback_block.h"
#include "data/feedback/user_feedback_controller.h"
#include "devtools/match3/bare_board.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "engine/ui/input_field.h"
#include "events/special_events/special_events_controller.h"
#include "events/subscription/subscription_event.h"
#include "events/tower/streak_event.h"
#include "location/camera/camera_controller.h"
#include "match3/board/chip_set.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/cheats_logic.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/settings_panel.h"
#include "match3/input/control_assistant.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/looks/field_camera.h"
#include "match3/managers/task_logic.h"
#include "match3/session/session_assistant.h"
#include "match3/windows/booster_dialogs.h"
#include "match3/windows/complete_level_dialog.h"
#include "match3/windows/losing_dialogs.h"
#include "persistence/match3/match3_block.h"
#include "support/started_game.h"
#include "ui/ui_constants.h"

namespace {

using namespace Match3Engine;

struct Stall : StartedGame {
    Stall() : StartedGame("settled") {}

    template <class T> Ref<T> Await(const char* window) {
        // Throws instead of asserting, because a fatal assertion can't be used in a function that
        // returns a value. The test ends there and never works with a window that hasn't opened.
        if (!FramesUntil([&] { return Windows()->IsOpened(window); }))
            throw std::runtime_error(window + std::string(" doesn't open"));
        Frame(5);
        return Windows()->GetWindow<T>(window);
    }
    bool GetsTurn() {
        return FramesUntil([] {
            // All three are needed: the field can be shown while input is still locked, and input
            // can be free while pieces are still moving.
            return FieldCamera::Instance()->IsFieldShown && !Control()->IsInputLocked() && BareBoard::Unrest().empty();
        });
    }
    void Enter(int level) {
        // Set before the start, since the level to load is taken from the player's progress. A
        // failed assertion below leaves only this helper, not the test that called it.
        progress->match3Level = level;
        LevelLoadController::Instance()->StartMatch3Game();
        ASSERT_TRUE(GetsTurn());
    }
    static void MeetGoals() {
        // The goal is held by reference, so each Collect shows in the loop's condition; with a
        // copy the loop would never end.
        for (const CollectingProgressData& goal : Logic()->Collecting())
            while (!goal.IsTargetComplete()) Logic()->Collect({.id = goal.id, .simple = true});
    }
    Ref<OutOfMovesDialog> RunOutOfMoves() {
        // No move is played: setting the count to zero is enough to bring up the dialog.
        Logic()->SetMovesCount(0);
        return Await<OutOfMovesDialog>("OutOfMovesDialog");
    }
    static int Lives() { return LivesController::Instance()->GetLivesAmount(); }
};

TEST_F(Stall, WithoutItsPiecesThePlayerStaysInTheGarden) {
    using engine::AssetStore;
    // The pieces must be closed as well as hidden from the search, or those already open could
    // still serve the level.
    AssetStore::Close("match3", AssetStore::Taken::Stays);
    AssetStore::SetFolders({folder}); // the bundle has gone
    LevelLoadController::Instance()->StartMatch3Game();
    EXPECT_TRUE(Windows()->IsOpened("GameInfoDialog"));
    EXPECT_FALSE(LevelLoadController::Instance()->IsPlaying());
    EXPECT_TRUE(Game()->GetMainCamera()->Object().IsActive());

    // With the folders back, the same running game can enter a level, so the refusal has left
    // nothing stuck.
    AssetStore::SetFolders(engine::ContentFolders());
    Enter(1);
}

TEST_F(Stall, AWinPaysOnceAndLeadsHome) {
    Enter(1);
    const int coins = progress->Coins(), keys = progress->Keys(), lives = Lives();
    // Taken before the goals are met, while the moves are still unspent: each one left is worth at
    // least a coin on top of the level's own reward.
    const int atLeast = LevelLoadController::Instance()->currLevelBalance->coins + Logic()->MovesCount();
    MeetGoals();
    const auto window = Await<CompleteLevelDialog>("CompleteLevelDialog");
    // The coins are already there when the window opens. Neither press of the button may add to
    // them.
    const int won = progress->Coins() - coins;
    EXPECT_GE(won, atLeast);
    window->ButtonContinueAction();
    window->ButtonContinueAction();
    ASSERT_TRUE(FramesUntil([&] { return !HUDController::Current() && IsIn("GardenScene"); }));
    EXPECT_EQ(progress->Coins(), coins + won);
    EXPECT_EQ(progress->Keys(), keys + 1);
    EXPECT_EQ(progress->match3Level, 2);
    EXPECT_EQ(Lives(), lives);
    // The promise made for the win has been settled, so a later reset has nothing left to pay.
    EXPECT_EQ(Save()->SavesData()->match3Block->promisedCoins, 0);
}

TEST_F(Stall, WhatIsLeftOfPowerupsPays) {
    // The -1 is no radius here; it only selects the branch that places a rainbow.
    constexpr int Pinwheel = -1, DoublePopper = 5;
    for (const auto& [radius, pays] : {std::pair{Pinwheel, 2}, {DoublePopper, 5}}) {
        // Each win moves the player on, so the second turn has to set level 1 again.
        Enter(1);
        const int coins = progress->Coins();
        // One coin for each move left and the level's own reward; anything beyond that comes from
        // the one powerup placed below.
        const int without = LevelLoadController::Instance()->currLevelBalance->coins + Logic()->MovesCount();
        const auto anywhere = [](Match3Engine::Slot& slot) { return Logic()->RandomSlotForBombCondition(slot); };
        if (radius == Pinwheel)
            Board()->ReplaceRandomChipToRainbow(anywhere);
        else
            Board()->ReplaceRandomChipToPowerup(radius, anywhere, false);
        MeetGoals();
        Await<CompleteLevelDialog>("CompleteLevelDialog")->ButtonContinueAction();
        ASSERT_TRUE(FramesUntil([&] { return !HUDController::Current() && IsIn("GardenScene"); }));
        EXPECT_EQ(progress->Coins() - coins, without + pays) << radius;
    }
}

TEST_F(Stall, AWinThatIsPaidLaterCountsInARowOfWins) {
    // Looked up anew at each call, so that after the reset the value comes from the event as it
    // then stands.
    const auto tower = [] { return Game()->SpecialEvents()->GetSpecialItemById("Streak")->GetPart<StreakEventPart>(); };
    game->SpecialEvents()->RunNow("Streak", 86400);
    ASSERT_TRUE(FramesUntil([] { return Game()->SpecialEvents()->GetSpecialItemById("Streak")->Started(); }));
    Enter(1);
    tower()->ProgressLevels = 2;
    Logic()->SetMovesCount(5);
    // Only the promise is made and no window is opened. The reset settles it, which moves the
    // level from 1 to 2 and the row of wins from 2 to 3.
    LevelFinishHandler::PromiseWin(100);
    game->Reset();
    EXPECT_EQ(progress->match3Level, 2);
    EXPECT_EQ(tower()->ProgressLevels, 3);
}

TEST_F(Stall, AWinInAnEventThatIsPaidLaterCountsThere) {
    game->SpecialEvents()->RunNow("Exam", 86400);
    const auto exam = Game()->SpecialEvents()->GetSpecialItemById("Exam");
    ASSERT_TRUE(FramesUntil([&] { return exam->Started(); }));
    // An event keeps a level number of its own, apart from the player's main one, which must stay
    // at 1 throughout.
    const auto level = [] { return Save()->SavesData()->match3Block->GetMatch3Data(Match3Type::Event, "Exam")->level; };
    EXPECT_EQ(level(), 1);
    LevelLoadController::SetMatch3Type(Match3Type::Event);
    LevelLoadController::PromoType = "Exam";
    const int coins = progress->Coins();
    LevelFinishHandler::PromiseWin(30);
    game->Reset();
    EXPECT_EQ(level(), 2);
    EXPECT_EQ(progress->Coins(), coins + 30);
    EXPECT_EQ(progress->match3Level, 1);
    // Settling the event's win also ends the event's mode, so the next start is an ordinary level.
    EXPECT_EQ(LevelLoadController::GetMatch3Type(), Match3Type::Default);
}

TEST_F(Stall, ASubscriptionAlsoAddsToAWinThatIsPaidLater) {
    game->SpecialEvents()->subscriptions->items.front()->StartEvent();
    Enter(1);
    Match3Engine::LevelFinishHandler::PromiseWin(100);
    // The addition is made when the win is promised, not when it is paid: 100 becomes 150 before
    // any reset.
    EXPECT_EQ(Save()->SavesData()->match3Block->promisedCoins, 150);
}

TEST_F(Stall, TheLastMoveMayStillWin) {
    Enter(1);
    // No frame passes between running out of moves and meeting the goals, so the game sees both at
    // once, and the win has to take precedence.
    Logic()->SetMovesCount(0);
    MeetGoals();
    Await<CompleteLevelDialog>("CompleteLevelDialog");
    EXPECT_FALSE(Windows()->HasWindow("OutOfMovesDialog"));
}

TEST_F(Stall, MovesAreSoldForTheirPriceOrNotAtAll) {
    Enter(3);
    // A reference into the settings, so that the prices and moves changed below are the ones that
    // the dialog offers.
    auto& deals = ResourceManager::GetGameSettings()->FailMoveSO()->Items;
    const int coins = progress->Coins();
    const auto window = RunOutOfMoves();
    window->ButtonPlayAction();
    // The second press finds the deal already made: one price is taken and the moves are granted
    // once.
    window->ButtonPlayAction();
    EXPECT_EQ(progress->Coins(), coins - deals[1].price);
    EXPECT_EQ(Logic()->MovesCount(), deals[1].moves);
    ASSERT_TRUE(GetsTurn());

    // Two deals that must be refused. The first costs what the player had at the start, which is
    // too much now that deals[1] has been paid for; the second is affordable but brings no moves.
    for (const auto& [price, moves] : {std::pair{coins, 5}, {10, 0}}) {
        deals[2].price = price;
        deals[2].moves = moves;
        // The first turn comes from a running level and has to run out of moves again. After its
        // refusal the dialog is still open, so the second turn only shows it the changed deal.
        if (Windows()->IsOpened("OutOfMovesDialog"))
            window->SetData(2);
        else
            RunOutOfMoves();
        Windows()->GetWindow<OutOfMovesDialog>("OutOfMovesDialog")->ButtonPlayAction();
        Frame(10);
        // Still the amount after the one good purchase: a refusal takes nothing and leaves the
        // dialog open for another choice.
        EXPECT_EQ(progress->Coins(), coins - deals[1].price);
        EXPECT_EQ(Logic()->MovesCount(), 0);
        EXPECT_TRUE(Windows()->IsOpened("OutOfMovesDialog"));
    }
}

TEST_F(Stall, GivingUpTakesOneLifeAndAnotherTryBeginsAnew) {
    Enter(3);
    const int lives = Lives(), moves = Logic()->MovesCount();
    const auto window = RunOutOfMoves();
    window->ButtonCloseAction();
    // Closed twice, yet one life is lost.
    window->ButtonCloseAction();
    EXPECT_EQ(Lives(), lives - 1);
    Await<TryLevelAgainDialog>("TryLevelAgainDialog")->ButtonRetryAction();
    ASSERT_TRUE(GetsTurn());
    // The new try starts with the full count, not with the zero at which the last one ended, and
    // takes no further life.
    EXPECT_EQ(Logic()->MovesCount(), moves);
    EXPECT_EQ(progress->match3Level, 3);
    EXPECT_EQ(Lives(), lives - 1);
}

TEST_F(Stall, LeavingTwiceAsksOnceAndTheBoardGoesOn) {
    Enter(3);
    // Something has to be done on the board first, as a level without a move is left at once,
    // which the next test shows.
    Session()->Act([] { return true; });
    const auto settings = Hud()->GetInChildren<UIMatch3SettingsPanel>();
    settings->OnButtonCloseMatch3Click();
    Frame();
    settings->OnButtonCloseMatch3Click();
    // Here the play button means staying. If the second click had left a pause or a lock behind,
    // the turn wouldn't come back, and the message then names what is still restless.
    Await<QuitMatch3Dialog>("QuitMatch3Dialog")->ButtonPlayAction();
    EXPECT_TRUE(GetsTurn()) << BareBoard::Unrest();
}

TEST_F(Stall, LeavingBeforeTheFirstMoveIsFreeAndTheGardenIsSeenAsBefore) {
    game->GetMainCamera()->ZoomCamera(1.3f, true, false);
    Frame(5);
    game->GetMainCamera()->MoveCameraByTargetPositionImmediately({-100, 75}, CommandPriority::Default);
    Frame(5);
    // Noted after the zoom and the move have had their frames, and before the level takes the
    // screen.
    const Vector3 view = game->GetMainCamera()->GetPosition();
    Enter(3);
    const int lives = Lives();
    // Nothing has been played, so no question comes and no life is taken.
    Hud()->TryCloseWindowByEscapeButton();
    ASSERT_TRUE(FramesUntil([&] { return !HUDController::Current() && IsIn("GardenScene"); }));
    EXPECT_EQ(Lives(), lives);
    // Gives the garden's camera time to drift before it is compared, so that a view restored only
    // for a moment would show.
    Frame(20);
    EXPECT_LT((game->GetMainCamera()->GetPosition() - view).Length(), 0.01f);
    EXPECT_NEAR(game->GetMainCamera()->GetCurrentZoomValue(), 1.3f, 0.01f);
    Enter(4);
}

TEST_F(Stall, ALevelThatCannotBeReadLeavesThePlayerInTheGarden) {
    engine::ExpectedErrors errors;
    // One level number that has no resource, and one event name that tries to step to another
    // folder. Both must end in the same message and the same error.
    for (const auto& [level, promo] : {std::pair{999, ""}, {1, "x/../Default"}}) {
        progress->match3Level = level;
        LevelLoadController::PromoType = promo;
        LevelLoadController::Instance()->StartMatch3Game();
        EXPECT_FALSE(LevelLoadController::Instance()->IsPlaying());
        // Closed and given ten frames below, so that the next turn can't mistake this window for
        // its own.
        Await<BaseDialog>("GameInfoDialog")->Close();
        EXPECT_NE(errors.Take().find("No such resource"), std::string::npos);
        Frame(10);
    }
    LevelLoadController::DisableEvent();
}

TEST_F(Stall, ALevelIsReadOnceAndIsEasierOnlyWhileItIsLostAgainAndAgain) {
    LevelLoadController& levels = *LevelLoadController::Instance();
    // Read ahead of the level. The comparison further down is of pointers, so it proves that
    // entering used this very object and didn't read the level again.
    const Shared<FieldData> read = levels.GetFieldData(10);
    int loads = 0;
    // A finished load counts only if the level logic exists by then.
    levels.OnFinishLoad.Add(&levels, [&] { loads += bool(Logic()); });
    // Three losses in a row make the level easier by leaving grapes out of the chips. With the row
    // set back to 0 and the level loaded again, they return.
    Save()->SavesData()->match3Block->defaultLevelLosingStreak = 3;
    Enter(10);
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(levels.currFieldData, read);
    EXPECT_FALSE(ChipSet::HasChip(ChipType::Grape));
    Save()->SavesData()->match3Block->defaultLevelLosingStreak = 0;
    // The running session is ended first, so that the level can be loaded again in place.
    Session()->EndSession();
    levels.LoadCurrLevel();
    EXPECT_TRUE(ChipSet::HasChip(ChipType::Grape));
}

TEST_F(Stall, EveryKindOfRowBuildsItsBoard) {
    LevelLoadController& levels = *LevelLoadController::Instance();
    for (const Match3Type type : {Match3Type::Infinity, Match3Type::FUE}) {
        if (type == Match3Type::FUE)
            levels.LoadFUELevel(2, {});
        else
            levels.SetLevelSequence(type);
        Enter(2);
        // Both rows lead to the same level here, so the number 2 must give the same id whichever
        // way it was chosen.
        EXPECT_EQ(levels.currFieldData->LevelId, "st002");
        Hud()->TryCloseWindowByEscapeButton();
        ASSERT_TRUE(
            FramesUntil([&] { return !HUDController::Current() && !SceneLoader::Instance()->IsSceneLoading(); }));
    }
    LevelLoadController::DisableEvent();
}

TEST_F(Stall, LizardsComeBackForTheirPrice) {
    Enter(91);
    const int coins = progress->Coins();
    // The dialog is opened by hand over a paused board. Paying must therefore also end the pause,
    // or the turn awaited at the end wouldn't come.
    Session()->PauseSession();
    Windows()->GetWindow("LizardRunAwayDialog")->Open();
    const auto window = Await<LizardRunAwayDialog>("LizardRunAwayDialog");
    window->ButtonPlayAction();
    window->ButtonPlayAction();
    EXPECT_EQ(progress->Coins(), coins - ResourceManager::GetGameSettings()->lostLizardDealPrice);
    EXPECT_TRUE(GetsTurn());
}

TEST_F(Stall, BoostersAreChargedAndGrantedOrTheBankOpens) {
    const auto row = Read<UIBuyBoostersPanel>("<UIBuyBoostersPanel/>");
    const int price = ResourceManager::GetGameSettings()->GetBoosterPrice(BoosterType::Radar);
    const int had = game->GetBoosterCount(BoosterType::Radar);
    const auto buyTwo = [&] {
        row->OpenBuyBoosterWindow(BoosterType::Radar);
        const auto window = Await<BuyBoosterDialog>("BuyBoosterDialog");
        // One less and then one more: two boosters are bought, as the sums below show.
        window->SubstractBooster();
        window->AddBooster();
        window->ButtonBuyAction();
        Frame(10);
    };
    // Leaves exactly three times the price. The first purchase of two takes it to one price; the
    // second would need two, so nothing is charged or granted and the other dialog opens.
    game->CurrencyGetter()->FindForCoins()->TrySpendCoins(progress->Coins() - 3 * price, false, true);
    for (const bool isShort : {false, true}) {
        buyTwo();
        EXPECT_EQ(progress->Coins(), price);
        EXPECT_EQ(game->GetBoosterCount(BoosterType::Radar), had + 2);
        EXPECT_EQ(Windows()->IsOpened("NotEnoughCoinsDialog"), isShort) << "so early in the story there is no bank yet";
    }
}

TEST_F(Stall, OnlyTestersHaveCheats) {
    Enter(1);
    EXPECT_FALSE(CheatsLogic::HasInstance());
    Hud()->TryCloseWindowByEscapeButton();
    ASSERT_TRUE(FramesUntil([&] { return !HUDController::Current() && !SceneLoader::Instance()->IsSceneLoading(); }));

    // Set between two visits, since the cheats are looked for when a level is entered.
    ResourceManager::GetGeneralSettings()->QACheatMode = true;
    Enter(1);
    Hud()->OnSettingsPressed(true);
    const auto press = [](const std::string& name) {
        // Found by name at each press, as going to another level replaces the panel.
        const Ref<engine::Button> button = engine::World::Get().Find("devPanel/" + name)->Get<engine::Button>();
        ASSERT_TRUE(button->Object().IsActive());
        button->onClick.Raise(*button, {});
    };
    CheatsLogic::Instance()->GetInChildren<engine::InputField>()->SetText("999");
    press("go");
    ASSERT_TRUE(GetsTurn());
    // A number beyond the last playable level is cut down to that level.
    EXPECT_EQ(Logic()->CurrLevelId(), ResourceManager::GetGameSettings()->playableLevelsLimit);
    for (const char* powerup : {"cracker", "popper", "barrel", "rocket", "pinwheel"}) press(powerup);
    // Each of the five buttons must have placed a powerup of its own, none on top of another.
    EXPECT_EQ(std::ranges::count_if(Board()->GetChips<Chip>(),
                                    [](const Ref<Chip>& chip) { return chip->powerup != Chip::PowerupType::None; }),
              5);
    const int coins = progress->Coins();
    press("FinishButton");
    const auto won = Await<CompleteLevelDialog>("CompleteLevelDialog");
    EXPECT_FALSE(won->Object().FindBelow("next")->IsActive()) << "there is no further one";
    // Even a win by cheat pays within bounds, at most 100 coins.
    EXPECT_LE(progress->Coins(), coins + 100);
}

TEST(Match3LevelType, AFilterWithoutAKeyPassesAllOfItsKind) {
    const Match3LevelType spring{Match3Type::Event, "spring"}, any{Match3Type::Event, ""};
    // The filter is the object and the level the argument, and this isn't symmetrical: an empty
    // key accepts spring, but spring doesn't accept an empty key. A different kind is refused even
    // by the empty key.
    EXPECT_TRUE(any.CheckFilter(spring));
    EXPECT_TRUE(spring.CheckFilter(spring));
    EXPECT_FALSE(spring.CheckFilter(any));
    EXPECT_FALSE(any.CheckFilter({}));
}

TEST_F(Stall, PastTheLastLevelThereIsAWordInstead) {
    progress->match3Level = ResourceManager::GetGameSettings()->playableLevelsLimit;
    // The limit itself is still a level; one more is where the window takes its place.
    EXPECT_GE(LevelLoadController::Instance()->GetLevelComplexity(progress->match3Level), 0);
    ++progress->match3Level;
    LevelLoadController::OpenStall();
    Await<BaseDialog>("GameInfoDialog");
    EXPECT_EQ(LevelLoadController::GetMatch3Type(), Match3Type::Default);
}

TEST_F(Stall, AsksForStarsAtEveryFewLevelsAndNotTooOften) {
    UsersFeedbackSettings& settings = *ResourceManager::GetUserFeedbackSettings();
    settings.minLevelSeed = 10;
    settings.maxLevelSeed = 14;
    Save()->SavesData()->uf->levelSeed = 12;
    // Moves the player to the level and tells whether the window was shown there.
    const auto asksAt = [&](int level) {
        progress->match3Level = level;
        return game->UserFeedback()->TryDisplayLevelFeedbackWindow();
    };
    for (const int level : {7, 11, 13}) EXPECT_FALSE(asksAt(level)) << level;
    EXPECT_TRUE(asksAt(17));
    // Closed first, so that the refusal at 22 comes from the question having been asked five
    // levels earlier and not from a window still in the way.
    Await<BaseDialog>("LevelFeedbackDialog")->Close();
    Frame(10);
    EXPECT_FALSE(asksAt(22));
}

} // namespace
