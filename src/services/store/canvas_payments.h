#pragma once
#include "prelude.h"

// The social network's way to pay, where the game runs on one of its pages. Whoever builds for such a page sets
// `pay`.
namespace CanvasPayments {

struct Result {
    bool cancelled = false;
    std::string error, errorCode, raw;
    std::string paymentId; // empty: none came
};
inline std::function<void(const std::string& productUrl, const std::string& action, int quantity,
                          Action<const Result&> done)>
    pay;

} // namespace CanvasPayments
