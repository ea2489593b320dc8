#pragma once
#include "data/events/observable.h"
#include "data/older_game/collections.h"
#include "data/older_game/common_data_model.h"
#include "data/older_game/game_settings_model.h"
#include "data/older_game/ho_data_model.h"
#include "data/older_game/payer_status.h"
#include "data/older_game/pet_data.h"
#include "data/older_game/quest_days.h"
#include "data/older_game/tutorial_data.h"
#include "hidden_object/classic/booster_config.h"
#include "hidden_object/classic/league/speed_event_repository.h"
#include "hidden_object/classic/level_config.h"
#include "hidden_object/data/components_config.h"
#include "hidden_object/data/predefined_positions.h"

// ---- Settings; empty until somebody fills them from their assets

struct HOConfigurations {
    struct HOComponentsConfigs {
        void SetValue(const HOComponentsConfigSO& asset) { componentsConfig = asset.GetConfig(); }
        std::optional<HOComponentsConfig> componentsConfig;
    } components;
    struct HOPredefinedConfigs {
        void SetPredefinedItems(const std::vector<Ref<PredefinedItemPositionSO>>& assets);
        std::vector<PredefinedItemPosition> predefinedConfigs;
    } prefedefined;
    struct HOLevelsConfigs {
        void SetLevelsConfigs(const std::vector<Ref<HOLevelConfigSO>>& assets);
        std::vector<HOLevelConfig> levelConfigs;
    } levels;
};

struct BoostersConfigs {
    void SetHOBoosters(const std::vector<Ref<HOBoosterConfigSO>>& assets);
    void SetPregameBoosters(const std::vector<Ref<HOBoosterConfigSO>>& assets);
    std::vector<HOBoosterConfig> pregameBoosters, hoBoosters;
};

struct GameValuesPreferences {
    static void Describe(ClassInfo<GameValuesPreferences>& c) {
        FIELDS(c, defaultCoins, defaultEnergy, maximumEnergyCount);
    }
    int defaultCoins = 0, defaultEnergy = 0, maximumEnergyCount = 0;
};
class GameValuesPreferencesSO : public engine::Asset {
public:
    static void Describe(ClassInfo<GameValuesPreferencesSO>& c) {
        c.Base<Asset>();
        FIELDS(c, config);
    }
    const GameValuesPreferences& GetConfig() const { return config; }
    GameValuesPreferences config;
};
struct GameValuesConfigs {
    void SetValues(const GameValuesPreferencesSO& asset) { valuesPreferences = asset.GetConfig(); }
    std::optional<GameValuesPreferences> valuesPreferences;
};

struct GameConfigurations {
    GameValuesConfigs values;
    BoostersConfigs boosters;
};

// ---- Without files of their own

// Whether the story of the older game plays a scene; nothing is saved meanwhile. It has none.
class DataScenariosHandler {
public:
    QZ::Observable<bool> IsScenarioActive;
    void OnScenarioDone();
    void OnScenarioStopped();
};

// What an event of the older game would keep. It has no file.
class EventsDataModel : public AbstarctDataModel {
public:
    void RemoveInactiveEventsProgress(const std::vector<std::string>& active) {}
    void Reset() { SetDataUpdated(); }

private:
    bool Write() override { return true; }
};

// Where the renovation was when its scene was left.
struct RenovationTempData {
    bool isIntroShowed = false, shouldOpenWindow = false;
    int windowType = 0;
};

// Scene objects that the renovation keeps ready, by name.
struct CachedData {
    OrderedMap<std::string, Ref<SceneObject>> BuildingAssets;
    void DestroyBuildingAssets();
};

// What the older game keeps beside the save: nothing of it is part of that, and nothing passes between the two. It is
// read at the first touch of Data(); whoever never opens the older game has no file of it.
namespace DataHanler {
struct Models {
    CommonDataModel common;
    TutorialDataModel tutorial;
    HODataModel hidenObject;
    HOTempData hoTempData;
    EventsDataModel eventsData;
    RenovationTempData renovationTempData;
    CollectionDataModel collections;
    RenovationHandler renovation;
    GameSettingsDataModel gameSettings;
    DataScenariosHandler scenariosHandler;
    CachedData cachedData;
    PayerStatusDataModel payerStatusDataModel;
    SpeedEvents::SpeedEventModel speedEventModel;
    SpeedEvents::SpeedEventRepository speedEventRepository;
    ARTamagotchiDataModel arTamagotchiDataModel;
};
Models& Data();
bool IsOpen(); // touched already
void Forget(); // the next touch reads the files anew

inline HOConfigurations hoConfigs;
inline GameConfigurations gameConfigs;

inline bool saveToFile = true;
inline Event<> OnLocalDataSaved;
void InvokeSaveData();
void Reset(); // a new player
} // namespace DataHanler

namespace ProgressReset {
// Deletes the older game's files and preferences, and nothing else.
void ClearProgress();
} // namespace ProgressReset
