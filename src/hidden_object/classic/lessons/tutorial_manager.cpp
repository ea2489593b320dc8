/*
 * Runs one lesson at a time as a small state machine over the acts of its collection. An action
 * reported by the game moves it on only when it matches what the present act waits for; after the
 * last act the lesson is saved as over and the state is cleared. The lesson and its act are
 * mirrored in the data kept between scenes, which is how the next scene's manager picks up where
 * this one stopped. The checkers decide from stars and saved flags what is due, and the window
 * does the showing.
 */
#include "hidden_object/classic/lessons/tutorial_manager.h"

#include "data/older_game/data_hanler.h"
#include "engine/input/input.h"
#include "hidden_object/classic/lessons/tutorial_window.h"

using QZ::HO::HOProgress;

static TutorialData& LessonFlags() { return DataHanler::Data().tutorial.data(); }
static HOTempData& BetweenScenes() { return DataHanler::Data().hoTempData; }

// ---- What is over, and what is due

bool TutorialDataChecker::IsCompleted(TutorialType type) {
    // A type without a flag yields null and counts as not completed. The first lesson is also over
    // from the second attempt at the first level on, whatever its flag says.
    const bool* const flag = LessonFlags().FlagOf(type);
    if (type == TutorialType::HOTutorial && TutorialStartChecker::GetFirstHOProgress()->attempts >= 2) return true;
    return flag && *flag;
}

// Marks the lesson as over and writes the save at once. A type without a flag changes nothing, but
// the save is still written.
void TutorialDataChecker::SaveData(TutorialType type) {
    if (bool* const flag = LessonFlags().FlagOf(type)) *flag = true;
    LessonFlags().DataChanged();
    DataHanler::InvokeSaveData();
}

Shared<HOProgress> TutorialStartChecker::GetFirstHOProgress() {
    return DataHanler::Data().hidenObject.GetProgress(1, 1);
}
bool TutorialStartChecker::CheckStartFirstHOTutorial() { return GetFirstHOProgress()->currentStars == 0; }

static bool IsStillToCome(TutorialType type) { return !TutorialDataChecker::IsCompleted(type); }

bool TutorialStartChecker::CheckStartGarbageTutorial(HOModeType played) {
    return played == HOModeType::garbage && IsStillToCome(TutorialType::HOGarbageModeTutorial);
}
bool TutorialStartChecker::CheckStartSilhouetteTutorial(HOModeType played) {
    return played == HOModeType::silhouette && IsStillToCome(TutorialType::HOSilhouetteModeTutorial);
}
bool TutorialStartChecker::CheckStartKeyTutorial(const HOProgress& level) {
    return level.id == 1 && level.currentStars >= BOOSTER_KEY_STAR_FOR_START &&
           IsStillToCome(TutorialType::HOBoosterKeyTutorial);
}
bool TutorialStartChecker::CheckStartRadarTutorial(const HOProgress& level) {
    return level.id == 1 && level.currentStars >= BOOSTER_RADAR_STAR_FOR_START &&
           IsStillToCome(TutorialType::HOBoosterRadarTutorial);
}
// Due at exactly 7 stars, unlike the key and the radar, which stay due above their threshold. At 8
// stars CheckTutorialsState marks it as over.
bool TutorialStartChecker::CheckStartFastStartTutorial(int currentRoomId, int currentEnterId) {
    return currentRoomId == 1 && currentEnterId == 1 &&
           GetFirstHOProgress()->currentStars == BOOSTER_FAST_START_FOR_START &&
           IsStillToCome(TutorialType::HOBoosterFastStartTutorial);
}

void TutorialStartChecker::CheckTutorialsState() {
    TutorialData& flags = LessonFlags();
    const int stars = GetFirstHOProgress()->currentStars;
    // Sets a flag once the stars have reached the given number, and reports a change only if the
    // flag was not yet set. With 3 stars the first lesson (from 1) and the key (from 2 + 1) are
    // over, while the radar (from 5 + 1) is still to come.
    const auto passed = [&flags, stars](int atStar, bool& flag) {
        if (stars < atStar || flag) return;
        flag = true;
        flags.DataChanged();
    };
    passed(1, flags.hoTutorialCompleted);
    passed(BOOSTER_KEY_STAR_FOR_START + 1, flags.boosterKeyCompleted);
    passed(BOOSTER_RADAR_STAR_FOR_START + 1, flags.boosterRadarCompleted);
    passed(BOOSTER_FAST_START_FOR_START + 1, flags.boosterFastStartCompleted);
    if (flags.boosterFastStartCompleted) passed(BOOSTER_FAST_START_FOR_START + 1, flags.boosterFastStartUsed);
}

// ---- The lesson that runs

void TutorialManager::Describe(ClassInfo<TutorialManager>& c) {
    c.Base<Component>();
    FIELDS(c, _tutorialWindow);
}

void TutorialManager::OnEnabled() {
    // Only the instance in charge connects to the window and begins lessons; a second manager in
    // the scene stays idle.
    if (Instance() != this) return;
    if (!_tutorialWindow) _tutorialWindow = engine::World::Get().FindFirst<TutorialWindow>(true);
    if (_tutorialWindow) _tutorialWindow->ON_HIDE.Add(this, [this] { ON_TUTOIAL_HIDE.Raise(); });
    // Enabling the manager again must not restart a lesson, so the exchange lets Begin through
    // once.
    if (!std::exchange(hasBegun, true)) Begin();
}

void TutorialManager::Begin() {
    TutorialStartChecker::CheckTutorialsState();
    HOTempData& between = BetweenScenes();
    if (between.eventMode == HiddenObjectEventMode::Speed) return; // the league has a word of its own
    const bool isFirstDue = TutorialStartChecker::CheckStartFirstHOTutorial();
    // With nothing carried over from another scene only the first lesson can start by itself. A
    // lesson that was carried over goes on at its stored act, except the first one once its level
    // has a star.
    if (between.currentTutorial == TutorialType::Empty) {
        if (!isFirstDue || TutorialDataChecker::IsCompleted(TutorialType::HOTutorial)) return;
        between.currentTutorial = TutorialType::HOTutorial;
        between.currentTutorialAct = 1; // act 0 belongs to the window that leads into the level
    } else if (between.currentTutorial == TutorialType::HOTutorial && !isFirstDue) {
        return;
    }
    type = between.currentTutorial;
    BeginActs();
}

void TutorialManager::LaunchTutorial(TutorialType wanted) {
    if (TutorialDataChecker::IsCompleted(wanted)) return;
    type = wanted;
    // BeginActs reads the act to enter from the data between scenes, so the lesson has to be
    // entered there first.
    BetweenScenes().BeginLesson(wanted);
    BeginActs();
}

void TutorialManager::BeginActs() {
    if (type == TutorialType::Empty) return;
    collection = TutorialActCollection::Of(type);
    // Without a collection the stored lesson is cleared too, or the next scene would try it again.
    if (!collection) return Leave();
    isWorking = true;
    EnterAct(BetweenScenes().currentTutorialAct, true);
}

void TutorialManager::EnterAct(int id, bool updateView) {
    // Keeps the act within the collection and stores it for the next scene. In a lesson of four
    // acts, -1 becomes 0 and 7 becomes 3.
    actId = BetweenScenes().currentTutorialAct = std::clamp(id, 0, int(collection->tutorial.size()) - 1);
    // The restriction belongs to one act. It is lifted before Show, because a WaitTapHO among the
    // new act's objects sets it again there; without updateView it stays lifted.
    waitingForHoItem = AnyThing;
    if (updateView) Show(*CurrentAct());
}

const TutorialAct* TutorialManager::CurrentAct() const {
    return collection && actId >= 0 ? &collection->tutorial[size_t(actId)] : nullptr;
}
CompleteActionType TutorialManager::GetWaitedAction() const {
    const TutorialAct* const act = CurrentAct();
    return act ? act->completeActionType : CompleteActionType::None;
}

void TutorialManager::SendAction(CompleteActionType actionType, bool updateView) {
    // The test for an act matters: without one the waited action is None, and a reported None
    // would match and reach NextAct without a collection.
    if (CurrentAct() && actionType == GetWaitedAction()) NextAct(updateView);
}
void TutorialManager::Tell(CompleteActionType action) {
    if (const Ref<TutorialManager>& lessons = Instance()) lessons->SendAction(action, true);
}
void TutorialManager::FinishAct() {
    if (collection) NextAct(true);
}
void TutorialManager::NextAct(bool updateView) {
    if (actId + 1 < int(collection->tutorial.size())) return EnterAct(actId + 1, updateView);
    EndCollection(updateView);
}

// The order counts. Saving needs the type, which Reset clears, and Begin, called by Reset, must
// find the flag set or it could start the same lesson again. Hiding comes before Reset so that it
// cannot wipe out an act that Begin has just shown.
void TutorialManager::EndCollection(bool updateView) {
    TutorialDataChecker::SaveData(type);
    if (updateView) HideTutorial();
    Reset();
}

void TutorialManager::Leave() {
    collection = nullptr;
    actId = BetweenScenes().currentTutorialAct = -1;
    type = BetweenScenes().currentTutorial = TutorialType::Empty;
    isWorking = false;
}
void TutorialManager::Reset() {
    Leave();
    Begin();
}

void TutorialManager::OnFrame() {
    if (!engine::Input::Pressed()) return;
    // The action goes out before the event, so listeners of ON_TAP already find the next act if
    // this tap ended the present one.
    SendAction(CompleteActionType::TapAnyArea, true);
    ON_TAP.Raise();
}

// ---- What is shown

void TutorialManager::Show(const TutorialAct& act) {
    // Clears what the previous act left behind. This also raises the window's ON_HIDE, so
    // ON_TUTOIAL_HIDE comes at each change of act and not just at the end of a lesson.
    HideTutorial();
    if (_tutorialWindow) _tutorialWindow->Show(act);
}
void TutorialManager::HideTutorial() {
    if (_tutorialWindow) _tutorialWindow->Hide();
}

void TutorialManager::ShowTutorialAct(TutorialType tutorialType, const std::string& text) {
    // A running lesson keeps the window. Otherwise the first act of the given collection is shown
    // with the text in all its popups, and no lesson state changes, so the waited action remains
    // None.
    if (isWorking) return;
    const Ref<TutorialActCollection> acts = TutorialActCollection::Of(tutorialType);
    if (!acts) return;
    const Shared<TutorialAct> act = engine::CopyOf(acts->tutorial.front());
    for (const Shared<TutorialObject>& step : act->array)
        if (const auto popup = step.As<TutorialPopup>()) popup->text = text;
    Show(*act);
}

void TutorialManager::ShowAction(CompleteActionType actionType) {
    if (!collection) return;
    // The lesson's position stays as it is. If several acts match, each Show hides the one before,
    // and the last remains visible.
    for (const TutorialAct& act : collection->tutorial)
        if (act.completeActionType == actionType) Show(act);
}

bool TutorialManager::CheckHoItem(const std::string& index) const {
    // While no lesson runs, everything may be tapped, even if an id is left over from the last
    // act.
    return !isWorking || waitingForHoItem == AnyThing || index == waitingForHoItem;
}

void ActionChecker::OnStarted() {
    const Ref<TutorialManager>& lessons = TutorialManager::Instance();
    // The manager begins in OnEnabled, so a lesson carried over or due by itself is already
    // running here and takes precedence.
    if (!lessons->IsWorking() && TutorialDataChecker::IsCompleted(TutorialType::HOTutorial))
        lessons->LaunchTutorial(TutorialType::TaskWindowTutorial);
}
