/*
 * Sends one web request for each texture type and logs what comes of it. UpdateManifest builds the
 * addresses from the version, the type and the chosen kind of configuration, and OnAnswer gets
 * each answer by itself. The fields have to be filled before the call; an empty version or an
 * empty list stops it with an error.
 */
#include "devtools/authoring/manifest_updater.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_helper.h"
#include "engine/files/files.h"
#include "engine/text/format.h"

void Describe(EnumNames<ManifestUpdater::ConfigType>& names) {
    using enum ManifestUpdater::ConfigType;
    // These names become part of the address, so they have to match the files on the server.
    names.Add("AssetBundleConfig", AssetBundleConfig).Add("BundleRequirements", BundleRequirements);
}

void ManifestUpdater::Describe(ClassInfo<ManifestUpdater>& c) {
    c.Base<Component>();
    FIELDS(c, bundleVersion, textureTypes, configType);
    METHODS(c, UpdateManifest);
}

void ManifestUpdater::UpdateManifest() {
    if (bundleVersion.empty()) return Log::Error("No bundle version!");
    if (textureTypes.empty()) return Log::Error("Types are empty! Set one or more texture types");
    for (const std::string& type : textureTypes) {
        // The time at the end makes the address a new one each second, so that a cache doesn't
        // answer with an old file.
        const std::string address =
            engine::Format("{0}v2/bundles_v3/Version_{1}/Android/Configs/{2}/{3}.json?{4}",
                           ResourceManager::GetGeneralSettings()->GetBaseURL(), bundleVersion, type,
                           engine::PrintValue(engine::TypeOf<ConfigType>(), &configType), DateHelper::UnixTimeNow());
        Log::Info(address);
        // Address and type are copied into the callback, because the loop has moved on when the
        // answer comes.
        engine::Web::Send({.url = address}, {this, [this, address, type](const engine::WebAnswer& answer) {
                                                 OnAnswer(address, type, answer);
                                             }});
    }
}

void ManifestUpdater::OnAnswer(const std::string& address, const std::string& textureType,
                               const engine::WebAnswer& answer) const {
    if (answer.Failed())
        Log::Error(engine::Format("Error {0}\n URL: {1}\n Code: {2}", answer.error, address, answer.status));
    if (configType == ConfigType::BundleRequirements)
        Log::Info(engine::Format("Save path {0}/Bundles/{1}/BundleRequirements.json", engine::Files::DataFolder(),
                                 textureType));
}
