#pragma once
#include "engine/scene/component.h"
#include "prelude.h"

namespace engine {
class Animator;
class Image;
class Sprite;
class SpriteRenderer;
} // namespace engine
class ICollectionItemsPanel;
namespace QZ::HO {
class HOProgress;
}

// A thing of a collection that turns up when what it hangs on is found.
class HoCollectionItemMB : public Component {
public:
    static void Describe(ClassInfo<HoCollectionItemMB>& c);
    void Init(const Ref<engine::Sprite>& sprite, int collectionId, int itemId);
    void Show(Vector3 position, ICollectionItemsPanel& itemsPanel); // it flies from there into a free slot
    Ref<engine::Sprite> GetSprite() const;
    int CollectionId = 0, ItemId = 0; // 0 is a charger

private:
    void FlyTo(const Ref<engine::Image>& slot);
    void Arrive(const Ref<engine::Image>& slot);
    Ref<SceneObject> _item;
    Ref<engine::SpriteRenderer> _spriteRenderer;
    Ref<engine::Animator> _animator;
    float _moveAnimTime = 0.5f;
};

// Where the HUD keeps what turned up.
class ICollectionItemsPanel {
public:
    virtual ~ICollectionItemsPanel() = default;
    virtual Ref<engine::Image> GetFreeImage() = 0; // or none
};

// Chooses and makes those of one level.
class HoCollectionCreator {
public:
    void CreateItemsForLevel(QZ::HO::HOProgress& progress, SceneObject& root, const SceneObject& itsTemplate);
    const std::vector<Ref<HoCollectionItemMB>>& GetCollectionItems() const { return collectionItems; }
    // For whoever tunes the shares: the log tells what a thousand levels in a row would drop.
    static void TestCreatingRatio(QZ::HO::HOProgress& progress);

private:
    std::vector<Ref<HoCollectionItemMB>> collectionItems;
};
