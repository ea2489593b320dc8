#pragma once
#include "engine/assets/asset.h"
#include "hidden_object/ho_mode_type.h"

struct PredefinedLayout {
    static void Describe(ClassInfo<PredefinedLayout>& c) { FIELDS(c, _conditionValue, _layout); }
    int _conditionValue = 0; // the attempt
    int _layout = 0;
};

struct PredefinedItems {
    static void Describe(ClassInfo<PredefinedItems>& c) { FIELDS(c, _conditionValue, _items); }
    int _conditionValue = 0;
    std::vector<std::string> _items;
};

struct OverlayOrder {
    static void Describe(ClassInfo<OverlayOrder>& c) { FIELDS(c, _name, _order); }
    std::string _name; // of its sprite
    int _order = 0;
};

struct ItemPredefinedOrder {
    static void Describe(ClassInfo<ItemPredefinedOrder>& c) {
        FIELDS(c, _itemName, _itemOrder, _shadowOrder, _overlayOrders);
    }
    const OverlayOrder* GetOverlayOrder(std::string_view name) const;

    std::string _itemName;
    int _itemOrder = 0, _shadowOrder = 0;
    std::vector<OverlayOrder> _overlayOrders;
};

struct PredefinedOrder {
    static void Describe(ClassInfo<PredefinedOrder>& c) { FIELDS(c, mode, layoutIndex, itemOrders); }
    HOModeType mode = HOModeType::words;
    int layoutIndex = 0;
    std::vector<ItemPredefinedOrder> itemOrders;
};

// What is not left to chance in a room, so that a tutorial can point at it: the layout and the task of certain
// attempts, and the sorting orders of single things. A level works on its own copy, which it tells where it stands.
class PredefinedItemPosition {
public:
    static void Describe(ClassInfo<PredefinedItemPosition>& c) {
        FIELDS(c, _predefinedLayout, _predefinedItems, _predefinedOrders);
    }
    void SetAttempt(int value) { attempt = value; }
    void SetMode(HOModeType value) { mode = value; }
    void SetLayoutIndex(int index) { layoutIndex = index; }

    int GetPredefinedLayout() const; // or -1
    std::vector<std::string> GetPredefinedItems() const;
    const ItemPredefinedOrder* GetPredefinedOrderConfig(std::string_view itemName) const;

    std::vector<PredefinedLayout> _predefinedLayout;
    std::vector<PredefinedItems> _predefinedItems;
    std::vector<PredefinedOrder> _predefinedOrders;

private:
    HOModeType mode = HOModeType::words;
    int layoutIndex = 0, attempt = 0;
};

// "items_positions_3"; most rooms have none.
class PredefinedItemPositionSO : public engine::Asset {
public:
    static void Describe(ClassInfo<PredefinedItemPositionSO>& c);
    const PredefinedItemPosition& GetConfig() const { return config; }
    PredefinedItemPosition config;
};
