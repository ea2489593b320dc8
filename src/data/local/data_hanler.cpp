#include "data/local/data_hanler.h"

Shared<QZ::HO::HOProgress> HORoomData::GetProgress(int enterId) {
    for (const auto& progress : hoData)
        if (progress->id == enterId) return progress;
    return hoData.emplace_back(MakeShared<QZ::HO::HOProgress>(enterId));
}

void HOConfigurations::HOPredefinedConfigs::SetPredefinedItems(
    const std::vector<Ref<PredefinedItemPositionSO>>& assets) {
    predefinedConfigs.clear();
    for (const auto& asset : assets) predefinedConfigs.push_back(asset->GetConfig());
}

void HOConfigurations::HOLevelsConfigs::SetLevelsConfigs(const std::vector<Ref<HOLevelConfigSO>>& assets) {
    levelConfigs.clear();
    for (const auto& asset : assets) levelConfigs.push_back(asset->GetConfig());
}
