#include "sdk/sdk_classes.h"

#include "sdk/configs/quillon_ad_unit.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/core/core_interactor.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/sdk_steps.h"

void AddSdkClasses() {
    Classes::Add<QuillonAdUnit>("QuillonAdUnit");
    Classes::Add<QuillonConfigManager>("QuillonConfigManager");
    Classes::Add<QuillonSDK::CoreInteractor>("CoreInteractor");
    Classes::Add<QuillonSDK::QuillonSettings>("QuillonSettings");
    AddSdkSteps();
}
