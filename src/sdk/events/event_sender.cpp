/*
 * Empties the store of events by posting them one at a time. SendAllEvents takes the first event
 * in the queue, reading a new page when the queue is empty, and OnAnswer either removes it and
 * goes on or keeps it and starts a waiting time. isBusy allows one request at once, and the queue
 * doesn't change while one is under way. After a failure nothing starts by itself: a later call of
 * SendAllEvents has to do it.
 */
#include "sdk/events/event_sender.h"

#include "engine/crypto/crypto.h"
#include "sdk/core/core_constants.h"
#include "sdk/core/quillon_debug.h"

namespace QuillonSDK {
namespace {

class AnalyticsRequest : public ServerRequest<engine::JsonValue> {
public:
    AnalyticsRequest(const std::string& url, const EventData& event) : url(url), event(event) {}

protected:
    WebMessage CreateWebRequest() override {
        EventJson sent = event.eventJson;
        // Stamped on a copy for each try, so the queued event keeps what was stored.
        sent.currentTimeStamp = BanTimer::GetCurrentUnixTime();
        std::string body = engine::ToJson(sent);
        const HeaderList headers{{"Content-Type", "application/json"},
                                 {"User-Agent", ServerUtils::GetDefaultUserAgentString()},
                                 {"Authorization", "Token " + event.currentToken},
                                 {"Content-MD5", engine::ToHex(engine::Md5(body))}};
        WebMessage message = CreateMessage("POST", url, headers, CoreConstants::LOG_TYPE_CORE);
        // Takes its own copy, and has to do so before the body is moved away below.
        message.posted = [body] { return body; };
        message.request.body = std::move(body);
        return message;
    }

private:
    // Both refer to the sender's own members: its address and the first event in its queue.
    const std::string& url;
    const EventData& event;
};

} // namespace

void EventJson::Describe(ClassInfo<EventJson>& c) {
    c.Field("evn", &EventJson::eventName);
    c.Field("tsc", &EventJson::currentTimeStamp);
    c.Field("tse", &EventJson::eventTimeStamp);
    c.Field("sd", &EventJson::systemData);
    c.Field("cd", &EventJson::coreData);
    c.Field("ed", &EventJson::eventData);
}

void EventData::Describe(ClassInfo<EventData>& c) {
    c.Field("current_token", &EventData::currentToken).As<engine::Secret>();
    c.Field("ord", &EventData::order);
    c.Field("event_json", &EventData::eventJson);
}

void BanTimer::Increase() {
    errorUnixTime = GetCurrentUnixTime();
    // With 10 and 300 the delays are 10, 20, 40, 80, 160 and then 300 for each further failure,
    // until Reset.
    currentDelay = std::min<int64_t>(currentDelay == 0 ? initial : currentDelay * 2, most);
}

void EventSender::SendAllEvents() {
    if (isBusy || !banTimer.IsFinished()) return;
    // Set before the callbacks run, so a call from inside one of them returns at once.
    isBusy = true;
    if (requests.empty()) FetchPage();
    if (requests.empty()) {
        isBusy = false;
        return;
    }
    AnalyticsRequest(url, requests.front()).Send()->Done({this, &EventSender::OnAnswer});
}

void EventSender::FetchPage() {
    // An event that can't be read would come first for ever.
    bool isGone = true;
    // Another page is read only if this one gave nothing to send and at least one event was
    // deleted. Without a deletion the store could give the same page again and the loop wouldn't
    // end.
    while (requests.empty() && std::exchange(isGone, false)) {
        const auto page = getNextEvents();
        if (!page) return Log::Error("Events are null. Fix it.");
        for (const std::string& text : *page) {
            EventData event;
            try {
                engine::FromJson(text, event);
                requests.push_back(std::move(event));
            } catch (const engine::FormatError& e) {
                Log::Warning(std::string("A stored event can't be read: ") + e.what());
                if (event.order == 0) continue; // without its number it can't be deleted
                deleteEvent(event, false);
                isGone = true;
            }
        }
    }
}

void EventSender::OnAnswer(const ServerResponse<engine::JsonValue>& response) {
    isBusy = false;
    // Without a code it may be the connection's fault.
    const bool isAnswered = !response.isError || response.internalClientError;
    if (isAnswered) {
        // Taken out of the queue before the callback hears of it; a refusal is deleted too, with
        // isAccepted false.
        const EventData event = std::move(requests.front());
        requests.erase(requests.begin());
        deleteEvent(event, !response.isError);
    }
    const bool isReachable = engine::Web::Reachable(url);
    // An answered event is gone even if the address is no longer reachable, but then the waiting
    // time grows all the same.
    if (isReachable && isAnswered) {
        banTimer.Reset();
        return SendAllEvents();
    }
    banTimer.Increase();
    QuillonDebug::LogError(CoreConstants::LOG_TYPE_CORE,
                           isReachable ? "Error. Some events have not been sent! Check server and internet connection!"
                                       : "Error. Check internet connection!");
}

} // namespace QuillonSDK
