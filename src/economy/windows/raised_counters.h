#pragma once
#include "economy/products/product.h"

// The HUD's counters while a window shows gains: they stand above it, wherever the HUD was before, and keep their old
// values until the gains land.
class RaisedCounters {
public:
    void Raise(const std::vector<Products::Product>& gains, bool alreadyGranted);
    // The buttons in the lower corners of the garden make room, too.
    void HideButtons();
    void ShowButtons() { buttonsAway.Release(); }
    void Lower(); // the HUD is as it was

private:
    std::vector<Hold> heldBack;
    Hold buttonsAway;
};
