/*
 * Turns a configured thing into a scene object: it picks one of the thing's places, copies the
 * item template, fills in the pictures and ties a HiddenObject to it. Predefined data can override
 * the place and the sorting orders. The order of steps matters, since the HiddenObject reads its
 * id and icon order from the scene object, and the difference variant sets the layer of the
 * pictures already attached.
 */
#include "hidden_object/room/item_factory.h"

#include "core/logs/debug_log.h"
#include "data/collections/enumerable.h"
#include "engine/draw/renderer.h"
#include "engine/text/format.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"

static void ShowRoomPicture(SceneObject& object, const Ref<engine::Sprite>& sprite, int order) {
    // Template parts can bring their own renderer; freshly created objects get one here.
    const Ref<engine::SpriteRenderer> picture = object.GetOrAdd<engine::SpriteRenderer>();
    picture->SetSprite(sprite);
    picture->SetSortingOrder(order);
}

Ref<SceneObject> AddRoomPicture(const char* name, const ImageConfigNoSprite& image, const Ref<engine::Atlas>& atlas,
                                SceneObject& parent) {
    const Ref<SceneObject> object = SceneObject::Create(name, &parent);
    object->SetPosition(image.position);
    ShowRoomPicture(*object, atlas ? atlas->Get(image.spriteName) : nullptr, image.order);
    return object;
}

Ref<HiddenObjectMB> HiddenObjectFactory::CreateObject(const HOItemConfigNoSprite& config, SceneObject& container) {
    const PositionConfigNoSprite* chosen = GetPosition(config);
    const Ref<engine::Sprite> sprite = chosen ? atlas->Get(chosen->itemImage.spriteName) : nullptr;
    // Checked before anything is made, so a thing without place or picture leaves no empty object
    // in the room.
    if (!sprite) return {};
    const PositionConfigNoSprite place = WithPredefinedOrders(*chosen, config.hoName);

    const Ref<SceneObject> item = LevelScene::Make("ItemAnim", &container);
    item->SetName(config.hoObjectId);
    item->SetPosition(place.itemImage.position);
    ShowRoomPicture(*item->Find("ItemIcon"), sprite, place.itemImage.order);
    ShowRoomPicture(*item->Find("ItemIconAdd"), sprite, place.itemImage.order + 1);
    if (!place.shadowImage.spriteName.empty()) AddRoomPicture("Shadow", place.shadowImage, atlas, *item);
    for (const ImageConfigNoSprite& overlay : place.backgroundItemsOverlay) {
        // The first blank name ends the list: of the overlays a, blank, b only a is shown.
        if (overlay.spriteName.empty()) break;
        AddRoomPicture("Overlay", overlay, atlas, *item);
    }
    const Ref<HiddenObjectMB> component = item->Get<HiddenObjectMB>();
    InitHiddenObjectMB(*component, config);
    return component;
}

const PositionConfigNoSprite* HiddenObjectFactory::GetPosition(const HOItemConfigNoSprite& config) const {
    const auto& places = config.positionConfig;
    if (places.empty()) {
        Log::Warning("Config list is empty.");
        return nullptr;
    }
    const int fixed = predefined ? predefined->GetPredefinedLayout() : -1;
    // A layout of -1 means none is fixed, and anything lower counts as 0. With two places, index 1
    // takes the second, while index 3 falls through to a random one.
    const int index = fixed != -1 ? std::max(fixed, 0) : positionIndex;
    if (IEnumerableExtentions::ContainsIndex(places, index)) return &places[size_t(index)];
    const PositionConfigNoSprite& any = places[size_t(Random::Range(0, int(places.size())))];
    DebugLog(engine::Format("Could found [{0}] position for item: {1}", index, any.itemImage.spriteName));
    return &any;
}

// Works on a copy, so the configuration keeps its own orders. Overlays are matched by sprite name,
// and one that isn't listed keeps its order.
PositionConfigNoSprite HiddenObjectFactory::WithPredefinedOrders(PositionConfigNoSprite place,
                                                                 const std::string& itemName) const {
    const ItemPredefinedOrder* orders = predefined ? predefined->GetPredefinedOrderConfig(itemName) : nullptr;
    if (!orders) return place;
    place.itemImage.order = orders->_itemOrder;
    place.shadowImage.order = orders->_shadowOrder;
    for (ImageConfigNoSprite& overlay : place.backgroundItemsOverlay)
        if (const OverlayOrder* order = orders->GetOverlayOrder(overlay.spriteName)) overlay.order = order->_order;
    return place;
}

void HiddenObjectFactory::InitHiddenObjectMB(HiddenObjectMB& item, const HOItemConfigNoSprite& config) {
    item.Init<HiddenObject>(config.hoName, config.localizeName);
}

void DifferenceFactory::InitHiddenObjectMB(HiddenObjectMB& item, const HOItemConfigNoSprite& config) {
    const int layer = count++ % 2 == 0 ? LevelScene::LeftLayer : LevelScene::RightLayer;
    // Shadow and overlays have to share the icon's layer, or they would show in the other picture;
    // children without a sprite renderer keep theirs.
    for (SceneObject* part : item.Object().Children())
        if (part->Get<engine::SpriteRenderer>()) part->layer = layer;
    item.Init<DifferenceHiddenObject>(config.hoName, config.localizeName);
}
