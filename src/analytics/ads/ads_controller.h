#pragma once
#include "prelude.h"

// Decides which ads the player may see. So far none.
class AdsController : public Watched {
public:
    void UpdateAds() {}
};
