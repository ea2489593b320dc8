/*
 * Runs an event in which wins earn toys, and full rows of toys earn rewards. CountWin fills up the
 * current toy and ReceiveItem hands it over; the toy then waits in AvailableItemsForFly until it
 * has been shown, and only after that is the next one drawn. ReceivedItems is the source from
 * which AvailableItems is rebuilt, so it has to be set first. What full rows still owe at the end
 * is passed on as a claim before the values are reset.
 */
#include "events/clinic/item_shop_event.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/toys.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "economy/processes/reward_processes.h"
#include "economy/windows/fly_object_dialog.h"
#include "events/clinic/item_shop_data.h"
#include "events/clinic/late_thanks.h"
#include "events/clinic/toy_shop.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/window_parts.h"
#include "network/server/server_records.h"
#include "persistence/storage_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace ItemShop {

// ---- Toys

void ItemShopEventItem::Describe(ClassInfo<ItemShopEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, popupStartName, popupInfoName, itemsCount, winsToGetItem, winsInShortRun, itemShopResources, rows);
}

// A row without toys counts as full, as there is none missing.
bool ItemShopEventItem::IsFull(const ItemShopRewardData& row) const {
    return std::ranges::all_of(row.relatedItemIds, [this](int toy) { return IsItemReceived(toy); });
}

bool ItemShopEventItem::ItemsRowCompeted(int itemId) const {
    const ItemShopRewardData* row = RewardPart() ? RewardPart()->GetRewardData(itemId) : nullptr;
    return row && IsFull(*row);
}

// Pays a row once: an unknown row, one that isn't full and one already paid are refused with
// false.
bool ItemShopEventItem::ReceiveReward(const std::vector<int>& relatedItemIds) {
    const ItemShopRewardData* row = RewardPart()->GetRewardData(relatedItemIds);
    if (!row || !IsFull(*row) || RewardPart()->IsRewardReceived(relatedItemIds)) {
        Log::Error("Item shop reward receive error");
        return false;
    }
    {
        // The inner braces end the hold before SaveAll is called.
        const Hold together = Save()->SaveTogether();
        RewardPart()->ReceiveReward(relatedItemIds, id);
    }
    Save()->SaveAll(false);
    return true;
}

void ItemShopEventItem::CountWin(int parts) {
    ++SucsessfulAttempts;
    // Takes no more parts than the toy still needs, but at least one. With 5 needed, 3 there and 4
    // won, 2 are added; LastParts keeps that 2 and not the 4.
    LastParts = std::min(parts, std::max(WinsForItem() - CurrentItemProgress, 1));
    CurrentItemProgress += LastParts;
    if (CanReceiveItem()) ReceiveItem(CurrentItemId);
}

// Leaves CurrentItemId and its progress on the finished toy; UpdateCurrentItemData moves on later.
// A toy received before is ignored, so it is neither tracked nor flown twice.
void ItemShopEventItem::ReceiveItem(int itemId) {
    if (IsItemReceived(itemId)) return;
    ReceivedItems.push_back(itemId);
    std::erase(AvailableItems, itemId);
    TrackReceiveItem();
    LastAddedItemId = itemId;
    AvailableItemsForFly.push_back(itemId);
}

// To be called once the toy has been unveiled, as this is what makes way for the next one.
void ItemShopEventItem::ItemWasShown(int itemId) {
    std::erase(AvailableItemsForFly, itemId);
    LastAddedItemId = -1;
    UpdateCurrentItemData();
}

void ItemShopEventItem::UpdateCurrentItemData() {
    // An unfinished toy keeps its progress, so this can be called at any time.
    if (!IsItemReceived(CurrentItemId)) return;
    CurrentItemProgress = 0;
    CurrentItemId = SelectCurrentItemId();
}

int ItemShopEventItem::SelectCurrentItemId() {
    // With every toy received the old id stays.
    if (AvailableItems.empty()) return CurrentItemId;
    const int id = AvailableItems[size_t(Random::Range(0, int(AvailableItems.size())))];
    // CurrentItemId still holds the old toy while the listeners run, so they have to use the id
    // they are given.
    OnNewItemSelected.Raise(id);
    return id;
}

void ItemShopEventItem::FillAvailableItems() {
    AvailableItems.clear();
    for (int id = 0; id < itemsCount; ++id)
        if (!IsItemReceived(id)) AvailableItems.push_back(id);
}

void ItemShopEventItem::TrackReceiveItem() const {
    AnalyticsController::Call(&IGeneralAnalyticsHandler::ToyGet, AnalyticsUtils::GetToyShopData(*this));
}

// ---- When

int ItemShopEventItem::WinsForItem() const {
    // Shorter than five days, or 432000 seconds: a run of four days takes winsInShortRun, one of
    // exactly five takes winsToGetItem. A winsInShortRun of 0 turns the difference off.
    const bool isShort = winsInShortRun > 0 && IsTimedEvent() && EndDate() - StartDate() < 5 * 86400;
    return isShort ? winsInShortRun : winsToGetItem;
}

int ItemShopEventItem::GetSecondsLimitedLeft() const {
    // The limited time ends before the event does: with the end at 1000000, a limit of 86400 and
    // the time at 900000, 13600 seconds are left.
    return IsTimedEvent() ? Saturated(EndDate() - itemShopCustomData.rewardLimitTime - DateTimeUtils::GetServerTime())
                          : std::numeric_limits<int>::max();
}

// True while some full row has not been fetched.
bool ItemShopEventItem::RewardLogicAvailable() const {
    return Runs() && rows && std::ranges::any_of(rows->rewards, [this](const ItemShopRewardData& row) {
               return IsFull(row) && !RewardPart()->IsRewardReceived(row.relatedItemIds);
           });
}

// ---- Its windows

void ItemShopEventItem::TryShowPopup() {
    // The start window is passed over if it was shown, if the player has joined or if the event
    // names none.
    if (isStartDialogShown || IsJoined() || popupStartName.empty())
        ShowMainPopUp();
    else
        ShowStartPopup();
}

void ItemShopEventItem::ShowStartPopup() {
    // Set when the window is queued, not when it is seen, so a second call goes on to the main
    // window.
    isStartDialogShown = true;
    Windows()->GetWindow(popupStartName)->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

void ItemShopEventItem::ShowMainPopUp() {
    Windows()->GetWindow(popupName)->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

void ItemShopEventItem::ShowMainPopupForce() {
    Windows()->GetWindow(popupName)->Open({}, {Ref<SpecialEventItem>(this)});
}

// Unlike ShowStartPopup, this doesn't mark the start dialog as shown.
void ItemShopEventItem::ShowStartPopupForce(PopupCallback onCompletelyClose, bool openedFromDialogIcon) {
    Windows()
        ->GetWindow(popupStartName)
        ->Open(std::move(onCompletelyClose), {Ref<SpecialEventItem>(this), openedFromDialogIcon});
}

void ItemShopEventItem::ShowInfoPopup() {
    Windows()->GetWindow(popupInfoName)->Open({}, {Ref<SpecialEventItem>(this), true});
}

void ItemShopEventItem::RewardReceiveCompleted() {
    Windows()->HUDManager->UpdateElements();
    if (IsAvailable()) return ShowMainPopupForce();
    // With everybody well and thanked, the last scene needn't wait for the last day.
    if (const auto ending = GetPart<EndCutscenePart>()) ending->PlayCutScene();
}

// The windows were opened with a reference to this event, so they mustn't outlast the values they
// show.
void ItemShopEventItem::CloseWindows() {
    for (const std::string* id : {&popupStartName, &popupInfoName, &popupName})
        if (Windows()->IsOpened(*id)) Windows()->GetWindow(*id)->CloseImmediately();
}

// ---- Its life

void ItemShopEventItem::SetServerSettings(const SpecialEventDTO& dto) {
    SpecialEventItem::SetServerSettings(dto);
    itemShopCustomData = dto.GetCustomData<ItemShopCustomData>();
    // A negative limit would put the limited end after the event's own.
    itemShopCustomData.rewardLimitTime = std::max(itemShopCustomData.rewardLimitTime, 0);
}

void ItemShopEventItem::StartEvent() {
    SpecialEventItem::StartEvent();
    // Draws from AvailableItems, which ResetAllValuesToDefault or Read must have filled before.
    CurrentItemId = SelectCurrentItemId();
}

void ItemShopEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    // Without a new one, the toys have flown already, and wait for the ward to open.
    if (LastAddedItemId != -1) PrepareAllFlyToysToShow();
    // LastAddedItemId must outlive this call, since the exchange below asks once more whether
    // there was a new toy and clears it.
    UpdateCurrentItemData();
    Windows()->HUDManager->UpdateSkin();
    // Who has opened the ward meanwhile has unveiled it there.
    if (std::exchange(LastAddedItemId, -1) != -1 && !popupName.empty())
        Game()->GardenSceneGameEventsQueue()->invitations.Ask(InvitationKind::Owed, id + ".cured",
                                                              {this, [this] {
                                                                   if (!AvailableItemsForFly.empty()) ShowMainPopUp();
                                                               }});
    CanShowProgressBar = MainLogicAvailable();
}

// All waiting toys are added to one window, which is queued once at the end. They stay in the list
// until ItemWasShown takes them out.
void ItemShopEventItem::PrepareAllFlyToysToShow() {
    if (AvailableItemsForFly.empty()) return;
    const Ref<FlyObjectDialog> window = Windows()->GetWindow<FlyObjectDialog>("FlyObjectDialog");
    for (const int toy : AvailableItemsForFly) {
        FlyEffectToyShopData flight;
        flight.specialEventItem = this;
        flight.itemIdForFly = toy;
        flight.scale = 0.7f;
        flight.duration = 0.5f;
        flight.flyAnimType = FlyingElementAnimType::ToyShopToysAdded;
        window->RewardOperation<ToyShopFlyToysProcess>()->Add(flight);
    }
    window->OpenInQueue();
}

// The last day is there to fetch what full rows give. Whoever missed it gets that all the same.
void ItemShopEventItem::OweThanks() const {
    if (!rows || !RewardPart()) return;
    const auto thanks = MakeShared<LateThanks>();
    for (const ItemShopRewardData& row : rows->rewards) {
        if (!IsFull(row) || RewardPart()->IsRewardReceived(row.relatedItemIds)) continue;
        thanks->toys = row.relatedItemIds;
        for (const Products::Product& product : row.products) {
            // Products of the same source are added up over all rows owed: 100 from one and 50
            // from another become a single 150.
            const auto same = std::ranges::find(thanks->products, product.source, &Products::Product::source);
            if (same == thanks->products.end())
                thanks->products.push_back(product);
            else
                same->count += product.count;
        }
    }
    thanks->id = id;
    // Nothing owed, no claim.
    if (!thanks->products.empty()) Claims::Open(thanks);
}

void ItemShopEventItem::EndEvent() {
    const auto ending = GetPart<EndCutscenePart>();
    // Read before the reset and the base's EndEvent, and used only after both.
    const bool hasSaidGoodbye = ending && ending->IsCutSceneViewed;
    // Has to come before the reset, which empties the ReceivedItems that tell a full row.
    OweThanks();
    ResetAllValuesToDefault();
    CloseWindows();
    SpecialEventItem::EndEvent();
    if (hasSaidGoodbye) SaidGoodbye();
}

void ItemShopEventItem::ResetEvent() {
    ResetAllValuesToDefault();
    CloseWindows();
    SpecialEventItem::ResetEvent();
}

void ItemShopEventItem::ResetAllValuesToDefault() {
    SucsessfulAttempts = CurrentItemId = CurrentItemProgress = 0;
    ReceivedItems.clear();
    AvailableItemsForFly.clear();
    GiftIndexReceiveList.clear();
    // Only after ReceivedItems is cleared, or the toys of the last run would be missing from the
    // new one.
    FillAvailableItems();
    LastAddedItemId = -1;
    itemShopCustomData = {};
    CanShowProgressBar = true;
    isStartDialogShown = false;
}

void ItemShopEventItem::NotificationTimerEnd() { Windows()->HUDManager->UpdateSkin(); }

// ---- Its record in the save

void ItemShopEventItem::Keep(EventRecord& record) {
    // One path for both directions: the record says whether it is being read or written.
    ItemShopData& saved = record.Universal<ItemShopData>(); // before the base, as its rows write into this record
    SpecialEventItem::Keep(record);
    if (record.Reads())
        Read(saved);
    else
        Write(saved);
}

// Takes over the saved values, then rebuilds what isn't saved.
void ItemShopEventItem::Read(const ItemShopData& saved) {
    const auto ids = [this](const SavedList<int>& list) {
        std::vector<int> known;
        if (list)
            for (const int id : *list)
                if (id >= 0 && id < itemsCount && !std::ranges::count(known, id)) known.push_back(id);
        return known;
    };
    SucsessfulAttempts = saved.sucsessfulAttempts;
    CurrentItemId = saved.currentItemId;
    CurrentItemProgress = saved.currentItemProgress;
    // Once the server's settings are there, their limit wins over the saved one.
    if (!ServerSettingsLoaded) itemShopCustomData.rewardLimitTime = std::max(saved.rewardLimitTime, 0);
    ReceivedItems = ids(saved.receivedToys);
    GiftIndexReceiveList = ids(saved.giftIndexReceiveList);
    isStartDialogShown = saved.isStartDialogShown;
    FillAvailableItems();
    // A save made between receiving a toy and showing it still names that toy as current; this
    // draws the next one.
    UpdateCurrentItemData();
}

// Leaves out receivedRewards, which this class doesn't hold. The lists are written as new copies,
// so later changes to the event don't reach the record until the next write.
void ItemShopEventItem::Write(ItemShopData& saved) const {
    saved.sucsessfulAttempts = SucsessfulAttempts;
    saved.currentItemId = CurrentItemId;
    saved.currentItemProgress = CurrentItemProgress;
    saved.rewardLimitTime = itemShopCustomData.rewardLimitTime;
    saved.receivedToys = MakeShared<std::vector<int>>(ReceivedItems);
    saved.giftIndexReceiveList = MakeShared<std::vector<int>>(GiftIndexReceiveList);
    saved.isStartDialogShown = isStartDialogShown;
}

void ItemShopHOTaskLogic::OnHOEntered() {
    EventPartHOTaskLogic::OnHOEntered();
    itemShopEventItem->CanShowProgressBar = itemShopEventItem->MainLogicAvailable();
    // Moves on from a finished toy that was already received, so that new wins count for the next
    // one.
    if (itemShopEventItem->CanReceiveItem()) itemShopEventItem->UpdateCurrentItemData();
}

} // namespace ItemShop
