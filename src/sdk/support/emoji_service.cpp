/*
 * Maps character sequences to picture names from a bundled list, finds the longest such sequence
 * at the start of a text, and fetches pictures from the support server. The constructor fills the
 * map; Find returns a name from it, which LoadEmojiTexture turns into an address. Promises are
 * kept by name, so repeated asks share one fetch.
 */
#include "sdk/support/emoji_service.h"

#include "engine/assets/asset_store.h"
#include "engine/assets/text_asset.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "sdk/core/quillon_settings.h"
#include "sdk/overlays/framework/icons_manager.h"

namespace QuillonSDK {

// One a line, by the numbers of its characters. Only those are there that have a picture.
static constexpr const char* EMOJI_INFO_PATH = "Settings/Emoji/IOSSet/InfoList";
static constexpr std::string_view EmojiSelector = "\uFE0F"; // "as a picture, please"

// Each hexadecimal number between dashes becomes one character: "2764-fe0f" gives U+2764 and
// U+FE0F, six bytes in UTF-8.
std::string EmojiService::GetConvertedString(std::string_view line) {
    std::string text;
    while (!line.empty())
        engine::AppendUtf8(text,
                           char32_t(std::strtoul(std::string(engine::TakeUntil(line, '-')).c_str(), nullptr, 16)));
    return text;
}

EmojiService::EmojiService() {
    const auto list = engine::AssetStore::GetBuiltIn<engine::TextAsset>(EMOJI_INFO_PATH);
    if (!list) return;
    for (std::string_view rest = list->Text(); !rest.empty();) {
        const std::string_view line = engine::TakeUntil(rest, '\n');
        // A blank line ends the list; what follows it isn't read.
        if (line.size() < 2) break;
        EmojiCollection.emplace(GetConvertedString(line), line);
    }
}

std::pair<std::string, size_t> EmojiService::Find(std::string_view text) const {
    // The longest has a dozen characters.
    std::string_view rest = text;
    std::pair<std::string, size_t> longest{{}, 0};
    std::string plain;
    for (int i = 0; i < 12 && !rest.empty(); ++i) {
        const size_t before = text.size() - rest.size();
        const char32_t character = engine::TakeCharacter(rest);
        // After a match the selector is left out of the key and just lengthens the match it
        // directly follows. If the list has "2764-fe0f", U+2764 matches with 3 bytes, and the
        // U+FE0F behind it makes that 6.
        if (character == 0xfe0f && longest.second) {
            if (before == longest.second) longest.second = text.size() - rest.size(); // else it belongs to another one
            continue;
        }
        engine::AppendUtf8(plain, character);
        auto found = EmojiCollection.find(plain);
        if (found == EmojiCollection.end()) found = EmojiCollection.find(plain + std::string(EmojiSelector));
        if (found != EmojiCollection.end()) longest = {found->second, text.size() - rest.size()};
    }
    return longest;
}

Shared<EmojiPromise> EmojiService::LoadEmojiTexture(const std::string& fileName, bool again) {
    Shared<EmojiPromise>& known = texturePromises[fileName];
    if (known && !again) return known;
    // Stored before the fetch starts, so later callers join it. Whoever holds an older promise
    // keeps that one.
    const auto promise = known = MakeShared<EmojiPromise>();
    const std::string url =
        QuillonSettings::AddressOf(&QuillonSettings::supportServer) + "emoji/apple/" + fileName + ".png";
    FetchImage(url, [promise, url](int code, const Shared<engine::Texture>& texture) {
        promise->Resolve({url, texture, code});
    });
    return promise;
}

} // namespace QuillonSDK
