#include "devtools/devtools_classes.h"

#include "devtools/cheats/iap_values_cheat_controll.h"
#include "devtools/journey_steps.h"

void AddDevtoolsClasses() {
    AddJourneySteps();
    Classes::Add<IapValuesCheatControll>("IapValuesCheatControll");
}
