#pragma once
#include "economy/currency/currency_types.h"
#include "events/special_events/special_event_item.h"

// An event that has a currency of its own.
class CurrencyPart : public EventPart {
public:
    CrossCurrency currencyType = CrossCurrency::Unknown;
    Ref<SpecialEventItem> EventItem;
};

// Knows the events that run now. So far there are none.
class SpecialEventsController : public Watched {
public:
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
