/*
 * Finds the rules of a classic level by its id among those held with the older game's data, and
 * describes their members for the engine. The asset around one set of rules can also compare its
 * start items with a room, which only writes to the log.
 */
#include "hidden_object/classic/level_config.h"

#include "core/logs/color_debug.h"
#include "data/older_game/data_hanler.h"
#include "engine/text/format.h"
#include "hidden_object/data/scene_config.h"

void HOLevelConfig::Describe(ClassInfo<HOLevelConfig>& c) {
    FIELDS(c, sceneId, levelId, levelName, levelLocalizeName, startItems, starArray, attemptTimeArray, pointForSecond);
    FIELDS(c, timeForGarbageMode, attemptCoinReward, delayCoinAttemptArray, attemptCoinsForSecond, attemptTimerType);
    FIELDS(c, attemptTime, attemptEnergyCost, attemptSceneItems, attemptTaskItems, bonusPoints, bonusCoins);
    FIELDS(c, newItemOrderArray, starsModeProbability, coinsModeProbability);
}

// The pointer leads into the shared list, not to a copy, so it holds only while that list stays
// unchanged. Of two levels with the same id the first is found.
const HOLevelConfig* HOLevelConfig::Load(int levelId) {
    const auto& all = DataHanler::hoConfigs.levels.levelConfigs;
    const auto level = std::ranges::find(all, levelId, &HOLevelConfig::levelId);
    return level == all.end() ? nullptr : &*level;
}

void HOLevelConfig::SetId(int scene, int level, std::string name) {
    sceneId = scene;
    levelId = level;
    levelName = std::move(name);
}

void HOLevelConfigSO::Describe(ClassInfo<HOLevelConfigSO>& c) {
    c.Base<Asset>();
    FIELDS(c, config);
}

void HOLevelConfigSO::CheckStartItems(const HOSceneConfigNoSprite& room) const {
    Log::Info(engine::Format("<b>Start check start items {0}</b>", config.startItems.size()));
    for (const std::string& name : config.startItems) {
        // One hit is enough: a name that the room has twice passes too.
        if (std::ranges::count(room.GetObjects(), name, &HOItemConfigNoSprite::hoName) > 0)
            ColorDebug::Green(name + " was found ");
        else
            ColorDebug::Red("DON'T FOUND " + name);
    }
    Log::Info("<b>end check start items</b>");
}
