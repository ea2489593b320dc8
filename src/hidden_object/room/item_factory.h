#pragma once
#include "engine/draw/sprite.h"
#include "hidden_object/data/predefined_positions.h"
#include "hidden_object/data/scene_config.h"

class HiddenObjectMB;

// A new object below `parent` that shows this picture of the atlas.
Ref<SceneObject> AddRoomPicture(const char* name, const ImageConfigNoSprite& image, const Ref<engine::Atlas>& atlas,
                                SceneObject& parent);

// Puts things into the room, each at its place of one layout, with its shadow and what lies in front of it.
class HiddenObjectFactory {
public:
    // Predefined positions may be null.
    HiddenObjectFactory(Ref<engine::Atlas> atlas, int positionIndex, const PredefinedItemPosition* predefined)
        : atlas(std::move(atlas)), positionIndex(positionIndex), predefined(predefined) {}
    virtual ~HiddenObjectFactory() = default;
    // None for one that has no place or no picture: nobody could find it.
    Ref<HiddenObjectMB> CreateObject(const HOItemConfigNoSprite& config, SceneObject& container);
    // Its place in this layout.
    const PositionConfigNoSprite* GetPosition(const HOItemConfigNoSprite& config) const;

protected:
    virtual void InitHiddenObjectMB(HiddenObjectMB& item, const HOItemConfigNoSprite& config);

private:
    PositionConfigNoSprite WithPredefinedOrders(PositionConfigNoSprite place, const std::string& itemName) const;

    Ref<engine::Atlas> atlas;
    int positionIndex;
    const PredefinedItemPosition* predefined;
};

// Into the left and the right picture by turns.
class DifferenceFactory : public HiddenObjectFactory {
public:
    using HiddenObjectFactory::HiddenObjectFactory;

protected:
    void InitHiddenObjectMB(HiddenObjectMB& item, const HOItemConfigNoSprite& config) override;

private:
    int count = 0;
};
