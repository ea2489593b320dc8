#pragma once
#include "data/older_game/local_data.h"

// The lessons of the older game. Each has its acts among the built-in resources, in "Tutorial/_" and its name.
enum class TutorialType {
    Empty,
    HOTutorial,
    TaskWindowTutorial,
    RenovateItemTutorial,
    ChangeFurnitureTutorial,
    HOBoosterKeyTutorial,
    HOBoosterRadarTutorial,
    HOSilhouetteModeTutorial,
    HOGarbageModeTutorial,
    HOTopScores,
    CollectionFinished,
    CollectionActivate,
    SpeedEvent,
    Clans,
    HOBoosterChronometerTutorial,
    HOBoosterFastStartTutorial,
};
void Describe(EnumNames<TutorialType>& names);

// Which of them are over. Whoever sets a flag says so by DataChanged, or the file keeps the old one.
struct TutorialData {
    static void Describe(ClassInfo<TutorialData>& c);
    bool hoTutorialCompleted = false, taskWindowCompleted = false, renovateItemCompleted = false;
    bool changeFurnitureCompleted = false, boosterKeyCompleted = false, boosterRadarCompleted = false;
    bool hoSilhouetteModeCompleted = false, hoGarbageModeCompleted = false, collectionFinished = false;
    bool tapOnCollectionButtonAfterFinished = false, collectionActivate = false, collectionClaim = false;
    bool clanTutorialCompleted = false, boosterChronometerCompleted = false, boosterFastStartCompleted = false;
    bool boosterFastStartUsed = false; // the free one

    void DataChanged() { TutorialDataChanged.Raise(); }
    Event<> TutorialDataChanged;

    // The flag of a lesson; null for those that are never over.
    bool* FlagOf(TutorialType type);
};

class TutorialDataModel : public AbstarctDataModel {
public:
    TutorialDataModel();
    TutorialData& data() { return tutorialData; }
    void SetData(TutorialData value);
    void Reset() { SetData({}); }
    // Two lessons that the player's progress shows to be over.
    void CheckTutorials();

private:
    bool Write() override { return SaveRecord("TutorialData", tutorialData); }
    TutorialData tutorialData;
};
