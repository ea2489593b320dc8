#pragma once
#include "analytics/analytics_settings.h"
#include "engine/animation/tween.h"
#include "tutorial/game_fue_dialog.h"
#include "tutorial/overlay/fue_spotlight.h"
#include "tutorial/overlay/fue_targets.h"

// One thing that a tutorial shows or asks for.
struct FUEObjectStage {
    static void Describe(ClassInfo<FUEObjectStage>& c);
    std::string localizationTextKey;              // of the sheet "FUE"
    Ref<engine::RectTransform> textPanelPosition; // none: nothing is said
    OrvinaFUESide orvinaSide = OrvinaFUESide::Right;
    FUEAsks asks = FUEAsks::Read;
    std::string target;             // "Window/part" for the hole, unless the tutorial's class finds one
    Ref<SceneObject> stageElements; // seen only meanwhile; may be none
    float maxTime = 0;              // seconds after which it goes on by itself; 0: never
    DTOAnalyticsTutorial analytics; // sent as it begins
};

// A tutorial in the GameFUEDialog: stages, one after another. As it is, it shows what its layout says; its kinds add
// what each stage does. None can keep the player: it ends when its target stays away, when it has waited long for
// nothing, and when he taps elsewhere. If he has done nothing of it yet, it comes again another time.
class UIRichFUEObject : public Component {
public:
    static void Describe(ClassInfo<UIRichFUEObject>& c);

    // ---- From its window
    void OnOpen(const Ref<GameFUEDialog>& window, const Shared<FUEConfig>& config);
    void OnWindowClose();
    bool TakesTaps() const;
    void OnPopupClick() { SwitchStage(stageIndex + 1); }

    // Past the last one, the window closes.
    void SwitchStage(int index);
    int GetCurrentStageIndex() const { return stageIndex; }
    const FUEObjectStage& GetcurrentStage() const { return stages.at(size_t(stageIndex)); }
    // The pixel at which the player should touch now, if any.
    std::optional<Vector2> WantedTouch() const;

    void OnFrame() override;

protected:
    // A stage has begun; or, with the number of stages, the player has come through all and the window has closed.
    virtual void OnSwitchStage(int index) {}
    virtual void AutoSkip() { OnPopupClick(); }
    // With this stage it shows what it is about. One that ends before it comes again.
    virtual int TellingStage() const; // the first one with a text
    void CountAsSeen();
    virtual bool IsPlaying() const { return false; } // something that a stage without a question waits for
    int StageCount() const { return int(stages.size()); }
    static void SendBOAnalytics(int id);

    // ---- These last for the stage
    void SetUpdateAction(std::function<void()> action) { updateAction = std::move(action); } // each frame
    // The hole opens over it as soon as it is there, and stays on it.
    void Follow(std::function<FueTargets::Area()> target);
    void Follow(const Ref<SceneObject>& target);
    void PointAt(const Ref<SceneObject>& part) { spotlight->pointsAt = part; } // instead of at the hole's middle
    void SpeakFrom(OrvinaFUESide side); // where Orvina would stand before what she shows

    // For giving back what was taken, however the tutorial ends.
    void WhenClosed(Action<> undo) { onClosed.Add(std::move(undo)); }

    Ref<GameFUEDialog> fueWindow;
    Shared<FUEConfig> fueConfig; // none when it was opened by its name

private:
    void FollowTarget();
    void SetupMaskProperties(Rect area);
    void ShowMask(float duration);
    void HideMask(float duration);
    void HideMaskImmediately();
    void Tell();
    bool IsSettled() const;
    void OnMissed();
    void GiveWay(); // what it was telling comes again another time

    std::vector<FUEObjectStage> stages;
    Vector2 maskMargin{26, 26}; // by which the hole is larger than its target

    Ref<FUESpotlight> spotlight;
    Ref<engine::RectTransform> circleMask; // its hole
    bool isRunning = false, isMaskShown = false, isSeen = false;
    int stageIndex = 0, misses = 0;
    int toldIn = -1; // the stage that has made it count as seen
    double stageBegan = 0, targetSeen = 0, shownSince = 0;
    std::function<void()> updateAction;
    std::function<FueTargets::Area()> findTarget;
    Event<> onClosed;
};
