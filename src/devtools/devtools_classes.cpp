#include "devtools/devtools_classes.h"

#include "devtools/cheats/iap_values_cheat_controll.h"
#include "devtools/window_tour.h"

void AddDevtoolsClasses() {
    Classes::Add<IapValuesCheatControll>("IapValuesCheatControll");
    Classes::Add<WindowTour>("WindowTour");
}
