#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// How the player's payment tier sinks while nothing is bought.
class MaxPaymentSettings : public engine::Asset {
public:
    struct Config {
        struct Range {
            float min = 0, max = 0;

            bool IsInclude(double value) const { return min <= value && value < max; }

            static void Describe(ClassInfo<Range>& c) { FIELDS(c, min, max); }
        };
        Range segment;
        int downShiftCycles = 0;
        float downShiftValue = 0;

        static void Describe(ClassInfo<Config>& c) { FIELDS(c, segment, downShiftCycles, downShiftValue); }
    };

    std::string reloadTime = "00:00:00"; // of each day, UTC
    std::vector<Config> configs;

    const Config* GetConfig(double maxPayment) const;
    int64_t GetNextUpdateTime() const; // the next reload by the server's clock, in Unix seconds

    static void Describe(ClassInfo<MaxPaymentSettings>& c) {
        c.Base<engine::Asset>();
        FIELDS(c, reloadTime, configs);
    }
};
