/*
 * Puts the room of a level together in steps and makes the controller that runs it. For picks the
 * builder by game mode, the constructor makes an empty scene container, and the chained steps fill
 * it with background, things to find and interactive objects. CreateItems also stores the task,
 * from which BuildController sets up the progress, so it has to run first. The modes differ in the
 * creator and controller they make, in the number of things to find and in the mirrored scale.
 */
#include "hidden_object/room/builders.h"

#include "hidden_object/room/creators.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/interactive_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/room/scene_container.h"
#include "hidden_object/rules/hidden_object_controller.h"

namespace {

// A builder that differs from the plain one only in its creator, so a mode with its own creator
// needs no class written out.
template <class Creator> class BuilderWith : public HiddenObjectBuilder {
public:
    using HiddenObjectBuilder::HiddenObjectBuilder;
    std::unique_ptr<IHiddenObjectCreator> MakeCreator(SceneObject& container) const override {
        return std::make_unique<Creator>(configurations, gameData, container);
    }
};

using GarbageBuilder = BuilderWith<GarbageCreator>;
using DifferenceBuilder = BuilderWith<DifferenceCreator>;

// This mode replaces the controller and its progress data as well as the creator.
class ThreeItemsBuilder : public BuilderWith<ThreeItemsCreator> {
public:
    using BuilderWith::BuilderWith;
    Shared<HiddenObjectController> MakeController() const override {
        return MakeShared<ThreeItemsHiddenObjectController>(MakeShared<ThreeItemsHiddenObjectProgressData>(),
                                                            cameraManager);
    }
};

} // namespace

std::unique_ptr<HiddenObjectBuilder> HiddenObjectBuilder::For(const ConfigurationData& configurations,
                                                              const GameData& gameData, Ref<ICameraManager> camera) {
    switch (gameData.ModeType) {
    case HOModeType::garbage:
        return std::make_unique<GarbageBuilder>(configurations, gameData, camera);
    case HOModeType::difference:
        return std::make_unique<DifferenceBuilder>(configurations, gameData, camera);
    case HOModeType::threeItems:
        return std::make_unique<ThreeItemsBuilder>(configurations, gameData, camera);
    // Modes without a creator of their own, such as mirror, silhouette and singleItem, share the
    // plain builder; ConfigureSceneContainer and GetItemsCount tell them apart.
    default:
        return std::make_unique<HiddenObjectBuilder>(configurations, gameData, camera);
    }
}

HiddenObjectBuilder::HiddenObjectBuilder(const ConfigurationData& configurations, const GameData& gameData,
                                         Ref<ICameraManager> cameraManager)
    : configurations(configurations), gameData(gameData), cameraManager(std::move(cameraManager)),
      sceneContainer(LevelScene::Make("SceneContainer")->Get<SceneContainer>()) {
    sceneContainer->Object().SetFirstSibling();
    // The pictures depend on the mode and are set before any step puts something into the
    // container.
    sceneContainer->pictures = configurations.PicturesOf(gameData.ModeType);
}

std::unique_ptr<IHiddenObjectCreator> HiddenObjectBuilder::MakeCreator(SceneObject& container) const {
    return std::make_unique<HiddenObjectCreator>(configurations, gameData, container);
}

Shared<HiddenObjectController> HiddenObjectBuilder::MakeController() const {
    return MakeShared<HiddenObjectController>(MakeShared<HiddenObjectProgressData>(), cameraManager);
}

HiddenObjectBuilder& HiddenObjectBuilder::CreateBackground() {
    configurations.BackgroundPrefab->Make(sceneContainer->GetBackgroundContainer().Get());
    return *this;
}

HiddenObjectBuilder& HiddenObjectBuilder::CreateItems() {
    // The creator lives only for this call. The objects have to be created before the task is
    // asked for, and the task is kept because later steps need it.
    const auto creator = MakeCreator(*sceneContainer->GetItemsContainer());
    creator->CreateHiddenObjects();
    task = creator->GetTaskItems();
    return *this;
}

HiddenObjectBuilder& HiddenObjectBuilder::CreateInteractiveItems() {
    for (const InteractiveObjectConfigNoSprite& config : configurations.SceneConfig->GetInteractiveObjectArray())
        InteractiveObjectMB::CreateInteractiveObject(config, configurations.InteractiveAtlasContainer,
                                                     *sceneContainer->GetInteractiveItemsContainer());
    return *this;
}

HiddenObjectBuilder& HiddenObjectBuilder::ConfigureSceneContainer() {
    // Flips the container and so everything in it at once: background, things and interactive
    // objects. Task judges things by their place on the screen, so this step belongs before it.
    if (gameData.ModeType == HOModeType::mirror) sceneContainer->Object().SetLocalScale({-1, 1, 1});
    return *this;
}

// The first words are for things that no button covers.
static TaskItems CoveredLast(const TaskItems& task) {
    TaskItems sorted;
    // Two passes, first the free things and then the covered ones, each in their former order:
    // with a covered and b and c free, the result is b, c, a. This needs TaskItems to keep the
    // order in which entries are added.
    for (const bool covered : {false, true})
        for (const auto& [id, item] : task)
            if (LevelScene::IsBesideSideButtons(LevelScene::OnScreen(*item->GetScenelet())) == covered)
                sorted[id] = item;
    return sorted;
}

// Sorted anew on each call from where things are now; the stored task keeps the creator's order.
TaskItems HiddenObjectBuilder::Task() const { return CoveredLast(task); }

Shared<IHiddenObjectController> HiddenObjectBuilder::BuildController(Shared<FlyPositions> flyPositions) {
    const Shared<HiddenObjectController> controller = MakeController();
    controller->Progress()->InitializeItems(Task(), GetItemsCount(gameData.ModeType, int(task.size())));
    // Stops the build before the controller is initialized, as a level with an empty task could
    // not be played. This is also what happens if CreateItems was left out.
    if (controller->Progress()->GetItemsCount() == 0) throw LevelBuildError("there is nothing to look for");
    controller->Initialize(std::move(flyPositions));
    return controller;
}

// In garbage and difference the whole task counts, so 12 things give 12. Elsewhere the number is
// fixed by the mode: the same 12 give 6 for silhouette, 1 for singleItem and 3 for the others,
// such as mirror.
int HiddenObjectBuilder::GetItemsCount(HOModeType mode, int taskCount) {
    switch (mode) {
    case HOModeType::garbage:
    case HOModeType::difference:
        return taskCount;
    case HOModeType::silhouette:
        return 6;
    case HOModeType::singleItem:
        return 1;
    default:
        return 3;
    }
}
