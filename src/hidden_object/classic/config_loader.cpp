#include "hidden_object/classic/config_loader.h"

#include "core/logs/color_debug.h"
#include "data/local/data_hanler.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"

namespace {

std::string configsBundle;

std::string ClassicName(int sceneId, int levelId, std::string_view what) {
    return engine::Format("{0}_{1}_{2}", sceneId, levelId, what);
}

template <class T> Ref<T> ClassicAsset(int sceneId, int levelId, std::string_view what) {
    return engine::AssetStore::Get<T>(configsBundle, ClassicName(sceneId, levelId, what));
}

} // namespace

void HOConfigLoader::SetConfigsBundle(std::string bundle) { configsBundle = std::move(bundle); }
void HOConfigLoader::Reset() { configsBundle.clear(); }

HOSceneConfigNoSprite HOConfigLoader::LoadSceneConfiguration(int sceneId, int levelId) {
    Log::Warning("LOAD: " + ClassicName(sceneId, levelId, "HOScene"));
    if (const auto room = ClassicAsset<HOSceneConfigNoSprite>(sceneId, levelId, "HOScene")) return *room;
    ColorDebug::Red("HO Config is EMPTY");
    return {};
}

HOGarbageSceneConfigNoSprite HOConfigLoader::LoadGarbageSceneConfiguration(int sceneId, int levelId) {
    Log::Info(engine::Format(" Load GARBAGE {0} levelId {1}", sceneId, levelId));
    if (const auto debris = ClassicAsset<HOGarbageSceneConfigNoSprite>(sceneId, levelId, "HOGarbage")) return *debris;
    ColorDebug::Red("HO GARBAGE Config is EMPTY");
    return {};
}

Ref<engine::Atlas> HOConfigLoader::LoadSceneConfigurationAtlas(int sceneId, int levelId, int positionIndex,
                                                               bool garbageMode, bool interactiveAtlas) {
    Log::Warning("LOAD: " + ClassicName(sceneId, levelId, "HOScene"));
    const std::string which =
        interactiveAtlas ? "Interactive" : std::to_string(positionIndex) + (garbageMode ? "_garbage" : "");
    const auto atlas = ClassicAsset<engine::Atlas>(sceneId, levelId, "HOAtlas_" + which);
    if (!atlas) ColorDebug::Red(engine::Format("HO ATLAS is NULL interactiveAtlas = {0}", interactiveAtlas));
    return atlas;
}

Ref<HOSilhouetteTaskConfig> HOConfigLoader::LoadSilhouetteTaskConfig(int sceneId, int levelId) {
    const auto config = ClassicAsset<HOSilhouetteTaskConfig>(sceneId, levelId, "HOSilhouette");
    Log::Warning(engine::Format("LOAD: {0}! isNull:  {1}", ClassicName(sceneId, levelId, "HOSilhouette"), !config));
    return config;
}

std::optional<HOComponentsConfig> HOConfigLoader::LoadComponentsConfiguration() {
    const auto& config = DataHanler::hoConfigs.components.componentsConfig;
    if (!config) Log::Error("HO components Config is EMPTY");
    return config;
}

std::optional<HOLevelConfig> HOConfigLoader::LoadLevelConfiguration(int levelId, int, bool loadInAnyCase) {
    if (const HOLevelConfig* level = HOLevelConfig::Load(levelId)) return *level;
    return loadInAnyCase ? std::optional(HOLevelConfig()) : std::nullopt;
}

bool HOSilhouetteModeHelper::Init(int sceneId, int levelId, const std::vector<std::string>& taskIds) {
    const auto config = HOConfigLoader::LoadSilhouetteTaskConfig(sceneId, levelId);
    ColorDebug::Blue(engine::Format("{0}", !config));
    if (!config) return false;
    sprites.clear();
    for (const std::string& id : taskIds)
        sprites[id] = engine::AssetStore::Get<engine::Sprite>(configsBundle, config->GetSpriteName(id));
    return true;
}
