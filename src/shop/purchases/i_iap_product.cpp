/*
 * Gives products their default price and reward values, and turns a price and a currency code into
 * the text that the player reads. The price comes in as plain text with a '.', as GetPrice makes
 * it. PriceText splits it there, formats the two parts for the player's language and adds the
 * currency's sign.
 */
#include "shop/purchases/i_iap_product.h"

#include "data/language/language.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "services/store/store.h"

// Builds a new list from Contents() on each call, so changing the returned list doesn't change the
// product.
Shared<::RewardsList> IIapProduct::GetRewardsList() const { return MakeShared<::RewardsList>(Contents()); }
int IIapProduct::GetTotalCoinsValue() const { return GetRewardsList()->GetCoinsValue(); }
std::string IIapProduct::GetPrice() const { return engine::NumberText(PriceUsd(), "F2"); }

std::string PriceText(const std::string& price, const std::string& currency) {
    struct Money {
        std::string_view code, sign;
        bool hasCents = true;
    };
    static constexpr Money known[] = {{"EUR", "€"},         {"USD", "$"},          {"GBP", "£"},  {"JPY", "¥", false},
                                      {"KRW", "₩", false},  {"TWD", "NT$", false}, {"CNY", "¥"},  {"RUB", "₽", false},
                                      {"IDR", "Rp", false}, {"TRY", "₺"},          {"BRL", "R$"}, {"NOK", "kr"}};
    // Play money looks like what one has in one's purse.
    const std::string code =
        currency == RehearsalStore::PlayMoney ? Language::Get("Price.PlayMoney", "Common") : currency;
    const auto money = std::ranges::find(known, std::string_view(code), &Money::code);
    // For a code that isn't in the table, money points past its end, so it may be read only where
    // isKnown holds.
    const bool isKnown = money != std::end(known);
    const bool hasCents = !isKnown || money->hasCents;
    std::string whole = price, cents;
    if (const size_t point = price.find('.'); point != price.npos) {
        whole.erase(point, hasCents ? whole.npos : 1);
        // The language's own point takes the place of the '.': "4.99" in USD becomes "4" and,
        // where the language writes a comma, ",99".
        if (hasCents) cents = Language::Get("Price.Point", "Common") + price.substr(point + 1);
    }
    // Text that doesn't parse as a whole number stays as it came.
    if (int64_t amount = 0; engine::ParseNumber(whole, amount)) whole = engine::AmountText(amount);
    // The language's pattern decides whether the sign stands before or after the amount. An
    // unknown code stands in for its sign, with a space after it: "CAD ".
    return engine::Format(Language::Get("Price.Format", "Common"), whole + cents,
                          isKnown ? std::string(money->sign) : code + " ");
}

std::string PriceText(const IIapProduct& product) { return PriceText(product.GetPrice(), product.GetCurrency()); }
