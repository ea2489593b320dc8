#pragma once
#include "sdk/core/level_attempt_info.h"
#include "sdk/events/custom_params.h"

// The maker's structured events.
namespace QuillonSDK {

// Kept for the SDK itself; the game can't send events under these names by hand.
namespace EventNames {
inline constexpr const char *APP_OPEN = "AppOpen", *SESSION_STARTED = "SessionStarted",
                            *SESSION_FINISHED = "SessionFinished", *LEVEL_ATTEMPT = "EventsLevelAttempts",
                            *PRODUCT_MOVEMENT = "EventsProductMovement", *PURCHASE = "Purchase";
bool Contains(std::string_view eventName); // ignoring case
} // namespace EventNames

CustomParams ToCustomParams(const LevelAttemptInfo& info);

// A currency or product comes or goes.
struct ProductMovementInfo {
    static constexpr int Unset = LevelAttemptInfo::Unset;
    std::string ProductType;
    int64_t ProductAmount = 0, ProductBalance = 0;
    std::string Action, TriggerId, TriggerSourceId;
    int64_t UserCost = 0;
    int LevelId = 0, BundleVersion = 0;
    bool IsDepositorClient = false;
    int SecondaryLevelId = Unset; // isn't sent then
    CustomParams toCustomParams() const;
};

struct Purchase {
    double Price = 0;
    std::string Currency, ProductId, TransactionId, TriggerId, TriggerSourceId;
    CustomParams toCustomParams() const;
};

// A step of the player through the account's windows.
struct FunnelEvent {
    std::string place, action, triggerId;
    bool isRegistered = false;
    std::string triggerSource;  // may be missing
    std::optional<bool> result; // likewise
    CustomParams ToCustomParams() const;
};

enum class ErrorEventType {
    InitRequired = 1,
    NetworkError,
    InternalServerError,
    ThirdPartySdkError,
    InternalSdkError,
    ServiceNotLinkedToAnyAccount,
    ResponseParseError,
};

// A failure of the account's service.
struct ErrorEvent {
    std::string action;
    ErrorEventType errorType = ErrorEventType::InitRequired;
    std::string serviceType; // may be missing
    int internalServerErrorCode = 0;
    int64_t thirdPartySdkErrorCode = 0;

    static ErrorEvent CreateErrorEvent(std::string action, ErrorEventType errorType, std::string serviceType = {});
    static ErrorEvent CreateServerErrorEvent(std::string action, int serverErrorCode, std::string serviceType);
    static ErrorEvent CreateThirdPartyErrorEvent(std::string action, int64_t sdkErrorCode, std::string serviceType);
    CustomParams ToCustomParams() const;
};

// How other games of the maker pass on which device they run on.
struct DeviceInfo {
    std::string DeviceId, Locale, Adid;
    static void Describe(ClassInfo<DeviceInfo>& c);
    static std::optional<DeviceInfo> Deserialize(const std::string& json); // none for an empty text
};

// What the native core says of a session that is over.
struct FinishSessionEventData {
    struct IntParams {
        int duration = 0; // seconds
        static void Describe(ClassInfo<IntParams>& c) { c.Field("Duration", &IntParams::duration); }
    };
    IntParams intParams;
    static void Describe(ClassInfo<FinishSessionEventData>& c) { c.Field("i", &FinishSessionEventData::intParams); }
};

} // namespace QuillonSDK
