/*
 * Turns scene and level numbers into asset names and loads what they point to. Room configs,
 * atlases and silhouette configs go through ClassicAsset, which tries the old name in the level's
 * bundle and then the room's own name. SetConfigsBundle therefore has to come before loading a
 * level, because its bundle name is shared by the loaders and by HOSilhouetteModeHelper.
 * Collections, components and level configs don't use that bundle.
 */
#include "hidden_object/classic/config_loader.h"

#include "core/logs/color_debug.h"
#include "data/older_game/data_hanler.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"

namespace {

std::string configsBundle;

// Under its old name, else the room's own: one of `bundle`, by its number.
template <class T>
Ref<T> ClassicAsset(int sceneId, int levelId, std::string_view what, std::string_view bundle,
                    std::string_view ownName) {
    // Scene 1, level 4 and "HOScene" give "1_4_HOScene". The fallback below uses the level alone:
    // "ho_{0}_words_config" becomes "ho_4_words_config".
    const std::string oldName = engine::Format("{0}_{1}_{2}", sceneId, levelId, what);
    Log::Info("LOAD: " + oldName);
    if (const auto old = engine::AssetStore::Get<T>(configsBundle, oldName)) return old;
    return engine::AssetStore::Get<T>(bundle, engine::Format(ownName, levelId));
}

template <class T> Ref<T> OrEmpty(const Ref<T>& config, const char* complaint) {
    if (config) return config;
    ColorDebug::Red(complaint);
    // One blank object for each type, living as long as the program and shared by all callers that
    // get it. Treat it as read-only: a change would show up in the next room that lacks a config.
    static T none;
    return &none;
}

} // namespace

void HOConfigLoader::SetConfigsBundle(std::string bundle) { configsBundle = std::move(bundle); }
void HOConfigLoader::Reset() { configsBundle.clear(); }

Ref<HOSceneConfigNoSprite> HOConfigLoader::LoadSceneConfiguration(int sceneId, int levelId) {
    return OrEmpty(
        ClassicAsset<HOSceneConfigNoSprite>(sceneId, levelId, "HOScene", "ho_configs", "ho_{0}_words_config"),
        "HO Config is EMPTY");
}

Ref<HOGarbageSceneConfigNoSprite> HOConfigLoader::LoadGarbageSceneConfiguration(int sceneId, int levelId) {
    return OrEmpty(ClassicAsset<HOGarbageSceneConfigNoSprite>(sceneId, levelId, "HOGarbage", "ho_configs",
                                                              "ho_{0}_garbage_config"),
                   "HO GARBAGE Config is EMPTY");
}

// For scene 1, level 4, layout 2 in garbage mode the names are "1_4_HOAtlas_2_garbage" and then
// "ho_4_garbage_2". An interactive atlas ignores layout and mode: "1_4_HOAtlas_Interactive", then
// "ho_4_interactive".
Ref<engine::Atlas> HOConfigLoader::LoadSceneConfigurationAtlas(int sceneId, int levelId, int positionIndex,
                                                               bool garbageMode, bool interactiveAtlas) {
    const std::string layout = std::to_string(positionIndex);
    const std::string which = interactiveAtlas ? "Interactive" : layout + (garbageMode ? "_garbage" : "");
    const std::string own =
        interactiveAtlas ? "ho_{0}_interactive" : (garbageMode ? "ho_{0}_garbage_" : "ho_{0}_words_") + layout;
    // Both tries look in the level's bundle, unlike the configs, whose fallback is in
    // "ho_configs". The result may be null, as there is no blank atlas to stand in.
    const auto atlas = ClassicAsset<engine::Atlas>(sceneId, levelId, "HOAtlas_" + which, configsBundle, own);
    if (!atlas) ColorDebug::Red(engine::Format("HO ATLAS is NULL interactiveAtlas = {0}", interactiveAtlas));
    return atlas;
}

Ref<HOSilhouetteTaskConfig> HOConfigLoader::LoadSilhouetteTaskConfig(int sceneId, int levelId) {
    // Returned without OrEmpty, because HOSilhouetteModeHelper::Init takes null to mean that the
    // level has no silhouettes.
    return ClassicAsset<HOSilhouetteTaskConfig>(sceneId, levelId, "HOSilhouette", "ho_configs",
                                                "ho_{0}_silhouette_config");
}

std::optional<HOCollectionConfig> HOConfigLoader::LoadCollectionConfiguration(int levelId) {
    const auto config = engine::AssetStore::GetBuiltIn<HOCollectionConfigSO>(
        engine::Format("GameConfiguration/HOCollections/{0}_HOCollection", levelId));
    if (config) return config->config;
    ColorDebug::Red(engine::Format("HO Collection Config: levelID {0} is EMPTY", levelId));
    return {};
}

std::optional<HOComponentsConfig> HOConfigLoader::LoadComponentsConfiguration() {
    const auto& config = DataHanler::hoConfigs.components.componentsConfig;
    if (!config) Log::Error("HO components Config is EMPTY");
    return config;
}

std::optional<HOLevelConfig> HOConfigLoader::LoadLevelConfiguration(int levelId, int, bool loadInAnyCase) {
    // Returns a copy, so callers can change it without touching the loaded config. The scene
    // number plays no part in the search.
    if (const HOLevelConfig* level = HOLevelConfig::Load(levelId)) return *level;
    return loadInAnyCase ? std::optional(HOLevelConfig()) : std::nullopt;
}

bool HOSilhouetteModeHelper::Init(int sceneId, int levelId, const std::vector<std::string>& taskIds) {
    const auto config = HOConfigLoader::LoadSilhouetteTaskConfig(sceneId, levelId);
    if (!config) return false;
    const auto atlas =
        engine::AssetStore::Get<engine::Atlas>(configsBundle, engine::Format("ho_{0}_silhouette", levelId));
    // Drops the pictures of an earlier level, so GetSprite can't answer with one for an id outside
    // this task.
    sprites.clear();
    for (const std::string& id : taskIds) {
        const std::string name = config->GetSpriteName(id);
        // Without an atlas each silhouette is looked up as a sprite of its own, by the same name
        // and in the same bundle.
        sprites[id] = atlas ? atlas->Get(name) : engine::AssetStore::Get<engine::Sprite>(configsBundle, name);
    }
    return true;
}
