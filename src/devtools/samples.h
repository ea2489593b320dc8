#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// What the game can do and no content of today makes it do. Testers have a row for each family in their panel, and
// samples_parts.journey opens them all.
struct Samples : engine::Asset {
    static void Describe(ClassInfo<Samples>& c) {
        c.Base<Asset>();
        FIELDS(c, all);
    }
    std::vector<Shared<engine::Asset>> all; // one of each kind, as settings write them
};
void AddSamples();
