#pragma once
#include <string>

// Which page "SoftBankDialog" opens on.
enum class SoftBankState { Energy, Boosters };

// From where the player came to a shop.
struct SourceParameters {
    std::string sourceTypeId, sourceId;
};
