#pragma once
#include "engine/assets/pictures.h"
#include "prelude.h"

// The top of a built room, with a place for each sort of thing in it. Mirroring it mirrors the room.
class SceneContainer : public Component {
public:
    static void Describe(ClassInfo<SceneContainer>& c) {
        c.Base<Component>();
        FIELDS(c, _itemsContainer, _interactiveItemsContainer, _backgroundContainer, _collectionsContainer);
    }
    Ref<SceneObject> GetSceneContainer() const { return &Object(); }
    const Ref<SceneObject>& GetItemsContainer() const { return _itemsContainer; }
    const Ref<SceneObject>& GetInteractiveItemsContainer() const { return _interactiveItemsContainer; }
    const Ref<SceneObject>& GetBackgroundContainer() const { return _backgroundContainer; }
    const Ref<SceneObject>& GetCollectionsContainer() const { return _collectionsContainer; }

    // What only this room shows; it is too much to keep for the next visit.
    engine::Pictures pictures;
    void OnDestroyed() override { pictures.Release(); }

private:
    Ref<SceneObject> _itemsContainer, _interactiveItemsContainer, _backgroundContainer, _collectionsContainer;
};
