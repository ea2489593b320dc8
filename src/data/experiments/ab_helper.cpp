/*
 * Joins a config's name with the group, which is asked anew each time, so a name built after the
 * server has told another group already leads to the new variant.
 */
#include "data/experiments/ab_helper.h"

#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "data/experiments/ab_controller.h"
#include "engine/text/format.h"

std::string AbHelper::CurrentAb() { return Game()->AbController()->GetAbGroup(); }

std::string AbHelper::GetAbFormattedString(std::string_view configName) {
    return engine::Format("{0}_{1}", configName, CurrentAb());
}

void AbHelper::TellMissing(std::string_view variant, std::string_view bundleName) {
    DebugLog(engine::Format("Ab config '{0}' not found in bundle '{1}'.", variant, bundleName));
}
