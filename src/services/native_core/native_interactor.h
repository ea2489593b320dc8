#pragma once
#include "prelude.h"

// All that the maker's native core is only asked for: the type, the operation here and in Java.
#define NATIVE_QUESTIONS(ASK)                                                                                          \
    ASK(int, GetAppId, "getAppId")                                                                                     \
    ASK(std::string, GetSessionId, "getSessionId")                                                                     \
    ASK(std::string, GetInstallUid, "getInstallUid")                                                                   \
    ASK(std::string, GetAdvertisingId, "getAdvertisingId")                                                             \
    ASK(std::string, GetGameUserId, "getGameUserId")                                                                   \
    ASK(std::string, GetBundleId, "getBundleId")                                                                       \
    ASK(bool, IsLimitAdTracking, "isLimitAdTracking")                                                                  \
    ASK(std::string, GetLanguage, "getLanguage")                                                                       \
    ASK(std::string, GetReferrer, "getReferrer")                                                                       \
    ASK(std::string, GetPluginVersion, "getPluginVersion")                                                             \
    ASK(std::string, GetCoreNativeVersion, "getCoreNativeVersion")                                                     \
    ASK(std::string, GetClientVersion, "getClientVersion")                                                             \
    ASK(int, GetAb, "getAb")                                                                                           \
    ASK(int, GetAbGroup, "getAbGroup")                                                                                 \
    ASK(std::string, GetCurrentToken, "getCurrentToken")                                                               \
    ASK(std::string, GetPreviousToken, "getPreviousToken")                                                             \
    ASK(std::string, GetDeviceId, "getDeviceId")                                                                       \
    ASK(std::string, GetDeviceModel, "getDeviceModel")                                                                 \
    ASK(std::string, GetDeviceManufacturer, "getDeviceManufacturer")                                                   \
    ASK(std::string, GetDeviceCategory, "getDeviceCategory")                                                           \
    ASK(std::string, GetOpenGlVersion, "getOpenGLVersion")                                                             \
    ASK(std::string, GetBatteryLevel, "getBatteryLevel")                                                               \
    ASK(std::string, GetSpaceTotal, "getSpaceTotal")                                                                   \
    ASK(std::string, GetSpaceFree, "getSpaceFree")                                                                     \
    ASK(int, GetScreenWidth, "getScreenWidth")                                                                         \
    ASK(int, GetScreenHeight, "getScreenHeight")                                                                       \
    ASK(std::string, GetScrennDpi, "getScreenDpi")                                                                     \
    ASK(std::string, GetCpuModel, "getCpuModel")                                                                       \
    ASK(std::string, GetCpuMake, "getCpuMake")                                                                         \
    ASK(std::string, GetGpuType, "getGpuType")                                                                         \
    ASK(int, GetDeviceRam, "getDeviceRam")                                                                             \
    ASK(std::string, GetNetwork, "getNetwork")                                                                         \
    ASK(std::string, GetCarrier, "getCarrier")                                                                         \
    ASK(std::string, GetOperator, "getOperator")                                                                       \
    ASK(std::string, GetMacAddress, "getMacAddress")                                                                   \
    ASK(bool, IsWiFi, "isWiFi")                                                                                        \
    ASK(std::string, GetLocale, "getLocale")                                                                           \
    ASK(std::string, GetCountry, "getCountry")                                                                         \
    ASK(uint8_t, GetOsPlatform, "getOsPlatform")

// The maker's native core: what must outlive the game's own code or needs the operating system. It keeps the sessions,
// the events that weren't sent yet, the tokens that they are sent under, and knows the device. What a kind of it
// doesn't have does nothing, and answers none.
class INativeInteractor {
public:
    // The next events as JSON texts, each with its number; empty when there are none, missing when the core fails.
    using Page = std::optional<std::vector<std::string>>;

    virtual ~INativeInteractor() = default;
    Action<std::string> onInitFinished; // called once InitSDK is through, which may be inside the call

    virtual void InitSDK(int16_t appId, bool isAutoSessionManagementEnable, const std::string& pluginVersion,
                         const std::string& clientVersion, const std::string& gpu) = 0;
    virtual void SetLogEnabled(bool state) {}

    virtual void StartSession() {}
    // Else it goes on when the game comes back within the inter-session time.
    virtual void FinishSession(bool isInterSessionTimerDisabled) {}
    virtual void SetInterSessionTime(int seconds) {}

    virtual void SaveEvent(const std::string& eventName, const std::string& eventData, bool sendWithPreviousToken) {}
    virtual void DeleteEvent(int order) {}
    virtual Page GetNextEvents() { return Page(std::in_place); }
    virtual void DeleteGlobalEvent(int order) {}
    virtual Page GetNextGlobalEvents() { return Page(std::in_place); }

    virtual void SetGameUserId(const std::string& gameUserId) {}
    virtual void SetLanguage(const std::string& lang) {}
    virtual void SetAbInfo(int ab, int abGroup) {}
    virtual void SetCurrentToken(const std::string& token) {}
    virtual void SetPreviousToken(const std::string& token) {}
    virtual void SetOsPlatform(int platform) {}

    virtual bool IsAppInstalled(const std::string& packageName) { return false; }
    virtual void OpenInstalledApp(const std::string& packageName, const std::string& scheme) {}

    virtual std::string GetOsVersion() { return {}; }
#define ASK(Result, Operation, java)                                                                                   \
    virtual Result Operation() { return {}; }
    NATIVE_QUESTIONS(ASK)
#undef ASK
};

// For machines without a native core: remembers what it is told until the game ends, and stores no event.
class EditorNativeInteractor : public INativeInteractor {
public:
    void InitSDK(int16_t appId, bool isAutoSessionManagementEnable, const std::string& pluginVersion,
                 const std::string& clientVersion, const std::string& gpu) override;
    void SetGameUserId(const std::string& gameUserId) override { this->gameUserId = gameUserId; }
    void SetLanguage(const std::string& lang) override { language = lang; }
    void SetCurrentToken(const std::string& token) override { currentToken = token; }
    void SetPreviousToken(const std::string& token) override { previousToken = token; }
    int GetAppId() override { return appId; }
    std::string GetGameUserId() override { return gameUserId; }
    std::string GetLanguage() override { return language; }
    std::string GetPluginVersion() override { return pluginVersion; }
    std::string GetClientVersion() override { return clientVersion; }
    std::string GetCurrentToken() override { return currentToken; }
    std::string GetPreviousToken() override { return previousToken; }
    std::string GetDeviceId() override;

private:
    int16_t appId = 0;
    std::string language, pluginVersion, clientVersion, currentToken, previousToken, gameUserId;
};

// The core of a phone: each operation is a static method of one Java class.
class AndroidNativeInteractor : public INativeInteractor {
public:
    static constexpr const char* AndroidClassPath = "com.quillon.core.CoreInteractor";
    // Texts, truth values, short and int go there and come back as themselves, a missing text as an empty Any.
    using JavaCall =
        std::function<Any(const std::string& classPath, const std::string& method, const Params& arguments)>;
    explicit AndroidNativeInteractor(JavaCall call) : call(std::move(call)) {}

    void InitSDK(int16_t appId, bool isAutoSessionManagementEnable, const std::string& pluginVersion,
                 const std::string& clientVersion, const std::string& gpu) override;
    void SetLogEnabled(bool state) override { Java("setLogEnabled", {state}); }
    void StartSession() override { Java("startSession"); }
    void FinishSession(bool isInterSessionTimerDisabled) override {
        Java("finishSession", {isInterSessionTimerDisabled});
    }
    void SetInterSessionTime(int seconds) override { Java("setInterSessionTime", {seconds}); }
    void SaveEvent(const std::string& eventName, const std::string& eventData, bool sendWithPreviousToken) override {
        Java("saveEvent", {Text(eventName), Text(eventData), sendWithPreviousToken});
    }
    void DeleteEvent(int order) override { Java("deleteEvent", {order}); }
    Page GetNextEvents() override { return Events("getNextEvents"); }
    void DeleteGlobalEvent(int order) override { Java("deleteGlobalEvent", {order}); }
    Page GetNextGlobalEvents() override { return Events("getNextGlobalEvents"); }
    void SetGameUserId(const std::string& gameUserId) override { Java("setGameUserId", {Text(gameUserId)}); }
    void SetLanguage(const std::string& lang) override { Java("setLanguage", {Text(lang)}); }
    void SetAbInfo(int ab, int abGroup) override { Java("setAbInfo", {ab, abGroup}); }
    void SetCurrentToken(const std::string& token) override { Java("setCurrentToken", {Text(token)}); }
    void SetPreviousToken(const std::string& token) override { Java("setPreviousToken", {Text(token)}); }
    void SetOsPlatform(int platform) override { Java("setOsPlatform", {platform}); }
    bool IsAppInstalled(const std::string& packageName) override {
        return Java("isAppInstalled", {Text(packageName)}).Or(false);
    }
    void OpenInstalledApp(const std::string& packageName, const std::string& scheme) override {
        Java("openInstalledApp", {Text(packageName)}); // it knows no schemes
    }

    std::string GetOsVersion() override { return As<std::string>(Java("getOsVersion")); }
#define ASK(Result, Operation, java)                                                                                   \
    Result Operation() override { return As<Result>(Java(java)); }
    NATIVE_QUESTIONS(ASK)
#undef ASK

private:
    Any Java(const char* method, const Params& arguments = {}) { return call(AndroidClassPath, method, arguments); }
    Page Events(const char* method);
    static Any Text(const std::string& text) { return text.empty() ? Any() : Any(text); }
    template <class Result> static Result As(const Any& answer) {
        if constexpr (std::same_as<Result, uint8_t>)
            return uint8_t(answer.Or(0));
        else
            return answer.Or(Result());
    }

    JavaCall call;
};
