/*
 * Builds the room of a classic level in two steps, one before its scene is loaded and one inside
 * it. The constructor opens the level's progress, reads the configuration, picks an item layout
 * and gathers atlases and background, so a level that can't be built fails before any scene
 * changes. Make then lets the shared room builder place everything and hands back the task. Both
 * steps write to the player's data: the last layout and the ids of the last task are kept there,
 * where the next visit reads them.
 */
#include "hidden_object/classic/level/classic_room.h"

#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/config_loader.h"
#include "hidden_object/classic/level_config_helper.h"
#include "hidden_object/context/initializer.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/room/builders.h"

namespace {

// Tells today's builders the rules of a classic level.
class ClassicDataHelper : public IGameDataHelper {
public:
    ClassicDataHelper(const HOLevelConfigHelper& rules, const HiddenObjectGameData& game) {
        const int things = rules.GetTaskItemsCount();
        // In the speed league there is always one more to find.
        const bool isLeague = game.eventMode == HiddenObjectEventMode::Speed;
        configuration.sceneItems = isLeague ? 48 : rules.GetSceneItemsCount();
        // In the league the task is as long as the scene is full, so all 48 are wanted. Garbage
        // mode takes seven tenths, cut down by whole-number division: 15 things give 105 / 10, so
        // 10.
        configuration.tasks = {{game.mode, isLeague                           ? configuration.sceneItems
                                           : game.mode == HOModeType::garbage ? things * 7 / 10
                                                                              : things}};
        // The old share is a fraction that depends on the attempts so far: 0.25 gives 100 - 25, so
        // 75 percent new.
        configuration.newTaskItems = 100 - int(100 * rules.GetOldElementsPercent(game.progress->attempts));
        if (!isLeague)
            for (const std::string& name : rules.GetStartItems())
                if (!name.empty()) configuration.startItems.push_back(engine::ToLower(name));
    }
    const GameConfiguration::Configuration& Configuration() const override { return configuration; }

private:
    GameConfiguration::Configuration configuration;
};

Shared<ClassicLevel> BeginLevel(const ClassicChoice& choice) {
    DataHanler::Models& data = DataHanler::Data();
    data.hidenObject.OpenRoom(1, choice.level);
    data.hoTempData.eventMode = choice.event;
    const auto level = MakeShared<ClassicLevel>(1, choice.level);
    HiddenObjectGameData& game = level->gameData;
    game.eventMode = choice.event;
    const auto progress = data.hidenObject.GetProgress(1, choice.level);
    if (choice.mode)
        game.Initialize(progress, *choice.mode);
    else
        game.Initialize(progress);
    // Selecting the booster isn't enough: the player must also have at least one, or the level
    // begins without it.
    game.initialInfo.SpeedBonusBooster =
        data.hoTempData.speedBonusBoosterSelected && GameValues::GetHOBooster(HOBoosterType::fullSpeedBonusBar) > 0;
    return level;
}

} // namespace

std::string ClassicRoom::BundleOf(int level) {
    std::string name = HOSceneName::GetName(1, level);
    // Spaces go and capitals are lowered, so a scene named "Old Mill" would give "ho_oldmill".
    // EnterClassicLevel loads the bundle by this same name before it builds a room.
    std::erase(name, ' ');
    return engine::Format("ho_{0}", engine::ToLower(name));
}

ClassicRoom::ClassicRoom(const ClassicChoice& choice) : level(BeginLevel(choice)) {
    const int room = level->gameData.roomId, scene = level->gameData.sceneId;
    const HOModeType mode = level->gameData.mode;
    const std::string bundle = BundleOf(scene);
    // The loader has to know the bundle before the first configuration is read below.
    HOConfigLoader::SetConfigsBundle(bundle);
    assets.SceneConfig = HOConfigLoader::LoadSceneConfiguration(room, scene);
    const auto& things = assets.SceneConfig->GetObjects();
    // This also protects things.front() further down, which needs at least one object.
    if (things.empty()) throw LevelBuildError("there is no classic level " + std::to_string(scene));

    int& layout = level->gameData.positionIndex;
    auto& lastLayouts = DataHanler::Data().hoTempData.lastItemPositions;
    // -1 stands for a scene with no remembered layout. The number of layouts is taken from the
    // first object alone, so the others are expected to have as many positions.
    layout = HiddenObjectInitializer::GetPositionIndex(lastLayouts.contains(scene) ? lastLayouts[scene] : -1,
                                                       int(things.front().positionConfig.size()));
    lastLayouts[scene] = layout;

    assets.ItemsAtlasContainer = HOConfigLoader::LoadSceneConfigurationAtlas(room, scene, layout, false, false);
    if (!assets.SceneConfig->GetInteractiveObjectArray().empty())
        assets.InteractiveAtlasContainer =
            HOConfigLoader::LoadSceneConfigurationAtlas(room, scene, layout, false, true);
    if (mode == HOModeType::garbage) {
        assets.GarbageConfig = HOConfigLoader::LoadGarbageSceneConfiguration(room, scene);
        assets.GarbageAtlasContainer = HOConfigLoader::LoadSceneConfigurationAtlas(room, scene, layout, true, false);
    }
    if (mode == HOModeType::silhouette)
        assets.SilhouetteSettings.SpriteAtlas =
            engine::AssetStore::Get<engine::Atlas>(bundle, engine::Format("ho_{0}_silhouette", scene));
    assets.BackgroundPrefab = engine::AssetStore::Get<engine::Layout>(bundle, "Background");
    if (!assets.BackgroundPrefab) throw LevelBuildError("there is no " + bundle + "/Background");
    assets.GameDataHelper = MakeShared<ClassicDataHelper>(HOLevelConfigHelper(room, scene), level->gameData);

    const QZ::HO::HOProgress& progress = *level->gameData.progress;
    // KeysCount is one less than the attempts: the first attempt gives 0, the third gives 2.
    game = {.CurrentPosition = layout,
            .KeysCount = progress.attempts - 1, // the first try has a task of its own
            .ModeType = mode,
            .LastItemsId = progress.lastItems};
}

TaskItems ClassicRoom::Make() {
    const Ref<CameraManager> camera = CameraManager::Instance();
    camera->SetCameraType(game.ModeType);
    const auto builder = HiddenObjectBuilder::For(assets, game, camera);
    builder->CreateBackground().CreateItems().CreateInteractiveItems().ConfigureSceneContainer();
    container = builder->Room();
    const TaskItems task = builder->Task();
    // Thrown before the saved ids are touched, so a failed build leaves the list of the previous
    // task as it was.
    if (task.empty()) throw LevelBuildError("there is nothing to look for");
    std::vector<std::string>& last = level->gameData.progress->lastItems;
    last.clear();
    for (const auto& [id, item] : task) last.push_back(id);
    return task;
}
