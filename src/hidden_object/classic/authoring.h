#pragma once
#include "hidden_object/data/scene_config.h"

namespace engine {
class Atlas;
}

// For tools that put a classic room's assets together by hand; today's rooms are cooked and checked by tools/pack.
namespace RoomAuthoring {

// Both pass over what isn't there.
void SetNewObjectData(HOSceneConfigNoSprite& room, std::string_view id, int positionIndex,
                      PositionConfigNoSprite place);
void SetNewInteractiveObjectData(HOSceneConfigNoSprite& room, InteractiveObjectConfigNoSprite config, int index);

// Both tell in the log what is missing.
void CheckEmptyObjectName(const HOSceneConfigNoSprite& room);
bool CheckSpriteInAtlas(const engine::Atlas& atlas, const std::string& spriteName);

// Things keep the text keys that they have in these lines ("key~text~number~name"); the others get the next numbers.
void SetLocales(HOSceneConfigNoSprite& room, const std::vector<std::string>& lines);
void ClearLocales(HOSceneConfigNoSprite& room);

// One layer of a painting; its place in pixels of a picture 1080 high, downwards.
struct ArtPiece {
    std::string name; // "web", its shadow "web_sh", what covers it "web_ol" or "L_web"
    int order = 0;
    Vector2 position;
};
// Debris from one list of pieces for each layout; the first says which there are.
void SetData(HOGarbageSceneConfigNoSprite& debris, const std::vector<std::vector<ArtPiece>>& layouts,
             float worldHeight);

} // namespace RoomAuthoring
