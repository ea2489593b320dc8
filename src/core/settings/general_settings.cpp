/*
 * Registers the names of the build's switches and environments with the asset system, and answers
 * what depends on the chosen environment. Server address and bundle version both come through
 * GetCurrentEnvironmentSettings, so a change of environment switches them together; only
 * givenServer bypasses that lookup.
 */
#include "core/settings/general_settings.h"

#include "engine/text/number.h"

void Describe(EnumNames<CompressionVariant>& names) {
    using enum CompressionVariant;
    names.Add("Default", Default).Add("ASTC", ASTC).Add("ATC", ATC).Add("DTX", DTX).Add("PVRTC", PVRTC);
}

void Describe(EnumNames<GeneralSettings::Environment>& names) {
    using enum GeneralSettings::Environment;
    names.Add("Test", Test).Add("Development", Development).Add("Staging", Staging).Add("Production", Production);
}

void Describe(EnumNames<GeneralSettings::GraphicsQuality>& names) {
    using enum GeneralSettings::GraphicsQuality;
    names.Add("ByScreenSize", ByScreenSize).Add("ForceSD", ForceSD).Add("ForceHD", ForceHD);
}

void GeneralSettings::Describe(ClassInfo<GeneralSettings>& c) {
    c.Base<Asset>();
    // No file may switch cheats on, so CheatMode and QACheatMode aren't among these; main does, for testers.
    FIELDS(c, dontEncryptLocalSaves, DebugMode, disableAudio, disableServerTime, simultaneousBundlesLoad,
           androidVersionCode, disableGardenSceneFUE, m3ForceFinishDC, environmentSettings, environment,
           compressionVariant, graphicsQuality);
}

void EnvironmentSettings::Describe(ClassInfo<EnvironmentSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, environment, majorBundleVersion, serverUrl);
}

// Empty entries are skipped and the first one for the chosen environment wins; without a match the
// result is an empty reference.
Ref<EnvironmentSettings> GeneralSettings::GetCurrentEnvironmentSettings() const {
    for (const Ref<EnvironmentSettings>& settings : environmentSettings)
        if (settings && settings->environment == environment) return settings;
    return {};
}

int GeneralSettings::MajorBundleVersionInt() const { return GetCurrentEnvironmentSettings()->majorBundleVersion; }
const std::string& GeneralSettings::GetBaseURL() const {
    // A given server is taken before the list is looked at, so such a run needs no entry for its
    // environment here.
    return givenServer.empty() ? GetCurrentEnvironmentSettings()->serverUrl : givenServer;
}

int GeneralSettings::GetBuildNumber() const {
    int number = 0;
    engine::ParseNumber(androidVersionCode, number);
    return number;
}

// The header declares this template extern; the one instantiation that its users link to is made
// here.
template const engine::Class& engine::ClassOf<GeneralSettings>();
