/*
 * Registers the classes of the hidden-object part, leaving level, entry and classic ones to their
 * own functions and adding the player's progress here.
 */
#include "hidden_object/hidden_object_classes.h"

#include "hidden_object/classic/classic_classes.h"
#include "hidden_object/entry/entry_classes.h"
#include "hidden_object/level_classes.h"
#include "hidden_object/level_steps.h"
#include "hidden_object/player_progress_so.h"

void AddHiddenObjectClasses() {
    AddLevelClasses();
    AddEntryClasses();
    AddClassicClasses();
    LevelSteps::Add();
    Classes::Add<PlayerProgressSO>("PlayerProgressSO");
}
