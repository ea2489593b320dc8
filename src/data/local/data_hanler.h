#pragma once
#include "data/local/local_data.h"
#include "hidden_object/classic/booster_config.h"
#include "hidden_object/classic/ho_progress.h"
#include "hidden_object/classic/level_config.h"
#include "hidden_object/data/components_config.h"
#include "hidden_object/data/predefined_positions.h"

struct HORoomData {
    static void Describe(ClassInfo<HORoomData>& c);
    Shared<QZ::HO::HOProgress> GetProgress(int enterId); // added when there is none
    int roomId = 0;
    std::vector<Shared<QZ::HO::HOProgress>> hoData;
};

// The player's progress in the classic levels. Rooms and levels that are asked for are added.
class HODataModel : public AbstarctDataModel {
public:
    HODataModel();
    HORoomData& GetRoomData(int roomId);
    Shared<QZ::HO::HOProgress> GetProgress(int roomId, int enterId); // to change: it counts as changed
    void Reset();

private:
    void Write() const override;
    std::vector<HORoomData> hoRoomsData;
};

// The settings of the classic levels; empty until somebody fills them from their assets.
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

struct GameConfigurations {
    BoostersConfigs boosters;
};

// What the classic loop keeps beside the save.
namespace DataHanler {
HODataModel& HidenObject(); // read at its first use
inline HOConfigurations hoConfigs;
inline GameConfigurations gameConfigs;

inline bool saveToFile = true;
void InvokeSaveData();
} // namespace DataHanler
