/*
 * Holds one day's pictures together with the name of their bundle and finds sprites in them by
 * name. Hold has to come first: without a configuration each lookup gives an empty reference. The
 * bundle can be unloaded while the configuration stays held. The quest functions at the end work
 * on their own day's list and don't touch this state.
 */
#include "data/older_game/day_assets.h"

#include "engine/draw/sprite.h"
#include "engine/text/format.h"
#include "persistence/bundles/asset_bundles_loader.h"

namespace {
Shared<DayAssetConfig> today;
std::string bundle;

Ref<engine::Sprite> Find(std::vector<Ref<engine::Sprite>> DayAssetConfig::*list, std::string_view name) {
    if (!today) return {};
    // The member pointer picks which of the day's lists is searched. Empty references are skipped,
    // and the first sprite of that name wins.
    for (const Ref<engine::Sprite>& sprite : (*today).*list)
        if (sprite && sprite->Name() == name) return sprite;
    return {};
}
} // namespace

void DayAssetConfigManager::Hold(Shared<DayAssetConfig> config, std::string itsBundle) {
    today = std::move(config);
    bundle = std::move(itsBundle);
}
void DayAssetConfigManager::UpdateDayAssetConfig(int dayId) {
    // With day 3 held, asking for 2 or 3 changes nothing, while 4 unloads the bundle.
    if (!today || today->dayId < dayId) InitializeBundle(dayId);
}
void DayAssetConfigManager::InitializeBundle(int) {
    // The exchange empties the stored name, so a second call finds nothing to unload.
    if (!bundle.empty()) AssetBundlesLoader::Instance()->UnloadAssetBundle(std::exchange(bundle, {}), false);
}
void DayAssetConfigManager::ResetConfit() { today = nullptr; }

Ref<engine::Sprite> DayAssetConfigManager::GetQuestSprite(std::string_view name) {
    return Find(&DayAssetConfig::questSprites, name);
}
Ref<engine::Sprite> DayAssetConfigManager::GetAdditionalEmotionSprite(std::string_view name) {
    return Find(&DayAssetConfig::dialogueSprites, name);
}
Ref<engine::Sprite> DayAssetConfigManager::GetAdditionalBackgroundSprite(std::string_view name) {
    return Find(&DayAssetConfig::backgroundSprites, name);
}

const QuestConfig* QuestDayConfig::GetQuestConfig(int id) const {
    const auto quest = std::ranges::find(questArray, id, &QuestConfig::questId);
    // Points into questArray, so it holds only until that vector is changed.
    if (quest != questArray.end()) return &*quest;
    Log::Error(engine::Format("Day ID {0}\nQuestDayConfig isn't contains QuestConfig for ID: {1}", dayId, id));
    return nullptr;
}

void QuestDayConfig::MakeLocalizationDescription() {
    // Day 2 and quest 5 give "QDesc:d_2:q_5". The day is the quest's own, not that of the
    // configuration around it.
    for (QuestConfig& quest : questArray)
        quest.questDescription = engine::Format("QDesc:d_{0}:q_{1}", quest.dayId, quest.questId);
}
