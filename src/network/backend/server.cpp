/*
 * Speaks to the server's plain methods during the start, and for offers, advertising and payment
 * lines. CheckVersion and GetBundleList run the coroutine Get, which answers its callback soon
 * after the time limit even if the server is silent; OnVersions and OnBundleList then decide
 * whether the start goes on, waits for a window or asks anew. Request with a body goes straight to
 * the web layer instead, and SaveMoney expects no answer. Init has to come first, as the bundle
 * list passes through the storage that it creates.
 */
#include "network/backend/server.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/connection/connection_controller.h"
#include "economy/products/products_pack.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/web/web.h"
#include "network/api/constants_network.h"
#include "network/backend/client_versions.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Seconds of game time. The player doesn't wait for a silent server: there is a list to begin with, and one that comes
// late serves the next start.
constexpr double TimeOut = 1;
// By platform: the latest build, and the least that may still be played.
struct Versions {
    struct Data {
        int android = 0, androidLeast = 0;
        static void Describe(ClassInfo<Data>& c) { FIELDS(c, android, androidLeast); }
    } data;
    static void Describe(ClassInfo<Versions>& c) { FIELDS(c, data); }
};

// What was bought, as the server's log has it.
struct PaymentLine {
    struct Data {
        std::string productId, localizedPrice, currencyCode, inUsd;
        static void Describe(ClassInfo<Data>& c) { FIELDS(c, productId, localizedPrice, currencyCode, inUsd); }
    };
    std::string action = "payment";
    Data data;
    static void Describe(ClassInfo<PaymentLine>& c) { FIELDS(c, action, data); }
};

// The error text is dropped and emptiness decides: an answer that succeeds with no text is also
// reported as false.
Server::Answer TellWhether(const Action<bool, std::string>& callback) {
    return [callback](std::string text, std::string) { callback(!text.empty(), text); };
}

bool IsDebug() { return ResourceManager::GetGeneralSettings()->DebugMode; }

} // namespace

void Server::Init() {
    Object().KeepAcrossScenes();
    StorageController::CreateInstance(true);
    ConnectionController::CreateInstance(true);
}

// An error lets the start go on just as an up-to-date version does; a missing server must not lock
// the player out.
void Server::CheckVersion(Action<> callback) {
    const Answer answer(this, [this, callback](std::string text, std::string error) {
        if (error.empty())
            OnVersions(callback, text);
        else
            callback();
    });
    StartRoutine(Get(ConstantsNetwork::VERSIONS, answer, TimeOut, {}));
}

// With a latest build of 120 and a least of 100, build 95 gets the forced window, 110 the
// recommended one and 120 goes straight on. The forced window is given no callback, which is what
// holds the start there. A build number of 0 passes both checks.
void Server::OnVersions(const Action<>& callback, const std::string& text) {
    Versions versions;
    try {
        engine::FromJson(text, versions);
    } catch (const engine::FormatError& error) {
        Log::Warning(std::string("The versions can't be read: ") + error.what());
        return callback();
    }
    LatestVersion = versions.data.android;
    CriticalVersion = versions.data.androidLeast;
    const int build = ResourceManager::GetGeneralSettings()->GetBuildNumber();
    const auto settings = ResourceManager::GetGameSettings();
    const auto window = [](const char* id) { return Windows()->GetWindow(id); };
    if (build > 0 && build < CriticalVersion)
        window(UIConstants::DIALOG_FORCED_UPDATED)->Open({}, {settings->rewardForseUpdate});
    else if (build > 0 && build < LatestVersion)
        window(UIConstants::DIALOG_RECOMMENDED_UPDATED)
            ->Open(PopupCallback([callback](const PopupCallbackParameters&) { callback(); }),
                   {settings->rewardMinorUpdate});
    else
        callback();
}

void Server::GetBundleList(Action<> callback) {
    Save()->ReadStreamingAssetsJson({});
    const std::string path =
        engine::Format("{0}/{1}/{2}", ConstantsNetwork::BUNDLES_LOAD, ConstantsNetwork::GetBundleType(),
                       ResourceManager::GetGeneralSettings()->MajorBundleVersionInt());
    const Answer answer(this,
                        [this, callback](std::string text, std::string error) { OnBundleList(callback, text, error); });
    // The late list is only kept: the callback has already run with the timeout error, and running
    // it again would continue the start twice.
    StartRoutine(Get(path, answer, TimeOut, [](std::string text) { Save()->KeepBundlesList(text); }));
}

void Server::OnBundleList(const Action<>& callback, const std::string& text, const std::string& error) {
    const Ref<StorageController>& storage = Save();
    if (error.empty() && IsDebug()) Log::Warning("Bundle list downloaded!");
    // Without a server nothing was tried.
    const bool hasServer = !ResourceManager::GetGeneralSettings()->GetBaseURL().empty();
    // This only silences the warning; the stored list is tried just as after any other error.
    const bool hasNone = error.find("404") != error.npos; // a valley from which nothing newer comes
    if (!error.empty() && hasServer && !hasNone) Log::Warning("Bundle list download failed " + error);
    // A valley may be older than the game that has come to it.
    if (error.empty() && storage->SaveBundlesList(text) && !AssetBundlesLoader::Instance()->IsServerBundlesOutdated())
        return callback();
    // Without a stored list the whole of GetBundleList is repeated once the window closes, so the
    // callback waits until some list is there.
    if (!storage->ReadStoredBundlesList())
        ShowLostConnectionPopup({this, [this, callback] { GetBundleList(callback); }});
    else if (storage->HasPlayedMoreThan(AssetBundlesLoader::Instance()->BundleVersion()))
        ShowMessage(TypeMessage::NewerVersionPlayed, {this, [callback] { callback(); }});
    else
        callback();
}

void Server::Request(const std::string& path, Answer callback, double timeOut) {
    StartRoutine(Get(path, std::move(callback), timeOut, {}));
}

// The signature is made at once from the very text that is sent, and only when a JSON value was
// given; the "{}" that stands in for none goes unsigned.
void Server::Request(const std::string& path, std::optional<engine::JsonValue> json, Answer callback) {
    engine::WebRequest request{
        .method = "POST", .body = json ? json->json : "{}", .timeout = ConstantsNetwork::REQUEST_TIMEOUT};
    if (const std::string address = ConstantsNetwork::GetBaseURL(); !address.empty())
        request.url = address + ConstantsNetwork::NEW_API_REQUEST + path;
    request.SetHeader("Content-Type", "application/json");
    if (json)
        request.SetHeader("X-Signature", EncryptStringSample::StringCipher::ComputeHmac(
                                             request.body, ConstantsNetwork::GetServerKeyBytes()));
    engine::Web::Send(std::move(request), [callback](const engine::WebAnswer& answer) {
        callback(answer.Failed() ? "" : answer.body, answer.error);
    });
}

void Server::GetSpecialOffers(Action<bool, std::string> callback) {
    Request(ConstantsNetwork::SPECIAL_OFFERS_WITH_SEGMENTS,
            engine::JsonValue{engine::ToJson(ClientVersionsDTO::Current())}, TellWhether(callback));
}

// An explicit "{}" rather than no value, so the request gets signed.
void Server::GetAdvertising(Action<bool, std::string> callback) {
    Request(ConstantsNetwork::ADVERTISING, engine::JsonValue{"{}"}, TellWhether(callback));
}

// No callback is passed, so the game doesn't learn whether the line arrived.
void Server::SaveMoney(const std::string& id, const std::string& money, const std::string& code,
                       const std::string& usd) {
    const std::string address = ConstantsNetwork::GetBaseURL();
    if (address.empty()) return;
    const PaymentLine line{.data = {id, money, code, usd}};
    engine::Web::Send({.method = "POST",
                       .url = address + "v2/log",
                       .body = engine::ToJson(line),
                       .timeout = ConstantsNetwork::REQUEST_TIMEOUT});
}

// Path and callbacks are taken by value because the coroutine outlives the call that started it.
// With a limit of 1, an answer at 0.4 seconds goes to callback; one at 3 seconds finds callback
// already told of the timeout and goes to late.
Routine Server::Get(std::string path, Answer callback, double timeOut, Action<std::string> late) {
    const std::string& address = ResourceManager::GetGeneralSettings()->GetBaseURL();
    // Nobody waits for an answer that can't come.
    if (address.empty() || !engine::Web::Reachable(address)) {
        callback("", "No connection");
        co_return;
    }
    const engine::WebCall call = engine::Web::Send({.url = address + "v2/" + path});
    const double start = Clock::Now();
    bool isLate = false;
    // Done is asked before the clock, so an answer that came during one long frame still counts,
    // even past the limit.
    while (!call.Done()) {
        if (!isLate && Clock::Now() - start > timeOut) {
            if (IsDebug()) Log::Error("Bundle list time out error !!!");
            // Set so that the following frames don't report the timeout again; the call itself
            // goes on.
            isLate = true;
            callback("", "Timeout error");
        }
        co_await NextFrame();
    }
    const engine::WebAnswer& answer = call.Answer();
    if (!isLate)
        callback(answer.Failed() ? "" : answer.body, answer.error);
    else if (!answer.Failed())
        late(answer.body);
}

void Server::ShowLostConnectionPopup(Action<> onReconnect) {
    ShowMessage(TypeMessage::FirstLoad, std::move(onReconnect));
}

void Server::ShowMessage(TypeMessage message, Action<> onClosed) {
    const Ref<BaseDialog> window = Windows()->GetWindow("LostConnectionDialog");
    // Only listeners owned by this object go, so an action must name it as owner, as those from
    // OnBundleList do, to be cleared the next time.
    window->OnDialogCompletelyClose.RemoveAll(this); // those who waited for an earlier message were answered
    window->OnDialogCompletelyClose.Add(std::move(onClosed));
    window->Open({}, {message});
}
