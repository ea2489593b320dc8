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
#include "data/language/font_textures_loader.h"
#include "data/language/language_assets.h"
#include "data/language/localized_asset.h"
#include "data/language/tmp_localize.h"

void AddDataClasses() {
    Classes::Add<ConnectionController>("ConnectionController");
    Classes::Add<KinetorActions>("KinetorActions");
    Classes::Add<LocalizedAsset>("LocalizedAsset");
    Classes::Add<MemoryWarningHandler>("MemoryWarningHandler");
    Classes::Add<NetworkUtilities>("NetworkUtilities");
    Classes::Add<RemoteConfig>("RemoteConfig");
    Classes::Add<TMPLocalize>("TMPLocalize");
    AddSmallComponents();

    Classes::Add<ABTestController>("ABTestController");
    Classes::Add<AudioConfig>("AudioConfig");
    Classes::Add<CameraConfig>("CameraConfig");
    Classes::Add<DialogueBackgroundConfig>("DialogueBackgroundConfig");
    Classes::Add<IntermediateDayRewardConfig>("IntermediateDayRewardConfig");
    Classes::Add<SpriteArraySO>("SpriteArraySO");
    Classes::Add<UsersFeedbackSettings>("UsersFeedbackSettings");
    Classes::Add<FontTexturesLoader>("FontTexturesLoader");
    Classes::Add<LanguageAsset>("LanguageAsset");
    Classes::Add<LocalizationSettings>("LocalizationSettings");
}
