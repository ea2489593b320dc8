#include "hidden_object/classic/classic_classes.h"

#include "hidden_object/classic/booster_config.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/classic_hud.h"
#include "hidden_object/classic/hud/click_react.h"
#include "hidden_object/classic/hud/hide_panel.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/classic/hud/main_screen.h"
#include "hidden_object/classic/hud/menu_button.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/classic/level/speed_event_components.h"
#include "hidden_object/classic/older_steps.h"
#include "hidden_object/classic/rules.h"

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

void AddClassicClasses() {
    Classes::Add<ClassicRules>("ClassicRules");
    Classes::Add<HOBoosterConfigSO>("HOBoosterConfigSO");
    Classes::Add<HOLevelConfigSO>("HOLevelConfigSO");
    AddClassicDropClasses();
    AddClassicPanels();
    Classes::Add<HiddenObjectActionsHandler>("HiddenObjectActionsHandler");
    Classes::Add<HiddenObjectComponents>("HiddenObjectComponents");
    Classes::Add<HiddenObjectComponentsSpeedEvent>("HiddenObjectComponentsSpeedEvent");
    Classes::Add<HiddenObjectKey>("HiddenObjectKey");
    Classes::Add<HiddenObjectTimer>("HiddenObjectTimer");
    Classes::Add<HOManagerMB>("HOManagerMB");
    OlderSteps::Add();
}
