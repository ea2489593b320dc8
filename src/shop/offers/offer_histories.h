/*
 * Holds the records in which the save keeps the progress of offers, one struct for each way to
 * show them. They are plain data, and whoever runs an offer reads and writes the members directly.
 * Each Describe ties the members to the short keys under which they are saved.
 */
#pragma once
#include "persistence/saved_list.h"

// What the save remembers of each way to show offers.

struct IAPOfferHistory {
    std::string prevOffer;
    std::string activeOfferId;
    // Unix times are 64 bits wide, and 0 stands here until an offer has been launched.
    int64_t activeLaunchUnixTime = 0;
    int64_t cooldownEndUnixTime = 0;
    bool condition = false; // set for good once progression offers were unlocked
    int cycle = 0;
    std::vector<std::string> viewedOffers;

    static void Describe(ClassInfo<IAPOfferHistory>& c) {
        c.MayBeNone();
        c.Field("PrevOffer", &IAPOfferHistory::prevOffer).Key("pOffer");
        c.Field("ActiveOfferId", &IAPOfferHistory::activeOfferId).Key("activeid");
        c.Field("ActiveLaunchUnixTime", &IAPOfferHistory::activeLaunchUnixTime).Key("activelaunchtime");
        // The key says launch, but the member holds the end of the cooldown. The keys are what
        // existing saves contain, so a member can be renamed freely while its key has to stay.
        c.Field("CooldownEndUnixTime", &IAPOfferHistory::cooldownEndUnixTime).Key("cooldownlaunchtime");
        c.Field("Condition", &IAPOfferHistory::condition).Key("condition");
        c.Field("Cycle", &IAPOfferHistory::cycle).Key("cycle");
        c.Field("ViewedOffers", &IAPOfferHistory::viewedOffers).Key("viewedOffers");
    }
};

struct IAPServerOfferHistory {
    std::string offerId;
    std::string packId; // the purchase history's key of the current pack
    int version = 0;
    // The difference to the purchase history tells what was bought during the offer: with 3 here
    // and 5 there, it is 2.
    int savedPurchaseCount = 0; // purchases of the pack before the offer began

    static void Describe(ClassInfo<IAPServerOfferHistory>& c) {
        c.Field("OfferId", &IAPServerOfferHistory::offerId).Key("offerId");
        c.Field("PackId", &IAPServerOfferHistory::packId).Key("packId");
        c.Field("Version", &IAPServerOfferHistory::version).Key("v");
        c.Field("SavedPurchaseCount", &IAPServerOfferHistory::savedPurchaseCount).Key("spc");
    }
};

struct IAPMultiOfferHistory {
    std::string offerId;
    // Several keys, where the history of a server offer above has a single packId.
    SavedList<std::string> packIds;
    int version = 0;

    static void Describe(ClassInfo<IAPMultiOfferHistory>& c) {
        c.Field("OfferId", &IAPMultiOfferHistory::offerId).Key("offerId");
        c.Field("PackIds", &IAPMultiOfferHistory::packIds).Key("packIds");
        c.Field("Version", &IAPMultiOfferHistory::version).Key("v");
    }
};

struct ShowOfferSaveData {
    // One entry for each trigger, so a later show replaces the earlier one.
    SavedMap<std::string, std::string> triggerControllerPair; // who showed an offer last for each trigger

    static void Describe(ClassInfo<ShowOfferSaveData>& c) {
        c.Field("TriggerControllerPair", &ShowOfferSaveData::triggerControllerPair).Key("tcp");
    }
};
