/*
 * Registers the classes of the classic loop with Classes, each under a string name.
 * AddClassicClasses is the way in from outside: it adds the rules, the configs and the level's own
 * components, then calls one static helper for each further group, and hands over to
 * OlderSteps::Add at the end. The helpers take nothing, return nothing and share no variables;
 * their whole effect is in Classes. Type and name are written separately, so renaming a class in
 * code doesn't by itself change the name it is registered under.
 */
#include "hidden_object/classic/classic_classes.h"

#include "data/older_game/data_hanler.h"
#include "hidden_object/classic/booster_config.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/drops/drop_config.h"
#include "hidden_object/classic/drops/ho_collection_item.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/classic_hud.h"
#include "hidden_object/classic/hud/click_react.h"
#include "hidden_object/classic/hud/hide_panel.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/classic/hud/main_screen.h"
#include "hidden_object/classic/hud/menu_button.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/task_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/hud/tooltips.h"
#include "hidden_object/classic/league/league_window.h"
#include "hidden_object/classic/league/speed_event_data.h"
#include "hidden_object/classic/lessons/lesson_buttons.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "hidden_object/classic/lessons/tutorial_window.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/older_steps.h"
#include "hidden_object/classic/rules.h"
#include "hidden_object/classic/second_camera/ar_level.h"
#include "hidden_object/classic/second_camera/ar_windows.h"
#include "hidden_object/classic/windows/booster_window.h"
#include "hidden_object/classic/windows/finish_window.h"

// A type must be declared by one of the includes above before it can be named here, so a new panel
// needs its header as well as its line.
static void AddClassicPanels() {
    Classes::Add<BoostersPanel>("BoostersPanel");
    Classes::Add<ClassicHud>("ClassicHud");
    Classes::Add<ClickReact>("ClickReact");
    Classes::Add<CollectionItemsPanel>("CollectionItemsPanel");
    Classes::Add<HideMainScreenHO>("HideMainScreenHO");
    Classes::Add<HidePanel>("HidePanel");
    Classes::Add<HintButton>("HintButton");
    Classes::Add<HOTooltipItems>("HOTooltipItems");
    Classes::Add<ItemsCounterPanel>("ItemsCounterPanel");
    // The speed league's HUD has its own counter class, though both HUDs call the field
    // itemsCounterPanel; the two types therefore need two names.
    Classes::Add<ItemsCounterSpeedEvent>("ItemsCounterSpeedEvent");
    Classes::Add<MainScreenHO>("MainScreenHO");
    Classes::Add<MainScreenHOEffects>("MainScreenHOEffects");
    Classes::Add<MenuButton>("MenuButton");
    Classes::Add<MenuPanel>("MenuPanel");
    Classes::Add<RenovationHidePanel>("RenovationHidePanel");
    Classes::Add<ScorePanel>("ScorePanel");
    Classes::Add<SpeedBonusBar>("SpeedBonusBar");
    Classes::Add<StartTimeLevelPanel>("StartTimeLevelPanel");
    Classes::Add<TaskItemImage>("TaskItemImage");
    // HiddenObjectComponents refers to its task panels as AbstractTaskPanel, which gets no name
    // here; the concrete panels do. TaskPanel_WordsMode is also what
    // HiddenObjectComponentsSpeedEvent refers to directly.
    Classes::Add<TaskPanel_GarbageMode>("TaskPanel_GarbageMode");
    Classes::Add<TaskPanel_SilhouetteMode>("TaskPanel_SilhouetteMode");
    Classes::Add<TaskPanel_WordsMode>("TaskPanel_WordsMode");
    Classes::Add<TimerPanel>("TimerPanel");
    Classes::Add<TimerProgressView>("TimerProgressView");
    Classes::Add<Tooltip>("Tooltip");
    // small views
    Classes::Add<DravekHOAnimation>("DravekHOAnimation");
    Classes::Add<ResourceImageLoader>("ResourceImageLoader");
    Classes::Add<ScoreForItem>("ScoreForItem");
    Classes::Add<ScoreShow>("ScoreShow");
    Classes::Add<TaskItemLabel>("TaskItemLabel");
}

// Not the full set of windows: those of the league, the lessons and the second camera are added
// with their own groups further down.
static void AddClassicWindows() {
    Classes::Add<FinishWindow>("FinishWindow");
    Classes::Add<FinishStarPanel>("FinishStarPanel");
    Classes::Add<FinishCoinPanel>("FinishCoinPanel");
    Classes::Add<LoseWindow>("LoseWindow");
    Classes::Add<TimeIsUpWindow>("TimeIsUpWindow");
    Classes::Add<TimeIsUpSpeedEventWindow>("TimeIsUpSpeedEventWindow");
    Classes::Add<LeaveLevelSpeedEventWindow>("LeaveLevelSpeedEventWindow");
    Classes::Add<MenuWindow>("MenuWindow");
    Classes::Add<HOSettingsWindow>("HOSettingsWindow");
    Classes::Add<BoosterWindow>("BoosterWindow");
    Classes::Add<BoosterShopItem>("BoosterShopItem");
}

// What turns up in levels.
static void AddClassicDrops() {
    Classes::Add<ChargersConfig>("ChargersConfig");
    Classes::Add<AllCollectionsConfig>("AllCollectionsConfig");
    Classes::Add<CollectionConfig>("CollectionConfig");
    // The type that HOConfigLoader::LoadCollectionConfiguration asks the asset store for.
    Classes::Add<HOCollectionConfigSO>("HOCollectionConfigSO");
    // Type and string share this spelling. The string is what the class is registered under, so
    // tidying it would give the class another name.
    Classes::Add<PredefinedllectionItemsInHOArray>("PredefinedllectionItemsInHOArray");
    Classes::Add<ChargerChanceSO>("ChargerChanceSO");
    // These are the things that HiddenObjectCollectorModel::Init hangs on what the player has to
    // find.
    Classes::Add<HoCollectionItemMB>("HoCollectionItemMB");
    Classes::Add<GameValuesPreferencesSO>("GameValuesPreferencesSO");
}

// Besides the tutorial's own classes this group holds ActivateFirstCollectionButton and
// CollectionFinishedWindow, so look here for them and not among the drops or the windows.
static void AddClassicLessons() {
    Classes::Add<ActionChecker>("ActionChecker");
    Classes::Add<TutorialActCollection>("TutorialActCollection");
    Classes::Add<TutorialArrow>("TutorialArrow");
    Classes::Add<TutorialFX>("TutorialFX");
    Classes::Add<TutorialDisabledArea>("TutorialDisabledArea");
    Classes::Add<TutorialPopup>("TutorialPopup");
    Classes::Add<TutorialSublingIndex>("TutorialSublingIndex");
    Classes::Add<TutorialCameraManagement>("TutorialCameraManagement");
    Classes::Add<WaitTapHO>("WaitTapHO");
    Classes::Add<TutorialManager>("TutorialManager");
    Classes::Add<TutorialWindow>("TutorialWindow");
    Classes::Add<TutorialPopupView>("TutorialPopupView");
    Classes::Add<TutorialStopTimeScript>("TutorialStopTimeScript");
    Classes::Add<TaskPanelDisableAreaStopTimer>("TaskPanelDisableAreaStopTimer");
    Classes::Add<UseFreeChronometerBooster>("UseFreeChronometerBooster");
    Classes::Add<UseFreeKeyBooster>("UseFreeKeyBooster");
    Classes::Add<UseFreeRadarBooster>("UseFreeRadarBooster");
    Classes::Add<UseFreeFastStartBooster>("UseFreeFastStartBooster");
    Classes::Add<UseFreeLanternBooster>("UseFreeLanternBooster");
    Classes::Add<ActivateFirstCollectionButton>("ActivateFirstCollectionButton");
    Classes::Add<CollectionFinishedWindow>("CollectionFinishedWindow");
}

static void AddSpeedLeague() {
    using namespace SpeedEvents;
    // The using directive above ends with this function, so names from SpeedEvents can't collide
    // with those used in the other helpers.
    Classes::Add<SpeedEventData>("SpeedEventData");
    Classes::Add<SpeedEventLeaguePacksSO>("SpeedEventLeaguePacksSO");
    // The string drops the namespaces and keeps the last part of the type's name. A class of the
    // same short name from another namespace would need a different string to be told apart.
    Classes::Add<QZ::QZEvent::SpeedEventConfigurationSO>("SpeedEventConfigurationSO");
    // The name comes from the class's own constant and not from a literal, so whatever else uses
    // LeagueWindow::Id agrees with the registration even if the constant changes.
    Classes::Add<LeagueWindow>(LeagueWindow::Id);
    Classes::Add<LeaguePlayerRow>("LeaguePlayerRow");
    Classes::Add<LeagueRoomView>("LeagueRoomView");
}

// The AR in these names keeps them distinct from their namesakes above, such as
// HiddenObjectComponents and FinishWindow. It stands at the end, at the front or before an
// underscore; each string follows its type exactly.
static void AddSecondCamera() {
    Classes::Add<HiddenObjectMBAR>("HiddenObjectMBAR");
    Classes::Add<HiddenObjectMaskMBAR>("HiddenObjectMaskMBAR");
    Classes::Add<HiddenObjectComponentsAR>("HiddenObjectComponentsAR");
    Classes::Add<ARTutorialWindow>("ARTutorialWindow");
    Classes::Add<AR_FinishWindow>("AR_FinishWindow");
    Classes::Add<SecondCameraWindow>("SecondCameraWindow");
}

// Until this has run, none of the classes below has been registered from here. The helpers are
// static, so a new group has to be called from this function too.
void AddClassicClasses() {
    Classes::Add<ClassicRules>("ClassicRules");
    // The asset gets a name; HOBoosterConfig and ShopItemData, which it holds by value, have a
    // Describe but no line here.
    Classes::Add<HOBoosterConfigSO>("HOBoosterConfigSO");
    Classes::Add<HOLevelConfigSO>("HOLevelConfigSO");
    Classes::Add<HiddenObjectActionsHandler>("HiddenObjectActionsHandler");
    // Both concrete HUD sets are added, but not their base AbstractHiddenObjectComponents: it has
    // a pure virtual ShowComponents and can't be instantiated.
    Classes::Add<HiddenObjectComponents>("HiddenObjectComponents");
    Classes::Add<HiddenObjectComponentsSpeedEvent>("HiddenObjectComponentsSpeedEvent");
    Classes::Add<HiddenObjectKey>("HiddenObjectKey");
    // Derives from HiddenObjectKey but still needs its own line, since the HUD refers to both, as
    // keyBooster and timerBooster.
    Classes::Add<HiddenObjectTimer>("HiddenObjectTimer");
    Classes::Add<HOManagerMB>("HOManagerMB");
    AddClassicPanels();
    AddClassicWindows();
    AddClassicDrops();
    AddClassicLessons();
    AddSpeedLeague();
    AddSecondCamera();
    OlderSteps::Add();
}
