#pragma once
#include "engine/assets/pictures.h"
#include "engine/scene/layout.h"
#include "hidden_object/data/components_config.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/data/predefined_positions.h"
#include "hidden_object/data/scene_config.h"

class MissClickConfiguration;

// What was decided for this one level.
struct GameData {
    int CurrentPosition = 0; // the layout
    int KeysCount = 0, EntranceCount = 0;
    HOModeType ModeType = HOModeType::words;
    std::vector<std::string> LastItemsId;
    std::vector<std::string> ItemsOfLastLevels;
    bool IsDataOverride = false;
};

struct SilhouetteSettings {
    // The one for this layout, else the thing's usual one.
    Ref<engine::Sprite> SpriteOf(const std::string& itemId) const;

    Ref<HOSilhouetteTaskConfig> SilhouetteConfig;
    Ref<engine::Atlas> SpriteAtlas;
    int CurrentPosition = 0;
};

// The assets that a level is built from.
struct ConfigurationData {
    engine::Pictures PicturesOf(HOModeType mode) const;

    Ref<HOSceneConfigNoSprite> SceneConfig;
    Shared<IGameDataHelper> GameDataHelper;
    HOComponentsConfig ComponentsConfig;
    Ref<HOGarbageSceneConfigNoSprite> GarbageConfig;
    std::optional<PredefinedItemPosition> PredefinedItemPositions;
    Ref<::MissClickConfiguration> MissClickConfiguration;
    Ref<engine::Atlas> ItemsAtlasContainer, GarbageAtlasContainer, InteractiveAtlasContainer;
    ::SilhouetteSettings SilhouetteSettings;
    Ref<engine::Layout> BackgroundPrefab;
};

// The one place that knows what a level's assets are called.
class AssetBundleConfigurationConverter {
public:
    AssetBundleConfigurationConverter(const InitializationData& record, const GameData& gameData)
        : record(record), gameData(gameData) {}
    // Throws LevelBuildError when something is missing that this mode needs.
    Shared<ConfigurationData> Convert() const;

private:
    template <class T> Ref<T> Load(const std::string& bundle, std::string_view name, bool needed, int layout = 0) const;
    const InitializationData& record;
    const GameData& gameData;
};
