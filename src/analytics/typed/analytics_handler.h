#pragma once
#include "analytics/typed/analytics_service.h"

// The game's side of the typed events: models of its own, which converters turn into the service's.
namespace AnalyticsHandlers {

namespace Service = Quillon::Services::AnalyticsService;

struct IEvent {
    virtual ~IEvent() = default;
    virtual void Clear() = 0;
};
namespace Events {
struct GetQuestEvent : IEvent {
    int QuestId = -1, GameDay = -1;
    void Clear() override { QuestId = GameDay = -1; }
};
struct InitializeUserEvent : IEvent {
    std::string UserId;
    void Clear() override { UserId.clear(); }
};
} // namespace Events

struct IEventConverter {
    virtual ~IEventConverter() = default;
    virtual Service::BaseAnalyticsEvent* Convert(const IEvent& model) = 0; // or null; the same object each time
};

template <class TEvent, class TModel> class BaseConverter : public IEventConverter {
public:
    Service::BaseAnalyticsEvent* Convert(const IEvent& model) override;

protected:
    virtual Service::BaseAnalyticsEvent* OnConvert(const TModel* model) = 0;
};
class GetQuestConverter : public BaseConverter<Service::Events::GetQuestEvent, Events::GetQuestEvent> {
    Service::BaseAnalyticsEvent* OnConvert(const Events::GetQuestEvent* model) override;
    Service::Events::GetQuestEvent getQuestEvent;
};
class InitializeUserConverter : public IEventConverter {
public:
    Service::BaseAnalyticsEvent* Convert(const IEvent& model) override;

private:
    Service::Events::InitializeUserEvent event;
};

// Knows one converter: that of quests.
class ConverterContainer {
public:
    ConverterContainer();
    Service::BaseAnalyticsEvent* Convert(const IEvent& model);

private:
    std::map<std::type_index, std::unique_ptr<IEventConverter>> converters;
};

class AnalyticsHandler {
public:
    AnalyticsHandler(Service::AnalyticsService& service, ConverterContainer& converters)
        : analyticsService(service), converterContainer(converters) {}
    // The one model of its kind, as it was left.
    template <class T> T& GetEvent() {
        auto& event = events[typeid(T)];
        if (!event) event = std::make_unique<T>();
        return static_cast<T&>(*event);
    }
    void SendEvent(const IEvent& event) { analyticsService.Send(converterContainer.Convert(event)); }

private:
    Service::AnalyticsService& analyticsService;
    ConverterContainer& converterContainer;
    std::map<std::type_index, std::unique_ptr<IEvent>> events;
};

} // namespace AnalyticsHandlers
