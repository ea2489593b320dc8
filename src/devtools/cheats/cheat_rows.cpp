/*
 * Holds the tables of the testers' panel and runs a row by its name. The static tables give rows
 * with fixed actions, while three functions make lists from what the running game holds: story
 * days, events and the entries of Asleep. CheatPages() joins both into pages. UseCheat() walks the
 * rows of those pages, finds one by name and hands it the text that came along. The tables keep no
 * state of their own; that lies in places such as the panel, the settings and the preferences.
 */
#include "devtools/cheats/cheat_rows.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/experiments/ab_controller.h"
#include "devtools/cheats/asleep.h"
#include "devtools/cheats/game_speed_control.h"
#include "devtools/cheats/iap_values_cheat_controll.h"
#include "devtools/fps_counter.h"
#include "devtools/match3/m3_screenshot_maker.h"
#include "devtools/test_tools.h"
#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "events/special_events/special_event_settings.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/classic/drops/ho_collection_item.h"
#include "hidden_object/classic/ho_progress.h"
#include "journal/roulette/roulette_controller.h"
#include "network/network_steps.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/storage_controller.h"
#include "social/invites/invite_controller.h"
#include "story/quests/quest_system.h"
#include "ui/widgets/fps_counter.h"
#include "ui/windows/ui_main_controller.h"

using Panel = GameSpeedControl;

// A row has a caption, the name that UseCheat() looks for, and what it does. UseCheat() tells five
// kinds of the last apart: a function without argument, with a text or with a number, a Switch,
// and a Choice. The functions are plain pointers, so a lambda given for one can't capture
// anything. The search takes the first name that fits on any page, so a new row needs a name that
// no other has.
static const CheatRow storyRows[] = {
    {"Quest", "questsDropdown", CheatRow::Choice{}},
    {"Side stories", "includeEventsQuests", CheatRow::Switch{[] { return false; }, [](bool) {}}},
    {"Go to quest", "goToQuest", Panel::GoToQuest, CheatRow::KeepsText},
    {"Reset without a name", "fromZeroToggle",
     CheatRow::Switch{[] { return Panel::fromZero; }, [](bool on) { Panel::fromZero = on; }}},
    {"Reset the game", "resetGame", [] { Panel::ResetGame(); }},
    {"Reset, opening seen", "comfortReset", Panel::ComfortReset},
};

// What a field takes follows from the signature of the function behind it: for an int UseCheat()
// turns the text into a number, for a string it hands the text over as it is. Another parameter
// type there changes how the row is read, without a change here.
static const CheatRow purseRows[] = {
    {"Coins", "CoinsInput", Panel::SetCoins},
    {"Keys", "KeysInput", Panel::SetKeys},
    {"Stars", "StarsInput", Panel::SetStars},
    {"Friend points, more", "frendiesInput", Panel::AddFrendies},
    {"Highest payment", "maxDepositInput", IapValuesCheatControll::SetMaxDepositValue},
    {"Unlock boosters", "btnUnlockBoosters", Panel::UnlockAllBoosters},
};

// A caption that begins with dots reads on from the rows above it, so these have to stay in this
// order. The switch for minutes has no flag of its own: it is on while the panel's factor is 60.
static const CheatRow energyRows[] = {
    {"Energy", "livesInput", Panel::SetCurrentLivesAmount},
    {"End endless energy", "btnApplyResetHeartsTime", Panel::ResetInfinityLives},
    {"Endless energy for", "infLivesInput", Panel::AddTimeForNotLoseHearts},
    {"... in minutes, not hours", "addHeartsInMin",
     CheatRow::Switch{[] { return Panel::coef == 60; }, Panel::ChangeAddHeartsCoef}},
    {"... bought: it starts at once", "infLivesBought",
     CheatRow::Switch{[] { return Panel::isBought; }, Panel::ChangeInfLivesRewardSource}},
};

// A row that takes text needs a function of exactly this type, because UseCheat() asks the variant
// for it by type.
static void RouletteCheat(const std::string& code) { RouletteController::SetCheatCode(code); }

static const CheatRow dayRows[] = {
    {"Letter box of day", "dailyBonusDayInput", Panel::SetDailyBonusDay},
    {"Look at the letter boxes", "btnForceUpdateDailyBonus", Panel::ForceUpdateDailyBonus},
    {"Shut all letter boxes", "btnResetDailyBonus", Panel::ResetDailyBonus},
    {"Days by this device's clock", "localBonusSystem",
     CheatRow::Switch{[] { return ResourceManager::GetGameSettings()->activateLocalTime; },
                      Panel::EnableLocalBonusSystem}},
    {"Free spin", "ChestForFreeSpin",
     CheatRow::Choice{[] {
                          // UseCheat() passes on the position and not the words: "roulette 2"
                          // arrives as 1. The order here is therefore part of what the function is
                          // told.
                          return std::vector<std::string>{"roulette 1", "roulette 2", "roulette 3"};
                      },
                      Panel::AddFreeSpin}},
    {"... stops at sector (s3) or thing (i2)", "rouletteCheat", RouletteCheat, CheatRow::KeepsText},
    {"Free turn of the wheel", "resetFortuneWheel", Panel::ResetFortuneWheel},
    {"Bought turn of the wheel", "resetPaidFortuneWheel", Panel::ResetPaidFortuneWheel},
    {"Forget the cards read", "resetAds", Panel::ResetAds},
    {"Cards, call by call", "adsWindow", [] { Windows()->GetWindow("CheatsAdsWindow")->Open(); }},
};

static const CheatRow levelRows[] = {
    {"Progress in the rooms", "hoProgress", [] { Windows()->GetWindow("CheatsHOProgressWindow")->Open(); }},
    {"Drops of 1,000 older levels", "dropRatio",
     [] {
         // The trial works on a progress object made here, which is gone when the call ends.
         QZ::HO::HOProgress trial(1);
         HoCollectionCreator::TestCreatingRatio(trial);
     }},
    {"Clear lessons", "clearFUE", Panel::ClearFUE},
    {"All lessons", "allLessons", CheatRow::Choice{AllLessons, ShowLesson}},
    {"No lessons in the garden", "disableFUEToggle",
     CheatRow::Switch{[] { return ResourceManager::GetGeneralSettings()->disableGardenSceneFUE; }, Panel::EnableFUE}},
    {"Finish button at the stall", "M3ForceFinishDCToggle",
     CheatRow::Switch{[] { return ResourceManager::GetGeneralSettings()->m3ForceFinishDC; },
                      Panel::EnableForceFinishButtonDC}},
    {"Pictures of levels 1 to", "screenshots",
     [](int last) { M3ScreenshotMaker::CreateInstance(true)->Run(1, last, 2); }},
};

static const CheatRow serverRows[] = {
    {"Ask for events", "eventsUpdate", Panel::UpdateEvents},
    {"A/B group", "abGroupInput", Panel::UpdateAbGroups, CheatRow::KeepsText,
     [] { return Game()->AbController()->GetAbGroup(); }},
    {"New device id", "newUserIdInput", Panel::OnNewUserId},
    {"The account's windows", "QuillonIdOverlay", Panel::ShowQuillonIdLoginOverlay},
    {"The account's present again", "QuillonIdReset", Panel::ResetQuillonId},
    {"Log in over the fence", "testNewServer", TestNewServer::StartWithFB},
    {"Remove all friends", "removeFriendsButton", [] { Game()->Invite()->RemoveAllFriendsConnections(); }},
    {"Share", "shareTypeDropdown",
     CheatRow::Choice{[] { return std::vector<std::string>{"location"}; },
                      [](int) {
                          // There is one thing to share, so the index isn't used. The chapter is
                          // drawn by chance from the front of the list, which has to be filled by
                          // then.
                          const auto& chapters = QuestSystem::Instance()->chapters;
                          Panel::OpenShareLocationWindow((chapters.begin() + Random::Range(0, 2))->first);
                      }}},
    {"Push with this present", "pnEmulateInput", BringPush},
    {"Letter to the inbox", "testAddMail", TestRewardPopup::TestAddMail},
    {"Open a letter", "testMail", TestRewardPopup::Test},
};

// The two logs are kept as preferences, where only the value 1 counts as on.
static const CheatRow deviceRows[] = {
    {"Frame counter", "FPScounter",
     CheatRow::Switch{[] { return Windows()->GetInChildren<FpsCounterC>(true)->IsTextActive(); },
                      [](bool on) { Windows()->SetFPSTextActive(on); }}},
    {"... opens this panel", "FPScounterButtonActive",
     CheatRow::Switch{[] { return Windows()->IsFPSButtonActive(); },
                      [](bool on) { Windows()->SetFPSButtonActive(on); }}},
    {"Frames and memory", "frameAndMemory", CheatRow::Switch{QZ::FPSCounter::IsShown, QZ::FPSCounter::Show}},
    {"Frames", "fpsMode",
     CheatRow::Choice{[] {
                          // The position is cast to FPSMode, so these words have to follow the
                          // order of its values: "medium" becomes FPSMode(1).
                          return std::vector<std::string>{"high", "medium", "low"};
                      },
                      [](int mode) { AppUtils::SetFPSMode(FPSMode(mode)); }}},
    {"Drag from, in pixels", "DragThresholdInput", Panel::OnDragThresholdButtonClick, CheatRow::KeepsText},
    {"Log of the maker's office", "quillonBackofficeLog",
     CheatRow::Switch{[] { return engine::Preferences::GetInt("QuillonLogs") == 1; },
                      Panel::QuillonBackofficeLogToggle}},
    {"Log of developer statistics", "devToDevLog",
     CheatRow::Switch{[] { return engine::Preferences::GetInt("Dev2DevLogs") == 1; }, Panel::DevToDevLogToggle}},
    {"Save as text", "testSave",
     CheatRow::Choice{
         [] {
             // Each label goes with the function at the same position below: "J: quests" is 2 and
             // runs Test3.
             return std::vector<std::string>{"K: all", "L: places", "J: quests", "H: one quest"};
         },
         [](int which) {
             // The index is used as it comes, so a label added above needs its function here at
             // the same place.
             constexpr void (*tests[])() = {TestSave::Test1, TestSave::Test2, TestSave::Test3, TestSave::Test4};
             tests[which]();
         }}},
    {"Old save as text", "savesDecrypter", SavesDecrypter::Decrypt},
    {"Delete old saves", "resetProgress", ResetProgress::ResetPr},
    {"Repair from 24 again", "btnClearV24Fix", Panel::ClearV24Fix},
};

// ---- What the game itself lists

static std::vector<CheatJump> StoryDays() {
    // Days are numbered by their place in this list and not by their id. A day without quests gets
    // neither an entry nor a number, as there is no first quest to go to: if the second day is
    // empty, the third is shown as "Day 2". A jump keeps a copy of the quest's id.
    std::vector<CheatJump> days;
    for (const auto& [id, chapter] : QuestSystem::Instance()->chapters)
        for (const Shared<Day>& day : chapter->days)
            if (!day->quests.empty())
                days.push_back({engine::Format("Day {0}: {1} {2}", days.size() + 1, id, day->id),
                                [first = day->quests.front()->id] { Panel::GoToQuest(first); }});
    return days;
}

// With the folders that they have in content/events/. They run for a week, or until a second tap.
static std::vector<CheatJump> AllEvents() {
    // The ids come from the settings, but whether an event runs is asked of the object that the
    // game's controller has for the same id. Where the controller has none, the event is left out.
    std::vector<CheatJump> events;
    for (const Ref<SpecialEventItem>& item :
         AssetBundlesLoader::Instance()
             ->GetBundleAssetByName<SpecialEventSettings>("settings", "SpecialEventSettings")
             ->items) {
        const Shared<SpecialEventItem> event = Game()->SpecialEvents()->GetSpecialItemById(item->id);
        if (!event) continue;
        // Both must hold: an event that has started but isn't available is offered to be run, not
        // to be ended.
        const bool isOn = event->Started() && event->IsAvailable();
        std::string_view path = item->AssetPath();
        // Drops the first folder, so that the next piece is the event's own: of "events/fair/item"
        // that is "fair".
        engine::TakeUntil(path, '/');
        // The jump keeps isOn as it was when the list was made, so label and action agree. The
        // same entry used twice asks for the same thing twice; to end an event that was just
        // begun, the list has to be made again. A run is 7 * 86400 = 604800 seconds long.
        events.push_back({(isOn ? "End " : "") + std::string(engine::TakeUntil(path, '/')) + ": " + item->id,
                          [id = item->id, isOn] { Game()->SpecialEvents()->RunNow(id, isOn ? 0 : 7 * 86400); }});
    }
    return events;
}

static std::vector<CheatJump> AsleepThings() {
    std::vector<CheatJump> things;
    // Each jump holds a copy of its row, since Asleep::Add() may erase from the vector behind
    // Rows() or make it grow, and a reference into it would dangle.
    for (const Asleep::Row& row : Asleep::Rows()) things.push_back({row.name, [row] { row.Open(); }});
    return things;
}

std::span<const CheatPage> CheatPages() {
    // Built once, at the first call; being static, the array outlives the span that is handed out.
    // The third entry of a page is the function and not its result, so days, events and sleeping
    // things are listed as they are at the time of the call. OlderGameRows() on the other hand is
    // asked only this once.
    static const CheatPage pages[] = {
        {"Story", storyRows, StoryDays}, {"Events", {}, AllEvents}, {"Purse", purseRows},
        {"Energy", energyRows},          {"Daily", dayRows},        {"Levels", levelRows},
        {"Server", serverRows},          {"Device", deviceRows},    {"Older game", OlderGameRows()},
        {"Asleep", {}, AsleepThings},
    };
    return pages;
}

// Only the first space parts the name from the value: "ChestForFreeSpin roulette 2" gives the
// value "roulette 2". A name alone comes with an empty value. The jumps of a page can't be reached
// this way, only its rows.
void UseCheat(const std::string& nameAndValue) {
    std::string_view value = nameAndValue;
    const std::string_view name = engine::TakeUntil(value, ' ');
    for (const CheatPage& page : CheatPages())
        for (const CheatRow& row : page.rows) {
            if (name != row.name) continue;
            // A value given to a row without argument is ignored.
            if (const auto* run = std::get_if<void (*)()>(&row.does)) return (*run)();
            if (const auto* take = std::get_if<void (*)(const std::string&)>(&row.does))
                return (*take)(std::string(value));
            // Just the exact word "on" switches on; "true", "1" or no value at all switches off.
            if (const auto* lever = std::get_if<CheatRow::Switch>(&row.does)) return lever->set(value == "on");
            // std::stoi throws when the text doesn't begin with a number or the number doesn't fit
            // an int, and it ignores what follows the digits.
            if (const auto* count = std::get_if<void (*)(int)>(&row.does))
                return (*count)(std::stoi(std::string(value)));
            // The kind that is left over. A sixth one without a case above would make std::get
            // throw here.
            const auto& list = std::get<CheatRow::Choice>(row.does);
            // The options are asked for at each use, so a list that depends on the game is up to
            // date. For "fpsMode medium" the position found is 1.
            const std::vector<std::string> options = list.options();
            if (const auto found = std::ranges::find(options, value); found != options.end())
                return list.choose(int(found - options.begin()));
        }
    // Reached when no row has the name, and also when a Choice was found but has no such option:
    // the loops then simply run on to their end.
    throw std::runtime_error("testers have nothing like " + nameAndValue);
}
