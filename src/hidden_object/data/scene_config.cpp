/*
 * Lists the fields of the room assets for the engine and holds two small lookups, from a name to
 * its panel text and from an id to its silhouette sprite.
 */
#include "hidden_object/data/scene_config.h"

void Describe(EnumNames<InteractiveObjectCollider>& names) {
    names.Add("Box", InteractiveObjectCollider::Box).Add("Polygon", InteractiveObjectCollider::Polygon);
}

void InteractiveObjectConfigNoSprite::Describe(ClassInfo<InteractiveObjectConfigNoSprite>& c) {
    FIELDS(c, objectCollider, closedImage, closedImageShadow, overlayClosedImage);
    FIELDS(c, openImage, openedShadowImage, openedOverlayImage, closingIsAvailable);
}

void HOSceneConfigNoSprite::Describe(ClassInfo<HOSceneConfigNoSprite>& c) {
    c.Base<Asset>();
    FIELDS(c, sceneId, levelId, hoObjects, interactiveObjects, artFolderPath);
}

// The name is a copy, so the caller's string stays as it was: "tea_pot" gives "tea pot".
std::string HOSceneConfigNoSprite::GetItemPanelName(std::string name) {
    std::ranges::replace(name, '_', ' ');
    return name;
}

void HOGarbageSceneConfigNoSprite::Describe(ClassInfo<HOGarbageSceneConfigNoSprite>& c) {
    c.Base<Asset>();
    FIELDS(c, sceneId, levelId, groupName, hoObjects, artFolderPath);
}

void HOSilhouetteTaskConfig::Describe(ClassInfo<HOSilhouetteTaskConfig>& c) {
    c.Base<Asset>();
    FIELDS(c, itemList);
}

// Ids are compared whole, so "teapot" doesn't find an entry for "teapot_2"; trying both is up to
// the caller.
std::string HOSilhouetteTaskConfig::GetSpriteName(std::string_view id) const {
    const auto item = std::ranges::find(itemList, id, &SilhouetteItem::id);
    return item == itemList.end() ? std::string() : item->spriteName;
}
