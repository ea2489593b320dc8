/*
 * Takes the player from the garden into a classic level and back, and sets the level going once
 * its scene is there. EnterClassicLevel loads the bundle, builds the room, waits for its pictures
 * and loads the scene; HOManagerMB::OnStarted then takes the room out of the variable coming and
 * lets a manager for the mode build everything. The emptied variable tells the waiting routine to
 * go on, either lifting the veil or leading back. Both routines hold onTheWay while they run, and
 * the public calls do nothing while it is held.
 */
#include "hidden_object/classic/level/ho_manager.h"

#include "core/audio/ambient_sound_player.h"
#include "core/audio/audio_manager.h"
#include "core/audio/sound_controller.h"
#include "core/scenes/location_rest.h"
#include "core/scenes/scene_loader.h"
#include "core/timing/timer_kinetor.h"
#include "data/older_game/data_hanler.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/config_loader.h"
#include "hidden_object/classic/drops/ho_collection_item.h"
#include "hidden_object/classic/held_timer.h"
#include "hidden_object/classic/hud/classic_hud.h"
#include "hidden_object/classic/hud/hide_panel.h"
#include "hidden_object/classic/league/league_events.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "hidden_object/classic/level/classic_room.h"
#include "hidden_object/classic/level/collector.h"
#include "hidden_object/classic/rules.h"
#include "hidden_object/room/container_factory.h"
#include "hidden_object/room/raycaster.h"
#include "hidden_object/room/scene_container.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "ui/loading/fade_manager.h"

namespace {

// ---- The managers

class HiddenObjectManager : public IHiddenObjectManager {
public:
    HiddenObjectManager(Shared<ClassicRoom> room, Ref<HiddenObjectComponents> components)
        : room(std::move(room)), components(std::move(components)) {}
    void Initialize() override;
    // Relies on Initialize having made the collector, which is why End asks for it only after a
    // successful build.
    void SaveAppCloseAnalytics() override { collector->SaveAppCloseAnalytics(); }
    const HiddenObjectCollectorModel& Task() const override { return collector->Model(); }

private:
    static void TryTutorialStart(const HiddenObjectGameData& game);
    const Shared<ClassicRoom> room;
    // Declared before the collector and so destroyed after it, since the collector keeps a plain
    // reference to these components.
    const Ref<HiddenObjectComponents> components;
    HoCollectionCreator collectionCreator;
    Shared<HiddenObjectCollector> collector;
};

void HiddenObjectManager::Initialize() {
    HiddenObjectGameData& game = room->level->gameData;
    HOTempData& session = DataHanler::Data().hoTempData;
    // By now the room has noted the speed bonus booster in its initialInfo, so resetting the
    // session doesn't take it from this level.
    session.ResetBoosterUsing();
    session.openWindowTimeIsUP = 0;
    components->Init(game.mode);
    components->ShowComponents();

    const TaskItems task = room->Make();
    const SceneContainer& container = *room->Container();
    collectionCreator.CreateItemsForLevel(*game.progress, *container.GetCollectionsContainer(),
                                          ContainerFactory().GetCollectionItemContainer());
    const HOLevelConfigHelper rules(game.roomId, game.sceneId);
    // Without a stored configuration the components run on the default values.
    const HOComponentsConfig config = HOConfigLoader::LoadComponentsConfiguration().value_or(HOComponentsConfig{});
    collector = MakeShared<HiddenObjectCollector>(room->level, components,
                                                  MakeShared<HiddenObjectRaycaster>(CameraManager::Instance()), rules);
    collector->Initialize(task, config, collectionCreator.GetCollectionItems());
    // Every hidden object under the items container is passed on, whether the task asks for it or
    // not.
    std::vector<Shared<IHiddenObject>> everything;
    for (const auto& thing : container.GetItemsContainer()->GetAllInChildren<HiddenObjectMB>())
        everything.push_back(thing->GetHiddenObject());
    collector->SetTotalItems(everything);
    collector->InitializeByRules(config);
    EventBus::Raise(HiddenObjectLoadedEvent());
    // The lesson is launched before the clock starts, so that it is already in place when the
    // first second counts.
    TryTutorialStart(game);
    collector->StartTimer();
}

void HiddenObjectManager::TryTutorialStart(const HiddenObjectGameData& game) {
    const Ref<TutorialManager> lessons = TutorialManager::Instance();
    // A lesson in progress isn't interrupted by another.
    if (!lessons || lessons->IsWorking()) return;
    using enum TutorialType;
    using Checker = TutorialStartChecker;
    // At most one lesson starts per level, and the order decides which: the mode's own lesson
    // comes before those about boosters.
    if (Checker::CheckStartSilhouetteTutorial(game.mode)) return lessons->LaunchTutorial(HOSilhouetteModeTutorial);
    if (Checker::CheckStartGarbageTutorial(game.mode)) return lessons->LaunchTutorial(HOGarbageModeTutorial);
    if (Checker::CheckStartKeyTutorial(*game.progress)) return lessons->LaunchTutorial(HOBoosterKeyTutorial);
    if (Checker::CheckStartRadarTutorial(*game.progress)) return lessons->LaunchTutorial(HOBoosterRadarTutorial);
    if (Checker::CheckStartFastStartTutorial(game.roomId, game.sceneId))
        lessons->LaunchTutorial(HOBoosterFastStartTutorial);
}

class HiddenObjectManagerSpeedEvent : public IHiddenObjectManager {
public:
    HiddenObjectManagerSpeedEvent(Shared<ClassicRoom> room, Ref<HiddenObjectComponentsSpeedEvent> components)
        : room(std::move(room)), components(std::move(components)) {}
    void Initialize() override {
        components->ShowComponents();
        const TaskItems task = room->Make();
        collector = MakeShared<HiddenObjectCollectorSpeedEvent>(
            room->level, components, MakeShared<HiddenObjectRaycaster>(CameraManager::Instance()));
        collector->Initialize(task, HOConfigLoader::LoadComponentsConfiguration().value_or(HOComponentsConfig{}),
                              SpeedSeconds);
        // Unlike the ordinary manager it starts no clock, which is left to the start panel.
        EventBus::Raise(HiddenObjectLoadedEvent());
        EventBus::Raise(SpeedEvents::StartHOEvent());
    }
    void SaveAppCloseAnalytics() override { HiddenObjectAcctionsHandlerSpeedEvent::Instance().AppClose.Raise(); }
    const HiddenObjectCollectorModel& Task() const override { return collector->Model(); }

private:
    static constexpr float SpeedSeconds = 60;
    const Shared<ClassicRoom> room;
    const Ref<HiddenObjectComponentsSpeedEvent> components;
    Shared<HiddenObjectCollectorSpeedEvent> collector;
};

// ---- In and out

constexpr float VeilSeconds = 0.1f;
// Kept after the level has been entered, because PlayAgain builds its new room from the same
// choice.
ClassicChoice chosen;
Shared<ClassicRoom> coming; // a room whose scene is still loading
Hold gardenRests;
Holds onTheWay; // one way at a time

void Veil(bool shown) {
    if (FadeManager::HasInstance()) FadeManager::Instance()->Fade(shown, VeilSeconds, {0, 0, 0});
}

void Quieten(bool garden) {
    if (!AudioManager::HasInstance()) return;
    if (garden)
        AudioManager::Instance()->StopMusic();
    else
        AudioManager::Instance()->UpdateMusicPlayers();
    if (const auto birds = engine::World::Get().FindFirst<AmbientSoundPlayerController>(true)) birds->Mute(garden);
}

Routine UnloadOlderScene() {
    // End must run while the scene still exists, as it saves through the manager and lets go of
    // its listeners.
    if (HOManagerMB::HasInstance()) HOManagerMB::Instance()->End();
    engine::World& world = engine::World::Get();
    // The scene underneath becomes the active one first, so the scene about to be unloaded isn't
    // active when it goes.
    world.SetActiveScene(SceneLoader::Instance()->CurrentSceneName());
    world.UnloadScene(HOManagerMB::Scene);
    while (world.IsLoaded(HOManagerMB::Scene)) co_await NextFrame();
}

Routine ReturnToGarden() {
    // Held until the routine ends, which keeps Open, PlayAgain and Leave from starting a second
    // way meanwhile.
    const Hold way = onTheWay.Take();
    Veil(true);
    // Lets the screen go dark before windows close and the scene disappears.
    co_await UnscaledSeconds(VeilSeconds);
    Windows()->AutoCloseAllWindow();
    co_await UnloadOlderScene();
    // The garden wakes after the older scene is gone, so the two don't run side by side.
    gardenRests.Release();
    if (const auto& sounds = SoundController::Manager()) {
        sounds->StopAllPlayingSounds();
        sounds->StopPlayingMusic();
    }
    Quieten(false);
    // Comes after the unloading, when the level's assets are no longer held by its scene.
    engine::AssetStore::ReleaseUnused();
    Veil(false);
    // The way is still held while the listeners run, so an Open called straight from one of them
    // is ignored.
    HOManagerMB::OnLeft.Raise();
}

bool Choose() {
    try {
        // If the constructor throws, the assignment doesn't happen and coming stays as it was. The
        // error ends here as a logged message and a false, so the routine can lift the veil.
        coming = MakeShared<ClassicRoom>(chosen);
        return true;
    } catch (const std::exception& error) {
        Log::Error(std::string("The classic level can't be built: ") + error.what());
        return false;
    }
}

void StartWay(Routine way) { engine::World::Get().routines.Start(nullptr, std::move(way)); }

Routine EnterClassicLevel() {
    const Hold way = onTheWay.Take();
    // Noted at the start, since the old scene with its instance is unloaded further down.
    const bool again = HOManagerMB::HasInstance();
    Veil(true);
    Windows()->AutoCloseAllWindow();
    ClassicRules::LoadAll();
    const std::string bundle = ClassicRoom::BundleOf(chosen.level);
    const Ref<AssetBundlesLoader> bundles = AssetBundlesLoader::Instance();
    // A bundle that isn't listed is not requested; it falls through to the error below.
    if (!bundles->IsAssetBundleLoaded(bundle) && bundles->IsListed(bundle))
        bundles->LoadAssetBundle(bundle, false, {}, BundleLoadType::Resources);
    while (bundles->IsAssetBundleLoading(bundle)) co_await NextFrame();
    if (!bundles->IsAssetBundleLoaded(bundle)) {
        Log::Error(engine::Format("Bundle <{0}> not found!", bundle));
        Veil(false);
        co_return;
    }
    // Up to here nothing has been unloaded, so after a failure the player is simply back in the
    // scene they came from.
    if (!Choose()) {
        Veil(false);
        co_return;
    }
    // The flag is shared with the callback, which may set it before the wait below begins or some
    // frames later.
    const auto isRead = std::make_shared<bool>(false);
    coming->Prepare(Action<>([isRead] { *isRead = true; }));
    // The wait ends when the pictures are read and the veil has had its time. Pictures ready after
    // 0.02 seconds still leave about 0.08 to wait.
    const double start = Clock::RealNow();
    while (!*isRead || Clock::RealNow() - start < VeilSeconds) co_await NextFrame();
    // When playing again, the new hold is taken before the old one is replaced, so the garden
    // stays at rest throughout.
    gardenRests = LocationRest::Take();
    if (again)
        co_await UnloadOlderScene();
    else
        Quieten(true);
    engine::World& world = engine::World::Get();
    const Shared<engine::SceneLoad> load = world.LoadScene(HOManagerMB::Scene, true);
    while (!load->IsDone()) co_await NextFrame();
    while (coming) co_await NextFrame();
    // The room has been taken by now, but building it may have failed. Leave would do nothing here
    // because this way is still held, so the return is started directly.
    if (HOManagerMB::IsPlaying())
        Veil(false);
    else
        StartWay(ReturnToGarden());
}

} // namespace

void HOManagerMB::Open(int level, std::optional<HOModeType> mode, HiddenObjectEventMode event) {
    // A request made during a way is dropped, not queued, and chosen keeps its value for the
    // routine that is reading it.
    if (onTheWay.Any()) return;
    if (event == HiddenObjectEventMode::Ar || event == HiddenObjectEventMode::Tamagochi)
        return Log::Warning("There is no level for the second camera.");
    chosen = {level, mode, event};
    StartWay(EnterClassicLevel());
}
void HOManagerMB::PlayAgain() {
    if (!onTheWay.Any()) StartWay(EnterClassicLevel());
}
bool HOManagerMB::IsOnTheWay() { return onTheWay.Any(); }
void HOManagerMB::Leave() {
    // Without an older scene there is nothing to leave.
    if (!onTheWay.Any() && HasInstance()) StartWay(ReturnToGarden());
}

// ---- Its scene

void HOManagerMB::Describe(ClassInfo<HOManagerMB>& c) {
    c.Base<Component>();
    FIELDS(c, _hud, _components, _componentsSpeedEvent);
}

void HOManagerMB::OnStarted() {
    // Emptying coming is the signal EnterClassicLevel waits for, so it happens before anything
    // that can fail.
    const Shared<ClassicRoom> room = std::exchange(coming, nullptr);
    if (!room) return;                          // somebody only looks at the scene
    engine::World::Get().SetActiveScene(Scene); // what the room makes goes with it
    isBuilt = engine::Guard(this, [&] {
        ClassicTime::Begin();
        level = room->level;
        // The panels get their level before the hud opens, as they may need it from then on.
        for (const auto& panel : _hud->Object().GetAllInChildren<HiddenObjectKinetor>(true)) panel->level = level;
        _hud->OpenImmediately();
        if (level->gameData.eventMode == HiddenObjectEventMode::Speed)
            manager = MakeShared<HiddenObjectManagerSpeedEvent>(room, _componentsSpeedEvent);
        else
            manager = MakeShared<HiddenObjectManager>(room, _components);
        manager->Initialize();
    });
    // Done whether or not the build succeeded, so the next level doesn't start with this one's
    // loader state.
    HOConfigLoader::Reset();
    if (!isBuilt) return; // whoever opened the scene leads back
    // The view rests with the level's time.
    const Ref<TimerKinetor>& all = TimerKinetor::CreateInstance(true);
    listener.On(all->OnStopEvent(), [] { CameraManager::Instance()->Enable(false); });
    listener.On(all->OnPlayEvent(), [] { CameraManager::Instance()->Enable(true); });
    // The listeners hear changes from now on; a stop that came earlier, such as from a lesson
    // during the build, has to be applied by hand.
    CameraManager::Instance()->Enable(!ClassicTime::StandsStill());
    if (const auto& edges = HidePanel::Instance()) {
        edges->ShowTop();
        edges->ShowBottom(true);
    }
    SoundController::PlayMusic(MusicName::Music_HO);
}

void HOManagerMB::End() {
    // End can run twice, from UnloadOlderScene and again from OnQuit. The exchange makes the save
    // happen once, and skips it when the build failed and the manager may be missing or half made.
    if (std::exchange(isBuilt, false)) manager->SaveAppCloseAnalytics();
    listener.Stop();
    manager = nullptr;
}

void HOManagerMB::OnQuit() {
    End();
    MonoSingleton::OnQuit();
}
