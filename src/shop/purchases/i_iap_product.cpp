#include "shop/purchases/i_iap_product.h"

#include "data/language/language.h"
#include "economy/rewards/rewards_list.h"
#include "engine/text/format.h"

Shared<::RewardsList> IIapProduct::GetRewardsList() const { return MakeShared<::RewardsList>(Contents()); }
int IIapProduct::GetTotalCoinsValue() const { return GetRewardsList()->GetCoinsValue(); }
std::string IIapProduct::GetPrice() const { return engine::NumberText(PriceUsd(), "F2"); }

std::string PriceText(const std::string& price, const std::string& currency) {
    static constexpr std::pair<std::string_view, std::string_view> signs[] = {{"EUR", "€"}, {"USD", "$"}, {"GBP", "£"}};
    const auto sign = std::ranges::find(signs, std::string_view(currency), &std::pair<std::string_view, std::string_view>::first);
    std::string number = price;
    if (const size_t point = number.find('.'); point != number.npos)
        number.replace(point, 1, Language::Get("Price.Point", "Common"));
    return engine::Format(Language::Get("Price.Format", "Common"), number,
                          sign == std::end(signs) ? currency + " " : std::string(sign->second));
}

std::string PriceText(const IIapProduct& product) { return PriceText(product.GetPrice(), product.GetCurrency()); }
