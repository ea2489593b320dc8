#include "services/services_classes.h"

#include "services/native_dialog/native_dialog.h"

void AddServicesClasses() { Classes::Add<NativeDialog>("NativeDialog"); }
