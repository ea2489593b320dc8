/*
 * Carries a share from its kind and id to the social network or to the device's share sheet. The
 * base classes turn kind and id into a SocialShareParams and hand it to the overload that each
 * platform overrides. Publishing on the network first asks for permission and goes on in web
 * callbacks, while the Android path runs as a routine that waits for the player to come back.
 * Sharing is possible only with a shared valley, settings that allow it and an entry for the kind.
 */
#include "social/sharing/share_platforms.h"

#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "engine/formats/records.h"
#include "engine/text/format.h"
#include "engine/web/web.h"
#include "network/valleys.h"
#include "services/sharing/share_sheet.h"
#include "social/friends/friends_platform.h"
#include "ui/windows/ui_main_controller.h"

static Ref<SocialSettings> Sharing() { return ResourceManager::GetSocialSettings(); }

// A link into the game's own valley leads nobody there.
bool FacebookSocialSharePlatform::IsShareAvailable(SocialShareType type) const {
    // The settings may be null, so they are tested before use. The last term is a pointer: a kind
    // without an entry in the settings gives null and so false.
    const Ref<SocialSettings> settings = Sharing();
    return Valleys::IsShared() && settings && !settings->DisableFBSharing && settings->GetSocialShareSettings(type);
}

void FacebookSocialSharePlatform::Share(SocialShareType type, const std::string& id) {
    // The parameters live only until this call returns. An override that goes on later must copy
    // what it needs, as the photo and Android platforms do.
    Share(*Sharing()->GetSocialShareParams(type, id));
}

// ---- On the social network

void FBSocialShareLinkPlatform::OnShareLink(bool cancelled, const std::string& error, const SocialShareParams& params) {
    if (!error.empty()) Log::Info("POST LINK ERROR = " + error);
    // Cancelled outranks an error: with both set, the text is logged but the result reported is
    // Cancelled.
    const SocialShareResult result = cancelled       ? SocialShareResult::Cancelled
                                     : error.empty() ? SocialShareResult::Ok
                                                     : SocialShareResult::Error;
    SocialController::OnShare(params.GetShareType(), params.GetShareId(), result);
}

// Whether the player lets the game publish; else he is asked, and may try again.
static void AskToPublish(Action<> then) {
    OverTheFence().GraphAPIRequester->API("/me/permissions", "GET", [then](const engine::WebAnswer& reply) {
        // Compares plain text, so the answer must hold these two fields next to each other, in
        // this order and without spaces; a failed request lacks them and counts as not granted.
        const bool granted = reply.body.find("\"publish_actions\",\"status\":\"granted\"") != std::string::npos;
        if (granted) return then();
        Log::Info("LOGIN WITH PUBLISH PERMS: not granted");
    });
}

void FBSocialSharePhotoPlatform::Share(const SocialShareParams& params) {
    // Taken out as strings now, because the callbacks run after params is gone.
    const std::string url = params.GetImageURL(), words = params.GetLocalizedTitle() + "\n" + params.GetLocalizedBody();
    AskToPublish([url, words] {
        engine::Web::Send({.url = url}, [url, words](const engine::WebAnswer& picture) {
            // The picture is loaded only to see that it can be read. What gets posted is its
            // address, not these bytes.
            if (picture.Failed() || !engine::Texture::Read(picture.body))
                return Log::Info("Texture not loaded! " + url);
            const std::string form =
                engine::ToJson(OrderedMap<std::string, std::string>{{"message", words}, {"image", url}});
            OverTheFence().GraphAPIRequester->API(
                "me/photos", "POST",
                [](const engine::WebAnswer& reply) {
                    Log::Info(reply.Failed() ? "POST /me/photos ERROR: " + reply.error
                                             : "POST /me/photos RESULT: " + reply.body);
                },
                form);
        });
    });
}

void FBSocialShareOGPlatform::Share(const SocialShareParams&) { AskToPublish({}); }

// ---- By the device

void NativeSocialSharePlatformBase::Share(SocialShareType type, const std::string& id) {
    const Ref<SocialSettings> settings = Sharing();
    Share(*settings->GetNativeShareParams(type, id, settings->useSimpleShare));
}

void AndroidFacebookSocialSharePlatform::Share(const SocialShareParams& params) {
    InvokeHelper::Invoke(ShareLink(params.GetLocalizedTitle(), params.GetURI()));
}

Routine AndroidFacebookSocialSharePlatform::ShareLink(std::string title, std::string text) {
    // The platform may be destroyed while the routine waits, so self is tested after each wait
    // before a member is touched. Title and text are parameters by value for the same reason: they
    // outlive the caller's.
    const Ref<AndroidFacebookSocialSharePlatform> self(this);
    co_await EndOfFrame();
    // Sets the flag and tests its old value in one step: the first call finds false and goes on, a
    // second finds true and leaves without clearing the flag, which belongs to the first.
    if (!self || std::exchange(isProcessing, true)) co_return;
    ShareSheet::Share(title, text);
    while (self && !isFocus) co_await NextFrame();
    if (self) isProcessing = false;
}

void DummyNativeSocialSharePlatform::Share(const SocialShareParams& params) {
    Log::Info(engine::Format("sharing native. Title: {0} \nsubject: {1} \n body: {2}\n uri: {3}\nimageURL: {4}",
                             params.GetLocalizedTitle(), params.GetLocalizedSubject(), params.GetLocalizedBody(),
                             params.GetURI(), params.GetImageURL()));
}
