#pragma once

// The kinds of tutorial that run in the GameFUEDialog. Each file of them has its own list.
void AddOverlayClasses();

void AddBoardEventTutorials();
void AddBuildingTutorials();
void AddChallengeTutorials();
void AddDailyTutorials();
void AddEnergyTutorials();
void AddEnterTutorials();
void AddFrendiesTutorials();
void AddHudTutorials();
void AddJournalTutorials();
