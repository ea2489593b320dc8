/*
 * Looks up a room's cooked configs and picture atlases for tools, by the number of the level
 * alone; a scene's number takes no part in the search. The configs of the rooms share the bundle
 * "ho_configs", while pictures lie in the room's own bundle, whose full name is first found from
 * its number. On both ways the bundle is opened before the asset is asked for, and what can't be
 * found comes back as an empty reference.
 */
#include "devtools/authoring/config_loader_in_editor.h"

#include "devtools/authoring/project.h"
#include "engine/assets/asset_store.h"
#include "engine/text/format.h"

namespace QZ::HOEditor {

// For level 9 and the kind "words" the asset is "ho_9_words_config". Without project content it
// ends before the bundle is opened.
template <class T> static Ref<T> RoomConfig(int levelId, const char* kind) {
    if (Project::Content().empty()) return {};
    engine::AssetStore::Open("ho_configs");
    return engine::AssetStore::Get<T>("ho_configs", engine::Format("ho_{0}_{1}_config", levelId, kind));
}

Ref<HOSceneConfigNoSprite> HOConfigLoaderInEditor::LoadSceneConfig(int, int levelId) {
    return RoomConfig<HOSceneConfigNoSprite>(levelId, "words");
}

Ref<HOGarbageSceneConfigNoSprite> HOConfigLoaderInEditor::LoadGarbageSceneConfig(int sceneId, int levelId) {
    const auto config = RoomConfig<HOGarbageSceneConfigNoSprite>(levelId, "garbage");
    // An absent project also ends here, as RoomConfig gives none for that too.
    if (!config) Log::Error(engine::Format("HOGarbageConfig for sceneId: {0} levedId: {1} is NULL!", sceneId, levelId));
    return config;
}

std::string HOConfigLoaderInEditor::SearchAtlasDirectory(int hoId) {
    // The underscore after the number keeps room 1 apart from room 10.
    const std::string bundle = Project::BundleNamed(engine::Format("ho_{0}_", hoId));
    if (bundle.empty()) Log::Error(engine::Format("CAN'T FIND FOLDER FOR HO {0}!", hoId));
    return bundle;
}

Ref<engine::Atlas> HOConfigLoaderInEditor::LoadAtlas(int levelId, const std::string& which) {
    const std::string bundle = SearchAtlasDirectory(levelId);
    if (bundle.empty()) return {};
    engine::AssetStore::Open(bundle);
    // Layout 0 of the words in room 9 is "ho_9_words_0".
    return engine::AssetStore::Get<engine::Atlas>(bundle, engine::Format("ho_{0}_{1}", levelId, which));
}

Ref<engine::Atlas> HOConfigLoaderInEditor::LoadAtlasForConfig(int, int levelId, int positionIndex) {
    return LoadAtlas(levelId, "words_" + std::to_string(positionIndex));
}
Ref<engine::Atlas> HOConfigLoaderInEditor::LoadAtlasForGarbage(int, int levelId, int positionIndex) {
    return LoadAtlas(levelId, "garbage_" + std::to_string(positionIndex));
}
Ref<engine::Atlas> HOConfigLoaderInEditor::LoadAtlasForInteractive(int, int levelId) {
    return LoadAtlas(levelId, "interactive");
}
Ref<engine::Atlas> HOConfigLoaderInEditor::LoadAtlasForSilhouette(int, int levelId) {
    return LoadAtlas(levelId, "silhouette");
}

} // namespace QZ::HOEditor
