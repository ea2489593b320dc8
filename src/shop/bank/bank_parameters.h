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

// Whether something is on sale; a button that leads to it is hidden while it isn't.
namespace Shop {
bool IsOpen(); // from some day of the story on
bool OffersCoins();
bool OffersBooster(BoosterType type);
} // namespace Shop
