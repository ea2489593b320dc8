#include "tutorial/tutorial_classes.h"

void AddTutorialClasses() {}
