#pragma once
#include "hidden_object/data/configuration_data.h"

// A room that stands, before clock, score and HUD are added.
struct HiddenObjectReadyData {
    Shared<IHiddenObjectController> Controller;
    Shared<IMissClickController> MissClickController;
    int CurrentPositionConfigIndex = 0;
    Shared<ConfigurationData> Configurations;
};

// Builds the room of one level in the scene "HiddenObject": draws a layout, loads the assets, has the things chosen and
// placed, and sets the camera up.
class HiddenObjectInitializer {
public:
    virtual ~HiddenObjectInitializer() = default;
    // Reads the pictures that Initialize will show beside the game. Calls back also when something is missing.
    void Prepare(const InitializationData& record, Action<> ready);
    // Throws LevelBuildError.
    HiddenObjectReadyData Initialize(const InitializationData& record);

    // Any of so many layouts but the last one, where there is a choice.
    static int GetPositionIndex(int previous, int layouts);

protected:
    virtual Shared<IMissClickController> GetMissClickController(IHiddenObjectController& controller,
                                                                const Ref<MissClickConfiguration>& configuration) const;

private:
    void Load(const InitializationData& record); // once
    GameData gameData;
    Shared<ConfigurationData> configuration;
};

class HiddenObjectInitializerNoTime : public HiddenObjectInitializer {
protected:
    Shared<IMissClickController>
    GetMissClickController(IHiddenObjectController& controller,
                           const Ref<MissClickConfiguration>& configuration) const override;
};
