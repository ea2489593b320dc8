#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// From which version of the content on a kind of piece is there, in each environment.
class M3MechanicsCompability : public engine::Asset {
public:
    struct MechanicBundleVersionConnect {
        static void Describe(ClassInfo<MechanicBundleVersionConnect>& c) {
            FIELDS(c, mechanicName, bundleVersionDev, bundleVersionStage, bundleVersionProd);
        }
        std::string mechanicName;
        int bundleVersionDev = 0, bundleVersionStage = 0, bundleVersionProd = 0;
    };
    static void Describe(ClassInfo<M3MechanicsCompability>& c) {
        c.Base<Asset>();
        FIELDS(c, list);
    }
    std::vector<MechanicBundleVersionConnect> list;
};
