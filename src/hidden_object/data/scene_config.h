#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// What lies in a room and where. tools/pack cooks these assets into "ho_configs" from the room's source.

struct ImageConfigNoSprite {
    static void Describe(ClassInfo<ImageConfigNoSprite>& c) { FIELDS(c, spriteName, position, order); }
    std::string spriteName; // empty: there is no such picture
    Vector3 position;       // in the world
    int order = 0;
};

// One of a thing's places.
struct PositionConfigNoSprite {
    static void Describe(ClassInfo<PositionConfigNoSprite>& c) {
        FIELDS(c, scale, itemImage, shadowImage, backgroundItemsOverlay, effort, isLookAlike);
    }
    Vector3 scale{1, 1, 1}; // the pictures have it already
    ImageConfigNoSprite itemImage, shadowImage;
    std::vector<ImageConfigNoSprite> backgroundItemsOverlay; // pieces of the room that lie in front of it
    float effort = 0;         // the share of first looks that miss it, as foretold from the pictures
    bool isLookAlike = false; // here lies what only looks like another thing: nobody asks for it
};

// A thing that can be looked for.
struct HOItemConfigNoSprite {
    static void Describe(ClassInfo<HOItemConfigNoSprite>& c) {
        FIELDS(c, hoName, localizeName, hoObjectId, positionConfig);
    }
    std::string hoName; // as settings name it
    std::string localizeName;
    std::string hoObjectId;                             // as the level and the save do
    std::vector<PositionConfigNoSprite> positionConfig; // by layout
};

enum class InteractiveObjectCollider { Box, Polygon };
void Describe(EnumNames<InteractiveObjectCollider>& names);

// Something that opens at a tap.
struct InteractiveObjectConfigNoSprite {
    static void Describe(ClassInfo<InteractiveObjectConfigNoSprite>& c);
    InteractiveObjectCollider objectCollider = InteractiveObjectCollider::Box;
    ImageConfigNoSprite closedImage, closedImageShadow, overlayClosedImage;
    ImageConfigNoSprite openImage, openedShadowImage, openedOverlayImage;
    bool closingIsAvailable = true;
};

// "ho_3_words_config".
class HOSceneConfigNoSprite : public engine::Asset {
public:
    static void Describe(ClassInfo<HOSceneConfigNoSprite>& c);
    const std::vector<HOItemConfigNoSprite>& GetObjects() const { return hoObjects; }
    const std::vector<InteractiveObjectConfigNoSprite>& GetInteractiveObjectArray() const { return interactiveObjects; }
    static std::string GetItemPanelName(std::string name); // with blanks for its underscores

    int sceneId = 0, levelId = 0;
    std::vector<HOItemConfigNoSprite> hoObjects;
    std::vector<InteractiveObjectConfigNoSprite> interactiveObjects;
    std::string artFolderPath;
};

// "ho_3_garbage_config".
class HOGarbageSceneConfigNoSprite : public engine::Asset {
public:
    static void Describe(ClassInfo<HOGarbageSceneConfigNoSprite>& c);
    const std::vector<HOItemConfigNoSprite>& GetObjects() const { return hoObjects; }
    const std::string& GetGarbageGroupName() const { return groupName; }

    int sceneId = 0, levelId = 0;
    std::string groupName = "HiddenObject:5";
    std::vector<HOItemConfigNoSprite> hoObjects;
    std::string artFolderPath;
};

// "ho_3_silhouette_config".
class HOSilhouetteTaskConfig : public engine::Asset {
public:
    struct SilhouetteItem {
        static void Describe(ClassInfo<SilhouetteItem>& c) { FIELDS(c, hoName, id, spriteName); }
        std::string hoName;
        std::string id; // a thing's id, or "teapot_2" for its second layout alone
        std::string spriteName;
    };
    static void Describe(ClassInfo<HOSilhouetteTaskConfig>& c);
    std::string GetSpriteName(std::string_view id) const; // or empty

    std::vector<SilhouetteItem> itemList;
};
