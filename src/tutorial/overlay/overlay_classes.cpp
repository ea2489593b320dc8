/*
 * Registers the tutorials' base class and the spotlight, then runs the list of each group, so a
 * single call makes them all known by name.
 */
#include "tutorial/overlay/overlay_classes.h"

#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/fue_spotlight.h"

void AddOverlayClasses() {
    Classes::Add<UIRichFUEObject>("UIRichFUEObject");
    Classes::Add<FUESpotlight>("FUESpotlight");
    AddBoardEventTutorials();
    AddBuildingTutorials();
    AddChallengeTutorials();
    AddDailyTutorials();
    AddEnergyTutorials();
    AddEnterTutorials();
    AddFrendiesTutorials();
    AddHudTutorials();
    AddJournalTutorials();
}
