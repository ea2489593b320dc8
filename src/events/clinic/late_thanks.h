#pragma once
#include "economy/claims/claim.h"

namespace ItemShop {

// What full rows give, when nobody had fetched it before the event's end. It comes as soon as the garden has time.
class LateThanks : public Claim {
public:
    static void Describe(ClassInfo<LateThanks>& c) {
        c.Base<Claim>();
        FIELDS(c, toys);
    }
    void Ask(Action<Answer> answer) override;
    std::vector<int> toys; // who bring it
};

} // namespace ItemShop
