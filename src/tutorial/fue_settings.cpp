/*
 * Answers from lists in assets which layout belongs to an id, and whether a tutorial that nobody
 * asks for may come. Scheduling asks one list of conditions; showing asks the other and then looks
 * for the part in the scene.
 */
#include "tutorial/fue_settings.h"

#include "core/game/game_controller.h"
#include "tutorial/fue_controller.h"
#include "tutorial/overlay/fue_targets.h"

void FueSettings::Describe(ClassInfo<FueSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, fueSettingData);
}

FueSettingData* FueSettings::GetFueSettingData(FUEId id) {
    const auto found = std::ranges::find(fueSettingData, id, &FueSettingData::id);
    // The pointer leads into the vector and holds only until that changes. Of duplicate ids the
    // first one wins.
    return found == fueSettingData.end() ? nullptr : &*found;
}

void SchedulableFueSc::Describe(ClassInfo<SchedulableFueSc>& c) {
    FIELDS(c, id, name, window, shows, known, isSmall, isOfEvent, useQueue, scheduleConditions, loadConditions);
}

static bool AllNodesHold(const std::vector<Ref<ConditionNode>>& nodes) {
    // An empty list holds, but a null node fails the whole list.
    return std::ranges::all_of(nodes, [](const Ref<ConditionNode>& node) { return node && node->Ask(); });
}

bool SchedulableFueSc::ShouldScheduleFUE() const { return AllNodesHold(scheduleConditions); }
bool SchedulableFueSc::ShouldShowFUE() const {
    if (!AllNodesHold(loadConditions)) return false;
    // A small lesson whose part is missing fails like a big one; without a named part both pass.
    const Ref<SceneObject> part = shows.empty() ? nullptr : FueTargets::Part(shows);
    // A small lesson only comes while that part is in sight.
    return isSmall && part ? FueTargets::AreaOf(part).has_value() : shows.empty() || part;
}

void SchedulableFueSettings::Describe(ClassInfo<SchedulableFueSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, fues);
}

void FirstDayKeysConditionNode::Describe(ClassInfo<FirstDayKeysConditionNode>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, suffice);
}

bool FirstDayKeysConditionNode::Answer() {
    const FUEController& tutorials = *Game()->FUE();
    // After the first day both questions are answered with no, whatever `suffice` says.
    return suffice ? tutorials.ShouldShowCompleteQuestFUE() : tutorials.ShouldShowNeedKeysFUE();
}
