/*
 * Passes sessions, events and tokens on to the native core and takes in its answers. An event is
 * first saved in the native core; two EventSenders then fetch what is saved, one the ordinary and
 * one the global events, and have it deleted there by its order. InitSDK makes these senders, so
 * before it SendAllEvents finds nobody to send. The end of the native start arrives in
 * onInitFinished and releases whoever waits at InitDone. The holds in eventsBlocked stop OnPause
 * here, while CoreSDK asks for them before it passes the game's events on.
 */
#include "sdk/core/core_interactor.h"

#include "engine/draw/screen.h"
#include "engine/text/format.h"
#include "sdk/account/session_saver.h"
#include "sdk/core/core_constants.h"
#include "sdk/core/core_sdk.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/events/custom_params.h"
#include "sdk/events/event_records.h"
#include "sdk/events/event_sender.h"
#include "services/native_core/local_native_interactor.h"

namespace QuillonSDK {

static constexpr const char* CORE = CoreConstants::LOG_TYPE_CORE;

static std::string Told(std::string_view what, bool value) { return std::string(what) + (value ? "True" : "False"); }

void CoreInteractor::Describe(ClassInfo<CoreInteractor>& c) {
    c.Base<Component>();
    METHODS(c, onInitFinished);
}

const Ref<CoreInteractor>& CoreInteractor::GetInstance() {
    static Ref<CoreInteractor> instance;
    if (!instance) {
        const Ref<SceneObject> object = SceneObject::Create("CoreInteractor");
        instance = object->Add<CoreInteractor>();
        // Made together with the object, as the event sender's answer uses it without a test for
        // null.
        instance->sessionSaver = MakeShared<SessionSaver>();
        object->KeepAcrossScenes();
    }
    return instance;
}

// ---- The start

void CoreInteractor::InitSDK(int16_t appId, bool isProduction, bool isAutoSessionManagementEnable,
                             const std::string& pluginVersion, const std::string& clientVersion) {
    QuillonDebug::LogDebug(CORE, "InitSDK");
    if (!QuillonSettings::Instance()->IsProduction) SetLogEnabled(true);
    // The senders come before the native start, so that whatever runs on its answer can already
    // send.
    GetInstance()->InitEventSenders(isProduction);
    Native().InitSDK(appId, isAutoSessionManagementEnable, pluginVersion, clientVersion, engine::Screen::CardName());
}

void CoreInteractor::InitDone(Action<> callback) { GetInstance()->initPromise->Done(std::move(callback)); }

void CoreInteractor::onInitFinished(const std::string& data) {
    QuillonDebug::LogDebug(CORE, "onInitFinished");
    initPromise->Resolve();
}

void CoreInteractor::SetLogEnabled(bool state) {
    static bool told = false; // one line is enough, as each start sets it several times
    // The exchange gives the state told before: the calls false, true, true, false write two
    // lines, for the second and the fourth. A first false is silent, as `told` begins so.
    if (std::exchange(told, state) != state) Log::Info(Told("setLogEnabled = ", state));
    GetInstance();
    // Outside production the native log stays on even when the state is false.
    Native().SetLogEnabled(state || !QuillonSettings::Instance()->IsProduction);
}

// ---- Sessions

bool CoreInteractor::IsAutoSessionManagementEnabled() {
    const bool isEnabled = QuillonSettings::Instance()->IsAutoSessionManagementEnabled;
    QuillonDebug::LogDebug(CORE, [=] { return Told("IsAutoSessionManagementEnabled = ", isEnabled); });
    return isEnabled;
}

void CoreInteractor::OnPause(bool paused) {
    if (!IsAutoSessionManagementEnabled()) return;
    QuillonDebug::LogDebug(CORE, [=] { return Told("OnApplicationPause = ", paused); });
    // Under a hold a pause ends no session and the return starts none, so the running one goes on
    // through both.
    if (eventsBlocked.Any()) return;
    if (paused)
        Native().FinishSession(false);
    else
        Native().StartSession();
}

void CoreInteractor::OnQuit() {
    // The order matters: the session ends while its native core is still there, and the services
    // go before the core that they may call. After SetNative({}) another call of Native() would
    // make a new core. The session is ended in manual mode, too.
    Native().FinishSession(false);
    CoreSDK::Forget();
    SetNative({});
}

void CoreInteractor::StartSession() {
    QuillonDebug::LogDebug(CORE, "[CoreInteractor] StartSession");
    Native().StartSession();
    SendAllEvents();
}

void CoreInteractor::FinishSession(bool isInterSessionTimerDisabled) {
    QuillonDebug::LogDebug(CORE, "[CoreInteractor] FinishSession");
    Native().FinishSession(isInterSessionTimerDisabled);
    SendAllEvents();
}

void CoreInteractor::RestartSessionIfNecessary() {
    QuillonDebug::LogDebug(CORE, "RestartSessionIfNecessary");
    if (!IsAutoSessionManagementEnabled()) return;
    // The native core gets true here, where a pause gives false. Both calls also send what is
    // saved.
    FinishSession(true);
    StartSession();
}

// ---- Events

void CoreInteractor::InitEventSenders(bool isProduction) {
    const QuillonSettings& settings = *QuillonSettings::Instance();
    const BanTimer timer(settings.InitialEventTimerOffset, settings.MaxEventTimerOffset);
    // Outside production "test/" ends both addresses: the ordinary events go to url + "test/", the
    // global ones to url + "global/test/". In production it is url and url + "global/".
    const std::string url = QuillonSettings::AddressOf(&QuillonSettings::eventServer),
                      test = isProduction ? "" : "test/";
    // Made once: a repeated InitSDK keeps the senders with the address and timer of the first. The
    // answer below holds a bare `this`, so the sender must not outlive this object.
    if (!eventSender)
        eventSender = MakeShared<EventSender>(
            url + test, timer, [] { return Native().GetNextEvents(); },
            [this](const EventData& event, bool isAccepted) {
                QuillonDebug::LogDebug(CORE, [&] { return "DeleteEvent with order = " + std::to_string(event.order); });
                // The event leaves the native store whether it was accepted or not; the session
                // saver hears only of accepted ones.
                Native().DeleteEvent(event.order);
                if (isAccepted) sessionSaver->OnEventDeleted(event);
            });
    if (!globalEventSender)
        globalEventSender = MakeShared<EventSender>(
            url + "global/" + test, timer, [] { return Native().GetNextGlobalEvents(); },
            [](const EventData& event, bool isAccepted) {
                QuillonDebug::LogDebug(CORE,
                                       [&] { return "DeleteGlobalEvent with order = " + std::to_string(event.order); });
                Native().DeleteGlobalEvent(event.order);
            });
}

Hold CoreInteractor::BlockEvents() {
    QuillonDebug::LogDebug(CORE, "SetEventsBlocked True");
    return GetInstance()->eventsBlocked.Take();
}

bool CoreInteractor::IsEventsBlocked() { return GetInstance()->eventsBlocked.Any(); }

void CoreInteractor::SendEvent(const std::string& eventName, const CustomParams* customParams,
                               bool sendWithPreviousToken) {
    const char* const previous = sendWithPreviousToken ? " with previous token" : "";
    // It returns nothing, so that a check can log and leave in one statement. The inner lambda may
    // refer to locals, as QuillonDebug runs it before LogError returns.
    const auto refuse = [&](const char* why, const std::string& data) {
        QuillonDebug::LogError(CORE, [&] {
            return engine::Format("ERROR - {0}. Cannot save and send event{1} : eventName = {2} : eventData = {3}", why,
                                  previous, eventName, data);
        });
    };
    if (customParams && customParams->HasForbiddenParameters())
        return refuse("forbidden parameter's name", customParams->NamesForLog());
    const std::string data = customParams ? customParams->ToJson() : "";
    // Only the token that the event will go with counts: with an empty current token and a
    // previous one, the event passes when sendWithPreviousToken is true and is refused when it is
    // false.
    if ((sendWithPreviousToken ? GetPreviousToken() : GetCurrentToken()).empty())
        return refuse(sendWithPreviousToken ? "there is no previous token" : "there is no token", data);
    if (eventName.empty()) return refuse("there is no event name", data);
    QuillonDebug::LogDebug(CORE, [&] {
        return engine::Format("Send Event{0} : eventName = {1} : eventData = {2}", previous, eventName, data);
    });
    // Saving must come first, since the senders fetch from the native store and are handed no
    // event directly.
    Native().SaveEvent(eventName, data, sendWithPreviousToken);
    SendAllEvents();
}

void CoreInteractor::SendAllEvents() {
    // Whoever has said no since doesn't tell what was kept before, either.
    if (!LocalNativeInteractor::keepsEvents) return;
    const Ref<CoreInteractor>& core = GetInstance();
    if (core->eventSender) core->eventSender->SendAllEvents();
    if (core->globalEventSender) core->globalEventSender->SendAllEvents();
}

// ---- Whose they are

void CoreInteractor::SetCurrentToken(const std::string& token) {
    QuillonDebug::LogDebug(CORE, "SetCurrentToken ");
    Native().SetCurrentToken(token);
}

void CoreInteractor::SetPreviousToken(const std::string& token) {
    QuillonDebug::LogDebug(CORE, "SetPreviousToken ");
    Native().SetPreviousToken(token);
}

void CoreInteractor::ClearAccountData() {
    QuillonDebug::LogDebug(CORE, "ClearAccountData");
    // An empty id and the test 0 with group 0 take the place of the old ones. The tokens stay as
    // they are.
    Native().SetGameUserId({});
    Native().SetAbInfo(0, 0);
}

void CoreInteractor::AppOpen() {
    QuillonDebug::LogDebug(CORE, "APP OPEN");
    // An empty set rather than null, so the data is what ToJson makes of it and not "". Without a
    // current token this event is refused like others; holds aren't asked.
    const CustomParams none;
    SendEvent(EventNames::APP_OPEN, &none, false);
}

} // namespace QuillonSDK
