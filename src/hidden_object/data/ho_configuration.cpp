/*
 * Describes the tuning assets to the engine by field and enum names, and searches them for rooms,
 * steps, mode times and unlock conditions. The searches run through the lists from the front, so
 * the first match wins and the order of the content matters. A failed search gives null, 0 or an
 * empty name, never an exception of its own. Whether a quest opens a new room also depends on the
 * unlock state kept by HOEnter.
 */
#include "hidden_object/data/ho_configuration.h"

#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/unlock_ho_logic.h"

void Describe(EnumNames<GarbageType>& names) {
    names.Add("Butterfly", GarbageType::Butterfly)
        .Add("Parrot", GarbageType::Parrot)
        .Add("Crabs", GarbageType::Crabs)
        .Add("Web", GarbageType::Web);
}

namespace GameConfiguration {

void Describe(EnumNames<AvailableItems::ItemsType>& names) {
    names.Add("All", AvailableItems::ItemsType::All).Add("Scpecific", AvailableItems::ItemsType::Scpecific);
}

int TimeBonus::TimeOf(HOModeType mode) const {
    const auto info = std::ranges::find(times, mode, &TimeInfo::ModeType);
    return info == times.end() ? 0 : info->Time;
}

void Configuration::Describe(ClassInfo<Configuration>& c) {
    FIELDS(c, progressValue, energyCost, independentRewards, dependentRewards, extraCoinsCoefficient, maxScore);
    FIELDS(c, starPoints, maxStarAvailableCount, tasks, sceneItems, availableItems, newTaskItems, startItems);
    FIELDS(c, garbageType, placement, modeProbabilities, timeBonus);
}

// The pointer leads into the vector itself: it isn't the caller's to delete, and it dangles once
// the list is changed or destroyed.
const HOConfigurations* HOConfigurationNoTime::GetHOConfigurations(int hoId) const {
    const auto room = std::ranges::find(hoConfigurations, hoId, &HOConfigurations::hoId);
    return room == hoConfigurations.end() ? nullptr : &*room;
}

const Configuration* HOConfigurationNoTime::GetConfiguration(int hoId, int progressValue) const {
    const HOConfigurations* room = GetHOConfigurations(hoId);
    if (!room || room->configurations.empty()) return nullptr;
    // With steps of progressValue 1, 2 and 3, progress 0 gives the first, 1 the second and 5 the
    // last. This needs the steps listed by rising progressValue, or an earlier, higher one would
    // hide those after it.
    for (const Configuration& step : room->configurations)
        if (step.progressValue > progressValue) return &step;
    return &room->configurations.back();
}

void HOConfigurationNoTimeScriptableObject::Describe(ClassInfo<HOConfigurationNoTimeScriptableObject>& c) {
    c.Base<Asset>();
    FIELDS(c, config);
}

void HOConditionDataScriptableObject::Describe(ClassInfo<HOConditionDataScriptableObject>& c) {
    c.Base<Asset>();
    FIELDS(c, config);
}

const HOConditionInfo* HOConditionDataScriptableObject::GetConditionInfoById(int id) const {
    const auto info = std::ranges::find(config.hoConditions, id, &HOConditionInfo::HOId);
    return info == config.hoConditions.end() ? nullptr : &*info;
}

// 0 stands for "no room", so no room may have 0 as its id.
int HOConditionDataScriptableObject::GetHOidByQuest(int questId) const {
    const auto info = std::ranges::find(config.hoConditions, questId, &HOConditionInfo::OpenHoAfterQuestId);
    return info == config.hoConditions.end() ? 0 : info->HOId;
}

bool HOConditionDataScriptableObject::IsQuestOpenNewHo(int questId) const {
    const int room = GetHOidByQuest(questId);
    // The test for 0 comes first, so the unlock logic is never asked about a quest that opens no
    // room. Once the room is unlocked, the answer turns false.
    return room != 0 && !HOEnter().UnlockHoLogic->IsHoUnlocked(room);
}

std::string HOConditionDataScriptableObject::GetHONameByQuest(int questId) const {
    // A quest without a room is looked up under id 0 like any other; a null entry gives the empty
    // name.
    const Ref<HOEnterSO> room = HOEnter().HOEnterContainer()->GetEnterSO(GetHOidByQuest(questId));
    return room ? room->Name() : std::string();
}

void FreeFlashlightConfiguration::Describe(ClassInfo<FreeFlashlightConfiguration>& c) {
    c.Base<Asset>();
    FIELDS(c, cooldown);
}

} // namespace GameConfiguration
