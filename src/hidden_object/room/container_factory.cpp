/*
 * Names the LevelScene template behind each kind of object; the second variant replaces the item's
 * and inherits the scene container's.
 */
#include "hidden_object/room/container_factory.h"

#include "hidden_object/room/level_scene.h"

const SceneObject& ContainerFactory::GetSceneContainer() const { return LevelScene::Template("SceneContainer"); }
const SceneObject& ContainerFactory::GetItemContainer() const { return LevelScene::Template("ItemAnim"); }
const SceneObject& ContainerFactory::GetCollectionItemContainer() const {
    return LevelScene::Template("CollectionItem");
}

const SceneObject& ArContainerFactory::GetItemContainer() const { return LevelScene::Template("ItemAnimAR"); }
const SceneObject& ArContainerFactory::GetCollectionItemContainer() const {
    // Thrown so that the inherited template can't be used here unnoticed.
    throw std::logic_error("not implemented: no collection hangs on what the second camera sees");
}
