#pragma once
#include "sdk/requests/server_request.h"

namespace QuillonSDK {

// An event as it is posted. What the native core says of the system, of itself and of the event is passed on unread.
struct EventJson {
    std::string eventName;
    int64_t currentTimeStamp = 0, eventTimeStamp = 0; // Unix seconds: of this try, and of the event
    engine::JsonValue systemData, coreData, eventData;
    static void Describe(ClassInfo<EventJson>& c);
};

// The same as the native core stores it.
struct EventData {
    std::string currentToken; // whose it is
    int order = 0;            // its number there
    EventJson eventJson;
    static void Describe(ClassInfo<EventData>& c);
};

// How long to leave the back office alone after failures: each time twice as long, up to a limit. It only refuses; the
// next event after it asks again.
class BanTimer {
public:
    BanTimer(int initialTimerOffset, int maxTimerOffset) : initial(initialTimerOffset), most(maxTimerOffset) {}
    static int64_t GetCurrentUnixTime() { return int64_t(Clock::CalendarNow()); }
    bool IsFinished() const { return errorUnixTime + currentDelay < GetCurrentUnixTime(); }
    void Increase();
    void Reset() { errorUnixTime = currentDelay = 0; }

private:
    int initial, most;
    int64_t errorUnixTime = 0, currentDelay = 0; // seconds
};

// Posts the stored events to one address, one after the other and each under its own token. An event leaves the store
// once the back office has answered it, be it with a refusal.
class EventSender : public Watched {
public:
    using GetNextEvents = std::function<std::optional<std::vector<std::string>>()>;
    using DeleteEvent = std::function<void(const EventData&, bool isAccepted)>;
    EventSender(std::string url, BanTimer banTimer, GetNextEvents getNextEvents, DeleteEvent deleteEvent)
        : url(std::move(url)), banTimer(banTimer), getNextEvents(std::move(getNextEvents)),
          deleteEvent(std::move(deleteEvent)) {}

    void SendAllEvents();

private:
    void FetchPage();
    void OnAnswer(const ServerResponse<engine::JsonValue>& response);

    const std::string url;
    BanTimer banTimer;
    const GetNextEvents getNextEvents;
    const DeleteEvent deleteEvent;
    std::vector<EventData> requests; // not answered yet; the first is asked again before another page is read
    bool isBusy = false;
};

} // namespace QuillonSDK
