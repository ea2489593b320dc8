#pragma once
#include "engine/assets/asset.h"
#include "persistence/progress/ho_enter_data.h"

// What a level may tell of itself before it is entered.
class IGameDataHelper {
public:
    virtual ~IGameDataHelper() = default;
    virtual int EnergyCost() const = 0;
};

// One hidden-object scene, as settings describe it.
class HOEnterSO : public engine::Asset {
public:
    std::string name;
    int id = 0;
};

// Everything that was decided about a level before it starts.
struct HOInitializationData : Watched {
    Ref<HOEnterSO> enterSO;
    int presetDifficulty = 0;
    Shared<HOEnterData> enterData;
    Shared<IGameDataHelper> helper;
};

class IHiddenObjectController {
public:
    virtual ~IHiddenObjectController() = default;
};

// Leads into a hidden-object level and out of it. So far there are no levels.
class HOEnterController : public Watched {
public:
    Shared<::HOInitializationData> HoInitializationData; // of the level that runs
    Shared<IHiddenObjectController> HiddenObjectController;
    int ChestIndex = 0; // of the rewards for winning in a row

    bool CoinsModeAvailable() { return false; } // whether levels are played for coins
    Shared<HOEnterData> GetStandardHOEnterData(int id) const;
    void ProcessApplicationPause() {}
    void ProcessApplicationUnpause() {}
};
