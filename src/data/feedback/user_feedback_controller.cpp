/*
 * Decides whether the player is asked about a level, and queues the window if so. The delay since
 * the last prompt is checked first, then the starting level is drawn or kept in the save, and last
 * the current level must fall on a step counted from it.
 */
#include "data/feedback/user_feedback_controller.h"

#include "core/settings/resource_manager.h"
#include "data/feedback/user_feedback_block.h"
#include "data/time/date_time_utils.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

void UsersFeedbackSettings::Describe(ClassInfo<UsersFeedbackSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, minLevelSeed, maxLevelSeed, minDelayInSeconds);
}

int UsersFeedbackSettings::GetRandomSeed(int seed) const {
    return seed >= minLevelSeed && seed <= maxLevelSeed ? seed : Random::Range(minLevelSeed, maxLevelSeed + 1);
}

bool UsersFeedbackSettings::ShouldDisplay(int level, int seed) const {
    // With a range of 5 to 9 the step is 5, so a seed of 7 asks at levels 7, 12, 17. The max keeps
    // the divisor above zero when the range is set the wrong way round.
    return level >= seed && (level - seed) % std::max(1, maxLevelSeed - minLevelSeed + 1) == 0;
}

static UserFeedbackBlock& SavedFeedback() { return *Save()->SavesData()->uf; }

bool UserFeedbackController::TryDisplayLevelFeedbackWindow() {
    if (!HasSave()) return false;
    const UsersFeedbackSettings& settings = *ResourceManager::GetUserFeedbackSettings();
    UserFeedbackBlock& saved = SavedFeedback();
    if (DateTimeUtils::GetCurrentTime() < saved.lastLevelFeedbackTime + settings.minDelayInSeconds) return false;
    // Stored even if no window follows, so later calls count from the same level as long as it
    // stays in the range.
    saved.levelSeed = settings.GetRandomSeed(saved.levelSeed);
    const int level = Save()->Progress()->match3Level;
    if (!settings.ShouldDisplay(level, saved.levelSeed)) return false;
    // Runs long after this method has returned, so it fetches the block anew instead of capturing
    // the local reference.
    const auto noteTime = [](PopupCallbackParameters) {
        SavedFeedback().lastLevelFeedbackTime = DateTimeUtils::GetCurrentTime();
    };
    Windows()->GetWindow("LevelFeedbackDialog")->OpenInQueue(noteTime, {level});
    return true;
}
