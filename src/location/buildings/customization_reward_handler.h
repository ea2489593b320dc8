#pragma once
#include "economy/products/product_sources.h"
#include "ui/windows/ui_main_controller.h"

// Shows a building or a look that the player has won, by its cut scene. What comes together with another has none.
class CustomizationRewardHandler : public Watched {
public:
    // At once if forced, else when the open windows have closed.
    void ProcessReward(const Products::CustomizationSource& source, bool forceProcess) const {
        const Ref<BaseDialog> window = source.IsAvailable() && !source.ProcessCutSceneName().empty() ? Windows()->GetWindow("CutSceneDialog") : nullptr;
        if (!window) return;
        const Params scene{source.ProcessCutSceneName()};
        forceProcess ? window->Open({}, scene) : window->OpenInQueue({}, scene);
    }
};
