#pragma once
#include "location/customization/ui_price.h"

// Things of the collections, as far as trying them on needs them. So far no shop offers any.
struct CollectionElement {
    std::string elementName; // of the building or the character
    std::string skinId;
    Price price;
    bool isLocked = true;
};

struct BuildingCollectionElementBase : CollectionElement {};

struct AnimalSkinCollectionElement : CollectionElement {
    Ref<engine::Sprite> sprite;
    Vector3 startPosition; // of a pet that isn't there yet
};
