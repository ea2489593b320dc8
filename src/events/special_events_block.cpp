/*
 * Finds, adds and removes the saved records of events, and inside each record the values and part
 * records by their keys. Searches go from the front and take the first match, so adding takes care
 * that a key or part id stands once. Null entries can occur in the lists: the block passes over
 * them, while a record clears them from its parts before it searches.
 */
#include "events/special_events_block.h"

#include "events/clinic/item_shop_data.h"
#include "events/fair/tournament_event_save_item.h"
#include "events/ho_event_save_data.h"
#include "events/lock_quest_part_save_data.h"
#include "events/pim/buddy_event_save_item.h"
#include "events/pond/dice_event_save_item.h"
#include "events/roofs/vorud_uruzade_save_data.h"
#include "events/savings/piggy_bank_data.h"
#include "events/subscription/subscription_event_save_item.h"
#include "events/wishes/daily_task_data.h"
#include "sdk/account/quillon_id_data.h"

void BaseUniversalSaveItem::Describe(ClassInfo<BaseUniversalSaveItem>& c) {
    c.Form(engine::SaveForm::Tagged);
    c.SubClass<TournamentEventSaveItem>();
    c.SubClass<SubscriptionEventSaveItem>();
    c.SubClass<PiggyBankData>();
    c.SubClass<BuddyEventSaveItem>();
    c.SubClass<DailyTaskData>();
    c.SubClass<QuillonIdData>();
    c.SubClass<ItemShopData>();
    c.SubClass<DiceEventSaveItem>();
    c.SubClass<VorudUruzadeSaveData>();
    c.SubClass<DiceAlpacasEventSaveItem>();
}

void EventPartSaveData::Describe(ClassInfo<EventPartSaveData>& c) {
    c.Form(engine::SaveForm::Tagged);
    c.SubClass<HOEventSaveData>();
    c.SubClass<LockQuestPartSaveData>();
    c.Field("partId", &EventPartSaveData::partId).Key("pId");
}

// Replaces the value of a key that is there, so SetBool with true and then false leaves one pair,
// with "0". The list is made first because push_back needs it.
void SpecialEventSaveItem::SetValue(const std::string& keyCode, std::string value) {
    CreateIfMissing(pairs);
    if (SpecialEventSavePair* pair = FindItem(pairs, &SpecialEventSavePair::key, keyCode))
        pair->value = std::move(value);
    else
        pairs->push_back({keyCode, std::move(value)});
}

// A missing key and a stored empty text look alike here; HasValue tells them apart.
std::string SpecialEventSaveItem::GetValue(std::string_view keyCode) const {
    const SpecialEventSavePair* pair = FindItem(pairs, &SpecialEventSavePair::key, keyCode);
    return pair ? pair->value : std::string();
}

// A second record with the same partId is dropped without notice, so a caller that needs the kept
// one has to ask GetEventPartSave. The data must not be null.
void SpecialEventSaveItem::AddEventPartSave(const Shared<EventPartSaveData>& data) {
    CreateIfMissing(partData);
    if (!GetEventPartSave(data->partId)) partData->push_back(data);
}

Shared<EventPartSaveData> SpecialEventSaveItem::GetEventPartSave(std::string_view dataID) {
    if (!partData) return {};
    // The search below reads partId through each pointer, so nulls have to go first. This is why
    // the method isn't const.
    std::erase(*partData, nullptr);
    const auto found = std::ranges::find(*partData, dataID, [](const auto& data) { return data->partId; });
    return found == partData->end() ? Shared<EventPartSaveData>() : *found;
}

Shared<SpecialEventSaveItem> SpecialEventsBlock::GetById(std::string_view id) const {
    for (const Shared<SpecialEventSaveItem>& item : list)
        if (item && item->id == id) return item;
    return {};
}

// Doesn't look for an existing record: a second one with the same id would stay hidden behind the
// first in GetById.
Shared<SpecialEventSaveItem> SpecialEventsBlock::CreateById(const std::string& id) {
    list.push_back(MakeShared<SpecialEventSaveItem>());
    list.back()->id = id;
    return list.back();
}

void SpecialEventsBlock::RemoveById(std::string_view id) {
    // Takes out each record with this id, not just the first; nulls stay for FixNullElements.
    std::erase_if(list, [id](const auto& item) { return item && item->id == id; });
}
