#pragma once
#include "prelude.h"

class IHiddenObject;

// The wanted things by their ids, in the order in which they are named.
using TaskItems = OrderedMap<std::string, Shared<IHiddenObject>>;

// How far the task of a level has come. Each wanted thing first waits in a queue, is then active (named on the HUD, and
// the only ones that can be tapped), and is at last collected.
class IHiddenObjectProgressData {
public:
    virtual ~IHiddenObjectProgressData() = default;
    Event<> OnAllItemsCollected;              // at the last tap, before its flight
    Event<std::string, bool> OnActiveItemAdd; // its id, and whether no more may be active now

    // `availableCount` of them are active at a time.
    virtual void InitializeItems(TaskItems items, int availableCount) = 0;
    virtual bool Collectable(const std::string& id) const = 0;
    virtual void Collect(const std::string& id) = 0; // only what is active
    virtual std::string UnlockNextItem() = 0;        // empty when there is no room, or none is left

    virtual const std::vector<std::string>& GetAvailableItems() const = 0; // the active ones
    virtual std::vector<std::string> GetAllItems() const = 0;
    virtual std::vector<std::string> GetRandomAvailableItems(int count) const = 0;
    virtual Shared<IHiddenObject> GetHiddenObject(const std::string& id) const = 0; // none unless it is wanted
    virtual int GetItemsCount() const = 0;
    virtual int GetCollectedItemsCount() const = 0;
    virtual int GetMaxAvailableItemsCount() const = 0;
    bool IsComplete() const { return GetCollectedItemsCount() == GetItemsCount(); }

    // What the next hint shows, for a tutorial; empty: any.
    virtual void SetHintItem(std::string id) = 0;
    virtual const std::string& GetHintItem() const = 0;
};

class HiddenObjectProgressData : public IHiddenObjectProgressData {
public:
    void InitializeItems(TaskItems items, int availableCount) override;
    bool Collectable(const std::string& id) const override;
    void Collect(const std::string& id) override;
    std::string UnlockNextItem() override;

    const std::vector<std::string>& GetAvailableItems() const override { return activeItems; }
    std::vector<std::string> GetAllItems() const override;
    std::vector<std::string> GetRandomAvailableItems(int count) const override;
    Shared<IHiddenObject> GetHiddenObject(const std::string& id) const override;
    int GetItemsCount() const override { return int(items.size()); }
    int GetCollectedItemsCount() const override { return collectedItemsCount; }
    int GetMaxAvailableItemsCount() const override { return availableCount; }

    void SetHintItem(std::string id) override { hintItem = std::move(id); }
    const std::string& GetHintItem() const override { return hintItem; }

private:
    TaskItems items;
    size_t unlocked = 0; // the others are the queue
    std::vector<std::string> activeItems;
    int collectedItemsCount = 0, availableCount = 0;
    std::string hintItem;
};

// Counts rounds of three.
class ThreeItemsHiddenObjectProgressData : public HiddenObjectProgressData {
public:
    // What doesn't fill a round is left out.
    void InitializeItems(TaskItems items, int availableCount) override;
    int GetItemsCount() const override { return HiddenObjectProgressData::GetItemsCount() / 3; }
    int GetCollectedItemsCount() const override { return HiddenObjectProgressData::GetCollectedItemsCount() / 3; }
};
