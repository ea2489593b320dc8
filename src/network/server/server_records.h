#pragma once
#include "prelude.h"

// What the game server tells at the start.
struct SpecialEventDTO {
    std::string id;
    int startDate = 0, endDate = 0;

    static void Describe(ClassInfo<SpecialEventDTO>& c) { FIELDS(c, id, startDate, endDate); }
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
