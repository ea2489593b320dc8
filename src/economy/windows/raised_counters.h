#pragma once
#include "economy/products/product.h"

// The HUD's counters while a window shows gains: they stand above it, wherever the HUD was before, and keep their old
// values until the gains land.
class RaisedCounters {
public:
    void Raise(const std::vector<Products::Product>& gains, bool alreadyGranted);
    void Lower() { heldBack.clear(); } // the HUD is as it was
    // The buttons in the lower corners of the garden.
    static void ShowButtons(bool show);

private:
    std::vector<Hold> heldBack;
};
