/*
 * Keeps sessions and events in memory and mirrors them to files in one folder, written and deleted
 * in the background. InitSDK loads what an earlier run left, and must do so before a session
 * starts, since starting one may continue or end the old session and adds events with new numbers.
 * Events pass through Store, wait in the map by their number, are handed out by GetNextEvents and
 * stay until DeleteEvent is called for them.
 */
#include "services/native_core/local_native_interactor.h"

#include "engine/base/background.h"
#include "engine/crypto/crypto.h"
#include "engine/device/device.h"
#include "engine/files/files.h"
#include "engine/formats/json.h"
#include "engine/formats/records.h"
#include "engine/text/number.h"

namespace {

constexpr size_t PageSize = 20, MostEvents = 5000; // whoever is away for long loses the oldest
constexpr const char* SessionFile = "/session.json";

int64_t UnixNow() { return int64_t(Clock::CalendarNow()); }

} // namespace

void LocalNativeInteractor::InitSDK(int16_t appId, bool isAutoSessionManagementEnable, const std::string& pluginVersion,
                                    const std::string& clientVersion, const std::string& gpu) {
    // Once an event has a number, a repeated call doesn't load again, which would replace what
    // memory holds by what the files say.
    if (lastOrder == 0) {
        for (const std::string& name : engine::Files::List(folder)) {
            int order = 0;
            // Event files are named by their number alone, so the session's file and others are
            // passed over.
            if (engine::ParseNumber(name, order) && order > 0)
                events[order] = engine::Files::Read(folder + "/" + name).value_or("");
        }
        // Counting goes on from the highest number found: after files 7, 8 and 12 the next event
        // is 13 and overwrites none of them.
        lastOrder = events.empty() ? 0 : events.rbegin()->first;
        if (const auto last = engine::Files::Read(folder + SessionFile)) {
            try {
                engine::FromJson(*last, session);
            } catch (const engine::FormatError& e) {
                Log::Warning("The last session can't be read: " + std::string(e.what()));
                session = {};
            }
        }
    }
    if (isAutoSessionManagementEnable) StartSession();
    EditorNativeInteractor::InitSDK(appId, isAutoSessionManagementEnable, pluginVersion, clientVersion, gpu);
}

// ---- Sessions

void LocalNativeInteractor::StartSession() {
    const int64_t now = UnixNow();
    if (!session.id.empty()) {
        // A clock that was set back doesn't make a session longer.
        if (session.pausedAt == 0 || (now >= session.pausedAt && now - session.pausedAt < interSessionTime)) {
            session.pausedAt = 0;
            return;
        }
        // The old session ends at its pause, so the time away doesn't count towards its length.
        EndSession(session.pausedAt);
    }
    std::string chance;
    for (int i = 0; i < 4; ++i) chance += std::to_string(Random::Bits());
    session = {engine::ToHex(engine::Md5(chance + std::to_string(now))), GetCurrentToken(), now, 0};
    Store("SessionStarted", "", session.token);
}

void LocalNativeInteractor::FinishSession(bool isInterSessionTimerDisabled) {
    if (session.id.empty()) return;
    const int64_t now = UnixNow();
    // Without the timer the session ends at once, at its pause if it had one. Otherwise a second
    // call keeps the first pause, so that the waiting time isn't counted afresh.
    if (isInterSessionTimerDisabled) return EndSession(session.pausedAt ? session.pausedAt : now);
    // The game may end here; the next start decides whether the session goes on.
    if (session.pausedAt == 0) session.pausedAt = now;
    Write(folder + SessionFile, engine::ToJson(session));
}

void LocalNativeInteractor::EndSession(int64_t at) {
    // A clock set back gives 0 instead of a negative length. From 1000 to 1090 the event says 90.
    const int64_t seconds = std::max<int64_t>(at - session.start, 0);
    // Stored before the session is emptied, because Store still writes its id. The token is the
    // one from the session's start, even if another player has come since.
    Store("SessionFinished", R"({"i":{"Duration":)" + std::to_string(seconds) + "}}", session.token);
    session = {};
    Remove(folder + SessionFile);
}

// ---- Events

void LocalNativeInteractor::SaveEvent(const std::string& eventName, const std::string& eventData,
                                      bool sendWithPreviousToken) {
    Store(eventName, eventData, sendWithPreviousToken ? GetPreviousToken() : GetCurrentToken());
}

void LocalNativeInteractor::Store(const std::string& name, const std::string& data, const std::string& token) {
    if (token.empty() || !keepsEvents) return; // without a token it is nobody's event
    std::string json;
    engine::JsonWriter out(json);
    // The number given to Map is how many keys follow, here and below; a key added or taken away
    // must change it too.
    out.Map(3);
    out.Key("current_token");
    out.Text(token);
    out.Key("ord");
    // The number rises here, and the same one then serves as "n", as the file's name and as the
    // key in the map.
    out.Int(++lastOrder);
    out.Key("event_json");
    out.Map(6);
    out.Key("evn");
    out.Text(name);
    out.Key("tsc");
    out.Int(0);
    out.Key("tse");
    out.Int(UnixNow());
    out.Key("sd");
    out.Map(2);
    out.Key("os");
    out.Text(engine::Device::OperatingSystem());
    out.Key("model");
    out.Text(engine::Device::Model());
    out.MapEnd();
    out.Key("cd");
    out.Map(4);
    out.Key("n");
    out.Int(lastOrder); // tells this event from others of its kind
    out.Key("app");
    out.Int(GetAppId());
    out.Key("session");
    out.Text(session.id);
    out.Key("version");
    out.Text(GetClientVersion());
    out.MapEnd();
    out.Key("ed");
    // The data is JSON already and goes in as it is. Empty text would leave the key without a
    // value, so null stands there.
    if (data.empty())
        out.Null();
    else
        out.Json(data);
    out.MapEnd();
    out.MapEnd();
    // The file gets its copy before the next line moves the text into the map; the other way round
    // it would be written empty.
    Write(PathOf(lastOrder), json);
    events[lastOrder] = std::move(json);
    // The map is sorted by number, so its first event is the oldest: the 5001st pushes out one and
    // leaves 5000.
    if (events.size() > MostEvents) DeleteEvent(events.begin()->first);
}

void LocalNativeInteractor::DeleteEvent(int order) {
    // An unknown number, or one deleted before, touches no file.
    if (events.erase(order)) Remove(PathOf(order));
}

INativeInteractor::Page LocalNativeInteractor::GetNextEvents() {
    Page page(std::in_place);
    // Copies up to 20 of the oldest events and removes none, so the same page comes again until
    // they are deleted. With no events the page exists but is empty.
    for (auto i = events.begin(); i != events.end() && page->size() < PageSize; ++i) page->push_back(i->second);
    return page;
}

// ---- Files

std::string LocalNativeInteractor::PathOf(int order) const { return folder + "/" + std::to_string(order); }

void LocalNativeInteractor::Write(std::string path, std::string content) {
    // The work takes its own copies of path and content, since it may run after this call has
    // returned.
    engine::Background::Run(
        [path, content] { engine::Files::Write(path, content, {.ownerOnly = true, .flush = false}); }, {});
}

void LocalNativeInteractor::Remove(std::string path) {
    engine::Background::Run([path] { engine::Files::Delete(path); }, {});
}
