#pragma once
#include "prelude.h"

namespace Products {
class ProductsPack;
}

// What a won level pays.
struct HiddenObjectCompleteData {
    Shared<Products::ProductsPack> reward; // may be none
    int multiplier = 1;
    int streak = 0; // before this win
};
