/*
 * Lists how each kind of file becomes an asset, for the store to go by. Pictures and sounds pass
 * through two steps: decode makes a value from the bytes alone, and make takes it out of
 * file.decoded; the other kinds with a make read the file's bytes there. Some extensions belong to
 * several kinds, so the class that is wanted has to settle which entry applies.
 */
#include "engine/assets/engine_kinds.h"

#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/draw/png.h"
#include "engine/draw/sprite.h"
#include "engine/formats/tokens.h"
#include "engine/scene/layout.h"
#include "engine/sound/sound_clip.h"

namespace engine {
namespace {

using Picture = std::shared_ptr<std::optional<Pixels>>;

// The shared pointer makes copies of the std::any cheap, since they share the pixels. A picture
// that can't be read stays an empty optional until MakeTexture throws.
std::any DecodePicture(const std::string& bytes) {
    const std::span data(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
    // The first four bytes decide, not the extension: a ".png" that starts with "BTEX" goes to
    // ReadTexture.
    return std::make_shared<std::optional<Pixels>>(bytes.starts_with("BTEX") ? ReadTexture(data) : ReadPng(data));
}

std::unique_ptr<Asset> MakeTexture(AssetFile& file) {
    // The cast needs exactly the type that DecodePicture stored, or it throws std::bad_any_cast.
    const auto picture = std::any_cast<Picture>(file.decoded);
    if (!*picture) throw FormatError("this is no picture, or a damaged one");
    return std::make_unique<Texture>(Surface::FromPixels(**picture));
}

std::unique_ptr<Asset> MakeSound(AssetFile& file) {
    // The clip gets a function that can read its file again by bare name: "sounds/tap.ogg" gives
    // "tap.ogg". Without a slash, npos + 1 wraps to 0 and the whole path is taken.
    return SoundClip::Make(
        std::any_cast<std::shared_ptr<SoundData>>(file.decoded), file.path,
        [read = file.readBeside, name = file.path.substr(file.path.rfind('/') + 1)] { return read(name); });
}

} // namespace

std::vector<AssetKind> EngineKinds() {
    return {
        {.itsClass = &ClassOf<Asset>(), .extensions = {".json"}}, // settings, of any class
        {.itsClass = &ClassOf<Layout>(),
         .extensions = {".xml"},
         .make = [](AssetFile& file) { return Layout::Read(file.bytes, file.path); }},
        {.itsClass = &ClassOf<TextAsset>(),
         .extensions = {".txt", ".xml", ".json"},
         .make = [](AssetFile& file) { return std::make_unique<TextAsset>(std::move(file.bytes)); }},
        {.itsClass = &ClassOf<AnimationClip>(),
         .extensions = {".clip"},
         .make = [](AssetFile& file) { return AnimationClip::Read(file.bytes, file.path); }},
        {.itsClass = &ClassOf<AnimatorStates>(),
         .extensions = {".animator"},
         .make = [](AssetFile& file) { return AnimatorStates::Read(file.bytes, file.path); }},
        {.itsClass = &ClassOf<FigureData>(),
         .extensions = {".figure"},
         .make = [](AssetFile& file) { return FigureData::Read(file.bytes, file.path); }},
        {.itsClass = &ClassOf<SoundClip>(),
         .extensions = {".ogg"},
         .make = MakeSound,
         .decode = [](const std::string& bytes) { return std::any(SoundClip::Measure(bytes)); }},
        {.itsClass = &ClassOf<Texture>(), .extensions = {".tex", ".png"}, .make = MakeTexture, .decode = DecodePicture},
        {.itsClass = &ClassOf<Atlas>(),
         .extensions = {".atlas"},
         .make = [](AssetFile& file) { return Atlas::Read(file.bytes, file.path, file.readBeside); },
         .partClass = &ClassOf<Sprite>(),
         .parts =
             [](Asset& atlas, const std::function<void(const std::string&, Asset&)>& visit) {
                 // The cast is unchecked, so only an asset of this entry's class may come here.
                 // The sprites are lent to the visitor and stay the atlas's own.
                 for (const auto& sprite : static_cast<Atlas&>(atlas).Sprites()) visit(sprite->Name(), *sprite);
             }},
    };
}

} // namespace engine
