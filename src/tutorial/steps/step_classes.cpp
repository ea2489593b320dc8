/*
 * Registers the classes that step-by-step tutorials are built from under the names given here,
 * first the shared ones, then each family of steps through its own function. A new family needs
 * its call added to this list.
 */
#include "tutorial/steps/step_classes.h"

#include "tutorial/steps/step_tutorials.h"
#include "tutorial/steps/step_window.h"

void AddStepTutorialClasses() {
    Classes::Add<FUESettings>("FUESettings");
    Classes::Add<FUEItem>("FUEItem");
    Classes::Add<FUEMechanic>("FUEMechanic");
    // The registered name joins the namespace with a dot, unlike the C++ name.
    Classes::Add<Match3Engine::FUEController>("Match3Engine.FUEController");
    Classes::Add<Match3FUEDialog>("Match3FUEDialog");
    Classes::Add<UIFUEMaskController>("UIFUEMaskController");
    Classes::Add<AdditionalHandItem>("AdditionalHandItem");
    Classes::Add<AdditionalShowItem>("AdditionalShowItem");
    Classes::Add<AdditionalTwinItem>("AdditionalTwinItem");
    Classes::Add<AdditionalSwapItem>("AdditionalSwapItem");

    AddBoardTutorialSteps();
    AddHighlightTutorialSteps();
    AddStallHudTutorialSteps();
    AddCameraTutorialSteps();
    AddItemTutorialSteps();
    AddPanelTutorialSteps();
    AddBoosterTutorialSteps();
    AddResultTutorialSteps();
}
