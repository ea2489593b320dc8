/*
 * Lets journeys play the older game: they enter a room, find things with real taps, set numbers
 * and ask about the state. Add registers the words, and the functions above it do the work.
 * Entering a room first keeps a picture of the garden's save, against which a later question
 * checks that the older game left the garden alone. Whatever reaches for the room's task, timer or
 * bonus bar needs a room that is being played.
 */
#include "hidden_object/classic/older_steps.h"

#include "data/collections/enum_extensions.h"
#include "data/older_game/collections.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "devtools/finger.h"
#include "engine/app/journey.h"
#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "engine/physics/collider.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/league/speed_event.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/room/level_scene.h"
#include "persistence/local_storage.h"
#include "persistence/saves_data.h"

#include <sstream>

using engine::Journey;

bool OlderSteps::TakesTaps() {
    // The order matters: the camera and the clock are asked only when a room is built and nobody
    // is on the way in or out.
    return HOManagerMB::IsPlaying() && !HOManagerMB::IsOnTheWay() && !ClassicTime::StandsStill() &&
           CameraManager::Instance()->IsEnabled();
}
static const HiddenObjectCollectorModel& OlderTask() { return HOManagerMB::Instance()->Manager().Task(); }

// Filled once and then kept, so later visits are still compared with the garden before the first
// one.
static std::string gardenBefore; // when somebody first went to one of the rooms
// But for the moments of saving, and how long he has played: the garden saves itself now and then.
static std::string GardenNow() {
    std::string save = engine::ToJson(*GlobalStorageController::Storage().GetLocalSaves());
    for (const std::string_view stamp : {R"("pd":)", R"("st":)", R"("sd":)", R"("sync":)"})
        for (size_t at = save.find(stamp); at != save.npos; at = save.find(stamp, at)) {
            // Cuts out the value but leaves its key: "pd":-12, becomes "pd":, and so a key that
            // appears or vanishes still counts as a change. Quotes and blanks are among the
            // characters cut, so a value written as text goes too.
            at += stamp.size();
            save.erase(at, save.find_first_not_of("0123456789- \"", at) - at);
        }
    return save;
}

// The text is taken by value because the routine goes on over many frames, when the caller's
// string may be gone. "3 words" gives level 3 and the mode words.
static Routine EnterOlderRoom(std::string which) {
    std::istringstream words(which);
    int level = 0;
    std::string mode;
    words >> level >> mode;
    if (!HOManagerMB::IsPlaying()) co_await LevelSteps::GoHome();
    // Has to come before Open, or the picture would already hold whatever entering the room
    // changed.
    if (gardenBefore.empty()) gardenBefore = GardenNow();
    // Speed is no mode of its own but the words mode played as an event, so it can't go through
    // the enum.
    if (mode == "speed")
        HOManagerMB::Open(level, HOModeType::words, HiddenObjectEventMode::Speed);
    else
        HOManagerMB::Open(level, EnumExtensions::ToEnum<HOModeType>(mode));
    // Looks again each frame and gives up after 30 seconds, so that a lesson or window holding the
    // room ends the journey with an error instead of hanging it.
    for (const double start = Clock::Now(); !OlderSteps::TakesTaps(); co_await NextFrame())
        if (Clock::Now() - start > 30) throw std::runtime_error("waited in vain for the room");
    co_await Seconds(mode == "speed" ? 4.5 : 1); // the panels move in
}

// A slot shows its next thing when the last one has landed: only then may it be tapped.
static Shared<IHiddenObject> ShownThing() {
    // A slot may be empty, hence the check for null; the collider tells that the thing can be
    // tapped.
    for (const Shared<IHiddenObject>& item : OlderTask().GetCurrentHiddenObjects())
        if (item && item->GetScenelet()->GetInChildren<engine::BoxCollider2D>()) return item;
    return {};
}

Routine OlderSteps::Find(int count) {
    // With -1 the count moves away from 0, so only running out of items ends the loop. With 3 it
    // ends after three finds, or sooner if fewer remain.
    for (; count != 0 && OlderTask().GetRemainItemsCount() > 0; --count) {
        while (!ShownThing()) co_await NextFrame();
        const Shared<IHiddenObject> item = ShownThing();
        // Taken before the tap, as the count is the proof that the tap found something.
        const int before = OlderTask().CollectedItemsCount();
        co_await LevelSteps::BringIntoView(item, OlderSteps::TakesTaps);
        // Bringing the thing into view takes time, in which a lesson or the level's end may come.
        // That is no error: the search just stops.
        if (!OlderSteps::TakesTaps()) co_return;
        // Asked only now, since moving the view changes where the thing lies on the screen.
        const Vector2 at = LevelScene::OnScreen(*item->GetScenelet());
        co_await TapAt(at);
        if (OlderTask().CollectedItemsCount() == before)
            throw std::runtime_error("a tap on " + item->ID() + " didn't find it");
    }
}

float OlderSteps::SecondsLeft() { return float(HOManagerMB::Instance()->Components()->timerPanel->GetRemainTime()); }
void OlderSteps::AddSeconds(float seconds) { HOManagerMB::Instance()->Components()->timerPanel->AddTime(seconds); }

// Whoever never played the older game has no numbers of it, and nothing may read its files.
static bool HasOlderGame() { return engine::Files::Exists(engine::Files::DataFolder() + "/GameValuesData.json"); }
// Wraps the reading so that it gives 0 without touching the older game's data when its file isn't
// there. The change is passed on as it is, without that check.
static void AddOlderNumber(const char* word, int64_t (*read)(), void (*change)(int64_t) = nullptr) {
    Journey::AddNumber(
        word, [read] { return HasOlderGame() ? read() : 0; }, change);
}

// Adds up pieces, not kinds: counts of 2, 0 and 1 in a collection and 3 chargers make 6.
static int64_t CountDrops() {
    const CollectionsData& owned = DataHanler::Data().collections.collectionData;
    int64_t count = 0;
    for (const Collection& each : owned.collectionsList)
        for (const int things : each.itemsIdCountArray) count += things;
    for (const auto& [charger, chargers] : owned.chargerDataList) count += chargers;
    return count;
}

void OlderSteps::TeachEverything() {
    TutorialData& lessons = DataHanler::Data().tutorial.data();
    // Goes by the enum's order up to its last lesson named here; one added behind it would need a
    // new bound. Types without a flag give null and are passed over.
    for (int type = 0; type <= int(TutorialType::HOBoosterFastStartTutorial); ++type)
        if (bool* flag = lessons.FlagOf(TutorialType(type))) *flag = true;
    lessons.DataChanged();
    DataHanler::InvokeSaveData();
}

// Adds only what is missing, so what the player has stays as it is: where 5 chargers are wanted
// and 2 are there, 3 come. The activation follows when things and chargers are complete, and the
// save comes last to include it all.
void OlderSteps::BringToLife(int id) { // shows what only many more searches would bring
    using namespace CollectionValues;
    for (int thing = 0; thing < Collection::Things; ++thing)
        if (!HasItem(id, thing)) AddItem(id, thing, 1);
    for (const ChargerCountPair& wanted : CollectionHelper::GetCollectionConfig(id)->requiredChargersArray)
        if (const int missing = wanted.count - GetChargerCount(wanted.chargerId); missing > 0)
            AddCharger(wanted.chargerId, missing);
    CollectionValues::ActivateCollection(id);
    DataHanler::InvokeSaveData();
}

// Whatever isn't one of the known words is read as a room to enter, so a new word needs its branch
// before the last else. The 9 is the length of "activate " with its blank.
static Routine DoOlder(std::string what) {
    if (what == "taught")
        OlderSteps::TeachEverything();
    else if (what.starts_with("activate "))
        OlderSteps::BringToLife(std::stoi(what.substr(9)));
    else if (what == "leave")
        HOManagerMB::Leave();
    else
        co_await EnterOlderRoom(what);
}

// Nor the league's file, whoever never opened it.
static int64_t LeagueFinds() {
    if (!DataHanler::IsOpen() && !engine::Files::Exists(engine::Files::DataFolder() + "/SpeedEventEventMemory.json"))
        return 0;
    // The repository is set up before its score is asked, as a journey may ask before the league
    // was ever opened.
    DataHanler::Data().speedEventRepository.Init();
    return DataHanler::Data().speedEventRepository.GetLocalPlayerScore();
}

static void AddLeagueSteps() {
    using namespace SpeedEvents;
    Journey::AddStep("league", [](const std::string&) { OpenLeague(); });
    Journey::AddQuestion("league", [](const std::string& step) {
        const SpeedEventTutorialStep now = DataHanler::Data().speedEventModel.Tutorial.Value();
        // Compares by the name of the enum value, so the journey writes the step as it is spelled
        // there.
        return step == engine::PrintValue(engine::TypeOf<SpeedEventTutorialStep>(), &now);
    });
    Journey::AddNumber("finds", LeagueFinds, [](int64_t count) {
        ReportLeagueLevel(DataHanler::Data().speedEventRepository.GetRoomProgresses().begin()->first, int(count));
    });
}

void OlderSteps::Add() {
    Journey::AddStep("lesson", [](const std::string& name) {
        TutorialType lesson{};
        // An unknown name stops the journey here, before any lesson is begun.
        if (!engine::ParseValue(engine::TypeOf<TutorialType>(), &lesson, name))
            throw std::runtime_error("there is no lesson " + name);
        DataHanler::Data().hoTempData.BeginLesson(lesson);
    });
    Journey::AddLongStep("older", [](const std::string& what) { return DoOlder(what); });
    Journey::AddQuestion("older", [](const std::string& how) {
        if (how.starts_with("bonus "))
            return HOManagerMB::Instance()->Components()->speedBonusBar->GetCurrentBonus() == std::stoi(how.substr(6));
        if (how == "garden_unchanged") return GardenNow() == gardenBefore;
        if (how.starts_with("activated ")) return CollectionValues::IsActivated(std::stoi(how.substr(10)));
        // To have left, the room must be gone and the way back over: the instance alone may
        // already be missing in between. Any other word asks whether the room takes taps.
        return how == "left" ? !HOManagerMB::HasInstance() && !HOManagerMB::IsOnTheWay() : OlderSteps::TakesTaps();
    });
    AddOlderNumber(
        "older_coins", [] { return int64_t(GameValues::GetValueCount(GameValueType::coins)); },
        [](int64_t n) {
            DataHanler::Data().common.valuesData.SetCoins(int(n));
            DataHanler::InvokeSaveData();
        });
    AddOlderNumber("older_stars", [] { return int64_t(GameValues::GetValueCount(GameValueType::stars)); });
    AddOlderNumber("older_things", [] { return DataHanler::Data().common.valuesData.scoreItemsFound; });
    AddOlderNumber("older_drops", CountDrops);
    AddOlderNumber(
        "older_clocks",
        [] {
            // Not through the purse, as asking it adds an entry with 0.
            const auto& stock = DataHanler::Data().common.valuesData.hoBoosterDictionary;
            return stock.contains(HOBoosterType::time) ? int64_t(stock.at(HOBoosterType::time)) : 0;
        },
        [](int64_t n) {
            DataHanler::Data().common.valuesData.ChangeHoBoosterDictionary(HOBoosterType::time, int(n));
            DataHanler::InvokeSaveData();
        });
    AddLeagueSteps();
}
