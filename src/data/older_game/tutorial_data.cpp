/*
 * Loads and holds the record of lessons the player is done with, and ties each lesson type to its
 * flag in that record. The model reads the record once, when it is built, and listens to the
 * record's own change event. Raising that event marks the model as updated, as does replacing the
 * whole record through SetData. CheckTutorials stands apart: it derives two flags from progress
 * kept in other models.
 */
#include "data/older_game/tutorial_data.h"

#include "data/older_game/data_hanler.h"

void Describe(EnumNames<TutorialType>& names) {
    using enum TutorialType;
    names.Add("Empty", Empty).Add("HOTutorial", HOTutorial).Add("TaskWindowTutorial", TaskWindowTutorial);
    names.Add("RenovateItemTutorial", RenovateItemTutorial).Add("ChangeFurnitureTutorial", ChangeFurnitureTutorial);
    names.Add("HOBoosterKeyTutorial", HOBoosterKeyTutorial).Add("HOBoosterRadarTutorial", HOBoosterRadarTutorial);
    names.Add("HOSilhouetteModeTutorial", HOSilhouetteModeTutorial).Add("HOGarbageModeTutorial", HOGarbageModeTutorial);
    names.Add("HOTopScores", HOTopScores).Add("CollectionFinished", CollectionFinished);
    names.Add("CollectionActivate", CollectionActivate).Add("SpeedEvent", SpeedEvent).Add("Clans", Clans);
    names.Add("HOBoosterChronometerTutorial", HOBoosterChronometerTutorial);
    names.Add("HOBoosterFastStartTutorial", HOBoosterFastStartTutorial);
}

void TutorialData::Describe(ClassInfo<TutorialData>& c) {
    FIELDS(c, hoTutorialCompleted, taskWindowCompleted, renovateItemCompleted, changeFurnitureCompleted);
    FIELDS(c, boosterKeyCompleted, boosterRadarCompleted, hoSilhouetteModeCompleted, hoGarbageModeCompleted);
    FIELDS(c, collectionFinished, tapOnCollectionButtonAfterFinished, collectionActivate, collectionClaim);
    FIELDS(c, clanTutorialCompleted, boosterChronometerCompleted, boosterFastStartCompleted, boosterFastStartUsed);
}

// The pointer leads into this very record, so it holds only as long as the record does, and
// writing through it raises no event. Empty, HOTopScores and SpeedEvent end in the default branch,
// so callers must test for null. Flags without a lesson type, such as collectionClaim, can't be
// reached this way.
bool* TutorialData::FlagOf(TutorialType type) {
    using enum TutorialType;
    switch (type) {
    case HOTutorial:
        return &hoTutorialCompleted;
    case TaskWindowTutorial:
        return &taskWindowCompleted;
    case RenovateItemTutorial:
        return &renovateItemCompleted;
    case ChangeFurnitureTutorial:
        return &changeFurnitureCompleted;
    case HOBoosterKeyTutorial:
        return &boosterKeyCompleted;
    case HOBoosterRadarTutorial:
        return &boosterRadarCompleted;
    case HOSilhouetteModeTutorial:
        return &hoSilhouetteModeCompleted;
    case HOGarbageModeTutorial:
        return &hoGarbageModeCompleted;
    case CollectionFinished:
        return &collectionFinished;
    case CollectionActivate:
        return &collectionActivate;
    case Clans:
        return &clanTutorialCompleted;
    case HOBoosterChronometerTutorial:
        return &boosterChronometerCompleted;
    case HOBoosterFastStartTutorial:
        return &boosterFastStartCompleted;
    default:
        return nullptr;
    }
}

TutorialDataModel::TutorialDataModel() { SetData(LoadData<TutorialData>("TutorialData")); }

void TutorialDataModel::SetData(TutorialData value) {
    tutorialData = std::move(value);
    // The event is a member of the record that was just assigned, so the listener is added after
    // the assignment and not before.
    tutorialData.TutorialDataChanged.Add(this, [this] { SetDataUpdated(); });
    SetDataUpdated();
}

// Flags only go from false to true here, so a repeated call changes nothing that is already set.
void TutorialDataModel::CheckTutorials() {
    DataHanler::Models& all = DataHanler::Data();
    if (!tutorialData.hoTutorialCompleted && all.hidenObject.GetProgress(1, 1)->attempts >= 2)
        tutorialData.hoTutorialCompleted = true;
    const QuestDataModel& quests = all.renovation.quests;
    const int day = quests.CurrentQuestDayId();
    // Any day after the first is proof enough, and the quest state isn't asked then. On day 1 it
    // takes CheckQuestState(1) to be false; a day below 1 leaves the flag alone.
    if (!tutorialData.taskWindowCompleted && (day > 1 || (day == 1 && !quests.CheckQuestState(1))))
        tutorialData.taskWindowCompleted = true;
}
