#pragma once
#include "engine/assets/asset.h"

// The languages that the game has texts for, by their names. Cooking lists what lies in content/localization/.
class SpokenLanguages : public engine::Asset {
public:
    struct Spoken {
        static void Describe(ClassInfo<Spoken>& c) { FIELDS(c, name, code, greeting); }
        std::string name, code, greeting; // in its own words
    };
    static void Describe(ClassInfo<SpokenLanguages>& c) {
        c.Base<Asset>();
        FIELDS(c, languages);
    }
    std::vector<Spoken> languages;
};
