#include "core/core_classes.h"

#include "core/timing/invoke_helper.h"
#include "core/timing/timer_kinetor.h"

void AddCoreClasses() {
    Classes::Add<InvokeHelper>("InvokeHelper");
    Classes::Add<TimerKinetor>("TimerKinetor");
}
