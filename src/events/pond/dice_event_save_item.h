/*
 * These records hold what a race round the ring needs to carry on later: the tickets, the place on
 * the ring and the run of boxes without decor, on top of the base tournament record. The alpacas'
 * record adds its own two lists and a flag, and lends the lists out through IItemShopData, so that
 * item shop code can work on them without knowing the event.
 */
#pragma once
#include "events/clinic/i_item_shop_data.h"
#include "events/fair/tournament_event_save_item.h"

struct DiceEventSaveItem : TournamentEventSaveItem {
    int currency = 0; // tickets
    int position = 0, lap = 0;
    int notDecorRewardCounter = 0; // boxes in a row without decor

    static void Describe(ClassInfo<DiceEventSaveItem>& c) {
        c.Base<TournamentEventSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(10);
        c.Field("currency", &DiceEventSaveItem::currency).Key("curr");
        c.Field("position", &DiceEventSaveItem::position).Key("pos");
        c.Field("lap", &DiceEventSaveItem::lap).Key("lap");
        c.Field("notDecorRewardCounter", &DiceEventSaveItem::notDecorRewardCounter).Key("ndrc");
    }
};

struct DiceAlpacasEventSaveItem : DiceEventSaveItem, IItemShopData {
    SavedList<int> receivedAlpacas, receivedRewards;
    bool isNewToysPresent = false;

    // Hands out the list itself and no copy, so what a caller adds through the interface stands in
    // this record.
    SavedList<int>& ReceivedToys() override { return receivedAlpacas; }
    SavedList<int>& ReceivedRewards() override { return receivedRewards; }

    static void Describe(ClassInfo<DiceAlpacasEventSaveItem>& c) {
        c.Base<DiceEventSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(12);
        c.Field("receivedAlpacas", &DiceAlpacasEventSaveItem::receivedAlpacas).Key("ra");
        c.Field("receivedRewards", &DiceAlpacasEventSaveItem::receivedRewards).Key("rr");
        c.Field("IsNewToysPresent", &DiceAlpacasEventSaveItem::isNewToysPresent).Key("nt");
    }
};
