#include "core/core_classes.h"

#include "core/audio/audio_classes.h"
#include "core/cipher/string_cipher.h"
#include "core/conditions/condition.h"
#include "core/connection/connection_controller.h"
#include "core/connection/memory_warning_handler.h"
#include "core/effects/animator_helper.h"
#include "core/effects/simple_gradient.h"
#include "core/experiments/ab_test_controller.h"
#include "core/experiments/remote_config.h"
#include "core/game/game_controller.h"
#include "core/logs/log_manager.h"
#include "core/pools/orbis_pool.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/startup/schedule_settings.h"
#include "core/timing/invoke_helper.h"
#include "core/timing/timer_kinetor.h"

void AddCoreClasses() {
    AddAudioClasses();
    Classes::Add<AnimatorHelper>("AnimatorHelper");
    Classes::Add<ConnectionController>("ConnectionController");
    Classes::Add<GameController>("GameController");
    Classes::Add<InvokeHelper>("InvokeHelper");
    Classes::Add<LogSystem::LogManager>("LogSystem.LogManager");
    Classes::Add<MemoryWarningHandler>("MemoryWarningHandler");
    Classes::Add<PoolManager>("PoolManager");
    Classes::Add<RemoteConfig>("RemoteConfig");
    Classes::Add<SimpleGradient>("SimpleGradient");
    Classes::Add<TimerKinetor>("TimerKinetor");

    Classes::Add<ABTestController>("ABTestController");
    Classes::Add<BoostersSettings>("BoostersSettings");
    Classes::Add<CipherSettings>("CipherSettings");
    Classes::Add<ClockPrefailSettings>("ClockPrefailSettings");
    Classes::Add<Condition>("Condition");
    Classes::Add<EnvironmentSettings>("EnvironmentSettings");
    Classes::Add<FailMovesSO>("FailMovesSO");
    Classes::Add<GameSettings>("GameSettings");
    Classes::Add<GeneralSettings>("GeneralSettings");
    Classes::Add<JournalSettings>("JournalSettings");
    Classes::Add<LogSystem::LogSettings>("LogSystem.LogSettings");
    Classes::Add<Match3Settings>("Match3Settings");
    Classes::Add<OutsideAddresses>("OutsideAddresses");
    Classes::Add<SchedulePriorityPreset>("SchedulePriorityPreset");
    Classes::Add<ScheduleSettings>("ScheduleSettings");
}
