/*
 * Runs web requests as routines that look at their call once a frame until it is done. The
 * connection checks report yes or no within a time limit, while the picture loaders call back only
 * with a usable sprite. Addresses of the social network come from OutsideAddresses, and an empty
 * one ends the matter before anything is sent.
 */
#include "data/connection/network_utilities.h"

#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "engine/text/format.h"
#include "engine/web/web.h"

namespace {

// The time limit is kept by the loop, not by the call: with a timeout of 5, a call still open
// after 5 seconds is reported as false.
Routine Connect(std::string url, float timeout, Action<bool> callback) {
    const double end = Clock::Now() + timeout;
    const engine::WebCall call = engine::Web::Send({.url = url});
    while (!call.Done() && Clock::Now() < end) co_await NextFrame();
    if (call.Done() && call.Answer().Failed() && ResourceManager::GetGeneralSettings()->DebugMode)
        Log::Error("DOWNLOAD FROM " + url + " FAILED " + call.Answer().error);
    callback(call.Done() && !call.Answer().Failed());
}

// Ids come from other players' data and become a part of an address.
bool IsPlainId(std::string_view id) {
    // The test for empty is needed because all_of is true for an empty range. "player_12" passes;
    // a slash or a question mark, which would change the address, doesn't.
    return !id.empty() &&
           std::all_of(id.begin(), id.end(), [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

} // namespace

void NetworkUtilities::CheckFBInternetConnection(Action<bool> callback) {
    const std::string site = OutsideAddresses::PageOf(&OutsideAddresses::socialSite);
    if (site.empty()) return callback(false);
    // The check is a member because its routine has to run on an object, so the instance is
    // created here if need be.
    CreateInstance(true)->CheckInternetConnection(site, 5, std::move(callback));
}

void NetworkUtilities::CheckInternetConnection(std::string url, float timeout, Action<bool> callback) {
    StartRoutine(Connect(std::move(url), timeout, std::move(callback)));
}

Routine NetworkUtilities::LoadFBAvatar(int imageSize, std::string fbId, Action<Shared<engine::Sprite>> callback) {
    const std::string place = OutsideAddresses::PageOf(&OutsideAddresses::socialPictures);
    const bool isSomebody = IsPlainId(fbId) && !place.empty();
    // An id that isn't plain turns into an empty address, for which LoadPicture ends without a
    // callback.
    return LoadPicture(isSomebody ? place + engine::Format("{0}/picture?height={1}&width={1}", fbId, imageSize) : "",
                       std::move(callback));
}

// The address is taken by value, as the routine goes on after its caller's strings are gone.
Routine NetworkUtilities::LoadPicture(std::string url, Action<Shared<engine::Sprite>> callback) {
    // That is 1,048,576 bytes, checked before the file is decoded. The sides can be checked only
    // afterwards, and a small file may still unpack into a large picture.
    constexpr size_t LargestFile = 1 << 20;
    constexpr int LargestSide = 512;
    if (url.empty()) co_return;
    const engine::WebCall call = engine::Web::Send({.url = url, .timeout = 30});
    while (!call.Done()) co_await NextFrame();
    if (call.Answer().Failed() || call.Answer().body.size() > LargestFile) {
        Log::Info("Error: " + call.Answer().error);
        co_return;
    }
    const std::unique_ptr<engine::Texture> picture = engine::Texture::Read(call.Answer().body);
    if (picture && picture->Width() <= LargestSide && picture->Height() <= LargestSide)
        callback(Shared<engine::Sprite>(engine::Sprite::Of(*picture)));
}
