#include "game_classes.h"

#include "core/core_classes.h"

void AddGameClasses() { AddCoreClasses(); }
