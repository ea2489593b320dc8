#pragma once
#include "core/game/game_unit.h"
#include "economy/currency/currency_types.h"
#include "events/special_events/special_event_item.h"

// An event that has a currency of its own.
class CurrencyPart : public EventPart {
public:
    CrossCurrency currencyType = CrossCurrency::Unknown;
    Ref<SpecialEventItem> EventItem;
};

// Knows the events that run now. So far there are none.
class SpecialEventsController : public BaseGameUnit, public IUpdateableUnit {
public:
    void Update() override {}
    void ReloadFromServer() {}

    template <class T = SpecialEventItem> Shared<T> GetSpecialItemById(std::string_view id) const {
        for (const Shared<SpecialEventItem>& event : events)
            if (event->id == id) return event.As<T>();
        return {};
    }
    // Also one that doesn't run now.
    Shared<SpecialEventItem> GetSpecialItemFromAllById(std::string_view id) const { return GetSpecialItemById(id); }
    std::vector<Shared<SpecialEventItem>> events;

    template <class T> bool IsSomeoneAvialable() const {
        return std::any_of(events.begin(), events.end(), [](const Shared<SpecialEventItem>& event) {
            return dynamic_cast<T*>(event.get()) && event->IsAvailable();
        });
    }
    template <class T> std::vector<Ref<T>> GetParts() const {
        std::vector<Ref<T>> parts;
        for (const Shared<SpecialEventItem>& event : events)
            if (const Ref<T> part = event->GetPart<T>()) parts.push_back(part);
        return parts;
    }
};
