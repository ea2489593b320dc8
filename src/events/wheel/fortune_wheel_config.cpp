/*
 * Chooses from the wheel settings the entry for a day of the story and, within it, the weights for
 * a turn, and tells whether a wheel can be drawn from.
 */
#include "events/wheel/fortune_wheel_config.h"

#include "shop/purchases/iap_controller.h"

namespace FortuneWheel {

const FortuneWheelDropConfig* FortuneWheelCountConfig::GetDropConfig(int spin) const {
    const FortuneWheelDropConfig* found = nullptr;
    // The entries may stand in any order. With some for turns 1, 2 and 5, turn 4 gets that of 2.
    for (const FortuneWheelDropConfig& drop : dropConfigs)
        if (drop.spinNumber <= spin && (!found || drop.spinNumber >= found->spinNumber)) found = &drop;
    return found;
}

Shared<IIapProduct> FortuneWheelCountConfig::GetIapProduct() const {
    const Ref<IapController>& store = IapController::Instance();
    return store ? store->GetProduct(id) : nullptr;
}

const FortuneWheelCountConfig* FortuneWheelConfigData::GetConfig(int day) const {
    // The last place has to hold the latest days, since only its maxDay is compared here.
    if (!configs.empty() && configs.back().dayIntervals.maxDay < day) return &configs.back();
    const FortuneWheelCountConfig* found = nullptr;
    for (const FortuneWheelCountConfig& config : configs)
        if (config.dayIntervals.minDay <= day && day <= config.dayIntervals.maxDay) found = &config;
    return found;
}

bool WheelData::CanTurn() const {
    return config.productsPack && probabilities.size() == config.productsPack->products.size() &&
           std::ranges::any_of(probabilities, [](float weight) { return weight > 0; });
}

} // namespace FortuneWheel
