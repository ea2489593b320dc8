#include "hidden_object/hidden_object_classes.h"

#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "hidden_object/entry/pre_level_booster_controller.h"
#include "hidden_object/entry/reskin.h"
#include "hidden_object/level_classes.h"
#include "hidden_object/player_progress_so.h"

void AddHiddenObjectClasses() {
    AddLevelClasses();
    Classes::Add<HODifficultyController>("HODifficultyController");
    Classes::Add<HOEntersViewController>("HOEntersViewController");
    Classes::Add<UIReskinElement>("UIReskinElement");
    Classes::Add<PreLevelBoosterSettings>("PreLevelBoosterSettings");
    Classes::Add<PlayerProgressSO>("PlayerProgressSO");
}
