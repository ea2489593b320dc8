/*
 * Turns the game's event models into service events, with a converter picked by the model's type.
 * A converter fills and returns an event object of its own, so the result must be used before the
 * next conversion overwrites it.
 */
#include "analytics/typed/analytics_handler.h"

#include "engine/text/format.h"

namespace AnalyticsHandlers {

template <class TEvent, class TModel>
Service::BaseAnalyticsEvent* BaseConverter<TEvent, TModel>::Convert(const IEvent& model) {
    // A model of another type is cast to null, and GetQuestConverter answers that with null.
    Service::BaseAnalyticsEvent* event = OnConvert(dynamic_cast<const TModel*>(&model));
    if (!event) {
        Log::Warning(engine::Format("BaseConverter: Could not convert from {0} to {1}", typeid(TEvent).name(),
                                    "BaseAnalyticsEvent"));
        return nullptr;
    }
    event->Revision = event->Version = 1;
    event->Cheater = event->Payer = 0;
    return event;
}

Service::BaseAnalyticsEvent* GetQuestConverter::OnConvert(const Events::GetQuestEvent* model) {
    if (!model) return nullptr;
    getQuestEvent.QuestId = model->QuestId;
    getQuestEvent.GameDay = model->GameDay;
    return &getQuestEvent;
}

Service::BaseAnalyticsEvent* InitializeUserConverter::Convert(const IEvent& model) {
    // The cast is to a reference, so another kind of model throws std::bad_cast instead of giving
    // null.
    event.UserId = dynamic_cast<const Events::InitializeUserEvent&>(model).UserId;
    return &event;
}

ConverterContainer::ConverterContainer() {
    converters[typeid(Events::GetQuestEvent)] = std::make_unique<GetQuestConverter>();
}

Service::BaseAnalyticsEvent* ConverterContainer::Convert(const IEvent& model) {
    // Matches the exact dynamic type: a class derived from GetQuestEvent wouldn't be found.
    const auto converter = converters.find(typeid(model));
    if (converter != converters.end()) return converter->second->Convert(model);
    Log::Info(engine::Format("Could not find Event Converter for {0}", typeid(model).name()));
    return nullptr;
}

} // namespace AnalyticsHandlers
