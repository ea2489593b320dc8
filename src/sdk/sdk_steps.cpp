#include "sdk/sdk_steps.h"

#include "engine/app/journey.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/advertising_config.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/core_sdk.h"

using QuillonSDK::RemoteConfigs;

static int64_t AdViews() {
    if (!RemoteConfigs::IsInitialized()) return 0;
    return RemoteConfigs::Service()->Advertising()->GetImpressionCounters("Journey").GetMediatorCounter("journey");
}

void AddSdkSteps() {
    using engine::Journey;
    Journey::AddQuestion("account", [](const std::string&) { return CoreSDK::IsInitialized(); });
    Journey::AddStep("account", [](const std::string&) {
        const std::string token = QuillonId::CurrentAccount()->Token();
        QuillonId::Service()->UpdateToken(token);
        QuillonConfigManager::Instance()->ForceUpdateConfigs();
    });
    Journey::AddNumber("adviews", AdViews, [](int64_t wanted) {
        while (AdViews() < wanted) RemoteConfigs::AddImpression("Journey", "journey");
    });
}
