/*
 * Sends the game's calls to the library through the replaceable function `java`, and turns the
 * library's text messages back into events. Initialize must come first, because it creates the
 * scene object that receives messages and sets the flag that IsReady asks for; the user id and the
 * log switch may be set earlier. Answers enter by Receive, which calls a handler by its name, and
 * the handler takes the text apart and raises an event. The instance, the flag and the user id are
 * static, so they are shared by the whole game.
 */
#include "services/ads/tavrix.h"

#include "engine/formats/tokens.h"
#include "engine/text/number.h"
#include "services/ads/tavrix_library.h"
#include "services/store/store_product.h"

namespace TavrixSDK {

void Describe(EnumNames<AdError>& names) {
    names.Add("ErrorNone", AdError::ErrorNone).Add("ErrorNoAds", AdError::ErrorNoAds);
    names.Add("ErrorNoFreeDiskSpace", AdError::ErrorNoFreeDiskSpace);
    names.Add("ErrorNoConnectionToServer", AdError::ErrorNoConnectionToServer);
    names.Add("InternalError", AdError::InternalError);
}

// Receive finds a handler by the name listed here, so a new message needs its method in this list
// as well as in the class.
void Tavrix::Describe(ClassInfo<Tavrix>& c) {
    c.Base<Component>();
    METHODS(c, videoDidCacheEvent, videoDidFailToLoadEvent, videoWindowWillDisplayEvent, videoWindowDidDisplayEvent);
    METHODS(c, videoDidDismissEvent, videoWindowWillCloseEvent, videoWindowDidCloseEvent, videoPostViewDidClickEvent);
    METHODS(c, videoReceiveRewardEvent, receiveMotivatedRewardsEvent, failedRequestMotivatedRewardsEvent);
}

Tavrix::JavaCall Tavrix::java = &TavrixLibrary;

// ---- Calls

void Tavrix::GetInstance() {
    // Nothing is assigned here: OnCreated sets `instance` once the component has been added.
    if (!instance) SceneObject::Create("Tavrix")->Add<Tavrix>();
}

void Tavrix::OnCreated() {
    if (instance) {
        Log::Warning("[Tavrix] a duplicate: " + Object().Name());
        // The duplicate goes without touching `instance`, so messages still reach the first one.
        return Object().Destroy();
    }
    instance = this;
    Object().KeepAcrossScenes();
}

bool Tavrix::IsReady(const char* operation) {
    if (!initialized)
        Log::Info(std::string("[Tavrix][") + operation + "] Error: First you need to call the method \"Initialize\"");
    return initialized;
}

void Tavrix::Initialize(const std::string& appId) {
    // Receive drops whatever arrives while there is no instance, so the object has to stand before
    // the library is first called.
    GetInstance();
    initialized = true;
    java(AndroidClassPath, "initialize", {appId});
    // Hands over an id that SetAppUserId could only remember because it came before the start.
    if (!appUserId.empty()) java(AndroidClassPath, "setAppUserId", {appUserId});
}
void Tavrix::CacheVideo(const std::string& placementName) {
    if (IsReady("CacheVideo")) java(AndroidClassPath, "cacheVideo", {placementName});
}
void Tavrix::ShowVideo(const std::string& placementName) {
    if (IsReady("ShowVideo")) java(AndroidClassPath, "showVideo", {placementName});
}
bool Tavrix::IsReadyVideo(const std::string& placementName) {
    // The check comes first, so before Initialize the answer is false and the library isn't asked.
    return IsReady("IsReadyVideo") && java(AndroidClassPath, "isReadyVideo", {placementName}).Or(false);
}
void Tavrix::SetAppUserId(const std::string& id) {
    appUserId = id;
    if (initialized) java(AndroidClassPath, "setAppUserId", {id});
}
void Tavrix::RequestMotivatedRewards() {
    if (IsReady("RequestMotivatedRewards")) java(AndroidClassPath, "requestMotivatedRewards", {});
}
void Tavrix::RemoveMotivatedRewards(const std::vector<std::string>& rewardIds) {
    if (!IsReady("RemoveMotivatedRewards") || rewardIds.empty()) return;
    std::string lines;
    // The library takes the ids as one text, a line each, and empty ones are left out: "a", "" and
    // "b" become "a\nb".
    for (const std::string& id : rewardIds)
        if (!id.empty()) lines += (lines.empty() ? "" : "\n") + id;
    java(AndroidClassPath, "removeMotivatedRewards", {lines});
}
void Tavrix::SetLogEnable(bool enable) { java(AndroidClassPath, "setLogEnable", {enable}); }

// ---- Purchases

void Tavrix::PurchaseEvent(const StoreProduct* product) {
    if (!product) return Log::Info("[Tavrix][PurchaseEvent] Error: product is null!");
    if (product->receipt.empty()) return Log::Info("[Tavrix][PurchaseEvent] Error: receipt is null!");
    try {
        // The store's receipt wraps two texts, the purchase and its signature, which the library
        // wants separately. Reading throws FormatError on a malformed receipt, which ends in a log
        // line and no report.
        const StoreReceipt receipt = StoreReceipt::Read(product->receipt);
        PurchaseEventAndroid(product->localizedPrice, product->isoCurrencyCode, receipt.purchase, receipt.signature);
    } catch (const engine::FormatError&) {
        Log::Info("[Tavrix][PurchaseEvent] Error!");
    }
}

void Tavrix::PurchaseEventAndroid(double price, const std::string& currency, const std::string& receipt,
                                  const std::string& signature) {
    if (!IsReady("Purchase")) return;
    const std::string where = "[Tavrix][PurchaseEventAndroid] Error";
    if (receipt.empty()) return Log::Info(where + ": receipt is null or empty");
    if (signature.empty()) return Log::Info(where + ": signature is null or empty");
    try {
        // The order is read merely to test the receipt; what goes to the library is the receipt's
        // text, unchanged.
        if (StoreReceipt::OrderOf(receipt).empty()) return Log::Info(where + ": Can't parse receipt!");
        java(AndroidClassPath, "eventPurchase", {price, currency, receipt, signature});
    } catch (const std::exception&) {
        Log::Info(where + "!");
    }
}

// ---- Messages

void Tavrix::Receive(const std::string& method, const std::string& message) {
    if (instance) engine::ClassOf<Tavrix>().Call(instance.Get(), method, message);
}

// Cuts at each separator and keeps empty parts, so there is one part more than there are
// separators: "a\n" gives "a" and "", and an empty text gives one empty part. Callers rely on this
// when they check the number of parts.
static std::vector<std::string> SplitAt(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    for (size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}

void Tavrix::videoDidFailToLoadEvent(std::string message) {
    // The text is the placement, a line break and the error's number: "menu\n1" raises the event
    // with "menu" and ErrorNoAds. A text of another shape is dropped without an event.
    const std::vector<std::string> parts = SplitAt(message, "\n");
    int code = 0;
    if (parts.size() == 2 && engine::ParseNumber(parts[1], code)) VideoDidFailToLoad.Raise(parts[0], AdError(code));
}

void Tavrix::failedRequestMotivatedRewardsEvent(std::string text) {
    int code = 0;
    if (engine::ParseNumber(text, code)) FailedRequestMotivatedRewards.Raise(AdError(code));
}

void Tavrix::receiveMotivatedRewardsEvent(std::string data) {
    // With nobody listening the rewards aren't removed from the library, so a later request can
    // still bring them.
    if (ReceiveMotivatedRewards.IsEmpty()) return;
    std::vector<MotivatedRewardInfo> rewards;
    std::vector<std::string> ids;
    // A line holds id, game and amount: "r1&arg=Farm&arg=50" becomes a reward of 50 for Farm with
    // the id r1. An empty message has no such lines, and the listener is then asked about an empty
    // list.
    for (const std::string& line : SplitAt(data, "\n")) {
        if (line.empty()) continue;
        const std::vector<std::string> parts = SplitAt(line, "&arg=");
        int amount = 0;
        // None of them then: the library will bring them again.
        if (parts.size() != 3 || !engine::ParseNumber(parts[2], amount))
            return FailedRequestMotivatedRewards.Raise(AdError::InternalError);
        rewards.push_back({parts[0], parts[1], amount});
        ids.push_back(parts[0]);
    }
    // The ids are removed after the listener has said yes; on a no they stay with the library.
    // Removing first could lose a reward that nobody has granted.
    if (!ReceiveMotivatedRewards.Ask(false, rewards)) return;
    if (!engine::Guard(this, [&] { RemoveMotivatedRewards(ids); }))
        Log::Info("[Tavrix][receiveMotivatedRewardsEvent] Error remove motivated rewards.");
}

} // namespace TavrixSDK
