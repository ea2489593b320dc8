/*
 * Draws the drops of a level, makes a scene object for each, and carries a found one into its slot
 * on the HUD. The creator works when the level is built: it chooses, records the choice in the
 * progress, saves, and gives each clone its picture and ids. Show comes later and runs a chain: an
 * appearing animation, a flight to the slot, a short punch of scale, then the slot takes over the
 * picture and the object is switched off.
 */
#include "hidden_object/classic/drops/ho_collection_item.h"

#include "data/older_game/data_hanler.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/draw/renderer.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/drops/drop_choice.h"

void HoCollectionItemMB::Describe(ClassInfo<HoCollectionItemMB>& c) {
    c.Base<Component>();
    FIELDS(c, _item, _spriteRenderer, _animator, _moveAnimTime);
}

void HoCollectionItemMB::Init(const Ref<engine::Sprite>& sprite, int collectionId, int itemId) {
    _spriteRenderer->SetSprite(sprite);
    CollectionId = collectionId;
    ItemId = itemId;
}

Ref<engine::Sprite> HoCollectionItemMB::GetSprite() const { return _spriteRenderer->Sprite(); }

void HoCollectionItemMB::Show(Vector3 position, ICollectionItemsPanel& itemsPanel) {
    Object().SetActive(true);
    Object().SetPosition(position);
    _spriteRenderer->SetSortingOrder(500);
    // The state is chosen by the quarter of the world the item starts in: (-2, 3) plays
    // "CollectionItem_TopLeft". Zero counts as top and as right.
    _animator->Play(std::string("CollectionItem_") + (position.y < 0 ? "Bottom" : "Top") +
                    (position.x < 0 ? "Left" : "Right"));
    // Without a slot the item plays its animation but doesn't fly, and nothing here switches it
    // off.
    const Ref<engine::Image> slot = itemsPanel.GetFreeImage();
    if (!slot) return Log::Error("MAYBE COUNT OF COLLECTION ITEMS IN LEVEL MUCH THAT ITEMS IMAGES PLACE");
    // The flight waits for the animation to end, because FlyTo reads where that has left `_item`.
    CallLater(_animator->StateLength(), [this, slot] { FlyTo(slot); });
}

void HoCollectionItemMB::FlyTo(const Ref<engine::Image>& slot) {
    if (!slot) return;
    // The whole object moves, yet `_item` has to land on the slot, so its local offset is taken
    // off: for a slot at (5, 3) and an offset of (1, 0.5) the object goes to (4, 2.5).
    const Vector3 offset = _item->LocalPosition();
    const Vector3 place = CameraManager::Instance()->MainCamera()->ScreenToWorld(slot->Object().Position().XY());
    engine::Tween::Move(&Object(), {place.x - offset.x, place.y - offset.y, 0}, _moveAnimTime).Then([this, slot] {
        engine::Tween::PunchScale(_item, {1.1f, 1.1f, 1}, 1, 3, 0.3f).Then([this, slot] { Arrive(slot); });
    });
}

// The slot is checked again since time has passed in the tweens; the object is switched off either
// way.
void HoCollectionItemMB::Arrive(const Ref<engine::Image>& slot) {
    if (slot) {
        slot->SetSprite(GetSprite());
        slot->SetEnabled(true);
    }
    Object().SetActive(false);
}

// ---- Those of a level

static Ref<engine::Sprite> PictureOf(const Drop& drop) {
    // For a charger the itemId is the number of its ChargerId, not a place from 1 to 5.
    if (drop.IsCharger()) {
        const Charger* charger = CollectionHelper::GetCharger(ChargerId(drop.itemId));
        return charger ? charger->chargerImage : nullptr;
    }
    const auto collection = CollectionHelper::GetCollectionConfig(drop.collectionId);
    // Items count from 1. An itemId of 0 wraps to a huge index, fails the size test and gives no
    // picture.
    const auto index = size_t(drop.itemId - 1);
    return collection && index < collection->itemConfigs.size() ? collection->itemConfigs[index].itemImage : nullptr;
}

// The choice has to be made before NoteDrops, as it reads the history that NoteDrops then ages.
// Both results are stored and saved at once, so a drop counts when the level is made, not when it
// is found.
static std::vector<Drop> Choose(QZ::HO::HOProgress& progress, int attempt) {
    const CollectionChanceHelper choice(progress.id, attempt, progress.progressType == ProgressType::star,
                                        progress.collectionSaved, progress.droppedCollectionItems);
    NoteDrops(progress.collectionSaved, int(choice.Drops().size()), choice.HasCharger());
    progress.droppedCollectionItems = choice.DroppedItems();
    DataHanler::InvokeSaveData();
    return choice.Drops();
}

// This goes through Choose, so it alters the given progress and saves on each of its rounds.
// `attempts` itself stays; the shifted number only matters for fixed drops.
void HoCollectionCreator::TestCreatingRatio(QZ::HO::HOProgress& progress) {
    constexpr int Levels = 1000;
    std::map<std::pair<int, int>, int> times; // by collection and item
    for (int i = 0; i < Levels; ++i)
        for (const Drop& drop : Choose(progress, progress.attempts + i)) ++times[{drop.collectionId, drop.itemId}];
    Log::Info(engine::Format("{0} levels drop {1} kinds of things", Levels, times.size()));
    for (const auto& [drop, count] : times)
        Log::Info(engine::Format("collection {0}, item {1}: {2}", drop.first, drop.second, count));
}

// Forgets the items of the level before, but doesn't remove their objects from the scene.
void HoCollectionCreator::CreateItemsForLevel(QZ::HO::HOProgress& progress, SceneObject& root,
                                              const SceneObject& itsTemplate) {
    collectionItems.clear();
    for (const Drop& drop : Choose(progress, progress.attempts)) {
        const auto item = engine::Clone(itsTemplate, &root)->Get<HoCollectionItemMB>();
        item->Init(PictureOf(drop), drop.collectionId, drop.itemId);
        collectionItems.push_back(item);
    }
}
