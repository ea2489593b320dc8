#pragma once
#include "engine/draw/sprite.h"
#include "hidden_object/data/scene_config.h"

// Finds what was cooked of a room, for tools: only while the project's own files are there, else all of it is none.
namespace QZ::HOEditor {

struct HOConfigLoaderInEditor {
    static Ref<HOSceneConfigNoSprite> LoadSceneConfig(int sceneId, int levelId);
    static Ref<HOGarbageSceneConfigNoSprite> LoadGarbageSceneConfig(int sceneId, int levelId);
    // One atlas for each layout, from 0.
    static Ref<engine::Atlas> LoadAtlasForConfig(int sceneId, int levelId, int positionIndex);
    static Ref<engine::Atlas> LoadAtlasForGarbage(int sceneId, int levelId, int positionIndex);
    static Ref<engine::Atlas> LoadAtlasForInteractive(int sceneId, int levelId);
    static Ref<engine::Atlas> LoadAtlasForSilhouette(int sceneId, int levelId);
    // The bundle with the room's pictures; empty, with an error, when there is none.
    static std::string SearchAtlasDirectory(int hoId);

private:
    static Ref<engine::Atlas> LoadAtlas(int levelId, const std::string& which);
};

} // namespace QZ::HOEditor
