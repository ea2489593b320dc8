#pragma once
#include "story/scenarios/action_stage.h"

// Draws the next idle: by weight among those of the highest priority whose conditions hold, and never the same one
// twice in a row while there is another.
class IdleSelector {
public:
    Shared<ActionStage> SelectIdle(const OrderedMap<std::string, Shared<ActionStage>>& idles); // a copy, or none

private:
    std::string lastIdleKey;
};

// What a character does of its own will while nobody needs it: one idle after the other, each a stage of scenario
// actions. Special idles, as for a building that was tapped, break in. One who has no idles makes do with little acts.
class MainCharacterAI : public Component {
public:
    static void Describe(ClassInfo<MainCharacterAI>& c);

    bool MainCharacter = false;      // the heroine
    bool FastGoFromCamera = false;   // during a scene it hurries where nobody sees it
    bool isOutsideCharacter = false; // it only passes by, and can't be paused
    std::string characterName;
    std::string passerIdles; // of one who passes by, in the place of the default idles

    // ---- On and off
    void Enable(bool status, bool enableInSave);
    void Pause(bool pause);
    bool IsIdleEnabled() const { return isEnabled; }
    bool IsEnabledInSave() const { return isEnabledInSave; }
    bool IsPaused() const { return isPaused; }
    bool AiIsRunning() const { return aiIsRunning; }
    void StartIdle() { aiIsRunning = true; }

    // ---- Sets of idles, which are scenarios of the bundle "settings". After one idle of any set but the default one,
    // that comes back.
    void LoadStartGameActions(bool forceCheckCondition = false);
    bool LoadDefaultActions();
    void LoadAfterMatch3Actions();
    bool LoadSpecialActions(const std::string& actionName);
    // False when there is no such set, or when it is busy with another special idle and isn't forced.
    bool RunRandomSpecialAction(const std::string& actionName, bool force);
    // With `cache`, it has these again whenever its default idles come back.
    bool AddActionStage(const std::string& path, bool cache, bool checkConditions, ActionPriorityWeight weight);
    void RemoveActionsStage(const std::string& name) { availableActions.erase(name); }
    void ClearActions();

    // ---- The current one
    Shared<ActionStage> GetCurrentAction() const { return currentStage; }
    void BreakStage();
    void Finish();
    void Interrupt(float seconds); // it ends, and the next one waits that long

    void OnFrame() override;

private:
    std::string IdlesPath(const std::string& name) const;
    void AddRandomActionToQueue();
    void BackToDefaultActions();
    void CheckConditions();
    void Fidget();
    void StandUp();

    bool includeChapter = true; // each chapter has its own default idles
    std::string startGameIdles, afterMatch3Idles;
    std::vector<std::string> acts; // triggers, for one without idles
    Vector2 rest{6, 14};           // seconds between two of them

    OrderedMap<std::string, std::vector<Shared<ActionStage>>> idles; // the sets read so far
    OrderedMap<std::string, Shared<ActionStage>> availableActions;
    IdleSelector idleSelector;
    Shared<ActionStage> currentStage;
    bool isSpecial = false; // the current one
    bool aiIsRunning = false, isPaused = false, isEnabled = true, isEnabledInSave = true, clearAfterRun = false;
    int tryLoadCount = 0;
    float conditionTimer = 0, restLeft = 1.2f;
    double interruptedUntil = 0;
    size_t nextAct = 0;
};
