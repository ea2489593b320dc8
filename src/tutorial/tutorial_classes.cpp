#include "tutorial/tutorial_classes.h"

#include "tutorial/steps/step_classes.h"

void AddTutorialClasses() { AddStepTutorialClasses(); }
