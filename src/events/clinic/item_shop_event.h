#pragma once
#include "events/clinic/item_shop_rewards.h"
#include "events/sunflower/line_event.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"

struct FlyEffectToyShopData;
struct ItemShopData;

// Toys that are earned in rooms, so many rooms each, in an order that chance has. A full row of them says thank you:
// the player fetches that in the event's window. So the collecting ends some time before the event does.
namespace ItemShop {

class UIToyShopResources;

struct ItemShopCustomData {
    static void Describe(ClassInfo<ItemShopCustomData>& c) { FIELDS(c, rewardLimitTime); }
    int rewardLimitTime = 0; // seconds before the event's end in which nothing is collected any more
};

class ItemShopEventItem : public SpecialEventItem {
public:
    static void Describe(ClassInfo<ItemShopEventItem>& c);

    // ---- As content describes it
    std::string popupStartName, popupInfoName; // windows; the first introduces it, and may be empty
    int itemsCount = 0;                        // toys, whose ids begin at 0
    int winsToGetItem = 1;                     // rooms for each
    int winsInShortRun = 0;                    // the same in one of less than five days; 0: as many
    Ref<UIToyShopResources> itemShopResources;
    Ref<ItemShopRewards> rows; // those of its ItemShopRewardPart

    // ---- How far the player is
    int SucsessfulAttempts = 0;                     // won rooms
    int CurrentItemId = 0, CurrentItemProgress = 0; // the toy that is being earned
    std::vector<int> ReceivedItems;                 // in the order in which they came
    std::vector<int> AvailableItems;                // the others
    std::vector<int> AvailableItemsForFly;          // received, but not yet seen in the window
    std::vector<int> GiftIndexReceiveList;          // rows that have celebrated
    int LastParts = 0;                              // that the last room gave
    bool CanShowProgressBar = true;                 // beside the windows of a level
    Event<int> OnNewItemSelected;

    int WinsForItem() const;
    bool CanReceiveItem() const { return CurrentItemProgress >= WinsForItem(); }
    bool CollectedAllItems() const { return int(ReceivedItems.size()) == itemsCount; }
    bool IsItemReceived(int id) const { return std::ranges::count(ReceivedItems, id) > 0; }
    bool ItemsRowCompeted(int itemId) const; // the row that holds it is full
    bool IsFull(const ItemShopRewardData& row) const;
    Ref<ItemShopRewardPart> RewardPart() const { return GetPart<ItemShopRewardPart>(); }
    bool ReceiveReward(const std::vector<int>& relatedItemIds); // a full row's thanks, once; it is saved with it

    void CountWin(int parts = 1); // a room, and how many parts of the toy were in it
    void ReceiveItem(int itemId);
    void ItemWasShown(int itemId); // the ward needn't unveil it any more
    void UpdateCurrentItemData();  // draws the next toy if this one is received
    int SelectCurrentItemId();

    // ---- When
    bool MainLogicAvailable() const { return Phase() == EventPhase::Counts; } // it collects
    bool RewardLogicAvailable() const;                                        // a row still waits for the player
    bool IsAvailableWithTimeLimit() const { return GetSecondsLimitedLeft() > 0; }
    int GetSecondsLimitedLeft() const; // of the collecting
    bool IsJoined() const override { return SucsessfulAttempts > 0; }

    // ---- Its windows
    void TryShowPopup() override;
    void ShowMainPopUp();
    void ShowMainPopupForce();
    void ShowStartPopup();
    virtual void ShowStartPopupForce(PopupCallback onCompletelyClose, bool openedFromDialogIcon);
    void ShowInfoPopup();
    void RewardReceiveCompleted(); // the window with a row's thanks has closed

    // ---- Its life
    void SetServerSettings(const SpecialEventDTO& dto) override;
    void StartEvent() override;
    void UpdatedPrepared() override;
    void EndEvent() override;
    void ResetEvent() override;
    void NotificationTimerEnd() override;
    void Keep(EventRecord& record) override;

protected:
    bool StillCounts() const override { return IsAvailableWithTimeLimit() && !CollectedAllItems(); }
    bool OwesPlayer() const override { return RewardLogicAvailable(); }

private:
    void Read(const ItemShopData& saved);
    void Write(ItemShopData& saved) const;
    void FillAvailableItems();
    void ResetAllValuesToDefault();
    void CloseWindows();
    void PrepareAllFlyToysToShow();
    void OweThanks() const;
    void TrackReceiveItem() const;

    ItemShopCustomData itemShopCustomData;
    int LastAddedItemId = -1; // since the player was in the garden
    bool isStartDialogShown = false;
};

class ToyShopEventAnalyticsPart : public RadiduLineEventAnalyticsPart {};

// Each won room is a step towards the toy.
class ItemShopHOTaskLogic : public EventPartHOTaskLogic {
public:
    void OnInit() override { itemShopEventItem = EventItem.As<ItemShopEventItem>(); }
    void OnHOEntered() override;
    void OnWon(const Harvest& won) override { itemShopEventItem->CountWin(won.parts); }
    Ref<ItemShopEventItem> itemShopEventItem;
};

} // namespace ItemShop
