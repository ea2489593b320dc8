#pragma once
#include "prelude.h"

// Plants that the player waters. So far there are none.
class PlantationController : public Watched {
public:
    struct Plantation {
        std::string id;
    };
    Shared<Plantation> GetPlantationById(const std::string& id) const { return {}; }
    void RefreshPlantation(const Shared<Plantation>& plantation) {
        if (!plantation || plantation->id.empty()) Log::Error("Fix plantation, please!");
    }
};
