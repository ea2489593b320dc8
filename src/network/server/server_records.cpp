/*
 * Ties the records of events, offers and segments to the keys of the server's data, one Describe
 * for each: FIELDS uses a member's own name as the key, c.Field one that differs.
 */
#include "network/server/server_records.h"

void SpecialEventDTO::Describe(ClassInfo<SpecialEventDTO>& c) {
    FIELDS(c, id, type, minm3, maxm3, start, end, priority);
    // `or` is an operator in C++, so no member can have the key's name.
    c.Field("or", &SpecialEventDTO::order);
    FIELDS(c, customData);
}

void ServerProductDto::Describe(ClassInfo<ServerProductDto>& c) {
    FIELDS(c, key, ios, type, android);
    // The key `ios` fills the string above; with the `$` it is the price.
    c.Field("$ios", &ServerProductDto::iosPrice);
    c.Field("$android", &ServerProductDto::androidPrice);
    FIELDS(c, previousKey, rewards, percent, priority, position);
    c.Field("segments", &ServerProductDto::segmentsIds);
    FIELDS(c, ver);
}

void ServerOfferDto::Describe(ClassInfo<ServerOfferDto>& c) {
    FIELDS(c, id, name, priority, assetsName, placements, products, startTime, endTime, lvl, isOneTime, ver, maxBuy,
           localization, segments);
}

void SegmentDto::Describe(ClassInfo<SegmentDto>& c) {
    FIELDS(c, id, isDepositor, ldtmin, ldtmax, bvmin, bvmax, ldvmin, ldvmax, mdvmin, mdvmax, regmin, regmax, mpvmin,
           mpvmax, platform);
}

void ServerOffersDto::Describe(ClassInfo<ServerOffersDto>& c) { FIELDS(c, offers, segments); }
