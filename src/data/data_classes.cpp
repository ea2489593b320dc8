/*
 * Registers the data classes by name and adds two steps to the engine's journeys. AddDataClasses
 * is the one entry point: it adds the classes first, lets AddSmallComponents add its own, and ends
 * with the journey steps. A new data class needs a line here or in the function that it calls.
 */
#include "data/data_classes.h"

#include "data/components/small_components.h"
#include "data/config/camera_config.h"
#include "data/config/small_configs.h"
#include "data/connection/connection_controller.h"
#include "data/connection/network_utilities.h"
#include "data/device/memory_warning_handler.h"
#include "data/events/wired_events.h"
#include "data/experiments/ab_test_controller.h"
#include "data/experiments/remote_config.h"
#include "data/feedback/user_feedback_controller.h"
#include "data/language/changing_text.h"
#include "data/language/font_textures_loader.h"
#include "data/language/language_assets.h"
#include "data/language/localization_utils.h"
#include "data/language/localized_asset.h"
#include "data/language/spoken_languages.h"
#include "data/privacy/privacy_policy_utils.h"
#include "engine/app/journey.h"

// Plays nothing if the policy was already shown, so the same journey suits new and returning
// players. The parameter is unnamed because this step doesn't use it.
static Routine AcceptRules(std::string) {
    // The order matters: each step is awaited before the next, so the tap comes only once the wait
    // for the dialog has ended.
    static const std::string steps[] = {"wait object NativeDialog", "tap NativeDialog/panel/first"};
    if (!PrivacyPolicyUtils::IsPrivacyPolicyShown())
        for (const std::string& step : steps) co_await engine::Journey::Play(step);
}

// Steps of a journey:
//     language DE
//     rules            accepts them, if this player hasn't yet
static void AddDataSteps() {
    // What follows the word is handed over as the code, so "language DE" passes "DE".
    engine::Journey::AddStep("language", [](const std::string& code) { LocalizationUtils::SwitchLanguage(code, {}); });
    // A long step, since AcceptRules is a routine that goes on over several frames, unlike the
    // plain call above.
    engine::Journey::AddLongStep("rules", AcceptRules);
}

// Each string repeats the class's name but is a literal of its own, so renaming a class in C++
// leaves its registered name as it was.
void AddDataClasses() {
    Classes::Add<ConnectionController>("ConnectionController");
    Classes::Add<KinetorActions>("KinetorActions");
    Classes::Add<LocalizedAsset>("LocalizedAsset");
    Classes::Add<MemoryWarningHandler>("MemoryWarningHandler");
    Classes::Add<NetworkUtilities>("NetworkUtilities");
    Classes::Add<RemoteConfig>("RemoteConfig");
    Classes::Add<TMPLocalize>("TMPLocalize");
    Classes::Add<ChangingText>("ChangingText");
    Classes::Add<CountedWord>("CountedWord");
    AddSmallComponents();

    Classes::Add<ABTestController>("ABTestController");
    Classes::Add<AudioConfig>("AudioConfig");
    Classes::Add<CameraConfig>("CameraConfig");
    Classes::Add<DialogueBackgroundConfig>("DialogueBackgroundConfig");
    Classes::Add<IntermediateDayRewardConfig>("IntermediateDayRewardConfig");
    // Its base ArraySO is a template without an entry here; this class gives the version for
    // sprites a name.
    Classes::Add<SpriteArraySO>("SpriteArraySO");
    Classes::Add<UsersFeedbackSettings>("UsersFeedbackSettings");
    Classes::Add<FontTexturesLoader>("FontTexturesLoader");
    Classes::Add<LanguageAsset>("LanguageAsset");
    Classes::Add<LocalizationSettings>("LocalizationSettings");
    Classes::Add<SpokenLanguages>("SpokenLanguages");
    AddDataSteps();
}
