/*
 * Holds the switches of a build together with the list of environments it can run in. The
 * environment field picks the entry of that list that supplies server and bundle version, and it
 * also decides whether the test switches count: code should ask IsCheatMode and DisableServerTime
 * rather than read the raw fields, which ignore Production.
 */
#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// Declared ahead because each class needs the other: the list below refers to it, while its own
// environment field uses the enum nested in GeneralSettings.
class EnvironmentSettings;

enum class CompressionVariant { Default, ASTC, ATC, DTX, PVRTC };
void Describe(EnumNames<CompressionVariant>& names);

// The switches of the whole build.
class GeneralSettings : public engine::Asset {
public:
    enum class Environment { Test, Development, Staging, Production };
    friend void Describe(EnumNames<Environment>& names);
    enum class GraphicsQuality { ByScreenSize, ForceSD, ForceHD };
    friend void Describe(EnumNames<GraphicsQuality>& names);
    static void Describe(ClassInfo<GeneralSettings>& c);

    bool IsProductionBuild() const { return environment == Environment::Production; }
    // In Production, CheatMode alone gives false, while QACheatMode gives true in every
    // environment.
    bool IsCheatMode() const { return QACheatMode || (CheatMode && !IsProductionBuild()); }
    bool DisableServerTime() const { return disableServerTime && !IsProductionBuild(); }
    Ref<EnvironmentSettings> GetCurrentEnvironmentSettings() const;
    int MajorBundleVersionInt() const;
    // The game's server, ending in "/"; empty: there is none.
    const std::string& GetBaseURL() const;
    // Static and absent from Describe, so no asset file sets it and it holds for whichever
    // GeneralSettings is asked.
    static inline std::string givenServer; // takes the place of the environment's: that of this run
    int GetBuildNumber() const;

    bool dontEncryptLocalSaves = false;
    bool DebugMode = false;   // tells more in the log
    bool CheatMode = false;   // cheats outside Production
    bool QACheatMode = false; // cheats everywhere
    bool disableAudio = false;
    bool disableServerTime = false;
    int simultaneousBundlesLoad = 1;
    std::string androidVersionCode;
    bool disableGardenSceneFUE = false;
    bool m3ForceFinishDC = false;
    // Should two entries name the same environment, the earlier one is used.
    std::vector<Ref<EnvironmentSettings>> environmentSettings;
    Environment environment = Environment::Test;
    CompressionVariant compressionVariant = CompressionVariant::Default;
    GraphicsQuality graphicsQuality = GraphicsQuality::ByScreenSize;
};
extern template const engine::Class& engine::ClassOf<GeneralSettings>();

// One environment's server and content.
class EnvironmentSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<EnvironmentSettings>& c);

    GeneralSettings::Environment environment = GeneralSettings::Environment::Test;
    int majorBundleVersion = 0;
    // Handed out as it stands; paths are appended without a separator, hence the "/" at its end.
    std::string serverUrl;
};
