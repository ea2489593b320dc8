/*
 * Plays levels by script: Add gives engine::Journey named steps, questions and numbers that enter
 * a room, find things, tap beside them and set the clock. Enter goes home first, loads the room's
 * bundle, replaces the level's rules with AnyModeHelper and waits until taps are taken. Find then
 * picks a wanted item, drags the room until the item is free, and taps on the screen as a player
 * does. The steps share no state of their own but read HOEnter, the cameras and the save. They are
 * coroutines that wait by frames, and a failed wait or find ends in an exception.
 */
#include "hidden_object/level_steps.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/collections/enum_extensions.h"
#include "devtools/finger.h"
#include "engine/animation/clip_player.h"
#include "engine/app/journey.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/older_steps.h"
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/room/raycaster.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include <sstream>

namespace LevelSteps {
namespace {

// The room's own rules, made fit for any mode.
class AnyModeHelper : public GameDataHelper {
public:
    AnyModeHelper(GameConfiguration::HOConfigurations steps, int stars, const Choice& choice)
        : GameDataHelper(std::move(steps), stars), everything(choice.everything), layout(choice.layout) {}
    // It is empty when the choice named no layout.
    std::optional<int> FixedLayout() const override { return layout; }
    int GetTaskItemsCount(HOModeType mode) const override {
        const bool rounds = mode == HOModeType::threeItems;
        // The 48 things of "everything" are split over three rounds, 16 each, or are all asked for
        // at once in the other modes.
        if (everything) return GetSceneItemsCount() / (rounds ? 3 : 1);
        const int own = GameDataHelper::GetTaskItemsCount(mode);
        // Rooms that have no count for this mode get 4 a round or 8 in all, so that they can be
        // played in it anyway.
        return own > 0 ? own : rounds ? 4 : 8;
    }
    int GetSceneItemsCount() const override { return everything ? 48 : GameDataHelper::GetSceneItemsCount(); }
    GameConfiguration::AvailableItems GetAvailableItems() const override { return {}; }
    int GetTime(HOModeType mode) const override {
        const int own = GameDataHelper::GetTime(mode);
        // "everything" goes before the room's own time, and the last two numbers serve only where
        // the room has none for the mode.
        return everything ? 600 : own > 0 ? own : mode == HOModeType::threeItems ? 25 : 120;
    }

private:
    bool everything;
    std::optional<int> layout;
};

// The controller is asked only once a level runs. A running level may still refuse taps, so the
// two are not the same.
bool TakesTaps() { return HOEnter().IsLevelRunning() && HOEnter().HiddenObjectController->Enabled(); }
IHiddenObjectProgressData& Task() { return *HOEnter().HiddenObjectController->Progress(); }
TimeRestrictionController& RunningClock() {
    // Nothing is checked on the way, so this needs a level whose ready data has a restriction.
    return *HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>()->RestrictionController;
}

float SecondsLeft() { return HOManagerMB::IsPlaying() ? OlderSteps::SecondsLeft() : RunningClock().ActiveTime(); }
// The two clocks take the difference with opposite signs. To leave 10 of 90 seconds, the older one
// adds -80 and the other removes 80.
void LeaveSeconds(float left) {
    if (HOManagerMB::IsPlaying()) return OlderSteps::AddSeconds(left - SecondsLeft());
    RunningClock().RemoveTime(SecondsLeft() - left);
}
// "40 45"
bool IsWithin(float seconds, const std::string& range) {
    // Both ends belong to the range. With one number the upper end stays 0, so "40" holds for no
    // time at all.
    float least = 0, most = 0;
    std::istringstream(range) >> least >> most;
    return seconds >= least && seconds <= most;
}

// The condition is taken by value, so it lives in the coroutine through every wait. It is tested
// before the first frame passes, and what already holds costs no time.
Routine WaitFor(std::function<bool()> holds, const char* what) {
    for (const double start = Clock::Now(); !holds();) {
        if (Clock::Now() - start > 120) throw std::runtime_error(std::string("waited in vain for ") + what);
        co_await NextFrame();
    }
}

void Wheel(float notches) {
    // The pointer goes to the middle first, so that the wheel turns there and not where the last
    // tap or drag ended.
    engine::Input::FeedMove({float(engine::Screen::Width()) / 2, float(engine::Screen::Height()) / 2});
    engine::Input::FeedWheel({0, notches});
}

// In the middle, which takes up to eight drags where the room shows twice, or else further to a side. What lies at the
// room's end, beside the buttons, comes out from below them when the room is larger.
Routine Drag(Shared<IHiddenObject> item, std::function<bool()> takesTaps) {
    // The picture belongs to the camera of the item's layer, since the room may show twice.
    const Rect picture = CameraManager::Instance()->CameraFor(item->GetLayer())->PixelArea();
    const Rect inner{picture.x + 8, picture.y + 8, picture.width - 16, picture.height - 16};
    constexpr float aside[] = {0.33f, 0.14f, 0.67f, 0.86f, 0.86f, 0.5f};
    // Two rounds of 14 tries: eight aim at the middle of the picture, then six at the places in
    // aside.
    for (size_t tries = 0; tries < 2 * (8 + std::size(aside)); ++tries) {
        const size_t round = tries % (8 + std::size(aside));
        const float across = round < 8 ? 0.5f : aside[round - 8];
        const Vector2 at = LevelScene::OnScreen(*item->GetScenelet());
        const bool isFree = !engine::Pointers::IsOverInterface(at) && !LevelScene::IsBesideSideButtons(at);
        // It also ends when taps are no longer taken, and after the last try without a word.
        // Callers must not take its return to mean that the item is free.
        if (!takesTaps() || (inner.Contains(at) && isFree)) break;
        // This happens once, at the start of the second round, when dragging alone hasn't helped.
        if (tries > 0 && round == 0) Wheel(3);
        const Vector2 way = Vector2{picture.x + picture.width * across, picture.Center().y} - at;
        // The drag is laid around the middle of the picture, half to each side. In a picture 1000
        // wide, an item at 900 that should come to 500 has half = -200, so the drag runs from 700
        // to 300. The limits keep it inside the picture, and a longer way takes several tries.
        const Vector2 half{std::clamp(way.x / 2, -picture.width * 0.3f, picture.width * 0.3f),
                           std::clamp(way.y / 2, -picture.height / 4, picture.height / 4)};
        const Gesture drag{picture.Center() - half, picture.Center() + half};
        if (half.Length() > 20) co_await MakeGesture(drag, 0.2f); // a shorter gesture would be a tap
    }
}

// The bundle comes first and the mode second; the rest may come in any order. "attic threeItems 2
// everything" asks for the bundle attic, that mode, all things and layout 1, as layouts count from
// 1 in the text and from 0 in the code. Any other word must be a booster.
Choice ReadChoice(const std::string& text) {
    std::istringstream words(text);
    Choice choice;
    std::string word;
    words >> choice.bundle;
    if (words >> word) choice.mode = EnumExtensions::ToEnum<HOModeType>(word);
    while (words >> word) {
        if (word == "everything")
            choice.everything = true;
        else if (std::isdigit(uint8_t(word[0])))
            choice.layout = std::stoi(word) - 1;
        else
            choice.takenAlong.push_back(EnumExtensions::ToEnum<BoosterType>(word));
    }
    return choice;
}

} // namespace

Routine BringIntoView(Shared<IHiddenObject> item, std::function<bool()> takesTaps) {
    return Drag(std::move(item), std::move(takesTaps));
}

Routine GoHome() {
    // Outside a level there is nothing to leave, and only the wait for the garden remains.
    if (SceneLoader::HasInstance() && SceneLoader::Instance()->CurrentSceneName() == GameConstants::HO_SCENE) {
        const std::function<bool()> hasLanded = [] {
            return HOEnter().HiddenObjectController->FlyingItemsCount() == 0;
        };
        // Found things still on their way to the HUD must land before the level is left.
        co_await WaitFor(hasLanded, "the flights to end");
        HOEnter().ProcessLeave();
        Windows()->ClearToOpenQueue();
        SceneLoader::Instance()->LoadGardenScene();
    }
    // The scene's name alone is not enough: another scene may be loading, or a loading screen may
    // still cover the garden.
    const std::function<bool()> isHome = [] {
        return SceneLoader::HasInstance() &&
               GameConstants::IsGardenScene(SceneLoader::Instance()->CurrentSceneName()) &&
               SceneLoader::Instance()->LoadingSceneName().empty() && Game()->GameStarted() &&
               Windows()->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN)->IsClosed() &&
               Windows()->GetWindow(UIConstants::WINDOW_SCENE_LOADING_SCREEN)->IsClosed();
    };
    co_await WaitFor(isHome, "the garden");
}

Routine Enter(Choice choice) {
    co_await GoHome();
    // The boosters have to be chosen before StartHO below.
    HOEnter().PreLevelBoosterController->SelectedBoosters = choice.takenAlong;
    const auto& rooms = HOEnter().HOEnterContainer()->enters;
    const auto room = std::ranges::find(rooms, choice.bundle, [](const auto& each) { return each->assetBundleName; });
    if (room == rooms.end()) throw std::runtime_error("there is no room " + choice.bundle);
    const int id = (*room)->id;

    const Ref<AssetBundlesLoader> bundles = AssetBundlesLoader::Instance();
    // A bundle left from an earlier visit is used as it is.
    if (!bundles->IsAssetBundleLoaded(choice.bundle))
        bundles->LoadAssetBundle(choice.bundle, false, {}, BundleLoadType::Resources);
    // Capturing by reference is fine here, as the coroutine keeps its locals while it waits for
    // this very condition.
    const std::function<bool()> isLoaded = [&] { return bundles->IsAssetBundleLoaded(choice.bundle); };
    co_await WaitFor(isLoaded, "the room's bundle");

    const Shared<HOInitializationData> level = Game()->HOSelectorController()->Select(MakeShared<DefaultProvider>(id));
    const auto& steps = *DefaultProvider::StandardRules().GetHOConfigurations(id);
    // Mode and helper replace what Select has put in, so they must be set after it and before
    // StartHO. The cost in hearts is then asked of the new helper.
    level->hoMode = choice.mode;
    level->helper = MakeShared<AnyModeHelper>(steps, level->enterData->starsEarned, choice);
    // Hearts are topped up to the cost but never lowered: with a cost of 10, 3 become 10 and 50
    // stay 50.
    Save()->Progress()->hearts = std::max(Save()->Progress()->hearts, level->helper->EnergyCost());
    HOEnter().StartHO(level);
    const std::function<bool()> hasBegun = TakesTaps;
    co_await WaitFor(hasBegun, "the level to begin");
    // Taps may be taken while the HUD still moves in. Waiting for its clip lets the buttons reach
    // their places before anything asks what they cover. A HUD without a clip player needs no
    // wait.
    const auto hudMoves = IGameHudView::Current().As<Component>()->Get<engine::ClipPlayer>();
    while (hudMoves && hudMoves->IsPlaying()) co_await NextFrame();
}

bool IsAnyWanted() { return TakesTaps() && !Task().GetAvailableItems().empty(); }

// A thing may have several places, each with its own sprite and effort. The sprite now shown tells
// which place is in use, and without a match the effort is 0.
static float EffortOf(const std::string& id) {
    const auto& things = HOEnter().SceneContextReadyData->Configurations->SceneConfig->GetObjects();
    const auto thing = std::ranges::find(things, id, &HOItemConfigNoSprite::hoObjectId);
    if (thing == things.end()) return 0; // debris
    const std::string& shown = Task().GetHiddenObject(id)->GetItemSprite()->Name();
    const auto place =
        std::ranges::find(thing->positionConfig, shown, [](auto& each) { return each.itemImage.spriteName; });
    return place == thing->positionConfig.end() ? 0 : place->effort;
}

// Something must be wanted, or front has nothing to give, so ask IsAnyWanted first. In the other
// modes the first wanted item counts, the one TryToFind goes for.
float EffortOfNext() {
    const std::vector<std::string> wanted = Task().GetAvailableItems();
    float least = EffortOf(wanted.front());
    if (HOEnter().CurrentMode == HOModeType::threeItems) // finding one of the three is enough
        for (const std::string& id : wanted) least = std::min(least, EffortOf(id));
    return least;
}

Routine TryToFind() {
    const Shared<IHiddenObject> item = Task().GetHiddenObject(Task().GetAvailableItems().front());
    co_await BringIntoView(item, TakesTaps);
    // The drags take time, and the level may have ended or paused meanwhile.
    if (!TakesTaps()) co_return;
    // The place is read only now, since the drags have moved the room.
    const Vector2 at = LevelScene::OnScreen(*item->GetScenelet());
    co_await TapAt(at);
}

// A negative count never reaches 0, so -1 goes on until the task is complete. A positive one ends
// early if the task does.
Routine Find(int count) {
    const std::function<bool()> isAnyWanted = IsAnyWanted;
    for (; count != 0 && !Task().IsComplete(); --count) {
        // Between two finds the list can be empty or taps refused, and the front of an empty list
        // must not be read.
        co_await WaitFor(isAnyWanted, "something to look for");
        const std::string id = Task().GetAvailableItems().front();
        const int before = Task().GetCollectedItemsCount();
        co_await TryToFind(); // the tap may find another wanted thing, that lies on top
        // The number of finds is compared and not the id, so any find will do. A TryToFind that
        // gave up before its tap ends here as well.
        if (Task().GetCollectedItemsCount() == before) throw std::runtime_error("a tap on " + id + " didn't find it");
    }
}

Routine Miss(int count) {
    const auto raycaster = MakeShared<HiddenObjectRaycaster>(CameraManager::Instance());
    raycaster->Dispose(); // it is only asked what lies there, and takes no taps itself
    const Ref<engine::Camera> camera = CameraManager::Instance()->MainCamera();
    // The search goes left from the middle in steps of 10 pixels until the ray meets nothing. All
    // the taps then go to that one place.
    Vector2 at = camera->PixelArea().Center();
    while (raycaster->Raycast(camera->ScreenToWorld(at), true) != IHiddenObjectRaycaster::Nothing) at.x -= 10;
    for (; count > 0; --count) co_await TapAt(at);
}

void Add() {
    using engine::Journey;
    Journey::AddLongStep("level", [](const std::string& which) { return Enter(ReadChoice(which)); });
    Journey::AddLongStep("find", [](const std::string& text) {
        // "all" becomes -1, which Find takes as no limit.
        const int count = text == "all" ? -1 : std::stoi(text);
        // The older kind of level has its own steps, so the same script word works in both.
        return HOManagerMB::IsPlaying() ? OlderSteps::Find(count) : Find(count);
    });
    Journey::AddStep("wheel", [](const std::string& notches) { Wheel(std::stof(notches)); });
    Journey::AddLongStep("miss", [](const std::string& count) { return Miss(std::stoi(count)); });
    Journey::AddStep("seconds", [](const std::string& left) { LeaveSeconds(std::stof(left)); });
    // A step and a question may share a name: the step "seconds" sets the time left, and the
    // question tests it, as in "40 45".
    Journey::AddQuestion("seconds", [](const std::string& range) { return IsWithin(SecondsLeft(), range); });
    // "clock" does the same as "seconds", here and in the question below.
    Journey::AddStep("clock", [](const std::string& left) { LeaveSeconds(std::stof(left)); });
    Journey::AddQuestion("level", [](const std::string& how) {
        // Winning needs both: the task may be complete while the level still runs.
        if (how == "won") return Task().IsComplete() && !HOEnter().IsLevelRunning();
        // "still" means that the level runs but refuses taps, as in a pause. Any other word asks
        // whether it can be played now.
        return how == "still" ? HOEnter().IsLevelRunning() && !TakesTaps() : TakesTaps();
    });
    Journey::AddQuestion("found",
                         [](const std::string& count) { return Task().GetCollectedItemsCount() == std::stoi(count); });
    Journey::AddNumber("wins", [] { return HOEnter().GlobalSuccessfulEnterenceCount(); });
    // The sum goes over all rooms in the save, so it tells of attempts in any of them and not just
    // the present one.
    Journey::AddNumber("starts", [] {
        int starts = 0;
        for (const Shared<HOEnterData>& room : *Save()->Progress()->hoEnterData) starts += room->totalAttempt;
        return starts;
    });
    Journey::AddQuestion("streak", [](const std::string& n) { return Save()->Progress()->streak == std::stoi(n); });
    Journey::AddQuestion("clock", [](const std::string& range) { return IsWithin(SecondsLeft(), range); });
}

} // namespace LevelSteps
