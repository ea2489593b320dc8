#pragma once
#include "engine/formats/records.h"
#include "prelude.h"

// What the game server tells at the start.

// One run of a special event. Times are Unix milliseconds.
struct SpecialEventDTO {
    std::string id, type;
    int minm3 = 0, maxm3 = 0; // nobody reads these
    int64_t start = 0, end = 0;
    int priority = 0;
    int order = 0; // which run it is
    std::string customData; // JSON, for the event's kind

    static void Describe(ClassInfo<SpecialEventDTO>& c) {
        FIELDS(c, id, type, minm3, maxm3, start, end, priority);
        c.Field("or", &SpecialEventDTO::order);
        FIELDS(c, customData);
    }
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
struct ServerOfferDto {
    std::string id;

    static void Describe(ClassInfo<ServerOfferDto>& c) { FIELDS(c, id); }
};
struct SegmentDto {
    std::string id;

    static void Describe(ClassInfo<SegmentDto>& c) { FIELDS(c, id); }
};
struct ServerOffersDto {
    std::vector<ServerOfferDto> offers;
    std::vector<SegmentDto> segments;

    static void Describe(ClassInfo<ServerOffersDto>& c) { FIELDS(c, offers, segments); }
};
