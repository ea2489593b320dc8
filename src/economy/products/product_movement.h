#pragma once
#include <string>

enum class ProductAction { None, Spend, Transaction, Received, Rewarded };

// Why something came to the player or went, for the statistics.
struct ProductMovementSource {
    ProductAction action = ProductAction::None;
    std::string triggerId, triggerSourceId;
};
