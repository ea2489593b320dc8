#pragma once
#include "sdk/core/native_core.h"

struct LevelAttemptInfo;

namespace QuillonSDK {

class CustomParams;
struct ProductMovementInfo;
struct Purchase;

// The front door of the maker's services: their start, sessions and events, and what is known of the device.
struct CoreSDK : NativeCore {
    // May be asked again and again. Answers whether there is an account, which may take as long as a request does.
    static void Init(Action<bool> callback);
    static void Init(std::string applicationVersion, Action<bool> callback);
    static bool IsInitialized(); // once the account is known
    static const std::string& ApplicationVersion();
    static void SetLogEnabled(bool isEnabled);
    static void Forget(); // at the end of the game

    // ---- Sessions: they begin and end with the game's pauses, unless the settings leave that to the game
    static void StartSession();
    static void FinishSession();
    static bool IsAutoSessionManagementEnabled();

    // ---- Events. None leaves while an operation on the account is under way.
    static void SendEvent(const std::string& eventName, const CustomParams& customParams,
                          bool sendWithPreviousToken = false);
    static void SendEventWithPreviousToken(const std::string& eventName, const CustomParams& customParams) {
        SendEvent(eventName, customParams, true);
    }
    static void SendLevelAttemptEvent(const LevelAttemptInfo& info);
    static void SendProductMovementEvent(const ProductMovementInfo& info);
    static void SendPurchase(const Purchase& purchase);

    // ---- The windows that the SDK brings along: "en", "de"
    static void SetLanguage(const std::string& languageCode);
    static bool IsLanguageAvailable(const std::string& languageCode);
    static void SpeakLikeTheGame(); // English where they have no texts
};

} // namespace QuillonSDK

using QuillonSDK::CoreSDK;

// Starts them as the game's settings want it.
struct BackofficeInitializer {
    void Init(Action<bool> callback);

    // The account for a step of the start. It goes on once, with the account or without: at the latest three seconds
    // after the first request, since a server may take any time. The account that comes later still counts.
    static constexpr double LongestWait = 3;
    static Action<> NoLongerThanThat(Action<> goOn);
};
