/*
 * Finds a room's fixed layout, task and sorting orders by linear search, where the first match
 * wins. The attempt must be set before the layout and task are asked for, the mode and layout
 * index before an order. A miss gives -1, an empty list or null.
 */
#include "hidden_object/data/predefined_positions.h"

const OverlayOrder* ItemPredefinedOrder::GetOverlayOrder(std::string_view name) const {
    const auto overlay = std::ranges::find(_overlayOrders, name, &OverlayOrder::_name);
    return overlay == _overlayOrders.end() ? nullptr : &*overlay;
}

// The attempt has to match exactly: with entries for 1 and 3, attempt 2 gives -1.
int PredefinedItemPosition::GetPredefinedLayout() const {
    const auto entry = std::ranges::find(_predefinedLayout, attempt, &PredefinedLayout::_conditionValue);
    return entry == _predefinedLayout.end() ? -1 : entry->_layout;
}

std::vector<std::string> PredefinedItemPosition::GetPredefinedItems() const {
    const auto entry = std::ranges::find(_predefinedItems, attempt, &PredefinedItems::_conditionValue);
    return entry == _predefinedItems.end() ? std::vector<std::string>() : entry->_items;
}

// Only the first block for this mode and layout counts. If it lacks the item the answer is null,
// even when a later block has it.
const ItemPredefinedOrder* PredefinedItemPosition::GetPredefinedOrderConfig(std::string_view itemName) const {
    for (const PredefinedOrder& orders : _predefinedOrders) {
        if (orders.mode != mode || orders.layoutIndex != layoutIndex) continue;
        const auto item = std::ranges::find(orders.itemOrders, itemName, &ItemPredefinedOrder::_itemName);
        return item == orders.itemOrders.end() ? nullptr : &*item;
    }
    return nullptr;
}

void PredefinedItemPositionSO::Describe(ClassInfo<PredefinedItemPositionSO>& c) {
    c.Base<Asset>();
    FIELDS(c, config);
}
