#pragma once
#include "devtools/scene_tools.h"
#include "engine/web/web.h"
#include "prelude.h"

// Asks the server what it says of a version's bundles. The answer is only looked at: nothing is written.
class ManifestUpdater : public SceneTool {
public:
    enum class ConfigType { AssetBundleConfig, BundleRequirements };
    friend void Describe(EnumNames<ConfigType>& names);
    static void Describe(ClassInfo<ManifestUpdater>& c);
    void UpdateManifest();

    std::string bundleVersion;
    std::vector<std::string> textureTypes;
    ConfigType configType = ConfigType::AssetBundleConfig;

private:
    void OnAnswer(const std::string& address, const std::string& textureType, const engine::WebAnswer& answer) const;
};
