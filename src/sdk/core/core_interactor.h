#pragma once
#include "sdk/core/native_core.h"
#include "sdk/requests/promise.h"

namespace QuillonSDK {

class CustomParams;
class EventSender;
class SessionSaver;

// What the SDK tells the native core: sessions, events, and whose they are. One object for the whole process, made at
// the first need; games use CoreSDK.
class CoreInteractor : public Component, public NativeCore {
public:
    static void Describe(ClassInfo<CoreInteractor>& c);
    static const Ref<CoreInteractor>& GetInstance();

    // ---- The start. May be repeated; the native core then starts anew, all else stays.
    static void InitSDK(int16_t appId, bool isProduction, bool isAutoSessionManagementEnable,
                        const std::string& pluginVersion, const std::string& clientVersion);
    static void InitDone(Action<> callback); // when the core has started, at once if it has
    void onInitFinished(const std::string& data);
    static void SetLogEnabled(bool state);

    // ---- Sessions
    static void StartSession();
    static void FinishSession(bool isInterSessionTimerDisabled);
    static void RestartSessionIfNecessary();
    static bool IsAutoSessionManagementEnabled();
    void OnPause(bool paused) override;
    void OnQuit() override;

    // ---- Events. While an operation on the account holds them, the game's are refused and sessions are left alone.
    [[nodiscard]] static Hold BlockEvents();
    static bool IsEventsBlocked();
    static void SendEvent(const std::string& eventName, const CustomParams* customParams, bool sendWithPreviousToken);
    static void SendAllEvents();

    // ---- Whose they are
    static void SetCurrentToken(const std::string& token);
    static void SetPreviousToken(const std::string& token);
    static void ClearAccountData();
    static void AppOpen();

private:
    void InitEventSenders(bool isProduction);

    const Shared<Promise<>> initPromise = MakeShared<Promise<>>();
    Shared<SessionSaver> sessionSaver;
    Shared<EventSender> eventSender, globalEventSender;
    Holds eventsBlocked;
};

} // namespace QuillonSDK
