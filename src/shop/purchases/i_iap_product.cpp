#include "shop/purchases/i_iap_product.h"

#include "data/language/language.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/format.h"
#include "services/store/store.h"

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
    const bool isKnown = money != std::end(known);
    std::string number = price;
    if (const size_t point = number.find('.'); point != number.npos) {
        const bool hasCents = !isKnown || money->hasCents;
        number.replace(point, 1, hasCents ? Language::Get("Price.Point", "Common") : "");
        if (!hasCents) number.erase(0, std::min(number.find_first_not_of('0'), number.size() - 1)); // "0.99"
    }
    return engine::Format(Language::Get("Price.Format", "Common"), number,
                          isKnown ? std::string(money->sign) : code + " ");
}

std::string PriceText(const IIapProduct& product) { return PriceText(product.GetPrice(), product.GetCurrency()); }
