/*
 * Downloads pictures over the web and turns their bytes into textures. LoadIcon calls LoadImage,
 * which wraps the callback of FetchImage in a promise. LoadIcon keeps these promises by address,
 * so callers who ask for the same icon share one download.
 */
#include "sdk/overlays/framework/icons_manager.h"

#include "engine/web/web.h"
#include "sdk/support/cache_utility.h"

#include <map>

namespace QuillonSDK {

static constexpr double IMAGE_TIME_OUT = 60;             // seconds
static constexpr size_t LARGEST_IMAGE = size_t(4) << 20; // bytes

void FetchImage(const std::string& url, Action<int, Shared<engine::Texture>> done, const std::string& keptAs) {
    // An address of another scheme is answered inside the call itself, with status 0 and no
    // texture.
    if (!url.starts_with("https://") && !url.starts_with("http://")) return done(0, {});
    const auto onAnswer = [done, keptAs](const engine::WebAnswer& answer) {
        std::unique_ptr<engine::Texture> texture;
        if (!answer.Failed() && answer.body.size() <= LARGEST_IMAGE) texture = engine::Texture::Read(answer.body);
        // Only bytes that could be read as a picture are kept, just as they came.
        if (texture && !keptAs.empty()) CacheUtility::SaveDataToCache(answer.body, keptAs);
        done(answer.status, Shared<engine::Texture>(std::move(texture)));
    };
    engine::Web::Send({.url = url, .timeout = IMAGE_TIME_OUT}, engine::Web::Done(onAnswer));
}

Shared<Promise<LoadImageResponse>> LoadImage(const std::string& url) {
    const auto promise = MakeShared<Promise<LoadImageResponse>>();
    FetchImage(url, [promise, url](int, const Shared<engine::Texture>& texture) {
        if (texture)
            promise->Resolve({url, texture});
        else
            promise->Reject();
    });
    return promise;
}

Shared<Promise<LoadImageResponse>> IconsManager::LoadIcon(const std::string& url) {
    static std::map<std::string, Shared<Promise<LoadImageResponse>>> icons;
    Shared<Promise<LoadImageResponse>>& icon = icons[url];
    // A pending or resolved promise is handed out again. A rejected one is replaced, and those who
    // hold the old one stay rejected.
    if (!icon || icon->State() == PromiseState::Rejected) icon = LoadImage(url);
    return icon;
}

} // namespace QuillonSDK
