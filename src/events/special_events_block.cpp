#include "events/special_events_block.h"

#include "events/board/dice_event_save_item.h"
#include "events/board/vorud_uruzade_save_data.h"
#include "events/collection/buddy_event_save_item.h"
#include "events/collection/item_shop_data.h"
#include "events/daily/daily_task_data.h"
#include "events/ho_event_save_data.h"
#include "events/lock_quest_part_save_data.h"
#include "events/subscription_event_save_item.h"
#include "events/tournaments/tournament_event_save_item.h"
#include "sdk/account/quillon_id_data.h"
#include "shop/piggy_bank/piggy_bank_data.h"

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
