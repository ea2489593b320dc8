/*
 * Decides from the save whether a tutorial step is news, and remembers it in two ways. Back office
 * steps are grouped in blocks: a step is matched to its block in the settings, checked against
 * that block's entry in the save, noted there and then sent. The one-time tutorials keep one
 * number for a kind, and most kinds accept only a higher one. All of this sits in
 * analyticsTutorialData, so a save must exist before it is touched.
 */
#include "analytics/tutorials/tutorial_analytics.h"

#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "core/logs/debug_log.h"
#include "engine/text/format.h"
#include "persistence/analytics/analytics_tutorial_data.h"
#include "persistence/storage_controller.h"

using QZ::HO::HOModeType;

// ---- Blocks

const TutorialBlock* TutorialBlockSettings::GetTutorialBlockById(int id) const {
    const auto found = std::ranges::find(tutorials, id, &TutorialBlock::blockId);
    return found == tutorials.end() ? nullptr : &*found;
}

const TutorialBlock* TutorialBlockSettings::GetTutorialBlockByBOId(int boId) const {
    const auto found = std::ranges::find_if(tutorials, [boId](const TutorialBlock& block) {
        return std::ranges::find(block.BoTutorialIds, boId) != block.BoTutorialIds.end();
    });
    return found == tutorials.end() ? nullptr : &*found;
}

static AnalyticsTutorialData& Reported() { return *Save()->SavesData()->analyticsTutorialData; }

static TutorialBlockData* BegunBlock(int blockId) {
    // The pointer leads into the vector, so it holds only until an entry is added.
    auto& begun = Reported().tutorialBlocks;
    const auto found = std::ranges::find(begun, blockId, &TutorialBlockData::blockId);
    return found == begun.end() ? nullptr : &*found;
}

static void CloseBlock(TutorialBlockData& block) {
    block.completed = 1;
    // IsNewTutorialStep looks at completed before the list, so the ids needn't be kept.
    block.completedSteps.clear();
}

// Notes the step; whether it is new.
static bool IsNewTutorialStep(int tutorialId) {
    const auto settings = ResourceManager::GetAnalyticsSettings();
    if (!settings || !HasSave()) return false;
    const TutorialBlock* block =
        settings->GetAnalyticsTutorialSettingsData().tutorialBlockSettings.GetTutorialBlockByBOId(tutorialId);
    if (!block) {
        const auto general = ResourceManager::GetGeneralSettings();
        if (general && general->DebugMode) Log::Error(engine::Format("Tutorial step {0} has no block", tutorialId));
        return false;
    }
    // Say block 12 has steps 10, 11 and 12. Step 10 makes the entry, 11 joins its list, and 12
    // closes the block and empties the list. From then on all three get false; had 12 come right
    // after 10, step 11 would no longer count as new.
    if (TutorialBlockData* begun = BegunBlock(block->blockId)) {
        auto& steps = begun->completedSteps;
        if (begun->completed || std::ranges::find(steps, tutorialId) != steps.end()) return false;
        steps.push_back(tutorialId);
        if (TutorialBlockSettings::IsLastPartOfBlockByBO(*block, tutorialId)) CloseBlock(*begun);
    } else {
        // A block of one step is complete at once, so its entry starts closed and without a list.
        const bool isWhole = block->BoTutorialIds.size() == 1;
        Reported().tutorialBlocks.push_back({block->blockId, isWhole, {}});
        if (!isWhole) Reported().tutorialBlocks.back().completedSteps = {tutorialId};
    }
    return true;
}

// ---- Steps

void AnalyticsTutorialController::SendTutorialBOAnalytics(int tutorialId, bool force) {
    // The check comes before force because it also notes the step: a forced one is remembered too,
    // if it has a block. Negative ids, such as NotSet, stop here.
    if (tutorialId < 0 || (!IsNewTutorialStep(tutorialId) && !force)) return;
    AnalyticsController::Call(&QuillonBackOfficeController::TutorialNew, AnalyticsUtils::GetDTOTutorial(tutorialId));
}

void AnalyticsTutorialController::ForceCompleteAnalyticsBlock(int blockId) {
    if (!HasSave()) return;
    // Closes only an entry that exists; a block that hasn't begun stays open, and nothing is sent.
    if (TutorialBlockData* begun = BegunBlock(blockId)) CloseBlock(*begun);
}

// ---- Tutorials that come once

static constexpr std::pair<std::string_view, int AnalyticsTutorialData::*> storedSteps[] = {
    {"BOAnalyticsId", &AnalyticsTutorialData::boId},        {"DTDAnalyticsId", &AnalyticsTutorialData::dtdId},
    {"DTDCAnalyticsId", &AnalyticsTutorialData::dtdcId},    {"ClockId", &AnalyticsTutorialData::clockId},
    {"RenovationId", &AnalyticsTutorialData::renovationId}, {"RadarId", &AnalyticsTutorialData::radarId},
    {"StreakLostId", &AnalyticsTutorialData::streakLostId}};
// Read both ways: StoredStep goes from name to mode, SendTutorialModeData from mode to name.
static constexpr std::pair<std::string_view, HOModeType> modeSteps[] = {{"GarbageId", HOModeType::garbage},
                                                                        {"SilhouetteId", HOModeType::silhouette},
                                                                        {"ReverseId", HOModeType::reverse},
                                                                        {"MirrorId", HOModeType::mirror},
                                                                        {"DifferenceId", HOModeType::difference}};

// Where a kind keeps its last step; with `make`, a mode that has no place yet gets one.
static int* StoredStep(std::string_view analyticsType, bool make) {
    for (const auto& [name, field] : storedSteps)
        if (name == analyticsType) return &(Reported().*field);
    for (const auto& [name, mode] : modeSteps) {
        if (name != analyticsType) continue;
        auto& modes = Reported().hoModeData;
        const auto found = std::ranges::find(modes, mode, &HOModeData::mode);
        if (found != modes.end()) return &found->id;
        return make ? &modes.emplace_back(HOModeData{mode, 0}).id : nullptr;
    }
    return nullptr;
}

void AnalyticsTutorialController::GetStorageCase(int& val, std::string_view analyticsType) {
    // Leaves val as the caller set it when nothing is stored, so ReplaceId sets 0 first and
    // thereby refuses ids of 0 or less for a mode without an entry.
    if (const int* stored = StoredStep(analyticsType, false)) val = *stored;
}

bool AnalyticsTutorialController::ReplaceId(std::string_view analyticsType, int analyticsId) {
    int last = 0;
    GetStorageCase(last, analyticsType);
    // An equal id is refused too: after 3, another 3 gives false and 4 gives true.
    if (last >= analyticsId) return false;
    if (int* stored = StoredStep(analyticsType, true)) *stored = analyticsId;
    return true;
}

bool AnalyticsTutorialController::SendTutorialModeData(int tutorialId, HOModeType mode) {
    for (const auto& [name, itsMode] : modeSteps)
        if (itsMode == mode) return ReplaceId(name, tutorialId);
    // These two are kept but never read, so each of their steps counts as new.
    if ((mode != HOModeType::singleItem && mode != HOModeType::threeItems) || tutorialId <= 0) return false;
    // Nothing is compared with the stored id here: 5 followed by 2 gives true twice and leaves 2.
    auto& modes = Reported().hoModeData;
    const auto found = std::ranges::find(modes, mode, &HOModeData::mode);
    (found != modes.end() ? *found : modes.emplace_back(HOModeData{mode, 0})).id = tutorialId;
    return true;
}
