/*
 * Turns the record of one level into a standing room: draws the layout, converts the assets into a
 * configuration, then lets the builder make background, items and controller. Load does the first
 * half and keeps its result, so Prepare can run it early and Initialize goes on with the same
 * layout. The NoTime variant differs only in its controller for missed taps.
 */
#include "hidden_object/context/initializer.h"

#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/room/builders.h"
#include "hidden_object/rules/miss_click.h"

int HiddenObjectInitializer::GetPositionIndex(int previous, int layouts) {
    if (layouts <= 1) return 0;
    if (previous < 0 || previous >= layouts) return Random::Range(0, layouts);
    // Draws from one fewer and steps over the last layout, so no second draw is needed. With 4
    // layouts and previous 1, a draw of 0 stays 0, while 1 and 2 become 2 and 3.
    const int drawn = Random::Range(0, layouts - 1);
    return drawn < previous ? drawn : drawn + 1;
}

void HiddenObjectInitializer::Load(const InitializationData& record) {
    // Prepare and Initialize both come here. A second run would draw again and could build another
    // layout than the one prepared. After a throw the configuration is still empty, so the next
    // call tries anew.
    if (configuration) return;
    const int drawn = GetPositionIndex(record.LastPositionConfigIndex, record.Helper->Placement());
    // A fixed layout wins over the draw. All of gameData must be filled before the converter below
    // gets it.
    gameData = {.CurrentPosition = record.Helper->FixedLayout().value_or(drawn),
                .KeysCount = record.KeysEarnedCount,
                .EntranceCount = record.SuccessfulEntranceCount,
                .ModeType = record.ModeType,
                .LastItemsId = record.LastItemsIds,
                .ItemsOfLastLevels = record.ItemsOfLastLevels,
                .IsDataOverride = record.IsDataOverride};
    configuration = AssetBundleConfigurationConverter(record, gameData).Convert();
    if (auto& predefined = configuration->PredefinedItemPositions) {
        predefined->SetMode(gameData.ModeType);
        predefined->SetLayoutIndex(gameData.CurrentPosition);
    }
}

void HiddenObjectInitializer::Prepare(const InitializationData& record, Action<> ready) {
    try {
        Load(record);
    } catch (const LevelBuildError&) {
        return ready(); // Initialize reports the failure
    }
    configuration->PicturesOf(gameData.ModeType).Prepare(std::move(ready));
}

HiddenObjectReadyData HiddenObjectInitializer::Initialize(const InitializationData& record) {
    Load(record);
    const Ref<CameraManager> camera = CameraManager::Instance();
    if (!camera) throw LevelBuildError("the scene has no CameraManager");
    camera->SetCameraType(gameData.ModeType);
    const Shared<IHiddenObjectController> controller = HiddenObjectBuilder::For(*configuration, gameData, camera)
                                                           ->CreateBackground()
                                                           .CreateItems()
                                                           .CreateInteractiveItems()
                                                           .ConfigureSceneContainer()
                                                           .BuildController(record.CurrentFlyPosition);
    return {controller, GetMissClickController(*controller, configuration->MissClickConfiguration),
            gameData.CurrentPosition, configuration};
}

Shared<IMissClickController>
HiddenObjectInitializer::GetMissClickController(IHiddenObjectController& controller,
                                                const Ref<MissClickConfiguration>& table) const {
    return MakeShared<MissClickController>(controller, table);
}

Shared<IMissClickController>
HiddenObjectInitializerNoTime::GetMissClickController(IHiddenObjectController& controller,
                                                      const Ref<MissClickConfiguration>& table) const {
    return MakeShared<MissClickNoTimeController>(controller, table);
}
