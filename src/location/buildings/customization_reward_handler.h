#pragma once
#include "prelude.h"

namespace Products {
class CustomizationSource;
}

// Shows a building or a look that the player has won, by its cut scene. What comes together with another has none.
class CustomizationRewardHandler : public Watched {
public:
    // At once if forced, else in the garden when the open windows have closed.
    void ProcessReward(const Products::CustomizationSource& source, bool forceProcess) const;
};
