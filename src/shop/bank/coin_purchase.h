#pragma once
#include "economy/products/product.h"
#include "shop/bank/bank_parameters.h"
#include "ui/windows/base_dialog.h"

struct SoftBankItem;

namespace Shop {
// The price and what it pays for are one save. False, and nothing has changed, when the coins don't suffice.
bool BuyForCoins(int price, const std::vector<Products::Product>& products);
void TrackCoinsSpend(const SoftBankItem& item, int amount, const std::string& previousLocation);
void TrackBoosterUse(const std::string& name);
// The window makes room for Captain Rook's stall, and comes back afterwards as it was.
void GoToBank(const std::string& fromWindow, SourceParameters source);
// Closes the window. Whoever opened it hears of that from the next one, which gets this as its own callback.
PopupCallback CloseInFavour(BaseDialog& window);
} // namespace Shop
