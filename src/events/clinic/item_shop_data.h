/*
 * The save record of an item shop event: the toy being worked on, what was received and whether
 * the start dialog was shown. The event copies its own fields in and out, while the two lists of
 * the interface are handed out by reference, so that whoever changes them changes the record.
 */
#pragma once
#include "events/clinic/i_item_shop_data.h"
#include "events/special_events_block.h"

struct ItemShopData : BaseUniversalSaveItem, IItemShopData {
    int sucsessfulAttempts = 0;
    int currentItemId = 0, currentItemProgress = 0;
    // Seconds before the event's end at which the limited time runs out. The event takes it from
    // here only while the server's settings aren't loaded.
    int rewardLimitTime = 0;
    // Starts as an empty list and not as null, so it can be added to at once.
    SavedList<int> receivedToys = MakeShared<std::vector<int>>();
    SavedList<int> receivedRewards = MakeShared<std::vector<int>>();
    bool isStartDialogShown = false;
    SavedList<int> giftIndexReceiveList = MakeShared<std::vector<int>>();

    SavedList<int>& ReceivedToys() override { return receivedToys; }
    SavedList<int>& ReceivedRewards() override { return receivedRewards; }

    static void Describe(ClassInfo<ItemShopData>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(9);
        c.Field("sucsessfulAttempts", &ItemShopData::sucsessfulAttempts).Key("sa");
        c.Field("currentItemId", &ItemShopData::currentItemId).Key("cId").ByItself(); // the next toy is drawn
        c.Field("currentItemProgress", &ItemShopData::currentItemProgress).Key("cIp").ByItself();
        c.Field("rewardLimitTime", &ItemShopData::rewardLimitTime).Key("rlt");
        c.Field("receivedToys", &ItemShopData::receivedToys).Key("rt");
        c.Field("receivedRewards", &ItemShopData::receivedRewards).Key("rr");
        c.Field("isStartDialogShown", &ItemShopData::isStartDialogShown).Key("iss");
        c.Field("giftIndexReceiveList", &ItemShopData::giftIndexReceiveList).Key("gir");
    }
};
