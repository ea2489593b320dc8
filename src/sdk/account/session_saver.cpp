/*
 * Reports finished play sessions to the account's server and keeps those that got no answer. A
 * deleted session-finished event is sent at once if the service is initialized and otherwise goes
 * into pending, as does a direct send that failed. Any other deleted event starts a round that
 * sends what is pending, and inProgress keeps two rounds from overlapping.
 */
#include "sdk/account/session_saver.h"

#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/core_constants.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/events/event_records.h"
#include "sdk/events/event_sender.h"

namespace QuillonSDK {

// Without a code the connection may have failed, so it is worth another try.
static bool IsAnswered(const ServerOutcome& outcome) { return !outcome.isError || outcome.internalClientError; }

void SessionSaver::OnEventDeleted(const EventData& eventData) {
    if (eventData.eventJson.eventName == EventNames::SESSION_FINISHED)
        SaveFinishedSession(eventData);
    else
        SendSessions();
}

void SessionSaver::SaveFinishedSession(const EventData& eventData) {
    FinishSessionEventData finished;
    try {
        engine::FromJson(eventData.eventJson.eventData.json, finished);
    } catch (const engine::FormatError& e) {
        return QuillonDebug::LogError(CoreConstants::LOG_TYPE_CORE,
                                      [&] { return std::string("Can't parse session finish event data") + e.what(); });
    }
    const SaveSessionRequestData report{eventData.currentToken, finished.intParams.duration, 1};
    // AddSession and RemoveSession build on this: each report has a positive time and a count of
    // 1, so a merge raises both sums.
    if (report.token.empty() || report.time <= 0) return;
    const Shared<QuillonIdService>& service = QuillonId::Service();
    if (!service->IsInitialized()) return AddSession(report);
    const auto onAnswer = [this, report](const ServerResponse<SaveSessionResponseData>& response) {
        if (!IsAnswered(response)) return AddSession(report);
        const Shared<Account>& account = QuillonId::CurrentAccount();
        // Somebody else may play by the time of the answer, so the average is taken over only if
        // the ids match.
        if (response.isError || !account || account->InternalUserId() != response.data.internalUserId) return;
        account->internalAccount.averageSessionTime = response.data.averageSessionTime;
        QuillonId::Service()->SaveAccountToLocalStorage();
    };
    service->Server()->SaveSession(report.token, report.time, report.count)->Send()->Done({this, onAnswer});
}

void SessionSaver::AddSession(SaveSessionRequestData report) {
    isChanged = true;
    const auto same = std::ranges::find(pending, report.token, &SaveSessionRequestData::token);
    if (same == pending.end()) return pending.push_back(std::move(report));
    // Times 300 and 120 under one token become one entry with time 420 and count 2.
    same->time += report.time;
    same->count += report.count;
}

void SessionSaver::SendSessions() {
    const Shared<QuillonIdService>& service = QuillonId::Service();
    if (inProgress || pending.empty() || !service->IsInitialized()) return;
    // Cleared before sending, so that a session added during the round is noticed at its end.
    isChanged = false;
    inProgress = true;
    std::vector<Shared<IPromise>> operations;
    // Runs over a copy, so an answer that erases from pending can't disturb the loop.
    for (const SaveSessionRequestData& report : std::vector(pending)) {
        const auto promise = service->Server()->SaveSession(report.token, report.time, report.count)->Send();
        promise->Done({this, [this, report](const ServerResponse<SaveSessionResponseData>& response) {
                           if (IsAnswered(response)) RemoveSession(report);
                       }});
        operations.push_back(promise);
    }
    WhenAllPromise(operations)->Done({this, [this] {
                                          inProgress = false;
                                          // Without a new session, failed reports wait for the
                                          // next event instead of being resent in a circle.
                                          if (isChanged) SendSessions();
                                      }});
}

void SessionSaver::RemoveSession(const SaveSessionRequestData& sent) {
    const auto same = std::ranges::find(pending, sent.token, &SaveSessionRequestData::token);
    if (same == pending.end()) return;
    // If 300 with count 1 was sent and the entry has grown to 420 with count 2, then 120 with
    // count 1 stays. An entry that hasn't grown is erased.
    if (sent.time < same->time && sent.count < same->count) {
        same->time -= sent.time;
        same->count -= sent.count;
    } else {
        pending.erase(same);
    }
}

} // namespace QuillonSDK
