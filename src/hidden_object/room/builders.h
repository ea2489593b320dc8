#pragma once
#include "hidden_object/data/configuration_data.h"
#include "hidden_object/rules/progress_data.h"

class HiddenObjectController;
class ICameraManager;
class IHiddenObjectCreator;
class SceneContainer;

// Puts a room together, step by step in the order below, and makes the controller that plays it. This one serves all
// modes that have no builder of their own.
class HiddenObjectBuilder {
public:
    static std::unique_ptr<HiddenObjectBuilder> For(const ConfigurationData& configurations, const GameData& gameData,
                                                    Ref<ICameraManager> cameraManager);
    HiddenObjectBuilder(const ConfigurationData& configurations, const GameData& gameData,
                        Ref<ICameraManager> cameraManager);
    virtual ~HiddenObjectBuilder() = default;

    HiddenObjectBuilder& CreateBackground();
    HiddenObjectBuilder& CreateItems();
    HiddenObjectBuilder& CreateInteractiveItems();
    HiddenObjectBuilder& ConfigureSceneContainer();
    TaskItems Task() const; // what no button covers comes first
    const Ref<SceneContainer>& Room() const { return sceneContainer; }
    // Throws LevelBuildError when there is nothing to look for.
    Shared<IHiddenObjectController> BuildController(Shared<FlyPositions> flyPositions);

    // How many things are named at a time.
    static int GetItemsCount(HOModeType mode, int taskCount);

protected:
    virtual std::unique_ptr<IHiddenObjectCreator> MakeCreator(SceneObject& container) const;
    virtual Shared<HiddenObjectController> MakeController() const;

    const ConfigurationData& configurations;
    const GameData& gameData;
    Ref<ICameraManager> cameraManager;

private:
    Ref<SceneContainer> sceneContainer;
    TaskItems task;
};
