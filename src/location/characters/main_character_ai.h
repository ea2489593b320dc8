#pragma once
#include "story/scenarios/sc_action_base.h"

// What a character does of its own will while nobody needs it: now and then one of its little acts.
class MainCharacterAI : public Component {
public:
    static void Describe(ClassInfo<MainCharacterAI>& c);

    bool MainCharacter = false; // the heroine

    void Enable(bool enable, bool inSave);
    bool IsEnabledInSave() const { return enabledInSave; }
    void Pause(bool pause) { paused = pause; }
    // So far every character begins with its acts.
    void LoadStartGameActions(bool forceCheckCondition) {}

    bool AddActionStage(const std::string& path, bool cache, bool checkConditions, ActionPriorityWeight weight) {
        return false;
    }

    void OnFrame() override;

private:
    std::vector<std::string> acts; // animations of its figure
    Vector2 rest{6, 14};           // seconds between two of them
    double nextAct = 0;
    int lastAct = -1;
    bool enabled = true, enabledInSave = true, paused = false;
};
