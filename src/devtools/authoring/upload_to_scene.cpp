/*
 * Builds a room's layout as scene objects from its configuration and puts moved objects back into
 * it. The loader clones a prefab for a thing, adds shadow and overlays, and attaches a component
 * that remembers scene, level, id and layout; with these the component finds the entry again on
 * saving. Saving starts from the stored entry and replaces its pictures by what the named children
 * show now, so those names link both directions. Debris has a configuration of its own, which is
 * tried for ids that begin with "debris_".
 */
#include "devtools/authoring/upload_to_scene.h"

#include "devtools/authoring/config_loader_in_editor.h"
#include "engine/draw/renderer.h"
#include "hidden_object/classic/authoring.h"
#include "hidden_object/room/interactive_object.h"
#include "hidden_object/room/item_factory.h"

namespace QZ::HOEditor {

constexpr const char *ITEM_GO = "ItemIcon", *SHADOW_GO = "Shadow", *OVERLAY_GO = "Overlay";

// An object that is missing or has no sprite gives a default picture. Position and order are taken
// as they are in the scene, the same values that CreateItemObject sets on the icon.
static ImageConfigNoSprite ImageOf(const SceneObject* object) {
    const auto renderer = object ? object->Get<engine::SpriteRenderer>() : nullptr;
    if (!renderer || !renderer->Sprite()) return {};
    return {renderer->Sprite()->Name(), object->Position(), renderer->SortingOrder()};
}

// ---- Building

void HOUploadToSceneInEditor::Describe(ClassInfo<HOUploadToSceneInEditor>& c) {
    c.Base<Component>();
    FIELDS(c, sceneConfig, positionIndex, bgRoot, itemsRoot, interactiveRoot, itemPrefab);
    METHODS(c, LoadHOToSceneEditor, LoadHOGarbageToSceneEditor, Clear);
}

void HOUploadToSceneInEditor::Clear() {
    // The loop relies on DestroyNow taking the child out of its parent at once.
    for (const Ref<SceneObject>& root : {itemsRoot, interactiveRoot, bgRoot})
        while (root && root->ChildCount()) root->Child(root->ChildCount() - 1).DestroyNow();
}

void HOUploadToSceneInEditor::LoadHOToSceneEditor() {
    // Comes before the test, so that the old room goes even when there is no configuration.
    Clear();
    if (!sceneConfig) return;
    const auto atlas =
        HOConfigLoaderInEditor::LoadAtlasForConfig(sceneConfig->sceneId, sceneConfig->levelId, positionIndex);
    for (const HOItemConfigNoSprite& item : sceneConfig->GetObjects()) CreateItemObject(item, atlas);
    // The index is how an openable finds its entry again on saving, so it must follow the order of
    // the configuration.
    int index = 0;
    for (const auto& config : sceneConfig->GetInteractiveObjectArray()) CreateInteractiveObject(config, index++);
}

void HOUploadToSceneInEditor::LoadHOGarbageToSceneEditor() {
    // This clears the scene and lays the room's things; the debris then joins them under the same
    // root, and must come second or it would be cleared away.
    LoadHOToSceneEditor();
    if (!sceneConfig) return;
    const auto debris = HOConfigLoaderInEditor::LoadGarbageSceneConfig(sceneConfig->sceneId, sceneConfig->levelId);
    Log::Info(debris ? "False" : "True"); // "True": the room's debris is missing
    if (!debris) return;
    const auto atlas =
        HOConfigLoaderInEditor::LoadAtlasForGarbage(sceneConfig->sceneId, sceneConfig->levelId, positionIndex);
    for (const HOItemConfigNoSprite& item : debris->GetObjects()) CreateItemObject(item, atlas);
}

void HOUploadToSceneInEditor::CreateItemObject(const HOItemConfigNoSprite& item, const Ref<engine::Atlas>& atlas) {
    // at() throws for a layout that this thing doesn't have, whereas PlaceIn answers null in that
    // case.
    const PositionConfigNoSprite& place = item.positionConfig.at(size_t(positionIndex));
    const Ref<SceneObject> object = Clone(*itemPrefab, itemsRoot.Get(), engine::Keep::World);
    object->SetName(item.hoName + "_" + item.hoObjectId + "_" + std::to_string(positionIndex));
    object->SetActive(true);
    // These values are the key under which SavePositionAndOrderToConfig finds the entry again.
    object->Add<HiddenObjectMBForEditor>()->SetData(sceneConfig->sceneId, sceneConfig->levelId, item.hoObjectId,
                                                    positionIndex, item.hoName);
    const Ref<SceneObject> icon = object->Find(ITEM_GO);
    if (atlas) RoomAuthoring::CheckSpriteInAtlas(*atlas, place.itemImage.spriteName);
    const auto renderer = icon->Get<engine::SpriteRenderer>();
    // Without an atlas the thing still gets its place and order, but no picture.
    renderer->SetSprite(atlas ? atlas->Get(place.itemImage.spriteName) : nullptr);
    renderer->SetSortingOrder(place.itemImage.order);
    icon->SetPosition(place.itemImage.position);
    if (!place.shadowImage.spriteName.empty()) AddRoomPicture(SHADOW_GO, place.shadowImage, atlas, *object);
    for (const ImageConfigNoSprite& overlay : place.backgroundItemsOverlay) {
        // The first overlay without a name ends the list; those behind it aren't laid.
        if (overlay.spriteName.empty()) break;
        AddRoomPicture(OVERLAY_GO, overlay, atlas, *object);
    }
}

void HOUploadToSceneInEditor::CreateInteractiveObject(const InteractiveObjectConfigNoSprite& config, int indexInArray) {
    const auto atlas = HOConfigLoaderInEditor::LoadAtlasForInteractive(sceneConfig->sceneId, sceneConfig->levelId);
    const auto made = InteractiveObjectMB::CreateInteractiveObject(config, atlas, *interactiveRoot);
    made->Object().Add<InteractiveObjectMBInEditor>()->SetData(sceneConfig->sceneId, sceneConfig->levelId,
                                                               indexInArray);
}

// ---- Things

void HiddenObjectMBForEditor::Describe(ClassInfo<HiddenObjectMBForEditor>& c) {
    c.Base<Component>();
    FIELDS(c, sceneId, levelId, id, positionIndex, objectName);
    METHODS(c, SavePositionAndOrderToConfig);
}

void HiddenObjectMBForEditor::SetData(int scene, int level, std::string itemId, int layout, std::string name) {
    sceneId = scene;
    levelId = level;
    id = std::move(itemId);
    positionIndex = layout;
    objectName = std::move(name);
}

static Ref<HOGarbageSceneConfigNoSprite> DebrisWith(const HiddenObjectMBForEditor& thing) {
    // For anything but debris the answer is null, which sends a save on to the room's
    // configuration.
    if (!thing.id.starts_with("debris_")) return {};
    return HOConfigLoaderInEditor::LoadGarbageSceneConfig(thing.sceneId, thing.levelId);
}

// Points into the configuration itself, so that a save can overwrite the entry in place. The
// answer is null when there is no configuration, no such id or no such layout.
template <class Config>
static PositionConfigNoSprite* PlaceIn(const Ref<Config>& config, const HiddenObjectMBForEditor& thing) {
    if (!config) return nullptr;
    const auto item = std::ranges::find(config->hoObjects, thing.id, &HOItemConfigNoSprite::hoObjectId);
    const size_t layout = size_t(thing.positionIndex);
    return item == config->hoObjects.end() || layout >= item->positionConfig.size() ? nullptr
                                                                                    : &item->positionConfig[layout];
}

PositionConfigNoSprite HiddenObjectMBForEditor::Place() const {
    // The room's own list goes first; debris is looked up when the thing isn't found there.
    if (const auto* place = PlaceIn(HOConfigLoaderInEditor::LoadSceneConfig(sceneId, levelId), *this)) return *place;
    const auto* place = PlaceIn(DebrisWith(*this), *this);
    return place ? *place : PositionConfigNoSprite();
}

void HiddenObjectMBForEditor::SavePositionAndOrderToConfig() {
    // Starting from the stored place keeps those of its values that aren't replaced below.
    PositionConfigNoSprite place = Place();
    place.itemImage = ImageOf(Object().Find(ITEM_GO).Get());
    place.shadowImage = ImageOf(Object().Find(SHADOW_GO).Get());
    // The overlays are rebuilt from the children still present, so one that was taken away
    // vanishes from the entry, too.
    place.backgroundItemsOverlay.clear();
    for (const SceneObject* child : Object().Children())
        if (child->Name() == OVERLAY_GO && child->IsPresent()) place.backgroundItemsOverlay.push_back(ImageOf(child));
    // Once a debris configuration is loaded, the room's is left alone, even if the piece isn't
    // found in it.
    if (const auto debris = DebrisWith(*this)) {
        if (auto* old = PlaceIn(debris, *this)) *old = std::move(place);
    } else if (const auto room = HOConfigLoaderInEditor::LoadSceneConfig(sceneId, levelId)) {
        RoomAuthoring::SetNewObjectData(*room, id, positionIndex, std::move(place));
        RoomAuthoring::CheckEmptyObjectName(*room);
    }
}

// ---- What can be opened

void InteractiveObjectMBInEditor::Describe(ClassInfo<InteractiveObjectMBInEditor>& c) {
    c.Base<Component>();
    FIELDS(c, target, sceneId, levelId, indexInSceneConfig);
    METHODS(c, Click, Save);
}

void InteractiveObjectMBInEditor::SetData(int scene, int level, int indexInIteractiveArray) {
    sceneId = scene;
    levelId = level;
    indexInSceneConfig = indexInIteractiveArray;
}

void InteractiveObjectMBInEditor::Click() {
    // SetData doesn't fill the target, so it is looked up at each click.
    target = Get<InteractiveObjectMB>();
    target->Click();
}

InteractiveObjectConfigNoSprite InteractiveObjectMBInEditor::Config() const {
    const auto config = HOConfigLoaderInEditor::LoadSceneConfig(sceneId, levelId);
    // The cast turns a negative index into a huge one, so one comparison covers both ends.
    const bool isThere = config && size_t(indexInSceneConfig) < config->interactiveObjects.size();
    return isThere ? config->interactiveObjects[size_t(indexInSceneConfig)] : InteractiveObjectConfigNoSprite();
}

void InteractiveObjectMBInEditor::Save() {
    const auto config = HOConfigLoaderInEditor::LoadSceneConfig(sceneId, levelId);
    if (!config) return;
    // The stored entry supplies whatever isn't one of the six pictures. For an index out of range
    // it is a default one.
    InteractiveObjectConfigNoSprite entry = Config();
    // Pairs the name of a child with the field it fills. The pointers lead into `entry`, so the
    // loop must be done before the entry is moved away. A child that isn't found resets its
    // picture to the default.
    const std::pair<const char*, ImageConfigNoSprite*> parts[] = {
        {"Closed_item", &entry.closedImage},           {"Closed_shadow", &entry.closedImageShadow},
        {"Closed_overlay", &entry.overlayClosedImage}, {"Opened_item", &entry.openImage},
        {"Opened_shadow", &entry.openedShadowImage},   {"Opened_overlay", &entry.openedOverlayImage}};
    for (const auto& [name, image] : parts) *image = ImageOf(Object().Find(name).Get());
    RoomAuthoring::SetNewInteractiveObjectData(*config, std::move(entry), indexInSceneConfig);
}

} // namespace QZ::HOEditor
