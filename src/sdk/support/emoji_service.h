#pragma once
#include "engine/draw/sprite.h"
#include "sdk/requests/promise.h"

#include <map>

namespace QuillonSDK {

struct LoadEmojiResponse {
    std::string url;
    Shared<engine::Texture> texture; // none if it couldn't be had
    int code = 0;                    // of HTTP
};
using EmojiPromise = Promise<LoadEmojiResponse>;

// Which characters are pictures, and those pictures, each fetched once.
class EmojiService : public Watched {
public:
    EmojiService();
    // The longest emoji with which a text begins: its picture's name, and how many bytes it has. None: empty and 0.
    std::pair<std::string, size_t> Find(std::string_view text) const;
    // Always resolved. Ask with `again` to try anew after a failure.
    Shared<EmojiPromise> LoadEmojiTexture(const std::string& fileName, bool again = false);
    // "1f468-200d-1f469" as the text that it stands for.
    static std::string GetConvertedString(std::string_view line);

private:
    std::map<std::string, std::string, std::less<>> EmojiCollection; // text -> name
    std::map<std::string, Shared<EmojiPromise>> texturePromises;
};

} // namespace QuillonSDK
