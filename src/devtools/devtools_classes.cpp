#include "devtools/devtools_classes.h"

#include "devtools/cheats/iap_values_cheat_controll.h"

void AddDevtoolsClasses() { Classes::Add<IapValuesCheatControll>("IapValuesCheatControll"); }
