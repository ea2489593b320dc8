#include "network/home_valley.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/app/app.h"
#include "engine/files/files.h"
#include "engine/web/web.h"
#include "server/valley.h"

HomeValley::HomeValley() {
    const auto general = ResourceManager::GetGeneralSettings();
    if (!general->GetBaseURL().empty()) return;
    const auto cipher = ResourceManager::GetResource<CipherSettings>("CipherSettings");
    server::Options options;
    options.data = engine::Files::DataFolder();
    options.requestKey = cipher->requestKey;
    options.linkSalt = cipher->linkSalt;
    options.build = general->GetBuildNumber();
    if (const auto folders = engine::ContentFolders(); !folders.empty()) options.bundles = folders.back();
    options.clock = [] { return Clock::CalendarNow(); };
    options.log = [](const std::string& line) { Log::Warning(line); };
    options.seed = Clock::IsByHand(); // journeys always meet the same village
    valley = std::make_unique<server::Valley>(std::move(options));
    GeneralSettings::givenServer = valley->Url();
    engine::Web::SetHome(valley->Url());
}

HomeValley::~HomeValley() {
    if (!valley) return;
    GeneralSettings::givenServer.clear();
    engine::Web::SetHome({});
}
