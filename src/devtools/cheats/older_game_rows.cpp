/*
 * Gives the cheat panel its rows for the older game. Rooms and lessons go through OpenOlderLevel,
 * which checks where the player is, puts the panel away and arranges for it to come back when the
 * level is left. Windows open directly, and the collection, coin and reset rows act on the older
 * game's own data. The tables are read once for the names and once by index, so both readings
 * depend on the same order.
 */
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "devtools/cheats/cheat_rows.h"
#include "devtools/cheats/game_speed_control.h"
#include "devtools/whole_game.h"
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/hud/hide_panel.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/classic/hud/menu_button.h"
#include "hidden_object/classic/league/speed_event.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/older_steps.h"
#include "hidden_object/classic/rules.h"
#include "hidden_object/classic/second_camera/ar_windows.h"
#include "hidden_object/classic/windows/classic_windows.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "ui/windows/ui_main_controller.h"

// The only way into the older game: its rooms, lessons, windows and league.

void LeaveCheats() {
    // Does nothing when the panel isn't open, so it may be called from anywhere.
    if (const auto panel = Windows()->GetWindowFromActive<CheatsDialog>()) panel->CloseImmediately();
}

// In a room or at the stall, two levels would share one screen.
static bool MayLeaveGarden() {
    // An older level already being played is also allowed. In other places the player gets a
    // notice, and the caller has to stop.
    if (IsInGarden() || HOManagerMB::IsPlaying()) return true;
    Windows()->GetWindow("GameInfoDialog")->Open({}, {"GameInfo.OnlyInGarden", false});
    return false;
}

// Lives only as long as the program runs and is not saved, so each start begins with it off.
static bool beginsWithFullBar = false;

// From there one comes back to the panel. Without a mode it is the one that is due.
static void OpenOlderLevel(int level, std::optional<HOModeType> mode) {
    if (!MayLeaveGarden()) return;
    // Written at each opening, also when false, so that an earlier choice doesn't linger in the
    // shared data.
    DataHanler::Data().hoTempData.speedBonusBoosterSelected = beginsWithFullBar;
    // Static because OnLeft calls it long after this function has returned, and because Remove
    // needs the very same action that was added. That is also why the lambda can name it without
    // capturing it.
    static const Action<> comeBack([] {
        // Takes itself off first, so that one opening brings the panel back once and levels left
        // later don't.
        HOManagerMB::OnLeft.Remove(comeBack);
        Windows()->GetWindow("CheatsDialog")->Open();
    });
    LeaveCheats();
    // Added before the level opens, so that leaving is heard however soon it comes.
    HOManagerMB::OnLeft.Add(comeBack);
    HOManagerMB::Open(level, mode);
}

// The panel counts from 0 and levels from 1, so index 0 opens level 1. The mode is a template
// argument, which leaves a function that takes just the index, as a row's choice needs.
template <HOModeType mode> static void OpenOlderRoom(int index) { OpenOlderLevel(index + 1, mode); }
static void OpenDueRoom(int index) { OpenOlderLevel(index + 1, {}); }
static std::vector<std::string> OlderRooms() {
    std::vector<std::string> rooms;
    // Starts at 1 to agree with the index + 1 above: three enters give "1", "2" and "3".
    for (size_t i = 1; i <= HOEnter().HOEnterContainer()->enters.size(); ++i) rooms.push_back(std::to_string(i));
    return rooms;
}

static const std::pair<const char*, TutorialType> olderLessons[] = {
    {"first search", TutorialType::HOTutorial},
    {"the key", TutorialType::HOBoosterKeyTutorial},
    {"the radar", TutorialType::HOBoosterRadarTutorial},
    {"the clock", TutorialType::HOBoosterChronometerTutorial},
    {"a full bar", TutorialType::HOBoosterFastStartTutorial},
    {"silhouettes", TutorialType::HOSilhouetteModeTutorial},
    {"debris", TutorialType::HOGarbageModeTutorial},
    {"a collection", TutorialType::CollectionFinished},
    {"charging it", TutorialType::CollectionActivate},
    {"the task", TutorialType::TaskWindowTutorial},
    {"renovating", TutorialType::RenovateItemTutorial},
    {"furniture", TutorialType::ChangeFurnitureTutorial},
    {"clubs", TutorialType::Clans},
};
static std::vector<std::string> OlderLessons() {
    std::vector<std::string> names;
    for (const auto& [name, type] : olderLessons) names.emplace_back(name);
    return names;
}
static void OpenOlderLesson(int index) {
    const TutorialType lesson = olderLessons[index].second;
    // The lesson is noted before the level opens, so that the room can find it while starting.
    DataHanler::Data().hoTempData.BeginLesson(lesson);
    // Lessons are given in level 1. Those on silhouettes and debris need a room of their own mode,
    // and the rest take words.
    OpenOlderLevel(1, lesson == TutorialType::HOSilhouetteModeTutorial ? HOModeType::silhouette
                      : lesson == TutorialType::HOGarbageModeTutorial  ? HOModeType::garbage
                                                                       : HOModeType::words);
}

struct OlderWindow {
    const char* name;
    void (*open)();
};
template <HOBoosterType type> static void OpenOlderShop() {
    ClassicRules::LoadAll(); // also the settings of what this shop sells
    ClassicWindows::ShowBoosterShop({type, {}});
}
// Declared early because the table below needs its address, while its body comes after the table.
static void OpenOlderPanels();
// The rows bring their own numbers, so a result window can be looked at without a level having
// been played. The lambdas capture nothing, as they have to turn into plain function pointers.
static const OlderWindow olderWindows[] = {
    {"won, for stars",
     [] {
         const auto won = MakeShared<FinishStarData>();
         won->score = 31000;
         won->timeBonusScore = 1400;
         won->reward = 40;
         won->starCount = 1;
         won->startPercent = 0.1f;
         won->currentPercent = 0.2f;
         ClassicWindows::ShowFinish(won);
     }},
    {"won, for coins",
     [] {
         const auto won = MakeShared<FinishCoinData>();
         won->reward = 120;
         won->timeBonusReward = 45;
         ClassicWindows::ShowFinish(won);
     }},
    {"lost",
     [] {
         ClassicWindows::ShowLose({ProgressType::star, 7, 0.4f});
     }},
    {"the time is up", [] { ClassicWindows::ShowTimeIsUp({.itemsFoundText = "7 / 12", .remainItemsCount = 5}); }},
    {"menu", [] { ClassicWindows::ShowMenu(7); }},
    {"settings", [] { ClassicWindows::ShowSettings(); }},
    {"shop: clocks", OpenOlderShop<HOBoosterType::time>},
    {"shop: lanterns", OpenOlderShop<HOBoosterType::lantern>},
    {"league: the time is up", [] { ClassicWindows::ShowTimeIsUpInLeague(12); }},
    {"league: leaving", [] { ClassicWindows::ShowLeaveLeague(); }},
    {"panels without a screen", OpenOlderPanels},
    {"second camera: its first word", [] { Windows()->GetWindow("ARTutorialWindow")->Open(); }},
    {"second camera: its end", [] { AR_FinishWindow::Show(20); }},
};
// All of them at once, as nobody calls them any more.
static void OpenOlderPanels() {
    const Ref<BaseDialog> window = Windows()->GetWindow("OlderPanelsDialog");
    // The window opens first, and only then are the panels inside it started, each in its own way.
    window->Open();
    window->GetInChildren<MenuPanel>()->Init();
    window->GetInChildren<HideMainScreenHO>()->Show();
    window->GetInChildren<HideMainScreenHO>()->Hide();
    window->GetInChildren<RenovationHidePanel>()->Open(true, {});
    if (const auto points = window->GetInChildren<ScoreShow>()) { // the points run until they have faded
        // Init has to come before StartShow, which sets the points running.
        points->Init(5, 1, true);
        points->StartShow(3, 4200);
    }
}
static std::vector<std::string> OlderWindows() {
    std::vector<std::string> names;
    for (const OlderWindow& window : olderWindows) names.emplace_back(window.name);
    return names;
}
// Unlike the rooms, this doesn't ask MayLeaveGarden, so these windows can be opened from any
// place.
static void OpenOlderWindow(int index) {
    LeaveCheats();
    olderWindows[index].open();
}

static std::vector<std::string> OlderCollections() {
    std::vector<std::string> ids;
    for (const KeyCollectionConfig& each : CollectionHelper::GetAllCollections())
        ids.push_back(std::to_string(each.id));
    return ids;
}
static void BringOlderCollection(int index) {
    // The index is a place in the list, and the id is looked up there, since the two needn't be
    // equal. The names in OlderCollections come from the same list in the same order.
    OlderSteps::BringToLife(CollectionHelper::GetAllCollections()[size_t(index)].id);
}

static void SetOlderCoins(int count) {
    DataHanler::Data().common.valuesData.SetCoins(count);
    // Raised after the coins are set, so that listeners find the new number, and before the older
    // game's data is saved.
    GameValues::ChangeValues.Raise();
    DataHanler::InvokeSaveData();
}

std::span<const CheatRow> OlderGameRows() {
    // Static, since the span that is returned only points at the rows. The last member decides how
    // a row works: a Choice pairs a list of names with what to do for an index, a Switch pairs
    // reading with writing, and a plain function either just runs or takes the typed number.
    static const CheatRow rows[] = {
        {"Words in room", "olderWords", CheatRow::Choice{OlderRooms, OpenOlderRoom<HOModeType::words>}},
        {"Silhouettes in room", "olderSilhouettes",
         CheatRow::Choice{OlderRooms, OpenOlderRoom<HOModeType::silhouette>}},
        {"Debris in room", "olderDebris", CheatRow::Choice{OlderRooms, OpenOlderRoom<HOModeType::garbage>}},
        {"Room as it is due", "olderDue", CheatRow::Choice{OlderRooms, OpenDueRoom}},
        {"... with a full bar, from the purse", "olderFullBar",
         CheatRow::Switch{[] { return beginsWithFullBar; }, [](bool on) { beginsWithFullBar = on; }}},
        {"Bring a collection to life", "olderCollection", CheatRow::Choice{OlderCollections, BringOlderCollection}},
        {"A lesson", "olderLesson", CheatRow::Choice{OlderLessons, OpenOlderLesson}},
        {"A window", "olderWindow", CheatRow::Choice{OlderWindows, OpenOlderWindow}},
        {"The speed league", "olderLeague",
         [] {
             // Asked before LeaveCheats, so that a refusal leaves the panel open. The second
             // camera keeps the same order.
             if (!MayLeaveGarden()) return;
             LeaveCheats();
             SpeedEvents::OpenLeague();
         }},
        {"Second camera: only to tap things", "secondCamera",
         [] {
             if (!MayLeaveGarden()) return;
             LeaveCheats();
             Windows()->GetWindow("SecondCameraWindow")->Open();
         }},
        {"Its coins", "olderCoins", SetOlderCoins},
        {"Forget all of it", "olderReset", [] { ProgressReset::ClearProgress(); }},
    };
    return rows;
}
