#pragma once
#include "economy/rewards/base_reward.h"
#include "engine/formats/records.h"
#include "prelude.h"

// What the game server tells at the start.

// One run of a special event. Times are Unix milliseconds.
struct SpecialEventDTO {
    std::string id, type;
    int minm3 = 0, maxm3 = 0; // nobody reads these
    int64_t start = 0, end = 0;
    int priority = 0;
    int order = 0;          // which run it is
    std::string customData; // JSON, for the event's kind

    static void Describe(ClassInfo<SpecialEventDTO>& c);
    // A record of what is there; the rest is as T makes it. Numbers from outside: whoever uses them checks them.
    template <class T> T GetCustomData() const {
        T data;
        try {
            if (!customData.empty()) engine::FromJson(customData, data);
        } catch (const engine::FormatError& error) {
            Log::Warning("The data of the event " + id + " can't be read: " + error.what());
        }
        return data;
    }
};
// One pack of an offer.
struct ServerProductDto {
    std::string key, ios, type = "Consumable", android;
    float iosPrice = 0, androidPrice = 0; // US dollars
    std::string previousKey;
    std::vector<RewardDataOldFormat> rewards;
    int percent = 0, priority = 0, position = 0;
    std::vector<std::string> segmentsIds;
    int ver = 0;

    static void Describe(ClassInfo<ServerProductDto>& c);
};
struct ServerOfferDto {
    std::string id, name;
    int priority = 0;
    std::string assetsName;
    std::vector<std::string> placements;
    std::vector<ServerProductDto> products;
    int64_t startTime = 0, endTime = 0; // Unix milliseconds; 0: no end
    int lvl = 0;
    bool isOneTime = false;
    int ver = 0, maxBuy = 0;
    std::string localization;
    std::vector<std::string> segments;

    static void Describe(ClassInfo<ServerOfferDto>& c);
};
// A kind of player. A bound of 0 is none.
struct SegmentDto {
    std::string id;
    bool isDepositor = false;
    int ldtmin = 0, ldtmax = 0;                           // whole days since the last purchase
    int bvmin = 0, bvmax = 0;                             // the app's build
    float ldvmin = 0, ldvmax = 0, mdvmin = 0, mdvmax = 0; // the last and the largest deposit
    float regmin = 0, regmax = 0;                         // days without a purchase
    float mpvmin = 0, mpvmax = 0;                         // the payment tier
    std::string platform;

    static void Describe(ClassInfo<SegmentDto>& c);
};
struct ServerOffersDto {
    std::vector<ServerOfferDto> offers;
    std::vector<SegmentDto> segments;

    static void Describe(ClassInfo<ServerOffersDto>& c);
};
