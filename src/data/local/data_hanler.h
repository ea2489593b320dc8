#pragma once
#include "hidden_object/classic/ho_progress.h"
#include "hidden_object/classic/level_config.h"
#include "hidden_object/data/components_config.h"
#include "hidden_object/data/predefined_positions.h"

struct HORoomData {
    Shared<QZ::HO::HOProgress> GetProgress(int enterId); // added when there is none
    std::vector<Shared<QZ::HO::HOProgress>> hoData;
};

// The player's progress in the classic levels. So far it isn't saved.
struct HODataModel {
    HORoomData& GetRoomData(int roomId) { return rooms[roomId]; }
    OrderedMap<int, HORoomData> rooms;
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

// What the classic loop keeps beside the save.
namespace DataHanler {
inline HODataModel hidenObject;
inline HOConfigurations hoConfigs;
} // namespace DataHanler
