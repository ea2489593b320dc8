#pragma once
#include "engine/draw/sprite.h"
#include "hidden_object/classic/drops/drop_config.h"
#include "hidden_object/classic/level_config.h"
#include "hidden_object/data/components_config.h"
#include "hidden_object/data/scene_config.h"

// Finds the assets of the classic levels: "1_4_HOScene" and its likes in the level's bundle, else what today's room of
// that number has. What is missing is told in the log; a room is then empty, everything else none.
namespace HOConfigLoader {

void SetConfigsBundle(std::string bundle);
void Reset();

Ref<HOSceneConfigNoSprite> LoadSceneConfiguration(int sceneId, int levelId);
Ref<HOGarbageSceneConfigNoSprite> LoadGarbageSceneConfiguration(int sceneId, int levelId);
Ref<engine::Atlas> LoadSceneConfigurationAtlas(int sceneId, int levelId, int positionIndex, bool garbageMode,
                                               bool interactiveAtlas);
Ref<HOSilhouetteTaskConfig> LoadSilhouetteTaskConfig(int sceneId, int levelId);
std::optional<HOCollectionConfig> LoadCollectionConfiguration(int levelId); // what may turn up in it
std::optional<HOComponentsConfig> LoadComponentsConfiguration();
// `loadInAnyCase`: a blank one in the place of none.
std::optional<HOLevelConfig> LoadLevelConfiguration(int levelId, int sceneId, bool loadInAnyCase);

} // namespace HOConfigLoader

// The silhouettes of a classic level's task.
class HOSilhouetteModeHelper {
public:
    // False when the level has none.
    bool Init(int sceneId, int levelId, const std::vector<std::string>& taskIds);
    Ref<engine::Sprite> GetSprite(const std::string& id) const {
        return sprites.contains(id) ? sprites.at(id) : nullptr;
    }

private:
    OrderedMap<std::string, Ref<engine::Sprite>> sprites;
};
