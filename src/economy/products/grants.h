#pragma once
#include "prelude.h"

namespace Products {

class Product;

// Tells of every product as it is granted, before the save that keeps it.
inline Event<const Product*> onGranted;

} // namespace Products
