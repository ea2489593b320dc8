#pragma once
#include "core/game/game_unit.h"
#include "shop/offers/i_offer.h"

// Cheaper energy for a while. So far never.
class SoftBankPromoController : public BaseGameUnit {
public:
    void Update() {}
    void OnGameEvent(const GameEventArgs& args) override {
        if (args.eventType == GameEventType::QuestCompleted) Update();
    }
    Ref<IOffer> GetOfferData() const { return {}; }
    Event<> OnPurchase;
};
