#pragma once
#include "core/singletons/mono_singleton.h"
#include "hidden_object/classic/lessons/tutorial_act.h"
#include "hidden_object/ho_mode_type.h"

class TutorialWindow;
namespace QZ::HO {
class HOProgress;
}

// Which lessons of the older game are over. Saving one writes that game's files.
class TutorialDataChecker {
public:
    static bool IsCompleted(TutorialType type);
    static void SaveData(TutorialType type);
};

// Which lessons are due. The first one is that of the first level.
class TutorialStartChecker {
public:
    static constexpr int BOOSTER_KEY_STAR_FOR_START = 2, BOOSTER_RADAR_STAR_FOR_START = 5,
                         BOOSTER_FAST_START_FOR_START = 7;
    static Shared<QZ::HO::HOProgress> GetFirstHOProgress();
    static bool CheckStartFirstHOTutorial();
    static bool CheckStartGarbageTutorial(HOModeType played); // which isn't always the one that was due
    static bool CheckStartSilhouetteTutorial(HOModeType played);
    static bool CheckStartKeyTutorial(const QZ::HO::HOProgress& level);
    static bool CheckStartRadarTutorial(const QZ::HO::HOProgress& level);
    static bool CheckStartFastStartTutorial(int currentRoomId, int currentEnterId);
    // Those whose moment a player has passed are over.
    static void CheckTutorialsState();
};

// Leads through the lessons of the older game, one at a time, in a scene that holds it. The game reports what the
// player does; what the present act waits for leads to the next one. A lesson goes on in the next scene.
class TutorialManager : public MonoSingleton<TutorialManager> {
public:
    static void Describe(ClassInfo<TutorialManager>& c);
    Event<> ON_TUTOIAL_HIDE, ON_TAP, FirstCollectionActivate;

    TutorialType Type() const { return type; }
    bool IsWorking() const { return isWorking; }
    CompleteActionType GetWaitedAction() const; // None without an act

    void LaunchTutorial(TutorialType wanted); // unless it is over
    void SendAction(CompleteActionType actionType, bool updateView);
    static void Tell(CompleteActionType action); // the same, whether or not there are lessons here
    void FinishAct();
    void EndCollection(bool updateView);
    void Reset(); // and begins the first lesson, if that is due
    // One act without a lesson: a word by the way, while no lesson runs.
    void ShowTutorialAct(TutorialType tutorialType, const std::string& text);
    void ShowAction(CompleteActionType actionType); // the acts again that wait for this
    void HideTutorial();

    // ---- Things of the room
    bool CheckHoItem(const std::string& index) const; // whether it may be tapped now
    void SetWaitHOId(const WaitTapHO& hoIndex) { waitingForHoItem = hoIndex.index; }

    void OnEnabled() override; // and begins, so that a level finds out whether a lesson runs
    void OnFrame() override;

private:
    static constexpr const char* AnyThing = "-10";
    void Begin();
    void BeginActs();
    void Leave();
    void NextAct(bool updateView);
    void EnterAct(int id, bool updateView);
    void Show(const TutorialAct& act);
    const TutorialAct* CurrentAct() const;

    Ref<TutorialWindow> _tutorialWindow;
    bool hasBegun = false, isWorking = false;
    TutorialType type = TutorialType::Empty;
    Ref<TutorialActCollection> collection;
    int actId = -1;
    std::string waitingForHoItem = AnyThing;
};

// Whoever has learned to search is told in his next room where his tasks stand, unless another lesson runs there.
class ActionChecker : public Component {
public:
    void OnStarted() override;
};
