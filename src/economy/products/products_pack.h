#pragma once
#include "engine/assets/asset.h"

namespace Products {

// Things that the player buys or is given together.
class ProductsPack : public engine::Asset {};

} // namespace Products
