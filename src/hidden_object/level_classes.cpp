/*
 * Enters the classes of a running level into Classes, each under a text name. AddLevelClasses is
 * the entry point and goes through three lists: configuration assets, things in the room, and the
 * HUD. The lists hold no state and only name types, so a new class needs its header above and a
 * line in the list it belongs to.
 */
#include "hidden_object/level_classes.h"

#include "hidden_object/boosters/booster_ads.h"
#include "hidden_object/boosters/booster_effects.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/hud/booster_previews.h"
#include "hidden_object/hud/flights.h"
#include "hidden_object/hud/hud_dialog.h"
#include "hidden_object/hud/tray/task_panels.h"
#include "hidden_object/hud/widgets/booster_view.h"
#include "hidden_object/hud/widgets/clock_views.h"
#include "hidden_object/hud/widgets/combo_view.h"
#include "hidden_object/hud/widgets/score_view.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/interactive_object.h"
#include "hidden_object/room/scene_container.h"
#include "hidden_object/rules/combo.h"
#include "hidden_object/rules/miss_click.h"

// Each name repeats the type's own name without its namespace, as with the three from
// GameConfiguration. The compiler doesn't compare the two, so a type that is renamed in code
// leaves its text as it was.
static void AddLevelAssets() {
    Classes::Add<GameConfiguration::HOConfigurationNoTimeScriptableObject>("HOConfigurationNoTimeScriptableObject");
    Classes::Add<GameConfiguration::HOConditionDataScriptableObject>("HOConditionDataScriptableObject");
    Classes::Add<GameConfiguration::FreeFlashlightConfiguration>("FreeFlashlightConfiguration");
    Classes::Add<HOSceneConfigNoSprite>("HOSceneConfigNoSprite");
    Classes::Add<HOGarbageSceneConfigNoSprite>("HOGarbageSceneConfigNoSprite");
    Classes::Add<HOSilhouetteTaskConfig>("HOSilhouetteTaskConfig");
    Classes::Add<PredefinedItemPositionSO>("PredefinedItemPositionSO");
    Classes::Add<HOComponentsConfigSO>("HOComponentsConfigSO");
    Classes::Add<ComboConfiguration>("ComboConfiguration");
    Classes::Add<MissClickConfiguration>("MissClickConfiguration");
    // Boosters have no list of their own: these settings stand with the assets, while BoosterView
    // and the previews stand with the HUD.
    Classes::Add<HOBoostersAdLocationSettings>("HOBoostersAdLocationSettings");
}

// The cameras are here too, because the room is seen through them and the HUD turns to
// CameraManager for places on the screen.
static void AddLevelRoom() {
    Classes::Add<CameraManager>("CameraManager");
    Classes::Add<DifferenceModeCameras>("DifferenceModeCameras");
    Classes::Add<SceneContainer>("SceneContainer");
    Classes::Add<HiddenObjectMB>("HiddenObjectMB");
    Classes::Add<InteractiveObjectMB>("InteractiveObjectMB");
    Classes::Add<PurringCat>("PurringCat");
    Classes::Add<HiddenObjectRadar>("HiddenObjectRadar");
    Classes::Add<RadarRing>("RadarRing");
    Classes::Add<HiddenObjectMagnet>("HiddenObjectMagnet");
    Classes::Add<LightningEffect>("LightningEffect");
    Classes::Add<HintEffect>("HintEffect");
}

static void AddLevelHud() {
    Classes::Add<HiddenObjectHudDialog>("HiddenObjectHudDialog");
    Classes::Add<HiddenObjectHudNoTimeDialog>("HiddenObjectHudNoTimeDialog");
    Classes::Add<HiddenObjectViewItem>("HiddenObjectViewItem");
    Classes::Add<WordItemView>("WordItemView");
    Classes::Add<SilhouetteItemView>("SilhouetteItemView");
    Classes::Add<WordsPanelView>("WordsPanelView");
    Classes::Add<SilhouettePanelView>("SilhouettePanelView");
    Classes::Add<GarbagePanelView>("GarbagePanelView");
    Classes::Add<DifferencePanelView>("DifferencePanelView");
    Classes::Add<BoosterView>("BoosterView");
    Classes::Add<FreeFlashLightBoosterView>("FreeFlashLightBoosterView");
    // TimerView is the base of TimeRestrictionView, but it is also a whole clock without a bar, on
    // which SetTimeProgress does nothing. So both have a line.
    Classes::Add<TimerView>("TimerView");
    Classes::Add<TimeRestrictionView>("TimeRestrictionView");
    Classes::Add<ComboView>("ComboView");
    Classes::Add<ScoreView>("ScoreView");
    // ScoreView has no field of this type. It gets the component from each copy of its flyPrefab,
    // so the link between the two doesn't show in its fields.
    Classes::Add<FlyScoreView>("FlyScoreView");
    Classes::Add<ProgressRewardsView>("ProgressRewardsView");
    // ProgressRewardsView takes each part that its bar creates as one of these, and calls it
    // without a check.
    Classes::Add<UIProgressRewardPart>("UIProgressRewardPart");
    Classes::Add<PreLevelBoosterPreview>("PreLevelBoosterPreview");
    Classes::Add<ClockBoosterPreview>("ClockBoosterPreview");
    Classes::Add<MaxComboBoosterPreview>("MaxComboBoosterPreview");
}

void AddLevelClasses() {
    AddLevelAssets();
    AddLevelRoom();
    AddLevelHud();
}
