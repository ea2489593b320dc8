#pragma once
#include "story/scenarios/action_stage.h"

// Repairs that come with the content: scenarios whose actions are brought to their end at once. The settings name those
// that run once for each save, and those that run at every load.
class ProgressFixator {
public:
    void ApplyFixes();

private:
    static std::vector<ActionStage> ReadFixActionsSc(const std::string& fixId);
    static void ApplyFixToProgress(const std::string& fixId);
    static void ProcessActionStage(const ActionStage& stage);
};
