/*
 * Checks what the player sees of the HUD and the windows by driving the game through its
 * controllers, keys and touches and then reading the scene objects. HudTest takes GameUI from a
 * started game, and its helpers turn the visible parts into one string for the tests to compare.
 * The HUD and the windows move over several frames, so a test changes something, lets frames pass
 * and then looks. Other fixtures walk into levels with scripted journeys, and the table behind
 * them also decides which windows the general open-and-close test leaves out.
 */
#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/animation/animation.h"
#include "engine/app/journey.h"
#include "engine/input/input.h"
#include "engine/text/amount.h"
#include "engine/ui/canvas.h"
#include "match3/levels/level_load_controller.h"
#include "persistence/bundles/location/location_assets_holder.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saved_value.h"
#include "persistence/storage_controller.h"
#include "support/started_game.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/ui_game_window.h"
#include "ui/popups/small_dialogs.h"
#include "ui/ui_constants.h"
#include "ui/widgets/switches.h"
#include "ui/windows/type_message.h"

namespace {

// The game's own HUD and windows, as they are in the content.
struct HudTest : StartedGame {
    // The window comes out of ui, so ui has to be set first. The five frames let the HUD settle
    // before a test body starts.
    HudTest() {
        ui = Windows();
        hud = ui->GetWindow<UIGameWindow>("GameUI");
        Frame(5);
    }
    // Looks below the GameUI object by name and takes the part for granted: a name that isn't in
    // the layout has no object to ask.
    bool Sees(const char* part) { return hud->Object().FindBelow(part)->IsActive(); }
    // Amounts go through WithPlainAmounts, so a test can expect bare digits such as "1250" however
    // the label groups or decorates them.
    std::string TextOf(const char* part) {
        return engine::WithPlainAmounts(hud->Object().FindBelow(part)->Get<engine::Text>()->GetText());
    }
    // What is on the screen once everything has come to rest.
    std::string Shown() {
        Frame(5);
        // Parts are added in the order of this list, whatever order they appeared in, each with a
        // space behind it. With only coins and energy up the result is "energy coins ", and with
        // nothing up it is empty.
        std::string text;
        for (const char* part : {"energy", "coins", "keys", "stars", "settings", "journal", "play"})
            if (Sees(part)) text += std::string(part) + " ";
        return text;
    }
    // The key is down for one whole frame before it is released, so code that polls once a frame
    // gets to see it. The frames after that let a window it opened or closed get going.
    void Press(engine::Key key) {
        engine::Input::FeedKey(key, true);
        Frame();
        engine::Input::FeedKey(key, false);
        Frame(5);
    }
    void PressBack() { Press(engine::Key::Back); }

    Ref<UIMainController> ui;
    Ref<UIGameWindow> hud;
};

// Has to match the order and the trailing space that Shown() produces, so a new part goes into
// both.
const std::string all = "energy coins keys stars settings journal play ";

} // namespace

TEST_F(HudTest, ShowsAndHidesByGroups) {
    using Top = TopHUDConstraints;
    HUDManager& huds = *ui->HUDManager;
    EXPECT_EQ(Shown(), all);
    // The elements named are the ones that stay: keys, stars and settings go, while the bottom row
    // isn't touched.
    huds.ShowTopElements(Top::COINS | Top::ENERGY, HUDSortingLayer::Override);
    EXPECT_EQ(Shown(), "energy coins journal play ");
    EXPECT_EQ(hud->CurrentConstraints(), Top::COINS | Top::ENERGY);
    // The two calls read their constraint in opposite ways. HideDirectTopElement takes away the
    // element it names, here the coins, while HideBottomElements keeps the one it names, so the
    // journal stays and play goes.
    huds.HideDirectTopElement(UIAnimationMode::Default, Top::COINS, HUDSortingLayer::Default);
    huds.HideBottomElements(UIAnimationMode::Immediate, BotHUDConstrains::JOURNAL, HUDSortingLayer::Default);
    EXPECT_EQ(Shown(), "energy journal ");
    huds.HideHUD(UIAnimationMode::Default);
    EXPECT_EQ(Shown(), "");
    // The name of the current scene alone decides here: in a level ShowHUD() leaves the HUD
    // hidden, and back in the garden the same call works again.
    SceneLoader::Instance()->SetCurrentSceneName("HiddenObject");
    huds.ShowHUD();
    EXPECT_EQ(Shown(), "") << "in a level";
    SceneLoader::Instance()->SetCurrentSceneName("GardenScene");
    huds.ShowHUD();
    // Hides at once in the middle of the showing animation and shows again without a frame
    // between. Neither the interrupted animation nor the hiding may win over the last call.
    huds.HideHUD(UIAnimationMode::Immediate);
    huds.ShowHUD(); // while others are on their way
    EXPECT_EQ(Shown(), all);
}

TEST_F(HudTest, ASecondGardenCanBeReachedOnceTheFirstStands) {
    const Ref<SceneObject> way = hud->SwitchSceneButton();
    const Ref<SceneLoader> scenes = SceneLoader::Instance();
    // The button is only brought up to date by UpdateIcons(), so reading it without that call
    // would give the state from before the quest was completed.
    const auto isOffered = [&] {
        hud->UpdateIcons();
        return way->IsActiveSelf();
    };
    // One assignment serves both: the quest that unlocks the second garden is set in the settings,
    // and its name is kept to complete that same quest below.
    const std::string last = ResourceManager::GetGameSettings()->maxQuestOnGardenScene = "training_1_lamp";
    EXPECT_FALSE(isOffered());
    // Brings the story up to the gate first, then completes the lamp quest that was named as the
    // last one of the garden.
    game->Locations()->CheatsProgress("training_1_gate");
    QuestSystem::Instance()->GetQuestByName(last)->Complete(true);
    EXPECT_TRUE(isOffered());
    const auto button = way->Get<Palmcrest::UI::HUD::Elements::UISceneSwitchButton>();
    scenes->SetCurrentSceneName("BuddyScene");
    // The click is sent straight to the component, so the refusal must come from its own check of
    // the scene and not from the button being hidden.
    button->OnSceneSwitchButtonClick();
    EXPECT_EQ(scenes->LoadingSceneName(), "") << "only from one garden to the other";
    scenes->SetCurrentSceneName("GardenScene");
    button->OnSceneSwitchButtonClick();
    EXPECT_EQ(scenes->LoadingSceneName(), "MysteryHotelScene");
}

TEST_F(HudTest, CountsWhatThePlayerHas) {
    Save()->Progress()->SetCoins(1250);
    hud->UpdateElements();
    EXPECT_EQ(TextOf("coinsCount"), "1250");
    // The event carries its own amount and the label shows that, while the saved progress still
    // has 1250. That is why UpdateCoinsCount() below takes the label back from 1300 to 1250.
    ui->NotifyActiveWindows(UIEventsValueChangedArgs(UIEventType::CoinsUpdated, 1300));
    EXPECT_EQ(TextOf("coinsCount"), "1300");
    ProgressData& progress = *Save()->Progress();
    const std::string before = TextOf("starsCount");
    progress.SetStars(7);
    // Refreshing the coins must leave the stars label alone even though the progress already has
    // 7; only UpdateStarsCount() brings that number up.
    hud->UpdateCoinsCount();
    EXPECT_EQ(TextOf("coinsCount"), "1250");
    EXPECT_EQ(TextOf("starsCount"), before) << "they may still be flying";
    hud->UpdateStarsCount();
    EXPECT_EQ(TextOf("starsCount"), "7");
    // Below the limit, 38 of 40, the recovery part is shown. At 40 of 40 there is nothing left to
    // recover and it goes.
    progress.livesLimit = 40;
    progress.hearts = 38;
    hud->UpdateEnergyCount();
    EXPECT_EQ(TextOf("energyCount"), "38/40");
    EXPECT_TRUE(Sees("recovery"));
    progress.hearts = 40;
    hud->UpdateEnergyCount();
    EXPECT_FALSE(Sees("recovery"));
}

TEST_F(HudTest, BadgesStayUntilThePlayerHasLooked) {
    UINotificationsController& news = *game->UINotifications();
    EXPECT_FALSE(Sees("journalBadge"));
    // False means not looked at yet. Two separate notifiers feed the one badge on the journal, so
    // it may only go once both are viewed.
    news.SetViewedNotifier("Quests", false);
    news.SetViewedNotifier("StoryPhotos", false);
    Save()->SaveAll(false);
    EXPECT_TRUE(Sees("journalBadge"));
    news.SetViewedNotifier("Quests", true);
    EXPECT_TRUE(Sees("journalBadge")) << "there are photos too";
    EXPECT_EQ(Save()->Progress()->uiNotificationsFlags, UINotificationsFlags::NewStoryPhoto);
    news.SetViewedNotifier("StoryPhotos", true);
    EXPECT_FALSE(Sees("journalBadge"));
    // The only SaveAll() came while both were still unseen, so a stored "0" shows that marking
    // something as viewed reaches the storage without another save.
    EXPECT_EQ(SavedValue("Progress.UINotificationsFlags"), "0") << "however the game ends now";
}

TEST_F(HudTest, TheBackKeyClosesTheTopmostWindowOrAsksToQuit) {
    PressBack();
    const Ref<BaseDialog> quit = ui->GetWindow("QuitGameDialog"), message = ui->GetWindow("LostConnectionDialog");
    EXPECT_TRUE(quit->IsOpened());
    // Opened after the quit dialog, so it lies on top, and one press may close only this one.
    message->Open();
    PressBack();
    EXPECT_TRUE(message->IsClosed());
    EXPECT_TRUE(quit->IsOpened());
    // While the hold is kept the key does nothing, neither closing the dialog nor opening another.
    // After Release() the same press closes it.
    Hold blocked = ui->BlockEscapeButton.Take();
    PressBack();
    EXPECT_TRUE(quit->IsOpened());
    blocked.Release();
    PressBack();
    EXPECT_TRUE(quit->IsClosed());
    // The other half of the rule: in the menu scene a press with no dialog open doesn't bring up
    // the question, as it did in the garden at the start.
    SceneLoader::Instance()->SetCurrentSceneName("MenuScene");
    PressBack();
    EXPECT_TRUE(quit->IsClosed());
}

TEST_F(HudTest, OnlyDevelopersHideTheInterfaceWithAKey) {
    ui->Object().Add<UIDisabler>();
    // Sets both conditions, presses the key and reports whether the canvas is off. The state
    // carries over from call to call, so the order of the four checks matters: the third switches
    // the interface off and the fourth switches it on again.
    const auto isHiddenAfterKey = [&](bool debug, bool typing) {
        ResourceManager::GetGeneralSettings()->DebugMode = debug;
        if (typing)
            engine::Input::ShowKeyboard({});
        else
            engine::Input::HideKeyboard();
        Press(engine::Key('u'));
        return !ui->GetUICanvas().IsEnabled();
    };
    EXPECT_FALSE(isHiddenAfterKey(false, false));
    EXPECT_FALSE(isHiddenAfterKey(true, true));
    EXPECT_TRUE(isHiddenAfterKey(true, false));
    EXPECT_FALSE(isHiddenAfterKey(true, false)) << "the second time brings it back";
}

TEST_F(HudTest, AMessageOnTheScreenStays) {
    std::string told;
    // Each callback adds its own letter, so the string tells which of them ran and how often.
    const auto tell = [&](const char* what) { return [&told, what](PopupCallbackParameters) { told += what; }; };
    const Ref<BaseDialog> message = ui->GetWindow("LostConnectionDialog");
    message->Open(tell("a"), {TypeMessage::InsufficientMemory});
    // The message is already open, so this second call changes neither its text nor its callback:
    // the title remains that of the first type, and closing adds only "a".
    message->Open(tell("b"), {TypeMessage::CheckConnection});
    EXPECT_EQ(message->Object().FindBelow("title")->Get<engine::Text>()->GetText(), "No room left");
    Frame(5);
    message->Close();
    EXPECT_EQ(told, "a");
}

TEST_F(HudTest, CodeWaitsInTheQueueOfWindows) {
    int runs = 0;
    bool done = false;
    const Ref<BaseDialog> window = ui->GetWindow("SettingsDialog"), place = ui->GetWindow(UIConstants::DIALOG_FAKE);
    window->Open();
    // Puts code in line behind the open window. The action runs once when its turn comes, and the
    // function is asked until it returns true; until then the placeholder stays open and keeps its
    // place in the queue.
    place->ForceOpenInQueue({}, {Action<>([&] { ++runs; }), std::function<bool()>([&] { return done; })});
    Frame(5);
    EXPECT_EQ(runs, 0);
    window->Close();
    Frame(5);
    // Exactly one, although five frames have passed since the place opened.
    EXPECT_EQ(runs, 1);
    EXPECT_TRUE(place->IsOpened());
    done = true;
    Frame(3);
    EXPECT_TRUE(place->IsClosed());
}

// The windows that only open in a level, and the steps of a journey that lead there.
struct PartOfALevel {
    // The window's name, which also becomes the name of its test, so no two entries may share it.
    std::string id;
    // Steps for engine::Journey, played in this order, each to its end before the next.
    std::vector<std::string> way;
};
// GoogleTest finds this by its name and prints the id when a test fails, instead of the raw bytes
// of the struct.
void PrintTo(const PartOfALevel& part, std::ostream* out) { *out << part.id; }
// Has to stand above the table, which copies it: globals of one file are initialised from top to
// bottom.
const std::string search = "level ho_1_gates words";
// Also the list of exceptions for EveryLayoutOpensAndCloses, so a window entered here is tested in
// its level and no longer from the garden.
const PartOfALevel partsOfALevel[] = {
    {"PauseDialog", {search, "tap pause"}},
    {"HOExitDialog", {search, "back"}},
    {"TimesOutDialog", {search, "clock 1"}},
    {"OutOfTimeDialog", {search, "clock 1"}},
    {"LoseLevelDialog", {search, "window LoseLevelDialog"}},
    {"CoolDownHoDialog", {search, "window CoolDownHoDialog"}},
    {"ProgressRewardsHintDialog", {search, "find 4", "advance 1", "window ProgressRewardsHintDialog"}},
    {"SceneCompleteDialog", {search, "find all"}},
    {"EndLevelDialog", {search, "find all"}},
    {"HUDController", {"match3 3"}},
    {"QuitMatch3Dialog", {"match3 14", "move", "wait turn", "tap PauseButton", "advance 0.4", "tap QuitButton"}},
    {"OutOfMovesDialog", {"match3 14", "moves 1", "move"}},
    {"LizardRunAwayDialog", {"match3 3", "window LizardRunAwayDialog"}},
    {"TryLevelAgainDialog", {"match3 3", "window TryLevelAgainDialog"}},
    {"CompleteLevelDialog", {"match3 3", "moves 99", "move all"}},
};

struct WindowOfALevel : StartedGame, testing::WithParamInterface<PartOfALevel> {
    WindowOfALevel() : StartedGame("regular") {}
};

TEST_P(WindowOfALevel, OpensAndClosesThere) {
    for (const std::string& step : GetParam().way) {
        // A null owner leaves the handle as the only way to follow the step. Waiting for it keeps
        // the steps from overlapping, and the message names the step that got stuck.
        const RoutineHandle playing = world.routines.Start(nullptr, engine::Journey::Play(step));
        ASSERT_TRUE(FramesUntil([&] { return !playing.IsRunning(); })) << step;
    }
    const Ref<BaseDialog> window = Windows()->GetWindow(GetParam().id);
    ASSERT_TRUE(FramesUntil([&] { return window->State() == DialogState::Open; }));
    window->Close();
    Frame(6);
    // Leaving a level may take the window itself along, so a reference that has become empty
    // counts as closed.
    EXPECT_TRUE(!window || window->IsClosed());
}
INSTANTIATE_TEST_SUITE_P(Each, WindowOfALevel, testing::ValuesIn(partsOfALevel),
                         [](const auto& info) { return info.param.id; });

struct GardenBehindALevel : StartedGame {
    GardenBehindALevel() : StartedGame("regular") {}
};

TEST_F(GardenBehindALevel, SleepsUntilTheLastIsLeftThatTookItsPlace) {
    // Taken before the level starts, while the garden is still awake to be found.
    const Ref<SceneObject> garden = &world.FindFirst<LocationAssetsHolder>()->Object();
    const RoutineHandle entering = world.routines.Start(nullptr, engine::Journey::Play("match3 3"));
    ASSERT_TRUE(FramesUntil([&] { return !entering.IsRunning(); }));
    // A second window that takes the garden's place while the level already has it. Closing it
    // must not wake the garden, because the level is still there; only EndMatch3Game() does.
    const Ref<BaseDialog> camera = Windows()->GetWindow("SecondCameraWindow");
    camera->Open();
    Frame(20);
    camera->Close();
    Frame(20);
    EXPECT_FALSE(garden->IsActive());
    LevelLoadController::Instance()->EndMatch3Game();
    Frame(5);
    EXPECT_TRUE(garden->IsActive());
}

TEST_F(HudTest, EveryLayoutOpensAndCloses) {
    std::vector<std::string> files = engine::AssetStore::Files("base_ui");
    for (const std::string& file : engine::AssetStore::Files("builtin")) files.push_back(file);
    int count = 0;
    for (const std::string& file : files) {
        // GameUI is left out because it is the HUD itself, which the fixture needs open the whole
        // time.
        if (!file.starts_with("windows/") || !file.ends_with(".xml") || file == "windows/GameUI.xml") continue;
        // Cuts off the 8 characters of "windows/" and the 4 of ".xml": "windows/BankDialog.xml"
        // has 22, so 10 are taken from position 8, which gives "BankDialog".
        const std::string id = file.substr(8, file.size() - 12);
        if (std::ranges::any_of(partsOfALevel, [&](const PartOfALevel& part) { return part.id == id; })) continue;
        const Ref<BaseDialog> window = ui->GetWindow(id);
        ASSERT_TRUE(window) << file;
        window->Open();
        Frame(6);
        window->Close();
        Frame(6);
        EXPECT_TRUE(window->IsClosed()) << file;
        // So early in the story the stalls send one on.
        const OrderedMap<std::string, const char*> shut{{"BankDialog", "NotEnoughCoinsDialog"},
                                                        {"SoftBankDialog", "EnergyReturnsDialog"},
                                                        {"SoftBankPinkEnergyDialog", "EnergyReturnsDialog"}};
        // The dialog that came up instead has to be closed as well, or it would count as left over
        // just below.
        if (const auto instead = shut.find(id); instead != shut.end()) {
            ui->GetWindow(instead->second)->Close();
            Frame(6);
        }
        // Stops at the first window left behind, since it would stay in the count and blame the
        // layouts that follow.
        ASSERT_EQ(ui->GetActiveWindowsCount(), 1) << file << " leaves " << ui->GetActiveWindows().back()->nameId;
        ++count;
    }
    // Guards against an empty or misnamed list of files, with which the loop would pass without
    // opening anything.
    EXPECT_GT(count, 10);
}

TEST_F(HudTest, IsAsTheLatestWantsItWhoIsStillThere) {
    using Top = TopHUDConstraints;
    HUDManager& huds = *ui->HUDManager;
    // Each hold says what may stay while it lasts, and the latest one still held decides. Here
    // shop comes after board, so coins and energy stay although board alone would hide everything.
    Hold board = HUDWindow::Away(), shop = HUDWindow::Away(Top::COINS | Top::ENERGY);
    EXPECT_EQ(Shown(), "energy coins ");
    {
        const Hold photo = HUDWindow::Away();
        EXPECT_EQ(Shown(), "");
        huds.ShowHUD();
        EXPECT_EQ(Shown(), "") << "nobody else brings it back";
    }
    EXPECT_EQ(Shown(), "energy coins ");
    // An older hold goes while a later one is in force, so nothing changes on the screen, and
    // board must not come back into play afterwards.
    board.Release();
    EXPECT_EQ(Shown(), "energy coins ");
    const Hold gains = HUDWindow::Away(Top::STARS, BotHUDConstrains::ALL);
    shop.Release();
    EXPECT_EQ(Shown(), "stars journal play ");
}

TEST_F(HudTest, OnlyTheCountersComeUpAboveAWindow) {
    ui->GetWindow("LivesInboxDialog")->Open();
    Frame(30);
    const Hold gain = HUDWindow::Away(TopHUDConstraints::ENERGY, BotHUDConstrains::ALL);
    // One frame and not Shown(), whose five would give a settings button that wrongly came up the
    // time to leave again.
    Frame();
    EXPECT_TRUE(Sees("energy"));
    EXPECT_FALSE(Sees("settings")) << "not even on its way out";
}

TEST_F(HudTest, AWindowThatIsTakenAwayClosesAndGivesTheHudBack) {
    bool hasClosed = false;
    const Ref<BaseDialog> book = ui->GetWindow("RateUsDialog");
    // The callback has to run although nobody calls Close(): removing the window counts as closing
    // it.
    book->Open([&](PopupCallbackParameters) { hasClosed = true; }, {});
    Frame(30);
    EXPECT_EQ(Shown(), "");
    ui->RemoveWindow(book);
    Frame(30);
    EXPECT_EQ(Shown(), all);
    EXPECT_TRUE(hasClosed);
}

TEST_F(HudTest, StaysAwayBetweenWindowsThatFollowOneAnother) {
    const Ref<BaseDialog> book = ui->GetWindow("RateUsDialog"), notice = ui->GetWindow("GameInfoDialog");
    book->OpenInQueue();
    notice->OpenInQueue();
    Frame(30);
    book->Close();
    // The check inside runs each time the condition is asked, so the HUD may not flash up in any
    // frame between the two windows.
    EXPECT_TRUE(FramesUntil([&] {
        EXPECT_FALSE(Sees("play"));
        return notice->State() == DialogState::Open;
    }));
    notice->Close();
    Frame(30);
    EXPECT_EQ(Shown(), all);
}

TEST_F(HudTest, ATapThatOnlyQueuesAWindowBehindItsOwnIsAnError) {
    const Ref<BaseDialog> settings = ui->GetWindow("SettingsDialog"), notice = ui->GetWindow("GameInfoDialog");
    const Ref<engine::Button> button = SceneObject::Create("bell", &settings->Object())->Add<engine::Button>();
    // Spread over the whole window and given an image, so that the touch below lands on it.
    button->Transform().Stretch(0, 0, 0, 0);
    button->Object().GetOrAdd<engine::Image>();
    bool closes = true;
    // With closes set, the window makes way and the queued notice opens. Without it the notice
    // waits behind a window that stays, and the player sees no answer to the tap.
    button->onClick.Add([&] {
        notice->OpenInQueue();
        if (closes) settings->Close();
    });
    const auto tap = [&] {
        settings->Open();
        Frame(10);
        // Began and Ended go into separate frames, so the button sees a press and then a release.
        for (const auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended}) {
            engine::Input::FeedTouch(1, phase, {640, 360});
            Frame();
        }
        Frame(10);
    };
    tap();
    EXPECT_TRUE(notice->IsOpened());
    notice->Close();
    Frame(10);
    closes = false;
    // Has to exist before the second tap, so that the error it raises is collected here as an
    // expected one.
    engine::ExpectedErrors errors;
    tap();
    EXPECT_TRUE(errors.Contains("only queues GameInfoDialog"));
}

TEST_F(HudTest, MakesRoomForTheFortuneWheelUntilThatCloses) {
    // Sixty frames on either side leave time for the wheel to come and go. The HUD is given back
    // by the closing alone, with no call to ShowHUD().
    hud->OpenFortuneWheelWindow({});
    Frame(60);
    EXPECT_EQ(Shown(), "");
    Windows()->GetWindow(UIConstants::DIALOG_FORTUNE_WHEEL)->Close();
    Frame(60);
    EXPECT_EQ(Shown(), all);
}
