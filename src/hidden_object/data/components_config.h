/*
 * Holds the tuning values of the level's helpers as plain data, wrapped in an asset. The converter
 * in configuration_data.cpp loads that asset and copies its config into the level's data.
 */
#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// Times and amounts of the helpers in a level; all times in seconds.
struct HOComponentsConfig {
    static void Describe(ClassInfo<HOComponentsConfig>& c) {
        FIELDS(c, invalidClickShowTime, loadHintTime, maxHintCount, hintShowTime);
        FIELDS(c, autohintStartDelay, autohintDelay, autohintShowTime, sectionTimeArray, bonusPoints, bonusCoins);
        FIELDS(c, timeToShowColouredImage, increaseTime, destroyObjectCount, radarTime, increaseHintLoadTime);
        FIELDS(c, scoreShowTime, scoreFadeTime);
    }
    float invalidClickShowTime = 0;
    float loadHintTime = 0, hintShowTime = 0;
    int maxHintCount = 0;
    float autohintStartDelay = 0, autohintDelay = 0, autohintShowTime = 0;
    std::vector<float> sectionTimeArray; // of the speed bonus
    // Ten zeros each. The parentheses matter: `std::vector<int>{10}` would be a single element of
    // value 10.
    std::vector<int> bonusPoints = std::vector<int>(10), bonusCoins = std::vector<int>(10);
    float timeToShowColouredImage = 0;
    float increaseTime = 0, radarTime = 0, increaseHintLoadTime = 0;
    int destroyObjectCount = 0;
    float scoreShowTime = 0, scoreFadeTime = 0;
};

// "components_config".
class HOComponentsConfigSO : public engine::Asset {
public:
    static void Describe(ClassInfo<HOComponentsConfigSO>& c) {
        c.Base<Asset>();
        FIELDS(c, config);
    }
    // The reference points into the asset and is good only while the asset lives; copy the struct
    // to keep the values.
    const HOComponentsConfig& GetConfig() const { return config; }
    HOComponentsConfig config;
};
