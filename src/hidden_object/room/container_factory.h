#pragma once
#include "prelude.h"

// What the objects of a level are copied from.
class IContainerFactory {
public:
    virtual ~IContainerFactory() = default;
    virtual const SceneObject& GetSceneContainer() const = 0;
    virtual const SceneObject& GetItemContainer() const = 0;
    virtual const SceneObject& GetCollectionItemContainer() const = 0;
};

class ContainerFactory : public IContainerFactory {
public:
    const SceneObject& GetSceneContainer() const override;
    const SceneObject& GetItemContainer() const override;
    const SceneObject& GetCollectionItemContainer() const override;
};

// For what a second camera sees. No collection hangs on it.
class ArContainerFactory : public ContainerFactory {
public:
    const SceneObject& GetItemContainer() const override;
    const SceneObject& GetCollectionItemContainer() const override;
};
