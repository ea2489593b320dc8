#pragma once
#include "engine/draw/sprite.h"
#include "sdk/requests/promise.h"

namespace QuillonSDK {

struct LoadImageResponse {
    std::string url;
    Shared<engine::Texture> texture;
};

// Fetches one picture and tells the status of HTTP; the texture is none when there is none. With a path, its file stays
// there.
void FetchImage(const std::string& url, Action<int, Shared<engine::Texture>> done, const std::string& keptAs = {});
// Fetches one picture; rejected when there is none. The address may come from a server, so it has to be one of the web.
Shared<Promise<LoadImageResponse>> LoadImage(const std::string& url);

// The same for icons, each fetched once; one that failed is tried again when it is next asked for.
struct IconsManager {
    static Shared<Promise<LoadImageResponse>> LoadIcon(const std::string& url);
};

} // namespace QuillonSDK
