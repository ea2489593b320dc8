#pragma once
#include "prelude.h"

enum class BoosterType;
struct IAdUnit;

// Which page "SoftBankDialog" opens on.
enum class SoftBankState { Energy, Boosters };

// From where the player came to a shop.
struct SourceParameters {
    std::string sourceTypeId, sourceId; // the window or place
    std::string itemId, promoTrigger;   // what led there, if something did
    bool shouldAddToLevelGross = false;
};

// What "HiddenObjectBankDialog" is opened with.
struct HiddenObjectBankDialogData {
    BoosterType boosterType;
    Ref<IAdUnit> adUnit; // none unless it can be had for an ad
};

// Whether a shop has something on offer; a button that leads to it is hidden while it hasn't. So far none has.
namespace Shop {
inline bool OffersCoins() { return false; }
inline bool OffersBooster(BoosterType type) { return false; }
} // namespace Shop
