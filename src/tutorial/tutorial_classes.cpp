/*
 * Registers the tutorial's dialog, settings, condition node and masks under their names, then
 * calls the overlay, step and journey registrations, so that one call to AddTutorialClasses covers
 * them all.
 */
#include "tutorial/tutorial_classes.h"

#include "tutorial/fue_masks.h"
#include "tutorial/fue_settings.h"
#include "tutorial/game_fue_dialog.h"
#include "tutorial/overlay/overlay_classes.h"
#include "tutorial/steps/step_classes.h"
#include "tutorial/tutorial_steps.h"

void AddTutorialClasses() {
    Classes::Add<GameFUEDialog>("GameFUEDialog");
    Classes::Add<FueSettings>("FueSettings");
    Classes::Add<SchedulableFueSettings>("SchedulableFueSettings");
    Classes::Add<FirstDayKeysConditionNode>("FirstDayKeysConditionNode");
    Classes::Add<FUECircleMask>("FUECircleMask");
    Classes::Add<FUERectangleMask>("FUERectangleMask");
    AddOverlayClasses();
    AddStepTutorialClasses();
    AddTutorialSteps();
}
