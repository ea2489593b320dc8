#include "core/core_classes.h"

#include "core/cipher/string_cipher.h"
#include "core/conditions/condition.h"
#include "core/game/game_controller.h"
#include "core/pools/orbis_pool.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/startup/schedule_settings.h"
#include "core/timing/invoke_helper.h"
#include "core/timing/timer_kinetor.h"

void AddCoreClasses() {
    Classes::Add<InvokeHelper>("InvokeHelper");
    Classes::Add<TimerKinetor>("TimerKinetor");
    Classes::Add<PoolManager>("PoolManager");
    Classes::Add<GameController>("GameController");

    Classes::Add<BoostersSettings>("BoostersSettings");
    Classes::Add<CipherSettings>("CipherSettings");
    Classes::Add<ClockPrefailSettings>("ClockPrefailSettings");
    Classes::Add<Condition>("Condition");
    Classes::Add<EnvironmentSettings>("EnvironmentSettings");
    Classes::Add<FailMovesSO>("FailMovesSO");
    Classes::Add<GameSettings>("GameSettings");
    Classes::Add<GeneralSettings>("GeneralSettings");
    Classes::Add<JournalSettings>("JournalSettings");
    Classes::Add<Match3Settings>("Match3Settings");
    Classes::Add<SchedulePriorityPreset>("SchedulePriorityPreset");
    Classes::Add<ScheduleSettings>("ScheduleSettings");
}
