#pragma once

// Makes the tutorials of levels known by name: their window, and every kind of step.
void AddStepTutorialClasses();

// The kinds of a family stand in one file, which lists them at its end.
void AddBoardTutorialSteps();
void AddHighlightTutorialSteps();
void AddStallHudTutorialSteps();
void AddCameraTutorialSteps();
void AddItemTutorialSteps();
void AddPanelTutorialSteps();
void AddBoosterTutorialSteps();
void AddResultTutorialSteps();
