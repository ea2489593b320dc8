#pragma once
#include "economy/products/products_pack.h"

// What the window "GameUpdateRewardDialog" is opened with.
struct UpdateRewardDialogData {
    Ref<Products::ProductsPack> products;
    bool useFlightAnimation = false;
    bool useProduct = false; // the window grants them
    std::string analyticSourceParam;
};
