/*
 * Enters the core classes in the class table, each under a text name. The table is what injection
 * and ReflectionExtensions search for classes that extend a type, so a class that is absent from
 * it can't be found there. The call therefore has to come before anything that looks these classes
 * up. Audio classes and scene steps go in first through functions of their own, followed by
 * components, settings, scenes and reminders.
 */
#include "core/core_classes.h"

#include "core/audio/audio_classes.h"
#include "core/cipher/string_cipher.h"
#include "core/conditions/condition.h"
#include "core/effects/animator_helper.h"
#include "core/effects/simple_gradient.h"
#include "core/game/game_controller.h"
#include "core/input/input_controller.h"
#include "core/links/deep_linking_manager.h"
#include "core/links/idfa_request_manager.h"
#include "core/logs/log_manager.h"
#include "core/notifications/notifications_controller.h"
#include "core/pools/orbis_pool.h"
#include "core/scenes/boot_scenes.h"
#include "core/scenes/scene_facade.h"
#include "core/scenes/scene_loader.h"
#include "core/scenes/scene_settings.h"
#include "core/scenes/scene_steps.h"
#include "core/screen/screen_size.h"
#include "core/settings/feature_settings.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/startup/schedule_settings.h"
#include "core/timing/invoke_helper.h"
#include "core/timing/timer_kinetor.h"

void AddCoreClasses() {
    // These two add whole groups through their own functions, so a new audio class or scene step
    // can go there instead of into the lists below.
    AddAudioClasses();
    AddSceneSteps();
    Classes::Add<AnimatorHelper>("AnimatorHelper");
    Classes::Add<GameController>("GameController");
    Classes::Add<InputController>("InputController");
    Classes::Add<InvokeHelper>("InvokeHelper");
    // The name is plain text and doesn't follow the C++ identifier when that is renamed. A class
    // in a namespace carries it with a dot, so LogSystem::LogManager becomes LogSystem.LogManager.
    Classes::Add<LogSystem::LogManager>("LogSystem.LogManager");
    Classes::Add<PoolManager>("PoolManager");
    Classes::Add<ScreenSize>("ScreenSize");
    Classes::Add<ScreenSizeEvents>("ScreenSizeEvents");
    Classes::Add<SimpleGradient>("SimpleGradient");
    Classes::Add<TimerKinetor>("TimerKinetor");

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

    // Scenes.
    Classes::Add<AutoSceneLoad>("AutoSceneLoad");
    Classes::Add<CameraPolygonSettings>("CameraPolygonSettings");
    Classes::Add<DeepLinkingManager>("DeepLinkingManager");
    Classes::Add<Entry>("Entry");
    Classes::Add<GameLoader>("GameLoader");
    Classes::Add<IdfaRequestManager>("IdfaRequestManager");
    Classes::Add<LoadMain>("LoadMain");
    Classes::Add<LoadStartScene>("LoadStartScene");
    Classes::Add<SceneBuilder::BuddySceneFacade>("SceneBuilder.BuddySceneFacade");
    Classes::Add<SceneBuilder::SceneFacade>("SceneBuilder.SceneFacade");
    Classes::Add<SceneLoader>("SceneLoader");
    Classes::Add<SceneSettings>("SceneSettings");
    Classes::Add<SceneVariantComponent>("SceneVariantComponent");

    // Reminders.
    using namespace Notifications;
    // The using directive above shortens only the C++ types. The text names still need their
    // "Notifications." prefix written out, here and for each reminder added later.
    Classes::Add<NotificationFortuneWheelItem>("Notifications.NotificationFortuneWheelItem");
    Classes::Add<NotificationsDailyBonusItem>("Notifications.NotificationsDailyBonusItem");
    Classes::Add<NotificationsEventEndItem>("Notifications.NotificationsEventEndItem");
    Classes::Add<NotificationsEventStartItem>("Notifications.NotificationsEventStartItem");
    Classes::Add<NotificationsLivesRecoveredItem>("Notifications.NotificationsLivesRecoveredItem");
    // The spelling is the same in the type and in the text. Correcting one leaves the other as it
    // was, and whoever looks the class up by text needs this exact form.
    Classes::Add<NotificationsMissingFirsDayItem>("Notifications.NotificationsMissingFirsDayItem");
    Classes::Add<NotificationsMissingForDayItem>("Notifications.NotificationsMissingForDayItem");
    Classes::Add<NotificationsSettings>("Notifications.NotificationsSettings");
    Classes::Add<NotificationsSource>("Notifications.NotificationsSource");
    Classes::Add<NotificationsTestItem>("Notifications.NotificationsTestItem");
}
