/*
 * Expands the short line of a room into a full level configuration and fills the static
 * configurations of DataHanler from the bundles. LoadAll stores the expanded levels first and then
 * lets a level's own asset replace its entry, so that order matters. Settings that aren't found
 * are skipped and leave the earlier values in place; the helpers are set in any case, if need be
 * to an empty list.
 */
#include "hidden_object/classic/rules.h"

#include "data/older_game/data_hanler.h"
#include "engine/assets/asset_store.h"

std::vector<HOLevelConfig> ClassicRules::Levels() const {
    std::vector<HOLevelConfig> levels;
    for (const Room& room : rooms) {
        HOLevelConfig& level = levels.emplace_back(all);
        level.SetId(1, room.level, room.name);
        level.startItems = room.first;
        level.starArray.clear();
        // The shorter list decides: three entries in points and two in things make two stars. With
        // at least one star, attemptCoinReward must not be empty, as its front is read.
        for (size_t star = 0; star < std::min(room.points.size(), room.things.size()); ++star)
            level.starArray.push_back({.rewardPoints = room.points[star],
                                       .energyCost = all.attemptEnergyCost,
                                       .sceneItems = room.inTheRoom,
                                       .taskItems = room.things[star],
                                       .winBonusCoins = all.attemptCoinReward.front()});
        level.attemptTimeArray = {{{0, 1e6f}, TimerType::countdown, room.seconds}};
        level.attemptTime = room.seconds;
        level.attemptSceneItems = room.inTheRoom;
        level.attemptTaskItems = room.things.empty() ? 0 : room.things.back();
    }
    return levels;
}

void ClassicRules::LoadAll() {
    using engine::AssetStore;
    constexpr const char* bundle = "oldergame";
    AssetStore::Open(bundle);
    if (const auto rules = AssetStore::Get<ClassicRules>(bundle, "Rules")) {
        std::vector<HOLevelConfig>& levels = DataHanler::hoConfigs.levels.levelConfigs = rules->Levels();
        // `levels` refers to the stored list itself, so a replacement takes effect at once. It
        // replaces the whole entry, including what Levels() took from the room's line.
        for (HOLevelConfig& level : levels)
            if (const auto own = AssetStore::Get<HOLevelConfigSO>(bundle, "levels/" + std::to_string(level.levelId)))
                level = own->config;
    }
    if (const auto components = AssetStore::Get<HOComponentsConfigSO>("ho_configs", "components_config"))
        DataHanler::hoConfigs.components.SetValue(*components);
    if (const auto values = AssetStore::Get<GameValuesPreferencesSO>(bundle, "GameValuesPreferences"))
        DataHanler::gameConfigs.values.SetValues(*values);
    std::vector<Ref<HOBoosterConfigSO>> helpers;
    for (const char* name : {"Clock", "Keys", "Radar", "Lantern"})
        if (const auto helper = AssetStore::Get<HOBoosterConfigSO>(bundle, std::string("helpers/") + name))
            helpers.push_back(helper);
    DataHanler::gameConfigs.boosters.SetHOBoosters(helpers);
}
