#pragma once
#include "prelude.h"

// The social network's ear for what happens in the game. This machine has no such network: the game's own server hears
// it instead, through `deliver`.
namespace AppEvents {
using Values = OrderedMap<std::string, std::string>;
inline std::function<void(const std::string& name, const Values& values)> deliver = [](const auto&, const auto&) {};

inline void LogAppEvent(const std::string& name, const Values& parameters = {}) { deliver(name, parameters); }
inline void LogPurchase(float amount, const std::string& currency, Values parameters) {
    parameters["amount"] = std::to_string(amount);
    parameters["currency"] = currency;
    deliver("fb_mobile_purchase", parameters);
}
} // namespace AppEvents
