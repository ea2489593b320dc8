#pragma once
#include "hidden_object/ho_mode_type.h"
#include "hidden_object/room/hidden_object.h"

class HoCollectionItemMB;

// The task of one classic level: what is still to be found, which of it the HUD shows in its slots, and which things of
// collections hang on it. Its counts only grow.
class HiddenObjectCollectorModel {
public:
    using Item = Shared<IHiddenObject>;
    using Items = OrderedMap<std::string, Item>; // by their ids
    static constexpr const char* None = "-1";    // an empty slot, and a tap on nothing

    virtual ~HiddenObjectCollectorModel() = default;
    void Init(const Items& taskItems, HOModeType mode,
              const std::vector<Ref<HoCollectionItemMB>>& collectionItems = {});
    void RemoveCurrentObject(const std::string& id); // it was found; the next one takes its slot

    // ---- What is left
    const Items& HoToCollect() const { return hoToCollect; }
    int AllItemsCount() const { return allItemsCount; }
    int CollectedItemsCount() const { return collectedItemsCount; }
    int GetRemainItemsCount() const { return allItemsCount - collectedItemsCount; }
    int GetCloseness() const { return allItemsCount ? collectedItemsCount * 100 / allItemsCount : 0; } // percent
    Item GetHiddenObject(const std::string& id) const;
    Ref<SceneObject> GetItemObject(const std::string& id) const;
    Items totalHO; // everything in the room

    // ---- What the slots show, in their order
    const std::vector<std::string>& GetCurrentItemsIdArray() const { return slots; }
    std::vector<std::string> GetCurrentItemsNames() const; // in the player's language; empty for an empty slot
    std::vector<Item> GetCurrentHiddenObjects() const;
    bool CurrentItemsToCollectContainId(const std::string& id) const {
        return std::ranges::find(slots, id) != slots.end();
    }
    Item GetFirstHO() const;

    // ---- By chance, of those that are shown. Each that is ignored also lowers what is asked for.
    std::vector<Item> GetRandomActiveObjectsList(int count, const std::vector<Item>& ignoreList = {}) const;
    std::vector<Item> GetAllActiveObjectsList() const { return GetRandomActiveObjectsList(int(slots.size())); }
    Item GetRandomActiveObject() const;

    // ---- Things of collections
    Ref<HoCollectionItemMB> ContainsCollectionItem(const std::string& hoId) const;
    std::vector<Ref<HoCollectionItemMB>> GetCollectedItem() const; // all that hang on something

protected:
    virtual size_t SlotsOf(HOModeType mode, size_t taskItems) const;

private:
    void FillSlot(std::string& slot) const;
    Items hoToCollect;
    std::vector<std::string> slots;
    OrderedMap<std::string, Ref<HoCollectionItemMB>> collectionItemForHO;
    int allItemsCount = 0, collectedItemsCount = 0;
};
