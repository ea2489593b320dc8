/*
 * Gathers parameters for one back office event until Send hands them over under a name. With logs
 * on, each Put also adds a readable line to the text that Send prints.
 */
#include "analytics/outlets/custom_event_senders.h"

#include "engine/text/format.h"
#include "engine/text/number.h"
#include "sdk/core/core_sdk.h"

void BoEventSender::Put(const std::string& key, const std::string& value) {
    boParams.PutString(key, value);
    Note(key, value);
}
void BoEventSender::Put(const std::string& key, double value) {
    boParams.PutDouble(key, value);
    Note(key, engine::NumberText(value));
}
void BoEventSender::Put(const std::string& key, int value) {
    boParams.PutInt(key, value);
    Note(key, std::to_string(value));
}

void BoEventSender::Note(const std::string& key, const std::string& value) {
    if (enableLogs) log += key + ":" + value + "\n";
}

void BoEventSender::Send(const std::string& eventName) {
    CoreSDK::SendEvent(eventName, boParams);
    // The sender may be used again, so nothing may carry over into the next event; the exchange
    // empties the log text likewise.
    boParams.Clear();
    if (enableLogs) Log::Info("[BackOffice Logs]: " + eventName + ":\n" + std::exchange(log, {}));
}
