#pragma once
#include "engine/assets/asset.h"

namespace Products {

// Things that the player buys or is given together. So far there is nothing in it.
class ProductsPack : public engine::Asset {
public:
    void Use() {} // grants them all
};

} // namespace Products
