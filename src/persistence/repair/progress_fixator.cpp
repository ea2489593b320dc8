/*
 * Runs the repairs that the settings list by id. Each id names an asset whose stages are read into
 * conditions and actions, and a stage whose conditions hold has its actions finished at once.
 * Those that run once are skipped when the save bears their mark; the lasting ones follow them and
 * leave no mark.
 */
#include "persistence/repair/progress_fixator.h"

#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "persistence/player/strings_block.h"
#include "persistence/storage_controller.h"

void ProgressFixator::ApplyFixes() {
    const Ref<GameSettings> settings = ResourceManager::GetGameSettings();
    const Shared<StringsBlock> strings = Save()->SavesData()->sb;
    for (const std::string& fixId : settings->GetProgressFixes()) {
        if (strings->IsFixApplied(fixId)) continue;
        ApplyFixToProgress(fixId);
        strings->AddFix(fixId); // also when there was nothing to do
    }
    // These run again each time, so their conditions or actions must bear repetition.
    for (const std::string& fixId : settings->GetPersistantProgressFixes()) ApplyFixToProgress(fixId);
}

void ProgressFixator::ApplyFixToProgress(const std::string& fixId) {
    for (const ActionStage& stage : ReadFixActionsSc(fixId)) ProcessActionStage(stage);
}

std::vector<ActionStage> ProgressFixator::ReadFixActionsSc(const std::string& fixId) {
    std::vector<ActionStage> stages;
    // Without the loader or the asset the list is empty, and the fix does nothing.
    if (!AssetBundlesLoader::HasInstance()) return stages;
    const auto asset = AssetBundlesLoader::Instance()->GetBundleAssetByName<StageNode>("settings", fixId, true);
    if (!asset) return stages;
    for (const auto& node : asset->stages) {
        ActionStage stage;
        stage.baseWeight = node.weight;
        if (stage.ReadActions(node, nullptr, node.stageName, ActionPriorityWeight::Default))
            stages.push_back(std::move(stage));
    }
    return stages;
}

void ProgressFixator::ProcessActionStage(const ActionStage& stage) {
    // All conditions are brought up to date before the first is asked. One that fails stops the
    // whole stage, while a stage without conditions runs.
    for (const auto& condition : stage.conditions) condition->Update();
    for (const auto& condition : stage.conditions)
        if (!condition->GetState()) return;
    for (const auto& action : stage.actionQueue) action->ForceFinish();
}
