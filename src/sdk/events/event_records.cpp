/*
 * Turns the structured events into the flat named parameters that are sent. Each conversion fills
 * a fresh CustomParams and leaves its source untouched. Values that may be missing are left out
 * instead of being sent as a stand-by value, so a receiver can tell "not known" from 0 or false.
 * The texts used as keys are what the receiver sees, whatever the fields are called here.
 */
#include "sdk/events/event_records.h"

#include "engine/formats/records.h"

namespace QuillonSDK {
namespace {

// 3 * 86400 seconds. The comparison below is strict, so exactly 259200 still counts as not set.
constexpr int EarliestLevelDate = 259200; // three days after the epoch: nobody set it

// Leaves the key out altogether when the value is Unset; any other value is sent, even if it is 0.
void PutDefault(CustomParams& parameters, const std::string& key, int value) {
    if (value != LevelAttemptInfo::Unset) parameters.PutInt(key, value);
}

// Numbers the keys from 1, so "X" becomes "X1" to "X5". An unset value leaves a gap and moves
// nothing: without the third, "X4" and "X5" keep their names. The parameter takes arrays of
// exactly five, so another length doesn't compile.
void PutDefault(CustomParams& parameters, const std::string& key, const int (&values)[5]) {
    for (int i = 0; i < 5; ++i) PutDefault(parameters, key + std::to_string(i + 1), values[i]);
}

} // namespace

// A new reserved name has to be added to this list as well as to the header, or the check won't
// know it.
bool EventNames::Contains(std::string_view eventName) {
    static constexpr std::string_view all[] = {APP_OPEN,      SESSION_STARTED,  SESSION_FINISHED,
                                               LEVEL_ATTEMPT, PRODUCT_MOVEMENT, PURCHASE};
    return CustomParams::ContainsCaseIns(eventName, all);
}

CustomParams ToCustomParams(const LevelAttemptInfo& info) {
    CustomParams p;
    p.PutInt("BundleVer", info.bundleVersion);
    p.PutString("ABGroup", info.abGroup);
    p.PutBool("IsTutorial", info.isTutorial);
    p.PutInt("TypeId", info.typeId);
    p.PutInt("LevelId", info.levelId);
    p.PutInt("Goal1", info.goal1);
    p.PutInt("Goal2", info.goal2);
    p.PutInt("Goal3", info.goal3);
    p.PutInt("Goal4", info.goal4);
    p.PutInt("TilesRec1", info.tilesRec1);
    p.PutInt("TilesRec2", info.tilesRec2);
    p.PutInt("TilesRec3", info.tilesRec3);
    p.PutInt("TilesRec4", info.tilesRec4);
    p.PutInt("StepsLim", info.stepsLim);
    p.PutBool("Completed", info.completed);
    p.PutInt("AddSteps", info.addSteps);
    p.PutInt("BoostsOnLvl", info.boostsOnLvl);
    p.PutInt("BoostsBeforeLvl", info.boostsBeforeLvl);
    p.PutInt("UnusedSteps", info.unusedSteps);
    p.PutInt("GoldValue", info.goldValue);
    p.PutInt("CoinsSpent", info.coinsSpent);
    p.PutBool("NewDepositor", info.newDepositor);
    p.PutDouble("Gross", info.gross);
    p.PutInt("CompletedType", info.completedType);
    PutDefault(p, "LevelVer", info.levelVer);
    // Has its own test because a date that nobody set shows as a very early time, not as Unset.
    if (info.levelVerDate > EarliestLevelDate) p.PutInt("LevelVerDate", info.levelVerDate);
    PutDefault(p, "Crown", info.crown);
    PutDefault(p, "IsDepositorClient", info.depositorClient);
    PutDefault(p, "BeforeLvlBooster", info.beforeLvlBooster);
    PutDefault(p, "OnLvlBooster", info.onLvlBooster);
    PutDefault(p, "EventAvailable", info.eventAvailable);
    return p;
}

CustomParams ProductMovementInfo::toCustomParams() const {
    CustomParams p;
    p.PutString("ProductType", ProductType);
    p.PutLong("ProductAmount", ProductAmount);
    p.PutLong("ProductBalance", ProductBalance);
    p.PutString("Action", Action);
    p.PutString("TriggerId", TriggerId);
    p.PutString("TriggerSourceId", TriggerSourceId);
    p.PutLong("UserCost", UserCost);
    p.PutInt("LevelId", LevelId);
    p.PutInt("BundleVer", BundleVersion);
    p.PutBool("IsDepositorClient", IsDepositorClient);
    // The one field here that can be missing; the others are sent even when they are 0 or empty.
    PutDefault(p, "SecondaryLevelId", SecondaryLevelId);
    return p;
}

CustomParams Purchase::toCustomParams() const {
    CustomParams p;
    p.PutDouble("Amount", Price);
    p.PutString("Currency", Currency);
    p.PutString("ProductId", ProductId);
    p.PutString("TransactionId", TransactionId);
    p.PutString("TriggerId", TriggerId);
    p.PutString("TriggerSourceId", TriggerSourceId);
    return p;
}

CustomParams FunnelEvent::ToCustomParams() const {
    CustomParams p;
    p.PutString("Place", place);
    p.PutString("Action", action);
    p.PutString("TriggerId", triggerId);
    if (!triggerSource.empty()) p.PutString("TriggerSource", triggerSource);
    // Tests whether there is a result, not what it is: false is sent as 0, and only a missing one
    // is left out.
    if (result) p.PutBool("Result", *result);
    p.PutBool("CurrentStatusKAV", isRegistered);
    return p;
}

ErrorEvent ErrorEvent::CreateErrorEvent(std::string action, ErrorEventType errorType, std::string serviceType) {
    return {std::move(action), errorType, std::move(serviceType)};
}

// The braces fill the fields in the order of their declaration, so moving a field in the struct
// would put the code in the wrong place.
ErrorEvent ErrorEvent::CreateServerErrorEvent(std::string action, int serverErrorCode, std::string serviceType) {
    return {std::move(action), ErrorEventType::InternalServerError, std::move(serviceType), serverErrorCode};
}

ErrorEvent ErrorEvent::CreateThirdPartyErrorEvent(std::string action, int64_t sdkErrorCode, std::string serviceType) {
    // The 0 fills the server's code, which comes before the third party's in the struct and is
    // then left out when sent.
    return {std::move(action), ErrorEventType::ThirdPartySdkError, std::move(serviceType), 0, sdkErrorCode};
}

CustomParams ErrorEvent::ToCustomParams() const {
    CustomParams p;
    p.PutString("Action", action);
    if (!serviceType.empty()) p.PutString("Service", serviceType);
    // Sends the enum's number, counted from InitRequired = 1, so a value inserted in the middle
    // would change the meaning of those after it. A server error with code 500 gives Error 3 and
    // ServerError 500; a code of 0 means there is none.
    p.PutInt("Error", int(errorType));
    if (internalServerErrorCode != 0) p.PutInt("ServerError", internalServerErrorCode);
    if (thirdPartySdkErrorCode != 0) p.PutLong("ThirdPartyError", thirdPartySdkErrorCode);
    return p;
}

void DeviceInfo::Describe(ClassInfo<DeviceInfo>& c) {
    c.Field("DeviceId", &DeviceInfo::DeviceId).As<engine::Secret>();
    FIELDS(c, Locale);
    c.Field("Adid", &DeviceInfo::Adid).As<engine::Secret>();
}

std::optional<DeviceInfo> DeviceInfo::Deserialize(const std::string& json) {
    if (json.empty()) return {};
    DeviceInfo info;
    // A FormatError from malformed text isn't caught here and goes on to the caller.
    engine::FromJson(json, info);
    return info;
}

} // namespace QuillonSDK
